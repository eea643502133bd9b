/*
 * Checks how replay behaviours are notified, listed, recorded and switched when something about
 * them is unusual: one throws, is destroyed, never wakes or hides its creation. Stage sets up an
 * engine and wraps behaviours in a recorded object, and most tests then drive the replay calls by
 * hand. Listener writes down what it is told, so that a notification can be compared as text.
 */
using System.Numerics;
using Rewindle.Operations;
using Rewindle.Preparation;
using Rewindle.Recorders;
using Rewindle.Storage;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;

namespace Rewindle.Tests;

/// <summary>Behaviours that are told things, that sleep, or that aren't what they should be.</summary>
public class BehaviourTests
{
    /// <summary>
    /// The text is what Listener notes for that call, its argument included: a position of 3 on
    /// every axis becomes "spawned 3", since only X is written.
    /// </summary>
    public static TheoryData<string, Action<IReadOnlyList<ReplayBehaviour>>> Notifications => new()
    {
        { "start", ReplayBehaviour.InvokeReplayStartEvent },
        { "end", ReplayBehaviour.InvokeReplayEndEvent },
        { "paused True", static behaviours => ReplayBehaviour.InvokeReplayPlayPauseEvent(behaviours, paused: true) },
        { "reset", ReplayBehaviour.InvokeReplayResetEvent },
        { "capture", ReplayBehaviour.InvokeReplayCaptureEvent },
        { "update 0.5", static behaviours => ReplayBehaviour.InvokeReplayUpdateEvent(behaviours, 0.5f) },
        { "spawned 3", static behaviours => ReplayBehaviour.InvokeReplaySpawnedEvent(behaviours, new Vector3(3f), Quaternion.Identity) },
    };

    [Theory, MemberData(nameof(Notifications))]
    public void Everybody_alive_hears_it_whoever_fails(string expected, Action<IReadOnlyList<ReplayBehaviour>> tell)
    {
        Stage.Set();
        Listener[] listeners = [new() { Fails = true }, new(), new()];
        Stage.Recorded("Listeners", listeners);
        listeners[1].Destroy();
        // A step lets the destruction take effect. The array still holds the destroyed listener,
        // so it is the caller's list that contains a dead one.
        Runtime.Step();
        // Setting up may have told them something already; only what tell brings is to be
        // compared.
        foreach (var listener in listeners) listener.Heard.Clear();
        tell(listeners);
        // The first listener notes the call and then throws. The third must hear it all the same,
        // and the exception must not come out of tell.
        Assert.Equal([[expected], [], [expected]], listeners.Select(static listener => listener.Heard));
    }

    [Theory]
    [InlineData(ReplayUpdateMode.Update, 1f)]
    [InlineData(ReplayUpdateMode.LateUpdate, 2f)]
    [InlineData(ReplayUpdateMode.FixedUpdate, 4f)]
    [InlineData(ReplayUpdateMode.Manual, 0f)]
    public void An_operation_works_in_its_own_part_of_the_frame(ReplayUpdateMode mode, float seconds)
    {
        Stage.Set(() => Stage.Runner());
        var storage = new ReplayMemoryStorage();
        using var recording = ReplayManager.BeginRecording(storage, recordOptions: new ReplayRecordOptions { RecordUpdateMode = mode });
        recording.RecordInitialFrame();
        Assert.Equal(1, storage.SnapshotSize);
        // The three ticks have lengths of 1, 2 and 4, so the duration tells which of them were
        // counted: 3 would mean the first two. In manual mode none may count.
        recording.ReplayTickUpdate(1f);
        recording.ReplayTickLateUpdate(2f);
        recording.ReplayTickFixedUpdate(4f);
        Assert.Equal(seconds, storage.Duration);
    }

