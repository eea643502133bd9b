/*
 * Uses the replay formatters directly: each takes a state from an object, writes it, reads it back
 * and applies it to another. Written does the round trip, Place and IsAlike make and compare
 * transforms, and the cases in Copies cover one kind of formatter after another. The other tables
 * check the flag words, which say what is stored and how exactly, by setting one property and
 * comparing the bits. The last tests deal with finding materials by name and with a component's
 * data and its formatter.
 */
using System.Numerics;
using Rewindle.Formatters;
using Rewindle.Recorders;
using Rewindle.Records;
using Rewindle.States;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Scenes;

namespace Rewindle.Tests;

/// <summary>What formatters do for those who use them without a recorder.</summary>
public class FormatterTests
{
    private const RecordPrecision Half = RecordPrecision.HalfPrecision16Bit;

    /// <summary>Each setting and the bits that it changes, in the flag word of a formatter that was set up as by default.</summary>
    public static TheoryData<Action<ReplayTransformFormatter>, int> TransformSettings => new()
    {
        { static formatter => formatter.PositionAxis = RecordAxisFlags.Y | RecordAxisFlags.Interpolate, 738 },
        { static formatter => formatter.RotationAxis = RecordAxisFlags.Y, 583 },
        { static formatter => formatter.ScaleAxis = RecordAxisFlags.XYZ, 743 + 7168 },
        { static formatter => formatter.PositionSpace = RecordSpace.Local, 743 + 8 },
        { static formatter => formatter.RotationSpace = RecordSpace.Local, 743 + 256 },
        { static formatter => formatter.PositionPrecision = Half, 743 + 16 },
        { static formatter => formatter.RotationPrecision = RecordPrecision.FullPrecision32Bit, 743 - 512 },
        { static formatter => formatter.ScalePrecision = Half, 743 + 16384 },
    };

    /// <summary>
    /// Three neighbouring bits stand for X, Y and Z, lowest first, followed by the precision bit.
    /// For the root's position these are 8192, 16384 and 32768, then 65536; for the bones' rotation
    /// 16, 32 and 64, together 112, then 128.
    /// </summary>
    public static TheoryData<Action<ReplayRiggedGenericFormatter>, int> RigSettings => new()
    {
        { static formatter => formatter.RootPositionAxis = RecordAxisFlags.X, 8192 },
        { static formatter => formatter.RootPositionPrecision = Half, 65536 },
        { static formatter => formatter.RootRotationAxis = RecordAxisFlags.Z, 524288 },
        { static formatter => formatter.RootRotationPrecision = Half, 1048576 },
        { static formatter => formatter.RootScaleAxis = RecordAxisFlags.Y, 4194304 },
        { static formatter => formatter.BonePositionAxis = RecordAxisFlags.XYZ, 7 },
        { static formatter => formatter.BonePositionPrecision = Half, 8 },
        { static formatter => formatter.BoneRotationAxis = RecordAxisFlags.XYZ, 112 },
        { static formatter => formatter.BoneRotationPrecision = Half, 128 },
        { static formatter => formatter.BoneScaleAxis = RecordAxisFlags.Z, 1024 },
        { static formatter => formatter.BoneScalePrecision = Half, 2048 },
    };

