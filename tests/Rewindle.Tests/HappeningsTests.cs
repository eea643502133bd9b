/*
 * Checks how calls, events, variables, parents and whole objects enter a recording and come out
 * again in a replay. The recording tests share one path: Stage.Set builds a scene, BeginRecording
 * opens a storage, Stage.Steps lets time pass, StopRecording ends it, and BeginPlayback replays
 * the same storage by steps or by seeking. Sixty steps make one second, which ties step counts to
 * the times sought. Other tests look at identities, at the bytes of a written call and at
 * interpolation. Referee is the recorded behaviour that lists what it heard.
 */
using System.Numerics;
using Rewindle.Lifecycle;
using Rewindle.Operations;
using Rewindle.Recorders;
using Rewindle.Records;
using Rewindle.States;
using Rewindle.Storage;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Rewindle.Tests;

/// <summary>What comes, goes and happens during a recording.</summary>
public class HappeningsTests
{
    /// <summary>
    /// Everything happens after 30 steps, at 0.5 seconds. The replay is therefore checked after 20
    /// steps (0.33 seconds), when nothing may have been heard, and after 50 (0.83 seconds), when
    /// all of it must have been.
    /// </summary>
    [Fact]
    public void Calls_events_and_variables_are_replayed_at_their_moment()
    {
        Referee referee = new();
        Stage.Set(() => Stage.Recorded("Referee", referee));
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, recordOptions: new ReplayRecordOptions { RecordFPS = 10f });
        Stage.Steps(30);
        referee.Blow("penalty", Decision.Goal);
        referee.RecordEvent(7, ReplayState.FromByteArray([1, 2]));
        referee.cards = 3;
        Stage.Steps(30);
        recording.StopRecording();
        // Blow ran Whistle at once, while RecordEvent only noted its event: OnReplayEvent isn't
        // called while recording.
        Assert.Equal(["penalty Goal"], referee.Heard);

