/*
 * Records things while they change, plays the recording back and checks that they look as they did
 * at the same moment. A test sets the stage, records over a number of steps of a sixtieth of a
 * second, stops, and then steps through the playback, comparing with what was noted while
 * recording. Other tests check what must hold once a playback stops, when the live state returns.
 * The last ones cover a recording whose storage is full and the reporting of sizes. The paints are
 * shared between tests, so a test that alters one has to put it back.
 */
using System.Numerics;
using Rewindle.Formatters;
using Rewindle.Operations;
using Rewindle.Recorders;
using Rewindle.Statistics;
using Rewindle.Storage;
using Rewindle.Storage.Streams;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Changes = Rewindle.Formatters.ReplayMaterialChangeSerializer.ReplayMaterialChangeSerializeFlags;
using Colours = Rewindle.Formatters.ReplayMaterialSerializer.ReplayMaterialSerializeFlags;

namespace Rewindle.Tests;

/// <summary>One thing of each kind, changed by the clock: at second 1 of the replay it is what it was at second 1.</summary>
public class RecorderPlaybackTests
{
    /// <summary>
    /// Shared by the paint case in Kinds and by Each_slot_gets_its_own_material_back, which
    /// compares these very instances.
    /// </summary>
    private static readonly Material[] paints = [new("Red") { Colour = Colour.Hex("#FF0000") }, new("Blue") { Colour = Colour.Hex("#0000FF") }];

    /// <summary>
    /// Each kind has an action that sets the subject for a given time and a function that sums up
    /// its look. The looks are rounded, as playback blends between snapshots of every other frame
    /// and needn't hit a value exactly. The material has a red of 0.25 at second 1, which gives 2,
    /// and of 0.75 at second 3, which gives 6. The line has 60 points at second 1, and any count
    /// from 60 to 63 gives 15. The sound starts once, at step 46 (0.767 s), the one step inside the
    /// window. Particles move on by themselves, so their action is empty.
    /// </summary>
    public static TheoryData<string, Component, ReplayRecordableBehaviour, Action<Component, float>, Func<Component, object>> Kinds => new()
    {
        { "line", new LineRenderer(), new ReplayLineRenderer(),
            (line, time) => ((LineRenderer)line).Points.Add(new Vector3(time, 0f, 0f)), line => ((LineRenderer)line).Points.Count / 4 },
        { "trail", new TrailRenderer { Lifetime = 100f }, new ReplayTrailRenderer(),
            (trail, time) => trail.Transform.Position = new Vector3(time, 0f, 0f), trail => ((TrailRenderer)trail).Points.Count / 3 },
        { "material", new MeshRenderer { SharedMaterial = new Material("Light") }, new ReplayMaterial(),
            (mesh, time) => ((MeshRenderer)mesh).SharedMaterial!.Colour = new Colour(time / 4f, 0f, 0f),
            mesh => MathF.Round(((MeshRenderer)mesh).SharedMaterial!.Colour.R * 8f) },
        { "paint", new MeshRenderer { SharedMaterial = paints[0] }, new ReplayMaterialChange { AvailableMaterials = paints },
            (mesh, time) => ((MeshRenderer)mesh).SharedMaterial = paints[time < 1.5f ? 0 : 1], mesh => ((MeshRenderer)mesh).SharedMaterial!.Name },
        { "switch", new Light(), new ReplayComponentEnabledState(),
            (light, time) => light.Enabled = time < 1.5f, light => light.Enabled },
        { "particles", new ParticleEmitter { Duration = 10f }, new ReplayParticleSystem(),
            (_, _) => { }, particles => MathF.Round(((ParticleEmitter)particles).Time * 8f) },
        { "particles, cheaply", new ParticleEmitter { Duration = 10f }, new ReplayParticleSystemV2(),
            (_, _) => { }, particles => MathF.Round(((ParticleEmitter)particles).Time * 2f) },
        { "face", new SkinnedRenderer { Model = Faces.Model }, new ReplayBlendShape(),
            (face, time) => ((SkinnedRenderer)face).SetShapeWeight("Frown", time / 4f), face => MathF.Round(((SkinnedRenderer)face).ShapeWeights[1] * 8f) },
        { "flag on its pole", new Pole(), new ReplayRiggedGeneric(),
            (pole, time) => pole.Transform.Children[0].LocalPosition = new Vector3(0f, time, 0f),
            pole => MathF.Round(pole.Transform.Children[0].LocalPosition.Y * 8f) },
        { "sound", new AudioSource { Clip = new AudioClip("Beep", 1f, 1, static () => new float[AudioClip.Rate]) }, new ReplayAudio(),
            (source, time) => { ((AudioSource)source).Volume = time / 4f; if (time is > 0.75f and < 0.77f) ((AudioSource)source).Play(); },
            source => (((AudioSource)source).IsPlaying, MathF.Round(((AudioSource)source).Volume * 10f)) },
    };