    /// <summary>Such as somebody who only comes when he is called.</summary>
    [Fact]
    public void Who_never_woke_can_be_recorded()
    {
        ReplayObject sleeper = null!;
        // Switched off while the stage is being set, before a step has run, so its recorders
        // haven't woken when the recording begins.
        Stage.Set(() => (sleeper = Stage.Recorded("Sleeper", new ReplayEnabledState(), new ReplayTransform())).Owner.SetActive(false));
        var scene = new ReplayScene(sleeper);
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, scene, recordOptions: Stage.EveryOtherFrame);
        Stage.Steps(30);
        // Thirty steps off, then thirty on: the recording changes in its middle, so 0.2 lies in
        // the sleeping half and 0.8 in the waking one.
        sleeper.Owner.SetActive(true);
        sleeper.Transform.Position = Vector3.One;
        Stage.Steps(30);
        recording.StopRecording();

        using var playback = ReplayManager.BeginPlayback(storage, scene);
        // Going back to 0.2 shows that seeking backwards switches the object off again.
        foreach (float share in new[] { 0.2f, 0.8f, 0.2f })
        {
            playback.SeekPlaybackNormalized(share);
            Assert.Equal(share > 0.5f, sleeper.Owner.ActiveSelf);
        }
    }

    [Fact]
    public void A_recorder_that_went_before_it_woke_is_forgotten()
    {
        Stage.Set();
        var owner = Stage.Recorded("Thing", new ReplayTransform());
        var part = new SceneObject("Part", owner.Transform);
        // Off before the recorder is added, so that it never wakes. It is still found when the
        // list is rebuilt, which makes two.
        part.SetActive(false);
        part.Add<ReplayTransform>();
        owner.RebuildComponentList();
        Assert.Equal(2, owner.ObservedComponents.Count);
        part.Destroy();
        Runtime.Step();
        // The list isn't rebuilt here after the part has gone, so the dead entry has to be noticed
        // without being told.
        using var recording = ReplayManager.BeginRecording(new ReplayMemoryStorage(), owner);
        Assert.True(owner.CheckComponentListIntegrity());
        Assert.Single(owner.ObservedComponents);
    }

    [Fact]
    public void Who_hides_his_creation_is_told_so()
    {
        Stage.Set();
        var (hiding, open) = (new Hiding(), new Listener());
        Stage.Recorded("Thing", hiding, open);
        // The counterpart: a behaviour that leaves OnCreate alone passes the same check without an
        // exception.
        open.CheckAwakeCalled();
        Assert.Contains("base.OnCreate()", Assert.Throws<InvalidOperationException>(() => hiding.ReplayPersistentData).Message);
    }

    [Fact]
    public void Buttons_work_on_in_a_playback()
    {
        var (button, script) = (new Button(), new Running());
        Stage.Set(() => Stage.Recorded("Thing", button, script));
        // Preparers have to be known before the scene changes its mode, because it is then that
        // they decide what playback switches off. The button stays enabled, the ordinary script
        // doesn't.
        ComponentPreparer.InitializePreparers();
        new ReplayScene(button.Get<ReplayObject>()!).SetReplaySceneMode(ReplaySceneMode.Playback);
        Assert.Equal((true, false), (button.Enabled, script.Enabled));
    }

    /// <summary>
    /// Overrides OnCreate without calling the base, so the base never learns that it was created.
    /// The error must name the missing call.
    /// </summary>
    private sealed class Hiding : ReplayBehaviour
    {
        protected override void OnCreate() { }
    }

    private sealed class Listener : ReplayBehaviour
    {
        public List<string> Heard { get; } = [];

        public bool Fails { get; init; }

        protected internal override void OnReplayStart() => Hear("start");

        protected internal override void OnReplayEnd() => Hear("end");

        protected internal override void OnReplayPlayPause(bool paused) => Hear($"paused {paused}");

        protected internal override void OnReplayReset() => Hear("reset");

        protected internal override void OnReplayCapture() => Hear("capture");

        protected internal override void OnReplayUpdate(float t) => Hear(FormattableString.Invariant($"update {t}"));

        protected internal override void OnReplaySpawned(Vector3 position, Quaternion rotation) => Hear($"spawned {position.X}");

        /// <summary>
        /// Notes the call before it fails, so a throwing listener still proves that it was reached.
        /// </summary>
        private void Hear(string what)
        {
            Heard.Add(what);
            if (Fails) throw new InvalidOperationException("as it should");
        }
    }
}
