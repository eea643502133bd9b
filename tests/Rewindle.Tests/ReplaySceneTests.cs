/*
 * Checks who takes part in recordings and playbacks, how a scene is frozen and released, how
 * preparers follow the settings, and how record sizes are reckoned. Tests set their world up with
 * Stage and then move it on by whole steps. The storages filled in the first test are read back
 * snapshot by snapshot, and one of them is then played. The helper behaviour at the end writes one
 * byte and asks the statistics to leave it out, which gives the size test its special case.
 */
using System.Numerics;
using Rewindle.Lifecycle;
using Rewindle.Operations;
using Rewindle.Preparation;
using Rewindle.Recorders;
using Rewindle.States;
using Rewindle.Statistics;
using Rewindle.Storage;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Storage;

namespace Rewindle.Tests;

/// <summary>Who takes part, and what becomes of him meanwhile.</summary>
public class ReplaySceneTests
{
    [Fact]
    public void Somebody_can_join_one_recording_and_leave_it()
    {
        ReplayObject first = null!;
        Stage.Set(() => first = Stage.Runner());
        var (one, other) = (new ReplayMemoryStorage(), new ReplayMemoryStorage());
        // The second recording gets a scene of its own around the same object, so that a change to
        // one can be told from a change to both.
        var (here, there) = (ReplayManager.BeginRecording(one, first), ReplayManager.BeginRecording(other, new ReplayScene(first)));
        var late = Stage.Runner("Late");
        Stage.Steps(10);
        ReplayManager.AddReplayObjectToRecordOperation(here, late.Owner);
        Stage.Steps(10);
        // Each object brings one recorded behaviour, its ReplayTransform, so the numbers count
        // objects: two here, and one there, which late hasn't joined.
        Assert.Equal((2, 1), (here.Scene.ActiveReplayBehaviours.Count(), there.Scene.ActiveReplayBehaviours.Count()));
        ReplayManager.RemoveReplayObjectFromRecordOperation(here, late.Owner);
        // From here late is in both recordings, as the call names none. It ends with about 20
        // steps in the first storage and 10 in the second, hence the comparison of counts below.
        ReplayManager.AddReplayObjectToRecordScenes(late.Owner);
        Stage.Steps(10);
        ReplayManager.RemoveReplayObjectFromRecordScenes(late.Owner);
        here.StopRecording();
        there.StopRecording();
        Assert.False(late.IsRecordingOrPaused);
        // Distinct keeps the order of first appearance, so [1, 2] also says that the runner was
        // alone at the start.
        Assert.Equal([1, 2], Counts(one).Distinct());
        Assert.Equal([1, 2], Counts(other).Distinct());
        Assert.True(Counts(one).Count(count => count == 2) > Counts(other).Count(count => count == 2));

        var playback = ReplayManager.BeginPlayback(one, first);
        ReplayManager.AddReplayObjectToPlaybackOperation(playback, late.Owner);
        // The script would move the object against the played data, so joining a playback switches
        // it off and leaving switches it on.
        Assert.False(late.Get<Running>()!.Enabled);
        ReplayManager.RemoveReplayObjectFromPlaybackScenes(late.Owner);
        Assert.True(late.Get<Running>()!.Enabled);
        Assert.Throws<InvalidOperationException>(() => ReplayManager.AddReplayObjectToPlaybackScenes(new SceneObject("Nobody")));
        late.Owner.Destroy();
        Stage.Steps(1);
        // A destroyed object counts as null here, although late still holds a reference.
        Assert.Throws<ArgumentNullException>(() => ReplayManager.RemoveReplayObjectFromPlaybackOperation(playback, late));

        // Snapshot ids start at 1 and must run without gaps up to SnapshotSize; a missing one
        // would end the test with a null reference.
        static IEnumerable<int> Counts(ReplayStorage storage) =>
            Enumerable.Range(1, storage.SnapshotSize).Select(id => storage.FetchSnapshot(id)!.Identities.Count);
    }

    /// <summary>A scene can be held still without any recording, and put back.</summary>
    [Theory]
    [InlineData(RestoreSceneMode.RestoreState)]
    [InlineData(RestoreSceneMode.KeepState)]
    public void A_scene_can_be_held_still(RestoreSceneMode after)
    {
        ReplayObject held = null!, free = null!;
        Stage.Set(() => (held, free) = (Stage.Runner(), Stage.Runner("Free")));
        var scene = ReplayScene.FromCurrentSceneExcept(null, free);
        var place = held.Transform.Position;
        scene.SetReplaySceneMode(ReplaySceneMode.Playback);
        Stage.Steps(10);
        Assert.Equal(place, held.Transform.Position);
        Assert.NotEqual(place, free.Transform.Position);
        held.Transform.Position = Vector3.One;
        scene.SetReplaySceneMode(ReplaySceneMode.Live, after);
        // Checked before the next step, since the script would then write a new position over
        // either result.
        Assert.Equal(after == RestoreSceneMode.RestoreState ? place : Vector3.One, held.Transform.Position);
        Stage.Steps(1);
        Assert.True(held.Get<Running>()!.Enabled);
    }