    /// <summary>Something is taken from one thing, written, read and given to another, which must then be like the first.</summary>
    public static TheoryData<string, Func<bool>> Copies => new()
    {
        { "place", static () =>
            {
                // The turn also sets the scale, here 41 against 1, so a scale that wasn't copied
                // would show.
                var (from, to) = (Place(new Vector3(1f, 2f, 3f), 40f), Place(default, 0f));
                var formatter = new ReplayTransformFormatter();
                formatter.UpdateFromTransform(from, includeScale: true);
                Written(formatter).SyncTransform(to);
                return IsAlike(from, to) && from.LocalScale == to.LocalScale;
            }
        },
        { "height alone", static () =>
            {
                var to = Place(new Vector3(7f), 0f);
                var formatter = new ReplayTransformFormatter();
                // Position keeps only its height; rotation and scale have no axes at all. The
                // receiver must keep its own 7 for X and Z and its own rotation, though all three
                // parts are applied. The 2 survives half precision exactly.
                formatter.UpdateFromTransform(Place(new Vector3(1f, 2f, 3f), 40f), RecordAxisFlags.Y, RecordAxisFlags.None, RecordAxisFlags.None,
                    RecordSpace.World, RecordSpace.World, Half, Half, Half);
                var read = Written(formatter);
                read.SyncTransformPosition(to);
                read.SyncTransformRotation(to);
                read.SyncTransformScale(to);
                return to.Position == new Vector3(7f, 2f, 7f) && to.Rotation == Quaternion.Identity;
            }
        },
        { "jointed thing", static () =>
            {
                var (root, bone, otherRoot, otherBone) = (Place(Vector3.One, 10f), Place(Vector3.UnitX, 70f), Place(default, 0f), Place(default, 0f));
                var formatter = new ReplayRiggedGenericFormatter();
                var exactly = new AxisSettings(RecordAxisFlags.XYZ, default, RecordAxisFlags.XYZ, default);
                formatter.UpdateFromTransforms(root, [bone], ReplayRiggedGenericFormatter.GetSerializeFlags(1, exactly, exactly));
                var read = Written(formatter);
                read.SyncTransforms(otherRoot, [otherBone]);
                // The bone is also read straight from the formatter, at the last index, which is 0
                // with a single bone.
                return IsAlike(root, otherRoot) && IsAlike(bone, otherBone) && read.GetBonePosition(read.BoneCount - 1) == Vector3.UnitX;
            }
        },
        { "jointed thing, piece by piece", static () =>
            {
                var (root, bone, otherRoot, otherBone) = (Place(Vector3.One, 10f), Place(Vector3.UnitX, 70f), Place(default, 0f), Place(new Vector3(5f), 0f));
                var formatter = new ReplayRiggedGenericFormatter();
                var whole = new AxisSettings(RecordAxisFlags.XYZ, default, RecordAxisFlags.XYZ, default);
                var height = new AxisSettings(RecordAxisFlags.Y, default, default, default);
                // Root and bones have separate settings in one word: the root is stored whole, the
                // bone by its height only.
                formatter.UpdateFromTransforms(root, [bone], ReplayRiggedGenericFormatter.GetSerializeFlags(1, whole, height));
                var read = Written(formatter);
                read.SyncRootBoneTransformPosition(otherRoot);
                read.SyncRootBoneTransformRotation(otherRoot);
                read.SyncRootBoneTransformScale(otherRoot);
                read.SyncBoneTransformPosition(otherBone, 0);
                read.SyncBoneTransformRotation(otherBone, 0);
                read.SyncBoneTransformScale(otherBone, 0);
                // The bone's height was 0, so the receiver goes from (5, 5, 5) to (5, 0, 5) and
                // keeps its rotation.
                return IsAlike(root, otherRoot) && (otherBone.Position, otherBone.Rotation) == (new Vector3(5f, 0f, 5f), Quaternion.Identity);
            }
        },
        { "switch", static () =>
            {
                var (from, to) = (new SceneObject("a"), new SceneObject("b"));
                from.SetActive(false);
                var formatter = new ReplayEnabledStateFormatter();
                formatter.UpdateFromGameObject(from);
                Written(formatter).SyncGameObject(to);
                return !to.ActiveSelf;
            }
        },
        { "parent", static () =>
            {
                var (player, ball, other) = (Stage.Recorded("Player"), new SceneObject("Ball"), new SceneObject("Other ball"));
                // The ball hangs on a plain object inside the player. Only the player is a
                // recorded object, so only he can be named in the data.
                ball.Transform.SetParent(new SceneObject("Hand", player.Transform).Transform);
                var formatter = new ReplayParentChangeFormatter();
                formatter.UpdateFromTransform(ball.Transform);
                var read = Written(formatter);
                read.SyncTransform(ball.Transform, new ReplayScene(player));
                read.SyncTransform(other.Transform, new ReplayScene(player));
                // The ball already belongs to the player and must stay in the hand; the other
                // ball, which had no parent, is hung on the player himself.
                return ball.Transform.Parent!.Owner.Name == "Hand" && other.Transform.Parent == player.Transform;
            }
        },
        { "sound", static () =>
            {
                var (from, to) = (new AudioSource { Pitch = 2f, Volume = 0.5f, Pan = 1f }, new AudioSource());
                var flags = ReplayAudioFormatter.GetSerializeFlags(true, true, stereoPan: false, spatialBlend: false, reverbZoneMix: false, Half);
                var formatter = new ReplayAudioFormatter();
                formatter.UpdateFromAudioSource(from, flags);
                Written(formatter).SyncAudioSource(to, flags);
                // Pan is 1 at the source but was left out of the flags, so the receiver keeps its
                // 0.
                return (to.Pitch, to.Volume, to.Pan) == (2f, 0.5f, 0f);
            }
        },
        { "particles", static () =>
            {
                var (from, to) = (new SceneObject("a").Add(new ParticleEmitter { RandomSeed = 9 }), new SceneObject("b").Add(new ParticleEmitter()));
                from.Simulate(1f, restart: true);
                var formatter = new ReplayParticleSystemFormatter();
                formatter.UpdateFromParticleSystem(from, lowPrecision: false);
                Written(formatter).SyncParticleSystem(to);
                // The count must be above 0 as well, or two empty emitters would pass for a copy.
                return (to.RandomSeed, to.Time, to.Count) == (from.RandomSeed, from.Time, from.Count) && to.Count > 0;
            }
        },
        { "face", static () =>
            {
                var (from, to) = (new SkinnedRenderer { Model = Faces.Model }, new SkinnedRenderer { Model = Faces.Model });
                from.SetShapeWeight("Frown", 0.75f);
                var formatter = new ReplayBlendShapeFormatter();
                formatter.UpdateFromSkinnedRenderer(from);
                Written(formatter).SyncSkinnedRenderer(to);
                // Frown is the second shape of the model, hence index 1.
                return to.ShapeWeights.SequenceEqual(from.ShapeWeights) && to.ShapeWeights[1] == 0.75f;
            }
        },
        { "motion", static () =>
            {
                var controller = new AnimatorController("Legs").With(ParameterType.Float, "x").With(ParameterType.Bool, "runs");
                controller.AddLayer("Base Layer").Add("Stand", Stage.Clip("clip \"Stand\" 1 loop"));
                controller.Layers[0].Add("Run", Stage.Clip("clip \"Run\" 1 loop"));
                var from = new SceneObject("a").Add(new Animator { Controller = controller });
                var to = new SceneObject("b").Add(new Animator { Controller = controller });
                from.Play("Run", normalizedTime: 0.5f);
                from.SetFloat("x", 3f);
                from.SetBool("runs", true);
                // Evaluating with no time passing lets the state and the parameters take hold
                // without moving on from 0.5.
                from.Evaluate(0f);
                var formatter = new ReplayAnimatorFormatter();
                formatter.UpdateFromAnimator(from, ReplayAnimatorFormatter.GetSerializeFlags(recordParameters: true, default));
                var read = Written(formatter);
                // Applied before the flags are changed below; with the parameters switched off
                // first, their values might not reach the target.
                read.SyncAnimator(to);
                (read.LowPrecision, read.ReplayParameters) = (true, false);
                // The two setters must touch only their own bits, and the state that was read must
                // keep its place.
                return (int)read.SerializeFlags == 2 + 4 + 128 && read.MainState.Place == 0.5f
                    && to.CurrentState().Is("Run") && to.GetFloat("x") == 3f && to.GetBool("runs");
            }
        },
    };