    [Theory, MemberData(nameof(Kinds))]
    public void It_is_again_what_it_was(string kind, Component subject, ReplayRecordableBehaviour recorder,
        Action<Component, float> change, Func<Component, object> look)
    {
        Stage.Set(() => Stage.Recorded(kind, subject, recorder));
        // This recorder has to be told which component to watch, and must know it before the
        // recording begins.
        if (recorder is ReplayComponentEnabledState state) state.ObservedComponent = subject;
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, recordOptions: Stage.EveryOtherFrame);
        object? atOne = null, atEnd = null;
        for (int i = 1; i <= 180; i++)
        {
            // The change comes before the step, so that what the step records and what look sees
            // afterwards belong to the same time. The 180 steps make 3 seconds.
            change(subject, i / 60f);
            Runtime.Step();
            if (i == 60) atOne = look(subject);
        }

        recording.StopRecording();
        atEnd = look(subject);
        // If second 1 looked like the end, a playback that did nothing would pass as well.
        Assert.NotEqual(atOne, atEnd);
        var playback = ReplayManager.BeginPlayback(storage);
        // Sixty steps of playback lead to second 1, the moment when atOne was taken.
        Stage.Steps(60);
        Assert.Equal(atOne, look(subject));
        playback.StopPlayback();
    }

    /// <summary>Two walls share their paints. One alone is recorded, with a paint in it that nobody knows.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Each_slot_gets_its_own_material_back(bool shared)
    {
        var unknown = new Material("Unknown");
        // The slots are Red, Unknown and Blue. The middle one isn't among the available materials,
        // so the recorder has no index for it.
        var wall = new MeshRenderer { SharedMaterials = [paints[0], unknown, paints[1]] };
        var neighbour = new MeshRenderer { SharedMaterials = wall.SharedMaterials };
        var changes = new ReplayMaterialChange { AvailableMaterials = paints, RecordFlags = Changes.AllMaterials | (shared ? Changes.SharedMaterial : 0) };
        // Slot 2 holds Blue, so this recorder works on paints[1], or on an instance of it when the
        // material isn't shared.
        var colour = new ReplayMaterial { MaterialIndex = 2, RecordFlags = Colours.Color | (shared ? Colours.SharedMaterial : 0) };
        Stage.Set(() => (_, _) = (Stage.Recorded("Wall", wall, changes, colour), new SceneObject("Neighbour").Add(neighbour)));
        var storage = new ReplayMemoryStorage();
        // No step lies between beginning and end, so what is checked below comes from what
        // beginning and stopping store by themselves.
        ReplayManager.BeginRecording(storage).StopRecording();
        // Slot 1 gives -1 for the unknown paint. Slot 9 doesn't exist and gives 0, the same as a
        // slot with the first paint, so 0 alone doesn't prove that a slot is there.
        Assert.Equal([0, -1, 1, 0], new[] { 0, 1, 2, 9 }.Select(changes.GetAssignedMaterialIndex));

        // Red and Blue change places, so the playback has something to put right. It has to do so
        // on beginning, as no step follows.
        wall.SharedMaterials = [paints[1], unknown, paints[0]];
        using var playback = ReplayManager.BeginPlayback(storage);
        // Without the shared flags the wall gets copies of its materials, marked by this ending,
        // even in the slot with the unknown paint. The neighbour must keep the very same instances
        // in both cases.
        string own = shared ? "" : " (Instance)";
        Assert.Equal(["Red" + own, "Unknown" + own, "Blue" + own], wall.SharedMaterials.Select(static material => material.Name));
        Assert.Equal([paints[0], unknown, paints[1]], neighbour.SharedMaterials);
        // Painting the target white shows whose material it is: the shared one turns paints[1]
        // white too, a copy leaves it blue.
        colour.GetTargetMaterial()!.Colour = Colour.White;
        Assert.Equal(shared, paints[1].Colour == Colour.White);
        // The paints outlive this test. Left white, Blue would make the unshared case fail if it
        // ran after the shared one.
        paints[1].Colour = Colour.Hex("#0000FF");
    }

    public static TheoryData<ReplayRecordableBehaviour, bool> Bodies => new()
    {
        { new ReplayRiggedHumanoid(), false },
        { new ReplayAnimator(), false },
        { new ReplayAnimator { ReplayIK = ReplayIKFlags.Position | ReplayIKFlags.Rotation | ReplayIKFlags.Weights }, true },
    };

    /// <summary>By its joints or by its motion, and also with a hand that reaches for something that moves.</summary>
    [Theory, MemberData(nameof(Bodies))]
    public void A_body_stands_again_as_it_stood(ReplayRecordableBehaviour recorder, bool reaches)
    {
        Stage.Set();
        var controller = new AnimatorController("Arms");
        // The keys lie at 0 and 2 seconds, and the 120 recorded steps cover just those 2 seconds,
        // so the arm moves all the while.
        controller.AddLayer("Base Layer").Add("Wave", Stage.Clip("clip \"Wave\" 4 loop\n0 aRf=0\n2 aRf=150"));
        var animator = new Animator { Controller = controller };
        Stage.Recorded("Player", animator, recorder);
        float height = 0.8f;
        if (reaches) animator.Reaching += Reach;

        // One step before recording gives the bones a pose, so that the first entry in seen is a
        // real one.
        Runtime.Step();
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, recordOptions: Stage.EveryOtherFrame);
        var seen = new List<Vector3> { Hand() };
        for (int i = 0; i < 120; i++)
        {
            // The goal climbs from 0.8 to 1.52 and then stays there. During playback Reach would
            // still ask for 1.52, so the hand matches the early entries in seen if the goals come
            // from the recording.
            height += 0.006f;
            Runtime.Step();
            seen.Add(Hand());
        }

        recording.StopRecording();
        var playback = ReplayManager.BeginPlayback(storage);
        // Entry i was noted after i steps, so the i-th step of playback is compared with it. Step
        // 115 still lies within the 120 recorded.
        for (int i = 1; i <= 115; i++)
        {
            Runtime.Step();
            Assert.InRange(Vector3.Distance(Hand(), seen[i]), 0f, 0.02f);
        }

        // Shows that the hand went a long way, as one that stayed put would pass the check above
        // without any replay.
        Assert.True(Vector3.Distance(seen[0], seen[115]) > 0.5f);
        playback.StopPlayback();
        Runtime.Step();
        // Stopping brings back the live pose from the end of the recording. One more live step has
        // run since, hence the wider tolerance of 0.04.
        Assert.InRange(Vector3.Distance(Hand(), seen[^1]), 0f, 0.04f);

        // A replay doesn't leave him reaching for what he has let go of since, or the next recording would say he still does.
        animator.Reaching -= Reach;
        playback = ReplayManager.BeginPlayback(storage);
        Stage.Steps(2);
        Assert.Equal(reaches ? 1f : 0f, animator.GetGoal(Limb.RightHand).PositionWeight);
        playback.StopPlayback();
        Assert.Equal(0f, animator.GetGoal(Limb.RightHand).PositionWeight);

        void Reach() => animator.SetGoal(Limb.RightHand,
            animator.GetGoal(Limb.RightHand) with { Position = new Vector3(0.3f, height, 0.4f), PositionWeight = 1f });

        Vector3 Hand() => animator.BoneMatrices[(int)Bone.RightHand].Translation;
    }

    /// <summary>Between the last snapshot before it and the first of it, too.</summary>
    [Fact]
    public void A_hand_that_begins_to_reach_comes_from_where_it_was()
    {
        Stage.Set();
        var controller = new AnimatorController("Arms");
        controller.AddLayer("Base Layer").Add("Stand", Stage.Clip("clip \"Stand\" 4 loop\n0 aRf=0"));
        var animator = new Animator { Controller = controller };
        Stage.Recorded("Player", animator, new ReplayAnimator { ReplayIK = ReplayIKFlags.Position | ReplayIKFlags.Weights });
        // Far from the origin, a goal wrongly taken as (0, 0, 0) before the reach begins would
        // pull the hand backwards, to a negative z. Near the origin the mistake would hardly show.
        animator.Transform.Position = new Vector3(20f, 0f, 20f);
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, recordOptions: Stage.EveryOtherFrame);
        // Twenty steps without a goal and twenty with one put the change in the middle, and the 35
        // steps of playback pass over it.
        Stage.Steps(20);
        animator.Reaching += Reach;
        Stage.Steps(20);
        recording.StopRecording();
        using var playback = ReplayManager.BeginPlayback(storage);
        for (int i = 0; i < 35; i++)
        {
            Runtime.Step();
            Assert.True(animator.BoneMatrices[(int)Bone.RightHand].Translation.Z > -0.1f);
        }

        void Reach() => animator.SetGoal(Limb.RightHand,
            animator.GetGoal(Limb.RightHand) with { Position = new Vector3(20.3f, 1f, 20.4f), PositionWeight = 1f });
    }

    /// <summary>A replay that begins in the same step comes before it.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.2f)]
    public void What_a_body_was_just_asked_for_it_does_after_the_replay(float fade)
    {
        Stage.Set();
        var controller = new AnimatorController("Arms");
        var layer = controller.AddLayer("Base Layer");
        // Wave is added first and is the state the body starts in, so it is what the recording
        // shows.
        foreach (string name in (string[])["Wave", "Point"]) layer.Add(name, Stage.Clip($"clip \"{name}\" 4 loop\n0 aRf=0\n2 aRf=150"));
        var animator = new Animator { Controller = controller };
        Stage.Recorded("Player", animator, new ReplayAnimator());
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage);
        Stage.Steps(30);
        recording.StopRecording();
        // No step runs between this request and the playback, so it is still waiting when the
        // replay takes over. It must neither show during the replay nor be lost by it.
        animator.CrossFade("Point", fade);
        var playback = ReplayManager.BeginPlayback(storage);
        Stage.Steps(10);
        Assert.True(animator.CurrentState().Is("Wave"));
        playback.StopPlayback();
        // Fifteen steps are 0.25 seconds, enough for the longer fade of 0.2 to finish.
        Stage.Steps(15);
        Assert.True(animator.CurrentState().Is("Point"));
    }

    /// <summary>A replay that doesn't show conditions has none to put back.</summary>
    [Fact]
    public void What_the_game_tells_a_body_during_the_replay_still_holds_afterwards()
    {
        Stage.Set();
        var controller = new AnimatorController("Legs").With(ParameterType.Bool, "kicks");
        controller.AddLayer("Base Layer").Add("Kick", Stage.Clip("clip \"Kick\" 1 loop\n0 aRf=0"));
        var animator = new Animator { Controller = controller };
        Stage.Recorded("Player", animator, new ReplayAnimator { ReplayConditions = false });
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage);
        Stage.Steps(10);
        recording.StopRecording();
        // Set to true before the playback and to false during it. If stopping put back the
        // conditions from before, kicks would be true again and the game's last word would be
        // lost.
        animator.SetBool("kicks", true);
        var playback = ReplayManager.BeginPlayback(storage);
        Stage.Steps(5);
        animator.SetBool("kicks", false);
        playback.StopPlayback();
        Assert.False(animator.GetBool("kicks"));
    }

    [Fact]
    public void A_recording_that_finds_the_disk_full_says_so_when_it_ends()
    {
        Stage.Set(() => Stage.Runner());
        using var storage = new ReplayStreamStorage(ReplayStreamSource.FromData([]));
        // A storage made from plain data can't be written, which is reported on beginning. The
        // failed attempt must leave nothing behind that keeps the next recording from starting.
        Assert.Throws<NotSupportedException>(() => ReplayManager.BeginRecording(storage));
        // A MemoryStream over a given array can't grow, so writing past 600 bytes throws
        // NotSupportedException.
        var disk = new MemoryStream(new byte[600]);
        using var small = ReplayStreamStorage.FromStream(disk);
        var recording = ReplayManager.BeginRecording(small, recordOptions: new ReplayRecordOptions { RecordFPS = 60f });
        Stage.Steps(300);
        // The steps themselves don't throw, so the game runs on, and the failure comes out when
        // the recording is stopped. Even then the recording must be disposed, its storage unlocked
        // and nothing left running.
        Assert.Throws<NotSupportedException>(recording.StopRecording);
        Assert.True(recording.IsDisposed);
        Assert.False(small.IsLocked);
        Assert.False(ReplayManager.IsRecordingAny);
    }

    [Fact]
    public void The_size_of_things_can_be_asked()
    {
        Stage.Set();
        var runner = Stage.Runner();
        // The 3 bytes are the object's own head, as in RecordedBytesTests, and 27 is what its
        // recording adds. A ReplayTransform with default settings comes to that: 22 bytes of
        // content and 5 of head.
        Assert.Equal(3 + 27, ReplayRecordableStatistics.CalculateReplayRecordStorageUsage(runner).ByteSize);
        using var storage = new ReplayMemoryStorage();
        Assert.Equal("1.5KB", ReplayStatisticsUtil.GetByteSizeString(1536));
        Assert.Equal("3MB", ReplayStatisticsUtil.GetByteSizeString(3145728));
        // The next unit begins above 1024, not at it: 1024 stays in bytes, while 1536 becomes
        // 1.5KB. Whole values such as 3MB have no decimals.
        Assert.Equal("1024B", ReplayStatisticsUtil.GetByteSizeString(1024));
    }
}

/// <summary>Has a flag that can be raised.</summary>
internal sealed class Pole : Component
{
    /// <summary>
    /// The case in Kinds reaches the flag as Children[0], so it has to be the first child.
    /// </summary>
    protected override void OnCreate() => _ = new SceneObject("Flag", Transform);
}