        // What happens while nobody records is nobody's memory.
        referee.RecordEvent(8);
        // The live value 5 differs from both recorded ones, 0 and 3, so the checks below can tell
        // the replay's value from the scene's.
        referee.cards = 5;
        referee.Heard.Clear();
        var playback = ReplayManager.BeginPlayback(storage);
        Stage.Steps(20);
        Assert.Empty(referee.Heard);
        Assert.Equal(0, referee.cards);
        Stage.Steps(30);
        // The event is heard before the call although Blow came first: the replay doesn't keep the
        // order between the two kinds.
        Assert.Equal(["event 7: 2 bytes", "penalty Goal"], referee.Heard);
        Assert.Equal(3, referee.cards);
        playback.StopPlayback();
        // Stopping puts back the value from before the playback. Heard keeps its two entries, as
        // it is no replay variable.
        Assert.Equal(5, referee.cards);
        Assert.Equal(2, referee.Heard.Count);
    }

    /// <summary>
    /// Unlike Blow, RecordReplayEvent and Call on the replay object only write to the recording.
    /// Both are noted before the first step, so 20 steps of playback are enough to reach them.
    /// </summary>
    [Fact]
    public void What_an_object_notes_for_a_behaviour_only_happens_in_the_replay()
    {
        Referee referee = new();
        Stage.Set(() => Stage.Recorded("Referee", referee));
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage);
        referee.ReplayPersistentData = ReplayState.FromByteArray([4]);
        referee.ReplayObject!.RecordReplayEvent(referee.ReplayIdentity, 9);
        // Call wants the reflected method; the cast to Delegate turns the method group into an
        // object whose Method can be read.
        referee.ReplayObject.Call(referee.ReplayIdentity, ((Delegate)referee.Whistle).Method, "corner", Decision.Goal);
        Stage.Steps(30);
        recording.StopRecording();
        Assert.Empty(referee.Heard);

        // A second value tells recorded data from live data: the playback shows 04, and disposing
        // it brings 05 back.
        referee.ReplayPersistentData = ReplayState.FromByteArray([5]);
        using (ReplayManager.BeginPlayback(storage))
        {
            Stage.Steps(20);
            Assert.Equal("04", referee.ReplayPersistentData.AsHexString);
        }

        Assert.Equal(["event 9: 0 bytes", "corner Goal"], referee.Heard);
        Assert.Equal("05", referee.ReplayPersistentData.AsHexString);
    }

    /// <summary>
    /// Ways to register a template, all of which must let a replay make and remove objects. Each
    /// function returns the provider, so that the test can make instances with it and unregister it
    /// at the end.
    /// </summary>
    public static TheoryData<Func<ReplayPrefab, ReplayObjectLifecycleProvider>> Providers =>
    [
        ReplayManager.AddReplayPrefabAssetProvider,
        static flares => ReplayManager.AddReplayPrefabCustomProvider(new ReplayObjectDefaultLifecycleProvider(flares, allowPooling: false)),
        static flares => ReplayManager.AddReplayPrefabCustomProvider(new ReplayObjectCustomLifecycleProvider(new ReplayObjectDefaultLifecycleProvider(flares))),
        static flares =>
        {
            // The prefab is offered under the path first, since the resources provider is given
            // only an identity and that path, not the prefab.
            ReplayPrefab.Offer("Things/Flare", () => flares);
            return ReplayManager.AddReplayPrefabResourcesProvider(flares.PrefabIdentity, "Things/Flare");
        },
    ];

    /// <summary>
    /// The flare lives from second 1 to second 2 of a three second recording. The times sought lie
    /// in the middle of each second, and their order crosses its coming and its going both forwards
    /// and backwards.
    /// </summary>
    [Theory, MemberData(nameof(Providers))]
    public void Objects_that_came_and_went_do_so_again_in_both_directions(Func<ReplayPrefab, ReplayObjectLifecycleProvider> register)
    {
        Stage.Set(() => Stage.Runner());
        var flares = new ReplayPrefab("Flare", new ReplayIdentity(60001), static () => Stage.Recorded("Flare", new ReplayTransform()));
        var template = register(flares);
        // A prefab that already has a provider can't be given a second one.
        Assert.Throws<InvalidOperationException>(() => ReplayManager.AddReplayPrefabAssetProvider(flares));
        try
        {
            var storage = new ReplayMemoryStorage();
            var recording = ReplayManager.BeginRecording(storage, recordOptions: new ReplayRecordOptions { RecordFPS = 30f });
            Stage.Steps(60);
            var flare = template.InstantiateReplayInstance(new Vector3(4f, 5f, 6f), Quaternion.Identity)!;
            // Made while the recording runs, the flare is entered by hand, and taken out again
            // before it is destroyed.
            ReplayManager.AddReplayObjectToRecordScenes(flare);
            Stage.Steps(60);
            ReplayManager.RemoveReplayObjectFromRecordScenes(flare);
            template.DestroyReplayInstance(flare);
            Stage.Steps(60);
            recording.StopRecording();
            Assert.Equal(0, Flares());

            var playback = ReplayManager.BeginPlayback(storage);
            foreach (float time in new[] { 0.5f, 1.5f, 2.5f, 1.5f, 0.5f, 1.5f })
            {
                playback.SeekPlayback(time);
                Runtime.Step();
                // Only 1.5 lies between 1 and 2. A count of 2 there would mean that an earlier
                // visit had left its flare behind.
                Assert.Equal(time == 1.5f ? 1 : 0, Flares());
            }

            // The last time sought was 1.5, so a flare is on stage, and it must stand where the
            // recorded one was made.
            Assert.Equal(new Vector3(4f, 5f, 6f), SceneManager.FindByName("Flare")!.Transform.Position);
            // The flare now on stage was made by the replay and has to leave with it.
            playback.StopPlayback();
            Runtime.Step();
            Assert.Equal(0, Flares());
        }
        finally
        {
            // Registrations outlive a test. Left in place, this one would make the next case fail,
            // which registers identity 60001 again.
            ReplayManager.RemoveReplayPrefabProvider(template);
        }

        static int Flares() => SceneManager.FindAll<ReplayObject>().Count(replayObject => replayObject.Name == "Flare");
    }

    /// <summary>A replay lends numbers, and whoever is destroyed gives his back.</summary>
    [Theory]
    [InlineData(RestoreSceneMode.RestoreState)]
    [InlineData(RestoreSceneMode.KeepState)]
    public void Whoever_comes_again_can_be_recorded_again(RestoreSceneMode after)
    {
        // Nothing is asserted here: the test passes if no step throws over a number that is still
        // taken.
        Stage.Set();
        var flares = new ReplayPrefab("Flare", new ReplayIdentity(60004), static () => Stage.Recorded("Flare", new ReplayTransform()));
        var template = ReplayManager.AddReplayPrefabAssetProvider(flares);
        try
        {
            var storage = new ReplayMemoryStorage();
            var recording = ReplayManager.BeginRecording(storage);
            var first = Light();
            Stage.Steps(30);
            ReplayObject[] both = [first, Light()];
            foreach (var flare in both)
            {
                ReplayManager.RemoveReplayObjectFromRecordScenes(flare);
                template.DestroyReplayInstance(flare);
            }

            recording.StopRecording();
            // At 0.1 seconds only the first flare existed, since the second came after 30 steps
            // (0.5 seconds). The playback so ends while a flare of its own is on stage.
            using (var playback = ReplayManager.BeginPlayback(storage, restoreReplayScene: after)) playback.SeekPlayback(0.1f);
            both = [Light(), Light()];
            recording = ReplayManager.BeginRecording(new ReplayMemoryStorage());
            // The number is read while its owner still lives. After the step the heir claims it,
            // within the same recording that began with the flare holding it.
            var number = both[0].ReplayIdentity;
            both[0].Owner.Destroy();
            Runtime.Step();
            ReplayManager.AddReplayObjectToRecordScenes(new SceneObject("Heir").Add(new ReplayObject { ReplayIdentity = number }));
            recording.StopRecording();
        }
        finally
        {
            ReplayManager.RemoveReplayPrefabProvider(template);
        }

        ReplayObject Light()
        {
            var flare = template.InstantiateReplayInstance()!;
            ReplayManager.AddReplayObjectToRecordScenes(flare);
            return flare;
        }
    }

    /// <summary>A template that isn't there is looked for once and missed without harm.</summary>
    [Fact]
    public void A_provider_without_a_template_makes_nothing()
    {
        // Counts how often the template is looked for. A provider has to remember a failed search:
        // missing is used through three of the four entries below, yet the count must end at 1.
        int asked = 0;
        ReplayPrefab.Offer("Things/None", () =>
        {
            asked++;
            return null;
        });
        var missing = new ReplayObjectResourcesLifecycleProvider("Things/None");
        ReplayObjectLifecycleProvider[] empty = [missing, missing, new ReplayObjectCustomLifecycleProvider(), new ReplayObjectCustomLifecycleProvider(missing)];
        foreach (var provider in empty)
            Assert.Equal((ReplayIdentity.Invalid, null), (provider.ItemPrefabIdentity, provider.InstantiateReplayInstance(Vector3.One, Quaternion.Identity)));
        // A resources provider is named by its full path, and a custom provider with nothing
        // inside is called None.
        Assert.Equal((1, "Things/None", "None"), (asked, missing.ItemName, new ReplayObjectCustomLifecycleProvider().ItemName));
        // A path is enough to count as assigned, even if no template is found under it.
        Assert.Equal((true, false), (missing.IsAssigned, new ReplayObjectCustomLifecycleProvider().IsAssigned));
        Assert.Throws<ArgumentException>(() => ReplayManager.AddReplayPrefabResourcesProvider(ReplayIdentity.Invalid, "Things/None"));
    }

    /// <summary>
    /// The ball hangs below the player from 0.5 to 1 second. Seeking to 0.8 makes the replay attach
    /// it, and going back to 0.1 makes it detach it again.
    /// </summary>
    [Fact]
    public void The_ball_hangs_below_whoever_carried_it()
    {
        ReplayObject player = null!, ball = null!;
        Stage.Set(() => (player, ball) = (Stage.Recorded("Player"), Stage.Recorded("Ball", new ReplayParentChange())));
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, recordOptions: new ReplayRecordOptions { RecordFPS = 30f });
        Stage.Steps(30);
        ball.Transform.SetParent(player.Transform);
        Stage.Steps(30);
        // Detached before the playback, the live ball has no parent, so the one found at 0.8 comes
        // from the replay.
        ball.Transform.SetParent(null);
        recording.StopRecording();
        var playback = ReplayManager.BeginPlayback(storage);
        Assert.Null(ball.Transform.Parent);
        playback.SeekPlayback(0.8f);
        Assert.Same(player.Transform, ball.Transform.Parent);
        playback.SeekPlayback(0.1f);
        Assert.Null(ball.Transform.Parent);
    }

    /// <summary>A long career loads thousands of scenes; each gets the numbers it had, and gives them back.</summary>
    [Fact]
    public void Identities_are_given_back_and_the_same_in_every_scene()
    {
        var first = Identities();
        // Each round builds the same scene again. A number that wasn't given back would shift
        // later ones and make the lists differ.
        for (int i = 0; i < 50; i++) Assert.Equal(first, Identities());
        // Five runners with one recorder each make ten numbers. The recorder on the inactive flag
        // is the eleventh, so sleeping children count too.
        Assert.Equal(11, first.Distinct().Count());
        Runtime.Start(seed: 1);
        Assert.All(first, identity => Assert.True(ReplayIdentity.IsIdentityUnique(identity)));

        static List<ReplayIdentity> Identities()
        {
            var runners = new List<ReplayObject>();
            Stage.Set(() =>
            {
                for (int i = 0; i < 5; i++) runners.Add(Stage.Runner());
                var sleeping = new SceneObject("Flag", runners[1].Transform);
                sleeping.Add(new ReplayTransform());
                sleeping.SetActive(false);
            });
            // The first runner and its recorders draw new numbers, and these too must come out the
            // same in every round.
            runners[0].ForceRegenerateIdentityWithObservedComponents();
            return [.. runners.SelectMany(runner => runner.ObservedComponents.Select(recorder => recorder.ReplayIdentity).Append(runner.ReplayIdentity))];
        }
    }

    /// <summary>
    /// Order decides: a enters the scene first and keeps 500, while b finds it taken and gets
    /// another.
    /// </summary>
    [Fact]
    public void Two_objects_with_one_number_part_ways()
    {
        var (a, b) = (new ReplayObject { ReplayIdentity = new ReplayIdentity(500) }, new ReplayObject { ReplayIdentity = new ReplayIdentity(500) });
        Stage.Set(() =>
        {
            new SceneObject("a").Add(a);
            new SceneObject("b").Add(b);
        });
        Assert.Equal(500, a.ReplayIdentity.ID);
        Assert.NotEqual(500, b.ReplayIdentity.ID);
        // 65535 is the largest number that 16 bits hold; one more is refused.
        Assert.Throws<InvalidOperationException>(() => new ReplayIdentity(65536));
    }

    /// <summary>
    /// The first copy finds 500 and 501 free and has them in both modes. The second is made while
    /// the first still exists: KeepIdentity lets it share both numbers, and under NewIdentity at
    /// least one must differ.
    /// </summary>
    [Theory]
    [InlineData(IDAssignMode.KeepIdentity, true)]
    [InlineData(IDAssignMode.NewIdentity, false)]
    public void A_copy_of_a_template_keeps_its_numbers_if_it_is_told_to(IDAssignMode mode, bool keeps)
    {
        Stage.Set();
        var (first, second) = (Copy(), Copy());
        Assert.Equal((500, 501), (first.Item1, first.Item2));
        Assert.Equal(keeps, first == second);

        (int, int) Copy()
        {
            var copy = new ReplayObject { ReplayIdentity = new ReplayIdentity(500), PrefabIdentity = new ReplayIdentity(60003), InstantiateIdentity = mode };
            var recorder = new ReplayTransform { ReplayIdentity = new ReplayIdentity(501) };
            var thing = new SceneObject("Copy");
            thing.Add(copy);
            thing.Add(recorder);
            return (copy.ReplayIdentity.ID, recorder.ReplayIdentity.ID);
        }
    }

    [Fact]
    public void A_call_is_written_with_its_arguments()
    {
        var whistle = typeof(Referee).GetMethod(nameof(Referee.Whistle))!;
        var state = new ReplayState();
        Assert.True(ReplayMethods.SerializeMethodInfo(whistle, state, "a", Decision.Goal));
        // Behind the hash, 0002 counts the arguments, 000161 holds "a" (61 is its character code
        // in hex) and 00000001 is Decision.Goal as a four-byte integer, highest byte first.
        Assert.Equal("38" + ReplayMethods.GetReplayMethodHash(whistle).ToString("X8") + "0002" + "000161" + "00000001", state.AsHexString);
        Assert.True(ReplayMethods.DeserializeMethodInfo(state, out var method, out object?[]? arguments));
        Assert.Equal(whistle, method);
        Assert.Equal(["a", Decision.Goal], arguments);
        // Silences messages up to Error while the two refused calls below are tried.
        Whistlemark.Engine.Diagnostics.Log.Least = Whistlemark.Engine.Diagnostics.LogLevel.Error + 1;
        // Whistle takes two arguments, so one is too few.
        Assert.False(ReplayMethods.SerializeMethodInfo(whistle, state, "a"));
        // Blow fits the arguments but lacks the ReplayMethod attribute.
        Assert.False(ReplayMethods.SerializeMethodInfo(typeof(Referee).GetMethod(nameof(Referee.Blow))!, state, "a", Decision.Goal));
        // Reading had reached the end of the state, so a refused call that wrote anything would
        // leave bytes to read here.
        Assert.True(state.EndRead);
    }

    /// <summary>
    /// The hash stands for the method in written calls, so another result would leave recordings
    /// made before without their method. A zero character ends the text: "\0abc" hashes like an
    /// empty one.
    /// </summary>
    [Theory]
    [InlineData("", 371857150)]
    [InlineData("\0abc", 371857150)]
    public void The_hash_of_a_name_never_changes(string text, int hash) => Assert.Equal(hash, ReplayMethods.CalculateFixedStringHash(text));

    /// <summary>
    /// A quarter of the way from 10 to 20 is 12.5, which becomes 12 as a byte. A share of 2 would
    /// give 30 but is held at the end value. Mixed types and strings give null.
    /// </summary>
    [Theory]
    [InlineData((byte)10, (byte)20, 0.25f, (byte)12)]
    [InlineData((byte)10, (byte)20, 2f, (byte)20)]
    [InlineData((short)-10, (short)10, 0.5f, (short)0)]
    [InlineData(1f, 2f, 0.5f, 1.5f)]
    [InlineData(1f, 2, 0.5f, null)]
    [InlineData("a", "b", 0.5f, null)]
    public void Between_two_values_lies_another_if_they_are_of_a_kind(object from, object to, float share, object? expected) =>
        Assert.Equal(expected, ReplayInterpolation.InterpolateValue(from, to, share));
}