    [Theory, MemberData(nameof(TransformSettings))]
    public void A_setting_of_a_place_changes_nothing_else(Action<ReplayTransformFormatter> set, int expected)
    {
        var formatter = new ReplayTransformFormatter();
        // The starting word is given explicitly, so the expected sums don't depend on a
        // formatter's defaults.
        formatter.UpdateFromTransform(Place(default, 0f), (ReplayTransformFormatter.ReplayTransformSerializeFlags)743);
        set(formatter);
        Assert.Equal(expected, (int)formatter.SerializeFlags);
    }

    [Theory, MemberData(nameof(RigSettings))]
    public void A_setting_of_a_jointed_thing_changes_nothing_else(Action<ReplayRiggedGenericFormatter> set, int bit)
    {
        // A bit that belongs to none of the settings in the table. It is there from the start and
        // must outlast them.
        const int Others = 4096;
        var formatter = new ReplayRiggedGenericFormatter();
        formatter.UpdateFromTransforms(Place(default, 0f), [], (ReplayRiggedGenericFormatter.ReplayRiggedGenericSerializeFlags)Others);
        set(formatter);
        Assert.Equal(Others + bit, (int)formatter.SerializeFlags);
    }

    /// <summary>What a recorder is told, and the bits that this changes in the flag word that it writes by default.</summary>
    public static TheoryData<ReplayRiggedGeneric, int> RigRecorders => new()
    {
        { new ReplayRiggedGeneric(), 0 },
        { new ReplayRiggedGeneric { ReplayRootBonePosition = RecordAxisFlags.X }, 49152 },
        { new ReplayRiggedGeneric { RootBonePositionPrecision = Half }, 65536 },
        { new ReplayRiggedGeneric { ReplayRootBoneRotation = RecordAxisFlags.X }, 786432 },
        { new ReplayRiggedGeneric { RootBoneRotationPrecision = default }, 1048576 },
        { new ReplayRiggedGeneric { ReplayRootBoneScale = RecordAxisFlags.X }, 2097152 },
        { new ReplayRiggedGeneric { RootBoneScalePrecision = Half }, 16777216 },
        { new ReplayRiggedGeneric { ReplayBonePosition = RecordAxisFlags.X }, 6 },
        { new ReplayRiggedGeneric { BonePositionPrecision = default }, 8 },
        { new ReplayRiggedGeneric { ReplayBoneRotation = RecordAxisFlags.X }, 96 },
        { new ReplayRiggedGeneric { BoneRotationPrecision = default }, 128 },
        { new ReplayRiggedGeneric { ReplayBoneScale = RecordAxisFlags.X }, 256 },
        { new ReplayRiggedGeneric { BoneScalePrecision = Half }, 2048 },
    };