    [Fact]
    public void The_settings_file_says_who_is_made_passive_and_what_can_be_made_again()
    {
        ReplayPrefab.Offer("Things/Cone", static () => new ReplayPrefab("Cone", new ReplayIdentity(60002), static () => Stage.Recorded("Cone")));
        // Running is to be skipped, the preparer for RigidBody is off and Light isn't mentioned,
        // so of the three only the light is disabled for playback. The entry with an unknown type
        // must not get in the way. Renaming Running or its assembly has to be followed here.
        var settings = Json.Read<ReplaySettings>("""
            {
              "PrefabProviders": [{ "ResourcesPath": "Things/Cone", "AllowPooling": false }],
              "DefaultReplayPreparer": {
                "SkipTypes": [
                  { "AssemblyQualifiedTypeName": "Rewindle.Tests.Running, Whistlemark.Rewindle.Tests" },
                  { "AssemblyQualifiedTypeName": "Nothing, Nowhere" }
                ],
                "PreparerSettings": [
                  { "ComponentPreparerType": { "AssemblyQualifiedTypeName": "Whistlemark.Engine.Physics.RigidBody, Whistlemark.Engine" }, "Enabled": false }
                ]
              }
            }
            """)!;
        try
        {
            var (body, script, light) = (new RigidBody(), new Running(), new Light());
            Stage.Set(() => Stage.Recorded("Thing", body, script, light));
            var preparer = settings.DefaultReplayPreparer.CreateInstance();
            var thing = body.Get<ReplayObject>()!;
            preparer.PrepareForPlayback(thing);
            Assert.Equal((false, true, false), (body.IsKinematic, script.Enabled, light.Enabled));
            preparer.PrepareForGameplay(thing);
            Assert.True(light.Enabled);
            Assert.Equal("Cone", settings.InstantiatePrefabProvider(new ReplayIdentity(60002), Vector3.One, Quaternion.Identity)!.Name);
        }
        finally
        {
            // FindPreparer is static, so the flag could outlast this test; it is set back even
            // when an assertion fails.
            ComponentPreparer.FindPreparer(typeof(RigidBody))!.Enabled = true;
        }
    }

    [Fact]
    public void The_size_of_a_moment_can_be_asked()
    {
        Stage.Set();
        var (runner, shy) = (Stage.Runner(), Stage.Recorded("Shy", new Shy()));
        // 22 bytes are the transform's own data, as measured alone below; the other 8 are what the
        // object's record adds around it, 30 in all.
        int runnerSize = 3 + 5 + 22;
        Assert.Equal((runnerSize, 1, false), Read(ReplayRecordableStatistics.CalculateReplayRecordStorageUsage(runner)));
        Assert.Equal((-1, 1, true), Read(ReplayRecordableStatistics.CalculateReplayRecordStorageUsage(shy)));
        Assert.Equal(2, ReplayRecordableStatistics.CalculateReplayRecordStorageUsage([runner, shy]).EvaluatedComponents);
        Assert.Equal(22, ReplayRecordableStatistics.CalculateReplayRecordStorageUsage(runner.Get<ReplayTransform>()!));
        Assert.Equal(-1, ReplayRecordableStatistics.CalculateReplayRecordStorageUsage(shy.Get<Shy>()!));
        // Alone, a suppressed behaviour gives -1, but in a list the byte it wrote is counted: 22
        // for the transform and 1 for the bool.
        Assert.Equal(22 + 1, ReplayRecordableStatistics.CalculateReplayRecordStorageUsage([runner.Get<ReplayTransform>()!, shy.Get<Shy>()!]));

        static (int, int, bool) Read(ReplayRecordableStatistics.ReplayObjectStatistics found) =>
            (found.ByteSize, found.EvaluatedComponents, found.DidSupressComponents);
    }

    /// <summary>Has nothing real to show yet.</summary>
    private sealed class Shy : ReplayRecordableBehaviour
    {
        public override void OnReplaySerialize(ReplayState state)
        {
            state.Write(true);
            ReplayRecordableStatistics.SupressStatisticsDuringEditMode();
        }

        public override void OnReplayDeserialize(ReplayState state) { }
    }
}
