/*
 * Pins the bytes and sizes that recorders write, so that a changed format shows up here at once.
 * The tests of recorders put one on a staged object, have Written serialise it into a fresh
 * ReplayState, and compare the hex text or the size with values worked out beforehand. The layers
 * are checked from the inside out: a recorder's content alone, then the head that
 * ReplayComponentData sets before it, then a whole object. The numbers of the formatters are
 * pinned as well, because they are part of those bytes. The transform in place serves several
 * cases and is not changed by them.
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

/// <summary>What each recorder writes, worked out by hand.</summary>
public class RecordedBytesTests
{
    private static readonly Transform place = Place();

    /// <summary>
    /// Numbers stand with their highest byte first: 3F800000 is 1 and C0400000 is -3. As half
    /// floats, 39A8 is 0.707, the y and w of a quarter turn written as a quaternion, while 55A0 is
    /// 90, the angle in degrees.
    /// </summary>
    public static TheoryData<string, ReplayTransform> Transforms => new()
    {
        // Flags, position in floats, a quarter turn about y in half floats.
        { "02E7" + "3F80000040000000C0400000" + "000039A8000039A8", new ReplayTransform() },
        // Height and angle about y alone.
        { "0242" + "40000000" + "55A0", new ReplayTransform { ReplayPosition = RecordAxisFlags.Y, ReplayRotation = RecordAxisFlags.Y } },
        // Within the parent: position in half floats, and the size.
        { "1C1F" + "3C004000C200" + "400000004000000040000000", new ReplayTransform
            {
                PositionSpace = RecordSpace.Local, PositionPrecision = RecordPrecision.HalfPrecision16Bit,
                ReplayRotation = RecordAxisFlags.None, RotationPrecision = RecordPrecision.FullPrecision32Bit, ReplayScale = RecordAxisFlags.XYZ,
            }
        },
    };

    /// <summary>
    /// Counts the content alone, without the head that ReplayComponentData adds. The 125 of the
    /// line is 5 more than ten points of three 4-byte floats, and 280 is 14 bytes for each of the
    /// twenty bones.
    /// </summary>
    public static TheoryData<int, ReplayRecordableBehaviour, Component> Sizes => new()
    {
        { 9, new ReplayAudio(), new AudioSource() },
        { 10, new ReplayParticleSystem(), new ParticleEmitter() },
        { 8, new ReplayParticleSystem { LowPrecision = true }, new ParticleEmitter() },
        { 5, new ReplayMaterial(), new MeshRenderer { SharedMaterial = new Material("Paint") } },
        { 125, new ReplayLineRenderer(), Line(10) },
        { 4 + 12 + 8 + 2 + 280, new ReplayRiggedGeneric { ObservedBones = [.. Enumerable.Repeat(place, 20)] }, new Running() },
        { 2 + 12 + 16 + 2 + 4 * HumanPose.MuscleCount, new ReplayRiggedHumanoid(), new Animator() },
        { 1, new ReplayEnabledState(), new Running() },
        { 2, new ReplayParentChange(), new Running() },
    };

    [Theory, MemberData(nameof(Transforms))]
    public void A_place_has_its_bytes(string hex, ReplayTransform recorder)
    {
        Stage.Set();
        var replayObject = Stage.Recorded("Thing", recorder);
        replayObject.Transform.SetPose(place.Position, place.Rotation);
        replayObject.Transform.LocalScale = place.LocalScale;
        Assert.Equal(hex, Written(recorder).AsHexString);
    }

    [Fact]
    public void An_animator_has_its_bytes()
    {
        Stage.Set();
        var controller = new AnimatorController("Legs").With(ParameterType.Float, "x").With(ParameterType.Bool, "isRunning");
        var state = controller.AddLayer("Base Layer").Add("Stand", Stage.Clip("clip \"Stand\" 1 loop"));
        var animator = new Animator { Controller = controller };
        var recorder = new ReplayAnimator();
        Stage.Recorded("Player", animator, recorder);
        animator.SetBool("isRunning", true);

        string Hash(int hash) => hash.ToString("X8");
        // No step runs before the recorder writes, so the state has not moved on and x is still 0:
        // both stand as four zero bytes. Each hash takes four bytes and the bool a single one,
        // which makes 26 in all.
        string expected = "0E" + "01" + Hash(state.FullPathHash) + "00000000"
            + "02" + Hash(NameHash.Of("x")) + "01" + "00000000" + Hash(NameHash.Of("isRunning")) + "04" + "01";
        Assert.Equal(expected, Written(recorder).AsHexString);
        Assert.Equal(26, expected.Length / 2);
    }

    [Theory, MemberData(nameof(Sizes))]
    public void Each_recorder_takes_as_little_as_it_can(int size, ReplayRecordableBehaviour recorder, Component observed)
    {
        Stage.Set();
        Stage.Recorded("Thing", observed, recorder);
        Assert.Equal(size, Written(recorder).Size);
    }

    /// <summary>
    /// The first byte tells how wide the length is: 02 for one byte, 04 for two, 08 for four. The
    /// highest value of a width already goes to the next one, so 254 is FE but 255 is 00FF, and
    /// 65535 takes four bytes.
    /// </summary>
    [Theory]
    [InlineData(254, "02" + "0102" + "FE")]
    [InlineData(255, "04" + "0102" + "00FF")]
    [InlineData(65535, "08" + "0102" + "0000FFFF")]
    public void A_recorders_part_begins_with_its_length(int length, string begins)
    {
        var content = ReplayState.FromByteArray(new byte[length]);
        var (state, data) = (new ReplayState(), new ReplayComponentData(new ReplayIdentity(0x0102), ReplayComponentData.NoFormatter, content));
        data.OnReplaySerialize(state);
        Assert.StartsWith(begins, state.AsHexString);
        Assert.Equal(begins.Length / 2 + length, state.Size);
        Assert.True(ReplayComponentData.Read(state).ComponentStateData.IsDataEqual(content));
    }

    [Fact]
    public void An_object_is_made_of_its_recorders()
    {
        Stage.Set();
        var replayObject = Stage.Recorded("Thing", new ReplayEnabledState { ReplayIdentity = new ReplayIdentity(0x0201) });
        // After the object's own 04 and 0001 comes the recorder's part: 03, the identity 0201,
        // formatter number 03 (ReplayEnabledStateFormatter), a length of 01 and the one byte of
        // content. An object without recorders shrinks to a single zero byte.
        Assert.Equal("04" + "0001" + "03" + "0201" + "03" + "01" + "01", Written(replayObject).AsHexString);
        Assert.Equal("00", Written(Stage.Recorded("Nothing")).AsHexString);
    }

    /// <summary>
    /// The number of a formatter is written into recordings, so giving one a new number would make
    /// existing recordings name the wrong formatter. GetFormatter hands out one shared instance,
    /// CreateFormatter a new one each time, and a number without a formatter, such as 4, gives
    /// null.
    /// </summary>
    [Fact]
    public void Formatters_keep_their_numbers()
    {
        Assert.Equal([1, 2, 3, 5, 6, 7, 8, 9, 10], new[]
        {
            typeof(ReplayAnimatorFormatter), typeof(ReplayAudioFormatter), typeof(ReplayEnabledStateFormatter), typeof(ReplayObjectFormatter),
            typeof(ReplayParentChangeFormatter), typeof(ReplayParticleSystemFormatter), typeof(ReplayRiggedGenericFormatter),
            typeof(ReplayRiggedHumanoidFormatter), typeof(ReplayTransformFormatter),
        }.Select(type => (int)ReplayFormatter.GetFormatterId(type)));
        Assert.Same(ReplayFormatter.GetFormatter(10), ReplayFormatter.GetFormatter(10));
        Assert.NotSame(ReplayFormatter.CreateFormatter(10), ReplayFormatter.CreateFormatter(10));
        Assert.Null(ReplayFormatter.GetFormatter(4));
        Assert.Null(ReplayFormatter.GetFormatter(99));
    }

    /// <summary>
    /// Takes the interface, so that a single recorder and a whole replay object can be written the
    /// same way.
    /// </summary>
    private static ReplayState Written(IReplaySerialize recorder)
    {
        var state = new ReplayState();
        recorder.OnReplaySerialize(state);
        return state;
    }

    private static Transform Place()
    {
        // Each axis has a different position, so swapped axes show in the bytes, and the scale of
        // 2 differs from the usual 1.
        var transform = new Transform { LocalScale = new Vector3(2f) };
        transform.LocalPosition = new Vector3(1f, 2f, -3f);
        transform.LocalRotation = Rotations.Euler(0f, 90f, 0f);
        return transform;
    }

    private static LineRenderer Line(int points)
    {
        var line = new LineRenderer();
        for (int i = 0; i < points; i++) line.Points.Add(new Vector3(i));
        return line;
    }
}