    [Theory, MemberData(nameof(RigRecorders))]
    public void A_setting_of_a_rig_is_recorded(ReplayRiggedGeneric recorder, int changed)
    {
        // The word a recorder writes untouched. It holds the axes of position and rotation for
        // bones (7, 112) and root (57344, 917504), and half precision for both rotations and for
        // bone positions, but no scale.
        const int Default = 7 + 8 + 112 + 128 + 4096 + 57344 + 917504 + 1048576;
        Stage.Set();
        Stage.Recorded("Pole", recorder);
        recorder.ObservedBones = [Place(default, 0f)];
        var state = new ReplayState();
        recorder.OnReplaySerialize(state);
        // The flag word is written first, so it can be read without the rest. Exclusive or flips
        // just the expected bits: a bone position on X alone flips 6, which turns the 7 into 1.
        Assert.Equal(Default ^ changed, state.ReadInt32());
    }

    [Theory]
    [InlineData("Shirt", 1)]
    [InlineData("Shirt (Instance)", 1)]
    [InlineData("Sho", 2)]
    [InlineData("Shoes and socks", -1)]
    public void A_material_is_known_by_its_name_or_the_beginning_of_it(string name, int place) =>
        Assert.Equal(place, ReplayMaterialChangeSerializer.GetMaterialIndex(
            [new("Shirt (home)"), new("Shirt"), new("Shorts"), new("Shoes")], new Material(name)));