/// <summary>
/// Written to recordings by value, so the order of the names matters: Goal must stay 1.
/// </summary>
public enum Decision
{
    NoGoal,
    Goal,
}

/// <summary>Hears what happens, and can be heard in a recording.</summary>
public sealed class Referee : ReplayBehaviour
{
    /// <summary>
    /// Without interpolation a replay jumps from one recorded count to the next, here from 0 to 3.
    /// </summary>
    [ReplayVar(interpolate: false)]
    public int cards;

    public List<string> Heard { get; } = [];

    /// <summary>
    /// Runs Whistle at once and, during a recording, notes the call with its arguments for the
    /// replay.
    /// </summary>
    public void Blow(string why, Decision decision) => RecordMethodCall(Whistle, why, decision);

    /// <summary>
    /// The attribute is what allows this method to be written as a call. A replay runs it again, so
    /// it adds to Heard a second time.
    /// </summary>
    [ReplayMethod]
    public void Whistle(string why, Decision decision) => Heard.Add($"{why} {decision}");

    /// <summary>
    /// Reached through a replay, not when the event is recorded. An event without data arrives with
    /// a state of size 0.
    /// </summary>
    protected internal override void OnReplayEvent(ushort eventID, ReplayState eventData) => Heard.Add($"event {eventID}: {eventData.Size} bytes");
}