    [Theory, MemberData(nameof(Copies))]
    public void What_one_thing_was_another_can_become(string kind, Func<bool> copies)
    {
        Stage.Set();
        Assert.True(copies(), kind);
    }

    [Fact]
    public void A_recorders_part_knows_its_formatter()
    {
        var formatter = new ReplayEnabledStateFormatter { Enabled = false };
        // The state passed in is empty. Setting FormatterData fills it with what the formatter
        // writes, a single zero byte for a switch that is off.
        var data = new ReplayComponentData(new ReplayIdentity(1), formatter.FormatterId, new ReplayState()) { FormatterData = formatter };
        Assert.Equal("00", data.ComponentStateData.AsHexString);
        Assert.False(((ReplayEnabledStateFormatter)data.FormatterData!).Enabled);
        Assert.Same(ReplayFormatter.GetFormatterOfType<ReplayEnabledStateFormatter>(), data.GetFormatter<ReplayEnabledStateFormatter>());
        // GetFormatter hands out one shared instance for a type, CreateFormatter a new one, which
        // can be filled without disturbing others.
        Assert.NotSame(data.GetFormatter(), data.CreateFormatter());
        // Asking for the wrong type gives null or false, not an exception; only setting data of
        // the wrong formatter throws.
        Assert.Null(data.CreateFormatter<ReplayTransformFormatter>());
        Assert.False(data.DeserializeComponent(new ReplayTransformFormatter()));
        Assert.Equal(typeof(ReplayEnabledStateFormatter), data.ResolveFormatterType());
        // The ids are looked up by full type name, and an unknown name gives 0.
        Assert.Equal((3, 0), (ReplayFormatter.GetFormatterId(formatter.GetType().FullName!), ReplayFormatter.GetFormatterId("Nobody")));
        Assert.Throws<InvalidOperationException>(() => data with { FormatterData = new ReplayTransformFormatter() });
    }

    /// <summary>
    /// The reading goes into a new instance, so what it holds can only have come through the state.
    /// EndRead then shows that exactly as much was read as had been written.
    /// </summary>
    private static T Written<T>(T formatter) where T : IReplaySerialize, new()
    {
        var state = new ReplayState();
        formatter.OnReplaySerialize(state);
        var read = state.ReadSerializable<T>();
        Assert.True(state.EndRead);
        return read;
    }

    /// <summary>
    /// Has no parent, so local and world values are the same. A turn of 0 gives the plain scale of
    /// 1.
    /// </summary>
    private static Transform Place(Vector3 position, float turn) =>
        new() { LocalPosition = position, LocalRotation = Rotations.Euler(0f, turn, 0f), LocalScale = new Vector3(1f + turn) };

    /// <summary>
    /// Positions must agree exactly, but rotations get some play, because they may be stored in
    /// half precision. Scale isn't compared.
    /// </summary>
    private static bool IsAlike(Transform one, Transform other) =>
        one.Position == other.Position && Rotations.AngleBetween(one.Rotation, other.Rotation) < 0.1f;
}

/// <summary>
/// A model with shapes but nothing to draw: its loader throws, so a test that went beyond the shape
/// weights would fail. The order of the shapes is the order of the weights.
/// </summary>
internal static class Faces
{
    public static SkinnedModel Model { get; } = new("Face", static () => throw new InvalidOperationException("nobody draws it"))
    {
        Shapes = [new BlendShape("Smile", static p => p), new BlendShape("Frown", static p => p)],
    };
}
