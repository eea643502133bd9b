/*
 * Puts recording and playback through bad bytes, oversized content, slow or vanished storage, and
 * listeners that throw, seek or stop, and checks that the scene and the other participants come
 * through unharmed. A typical test builds its scene with Stage.Set, fills a memory storage through
 * Record, then begins a playback and moves time on, sixty steps to a second. Two tests do without
 * a scene and hand snapshots straight to a stream storage. Listener notes what playback tells it,
 * and Impatient stops what it takes part in. ReplayManager and Log are reached statically, so what
 * a test registers there has to be taken back.
 */
using System.IO.Compression;
using System.Numerics;
using Rewindle.Lifecycle;
using Rewindle.Operations;
using Rewindle.Recorders;
using Rewindle.Records;
using Rewindle.States;
using Rewindle.Storage;
using Rewindle.Storage.Streams;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Diagnostics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Rewindle.Tests;

/// <summary>Whatever is wrong with a recording or with those who hear of it, the game goes on as it was.</summary>
public sealed class MishapTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData(RestoreSceneMode.RestoreState)]
    [InlineData(RestoreSceneMode.KeepState)]
    public void Who_is_not_in_the_recording_stays_where_he_stands(RestoreSceneMode after)
    {
        Stage.Set(() => Stage.Runner());
        var storage = Record(60);
        var place = new Vector3(11f, 3f, -44f);
        var newcomer = Stage.Recorded("Newcomer", new ReplayTransform(), new LineRenderer(), new ReplayLineRenderer());
        newcomer.Transform.Position = place;
        newcomer.Get<LineRenderer>()!.Points.Add(place);
        // The second round starts from what the first one restored, so a trace left by a playback
        // would show. Forty steps stay within the recorded second.
        for (int i = 0; i < 2; i++)
        {
            var playback = ReplayManager.BeginPlayback(storage, restoreReplayScene: after);
            for (int frame = 0; frame < 40; frame++)
            {
                Runtime.Step();
                Assert.Equal((place, 1), (newcomer.Transform.Position, newcomer.Get<LineRenderer>()!.Points.Count));
            }

            playback.StopPlayback();
            Assert.Equal((place, 1), (newcomer.Transform.Position, newcomer.Get<LineRenderer>()!.Points.Count));
        }
    }

    [Theory]
    [InlineData(0.5f, PlaybackDirection.Forward, RestoreSceneMode.RestoreState)]
    [InlineData(1f, PlaybackDirection.Backward, RestoreSceneMode.RestoreState)]
    [InlineData(2f, PlaybackDirection.Backward, RestoreSceneMode.KeepState)]
    public void A_sound_goes_on_as_it_was(float speed, PlaybackDirection direction, RestoreSceneMode after)
    {
        var source = new AudioSource { Pitch = 1.25f, Clip = Beep, Loop = true, PlayOnWake = true };
        Stage.Set(() => Stage.Recorded("Whistle", source, new ReplayAudio()));
        var playback = ReplayManager.BeginPlayback(Record(60), restoreReplayScene: after);
        (playback.PlaybackTimeScale, playback.PlaybackDirection) = (speed, direction);
        playback.SeekPlayback(0.5f);
        Stage.Steps(5);
        // Speed scales the source's own pitch and playing backward turns its sign: 1.25 becomes
        // 0.625 at half speed forward and -2.5 at speed 2 backward. After the stop it must be 1.25
        // again.
        Assert.Equal(1.25f * speed * (direction == PlaybackDirection.Forward ? 1f : -1f), source.Pitch);
        playback.PausePlayback();
        playback.StopPlayback();
        Assert.Equal((1.25f, true), (source.Pitch, source.IsPlaying));
    }

    /// <summary>However soon after its end, or before its start, the playback turns round.</summary>
    [Theory]
    [InlineData(PlaybackDirection.Forward, 60, 70)]
    [InlineData(PlaybackDirection.Backward, 91, 101)]
    public void A_sound_that_is_passed_again_is_heard_again(PlaybackDirection first, int earliest, int latest)
    {
        var source = new AudioSource { Clip = Beep };
        Stage.Set(() => Stage.Recorded("Whistle", source, new ReplayAudio()));
        // Ten snapshots a second leave about six frames between two of them, so turning points one
        // frame apart fall differently between snapshots. The sound starts at frame 30, 0.5 s into
        // 2 s.
        var storage = Record(120, new ReplayRecordOptions { RecordFPS = 10f }, frame =>
        {
            if (frame == 30) source.Play();
        });
        using var playback = ReplayManager.BeginPlayback(storage);
        // Forward, the turn comes 60 to 70 frames after the start, at 1 to 1.17 s; backward, 91 to
        // 101 frames before the end, at 0.48 down to 0.32 s. Twenty frames the other way lead back
        // into the sound, for example from 1.17 to 0.83 s.
        for (int frame = earliest; frame <= latest; frame++)
        {
            // One playback serves all the rounds, so the source is silenced first; otherwise a
            // sound from the round before could pass for the one expected.
            source.Stop();
            playback.PlaybackDirection = first;
            playback.SeekPlaybackNormalized(first == PlaybackDirection.Forward ? 0f : 1f);
            Stage.Steps(frame);
            playback.PlaybackDirection = 1 - first;
            Stage.Steps(20);
            Assert.True(source.IsPlaying, $"turned at frame {frame}");
        }
    }

    /// <summary>Some have seen enough whatever they are told, also of the end.</summary>
    [Fact]
    public void Whoever_stops_everything_he_hears_of_stops_it_once()
    {
        var impatient = new Impatient();
        Stage.Set(() => Stage.Recorded("Impatient", impatient, new ReplayTransform()));
        var storage = Record(60);
        // Set only now, because once awake he stops a recording from within its capture and there
        // would be nothing to play.
        impatient.IsAwake = true;
        var playback = ReplayManager.BeginPlayback(storage);
        // The first update stops the playback, and the reset and the end that come with stopping
        // ask for it again from inside. The stop has to bear being entered anew.
        Stage.Steps(2);
        Assert.True(playback.IsDisposed);
        // No step is taken in between: for the operation to come back already disposed, a capture
        // has to happen inside BeginRecording. The manager must not go on counting it.
        Assert.True(ReplayManager.BeginRecording(new ReplayMemoryStorage()).IsDisposed);
        Assert.False(ReplayManager.IsRecordingAny);
    }

    /// <summary>Whatever is no number would spread through everybody who looks at it.</summary>
    [Theory]
    [InlineData("02E7" + "7FC0000040000000C0400000" + "000039A8000039A8", typeof(ReplayTransform))]
    [InlineData("02E7" + "3F80000040000000C0400000" + "00007C00000039A8", typeof(ReplayTransform))]
    [InlineData("02E7" + "3F80000040000000FF7FFFFF" + "000039A8000039A8", typeof(ReplayTransform))]
    [InlineData("7FC0000001", typeof(ReplayParticleSystemV2))]
    [InlineData("23" + "00000000" + "FE003C00", typeof(ReplayAudio))]
    [InlineData("04" + "7F8000007F800000", typeof(ReplayMaterial))]
    public void What_is_not_finite_is_refused(string hex, Type recorder)
    {
        Stage.Set();
        var subject = (ReplayRecordableBehaviour)Activator.CreateInstance(recorder)!;
        // The bytes go to the recorder directly. A playback goes on when a behaviour throws, as
        // the test with Clumsy shows, so the exception wouldn't reach the assertion that way.
        Stage.Recorded("Thing", new ParticleEmitter(), subject);
        Assert.Throws<FormatException>(() => subject.OnReplayDeserialize(ReplayState.FromByteArray(Convert.FromHexString(hex))));
    }

    /// <summary>What lies in memory changes, what is seen doesn't. Thirty of its snapshots are more than one block may hold.</summary>
    [Fact]
    public void A_recording_larger_than_its_room_in_memory_is_read_again()
    {
        // This makes 60000 * 10 * 180 = 108,000,000 bytes before compression, and the memory
        // storage further down may hold only half of it.
        const int Size = 60000, Objects = 10, Snapshots = 30 * 6;
        // Shared by the writer and the reader. The test neither reopens nor rewinds it, so the
        // writing storage must leave it open and the reading one must find the beginning itself.
        using var stream = new MemoryStream();
        using (var storage = ReplayStreamStorage.FromStream(stream, blockCompressionLevel: CompressionLevel.Fastest))
        {
            storage.Prepare(ReplayStorageAction.Write);
            for (int id = 1; id <= Snapshots; id++)
            {
                var snapshot = new ReplaySnapshot(id - 1, id);
                for (uint i = 1; i <= Objects; i++) snapshot.RecordSnapshot(new ReplayIdentity(i), Content(id));
                storage.StoreSnapshot(snapshot);
            }

            storage.Prepare(ReplayStorageAction.Commit);
        }

        using var read = ReplayStreamStorage.FromStream(stream, blockCompressionLevel: CompressionLevel.Fastest);
        read.LoadStreamCompletely();
        // Goes through the recording twice in steps of seven: 2, 9, 16 in the first round, 4, 11,
        // 18 in the second, so early snapshots are needed again after late ones. The expected byte
        // is the id itself, unambiguous because 180 fits a byte.
        for (int id = 1; id <= Snapshots * 2; id += 7)
            Assert.Equal((byte)(id % Snapshots + 1), read.FetchSnapshot(id % Snapshots + 1)!.RestoreSnapshot(new ReplayIdentity(3))!.ReadByte());
        using var memory = new ReplayMemoryStorage { MostLoaded = Size * Objects * Snapshots / 2 };
        Whistlemark.Engine.Diagnostics.Log.Least = Whistlemark.Engine.Diagnostics.LogLevel.Error + 1;
        Assert.False(read.CopyTo(memory));

        static ReplayState Content(int id)
        {
            byte[] content = new byte[Size];
            content[0] = (byte)id;
            return ReplayState.FromByteArray(content);
        }
    }

    [Fact]
    public void A_recording_that_breaks_off_leaves_the_older_one()
    {
        string file = Path.Combine(folder, "Goal.replay");
        Stage.Set(() => Stage.Runner());
        Assert.True(Record(120).SaveToFile(file));
        byte[] older = File.ReadAllBytes(file);
        // Disposed while the recording still runs and without StopRecording. The unfinished take
        // must neither touch the older file nor leave a second one beside it.
        using (var storage = ReplayFileStorage.FromFile(file))
        {
            ReplayManager.BeginRecording(storage);
            Stage.Steps(300);
        }

        Assert.Equal(older, File.ReadAllBytes(file));
        Assert.Single(Directory.GetFiles(folder));
    }

    /// <summary>Nobody waits for more than half a minute of a recording, however slow the disk.</summary>
    [Fact]
    public void A_recording_that_outruns_the_disk_is_held_back()
    {
        var disk = new SlowDisk();
        using var storage = ReplayStreamStorage.FromStream(disk, blockCompressionLevel: CompressionLevel.NoCompression);
        storage.Prepare(ReplayStorageAction.Write);
        int farthest = 0;
        for (int id = 1; id <= 30 * 100; id++)
        {
            storage.StoreSnapshot(new ReplaySnapshot(id, id));
            // Whole groups of 30 snapshots handed over, less the segments flushed so far: after
            // 1000 snapshots and 3 flushes, 33 - 3 = 30. If storing never waited, the lead could
            // come near 100.
            farthest = Math.Max(farthest, id / 30 - disk.Segments);
        }

        storage.Prepare(ReplayStorageAction.Commit);
        Assert.InRange(farthest, 0, 34);
        Assert.Equal(3000, storage.SnapshotSize);
    }

    [Theory]
    [InlineData(1f, PlaybackDirection.Forward)]
    [InlineData(4f, PlaybackDirection.Forward)]
    [InlineData(7f, PlaybackDirection.Backward)]
    public void Nothing_that_happened_is_left_out_at_any_speed(float speed, PlaybackDirection direction)
    {
        Listener listener = new();
        Stage.Set(() => Stage.Recorded("Listener", listener));
        var storage = Record(120, each: frame => listener.RecordEvent((ushort)frame));
        // StopPlayback keeps the playback standing at its end instead of looping, so steps to
        // spare bring no event a second time.
        var playback = ReplayManager.BeginPlayback(storage, playbackOptions: new ReplayPlaybackOptions(PlaybackEndBehaviour.StopPlayback));
        (playback.PlaybackTimeScale, playback.PlaybackDirection) = (speed, direction);
        if (direction == PlaybackDirection.Backward) playback.SeekPlaybackNormalized(1f);
        listener.Heard.Clear();
        // These steps cover the 120 frames even at speed 1. At speed 7 the playback is through in
        // 18, and the events of seven frames fall into one step, none of which may be skipped or
        // repeated.
        Stage.Steps(130);
        Assert.Equal(listener.Heard.Distinct().Count(), listener.Heard.Count);
        Assert.InRange(listener.Heard.Count, 115, 120);
    }

    [Fact]
    public void Two_recordings_hear_of_the_same_things()
    {
        Listener listener = new();
        Stage.Set(() => Stage.Recorded("Listener", listener));
        var (one, other) = (new ReplayMemoryStorage(), new ReplayMemoryStorage());
        var first = ReplayManager.BeginRecording(one);
        // The recordings begin seven frames apart, so they need not take snapshots at the same
        // moments. An event noted once has to reach both.
        Stage.Steps(7);
        var second = ReplayManager.BeginRecording(other);
        for (ushort i = 1; i <= 10; i++)
        {
            listener.RecordEvent(i, ReplayState.FromByteArray([(byte)i]));
            Stage.Steps(6);
        }

        first.StopRecording();
        second.StopRecording();
        foreach (var storage in new[] { one, other })
        {
            listener.Heard.Clear();
            using var playback = ReplayManager.BeginPlayback(storage);
            Stage.Steps(60);
            Assert.Equal(Enumerable.Range(1, 10), listener.Heard);
        }
    }

    /// <summary>Somebody who sees the goal in the replay jumps back to the pass, or has seen enough.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_hears_of_something_may_seek_or_stop(bool stops)
    {
        Listener listener = new(), neighbour = new();
        ReplayObject runner = null!;
        Stage.Set(() =>
        {
            Stage.Recorded("Listener", listener, neighbour);
            runner = Stage.Runner();
        });
        // Both events belong to the same frame, so the neighbour's may still be waiting when the
        // listener seeks or stops.
        var storage = Record(120, each: frame =>
        {
            if (frame != 60) return;
            listener.RecordEvent(1);
            neighbour.RecordEvent(2);
        });
        var place = runner.Transform.Position;
        var playback = ReplayManager.BeginPlayback(storage);
        // Assigned after the playback has begun, since it needs the operation. It takes itself
        // away after one call, or each return to the event would seek back again without end.
        listener.Hears = () =>
        {
            if (stops) playback.StopPlayback();
            else playback.SeekPlayback(0.2f);
            listener.Hears = null;
        };
        Stage.Steps(65);
        Assert.Equal([1], listener.Heard);
        Assert.Equal([2], neighbour.Heard);
        Assert.Equal(stops, playback.IsDisposed);
        if (stops)
        {
            Assert.True(runner.Get<Running>()!.Enabled);
            return;
        }

        // The event lies near 1 s, so about five of the 65 steps follow the seek to 0.2 s and lead
        // to about 0.28 s. Sixty more pass the event a second time.
        Assert.InRange(playback.PlaybackTime, 0.2f, 0.4f);
        Stage.Steps(60);
        Assert.Equal([1, 1], listener.Heard);
        playback.StopPlayback();
        Assert.Equal(place, runner.Transform.Position);
    }

    /// <summary>Whichever of them the scene holds first.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_carried_ball_is_where_it_was(bool ballFirst)
    {
        ReplayObject player = null!, ball = null!;
        Stage.Set(() =>
        {
            if (ballFirst) ball = Ball();
            player = Stage.Runner();
            if (!ballFirst) ball = Ball();
        });
        ball.Transform.SetParent(player.Transform);
        ball.Transform.LocalPosition = new Vector3(0f, 1f, 0.5f);
        var seen = new List<Vector3>();
        // Called before each step, so entry 0 is the start and entry n the place after n steps,
        // which a seek to n / 60 s must show.
        var storage = Record(120, each: _ => seen.Add(ball.Transform.Position));
        var now = ball.Transform.Position;
        using (var playback = ReplayManager.BeginPlayback(storage))
        {
            playback.PausePlayback();
            // Far forward and then back again while paused, so each place has to come from the
            // seek alone, for the ball as well as for the player who carries it.
            foreach (int frame in new[] { 10, 110, 60 })
            {
                playback.SeekPlayback(frame / 60f);
                Assert.InRange(Vector3.Distance(seen[frame], ball.Transform.Position), 0f, 0.02f);
            }
        }

        Assert.InRange(Vector3.Distance(now, ball.Transform.Position), 0f, 0.001f);

        static ReplayObject Ball() => Stage.Recorded("Ball", new ReplayTransform(), new ReplayParentChange());
    }

    /// <summary>Whoever notes something goes on using what he noted it with, and may have nothing to say.</summary>
    [Fact]
    public void A_recording_keeps_what_it_was_given()
    {
        Listener listener = new();
        Stage.Set(() => Stage.Recorded("Listener", listener));
        var storages = new List<ReplayMemoryStorage>();
        // One state serves all the events, cleared and written anew each time. A recording that
        // kept the reference instead of the content would repeat the last note.
        var note = new ReplayState();
        for (byte take = 1; take <= 2; take++)
        {
            listener.ReplayPersistentData.Clear();
            listener.ReplayPersistentData.Write(take);
            storages.Add(Record(30, each: frame =>
            {
                listener.mood = frame < 15 ? null : "angry";
                if (frame is not (10 or 11)) return;
                note.Clear();
                note.Write((byte)(take * 100 + frame));
                listener.RecordEvent(1, note);
            }));
        }

        for (byte take = 1; take <= 2; take++)
        {
            listener.About.Clear();
            using var playback = ReplayManager.BeginPlayback(storages[take - 1]);
            Assert.Equal(take, listener.ReplayPersistentData.ReadByte());
            // Twelve steps pass the events of frames 10 and 11 but not frame 15, so the mood is
            // still null. The null has to be put back too, because recording left the live field
            // at "angry".
            Stage.Steps(12);
            Assert.Null(listener.mood);
            Stage.Steps(12);
            Assert.Equal("angry", listener.mood);
            Assert.Equal([take * 100 + 10, take * 100 + 11], listener.About);
        }

        Assert.Equal("02", listener.ReplayPersistentData.AsHexString);
    }

    /// <summary>Everything else is recorded, and can be saved.</summary>
    [Fact]
    public void What_is_too_long_is_left_out()
    {
        Listener talkative = new();
        Stage.Set(() => Stage.Recorded("Listener", talkative));
        Log.Least = LogLevel.Error + 1;
        // Each oversized thing gets a frame of its own, and the short event in frame 50, after
        // three of them, has to survive.
        using var recorded = Record(60, each: frame =>
        {
            talkative.mood = new string('a', frame == 20 ? 40000 : 1);
            if (frame == 30) talkative.RecordEvent(1, ReplayState.FromByteArray(new byte[70000]));
            if (frame == 40) talkative.RecordMethodCall(talkative.Say, new string('a', 40000));
            if (frame == 50) talkative.RecordEvent(2);
            if (frame == 55) talkative.ReplayPersistentData.Write(new byte[70000]);
        });
        using var loaded = new ReplayMemoryStorage();
        Assert.True(loaded.FromBytes(recorded.ToBytes()));
        Assert.Equal(1f, loaded.Duration, 0.05f);
        using var playback = ReplayManager.BeginPlayback(loaded);
        Stage.Steps(59);
        Assert.Equal([2], talkative.Heard);
    }

    [Fact]
    public void An_operation_that_fails_ends_alone()
    {
        Listener clumsy = new() { Hears = static () => throw new InvalidOperationException("can't bear it") }, neighbour = new();
        Stage.Set(() => Stage.Recorded("Listener", clumsy, neighbour));
        Log.Least = LogLevel.Error + 1;
        var (gone, kept) = (new ReplayMemoryStorage(), new ReplayMemoryStorage());
        var (first, second) = (ReplayManager.BeginRecording(gone), ReplayManager.BeginRecording(kept));
        Stage.Steps(30);
        // The first recording loses its storage while running and has to end without being stopped
        // by the test. The second takes the remaining 30 frames too, which makes the 1 s expected
        // below.
        gone.Dispose();
        clumsy.RecordEvent(1);
        neighbour.RecordEvent(2);
        Stage.Steps(30);
        second.StopRecording();
        Assert.True(first.IsDisposed);
        Assert.Equal(1f, kept.Duration, 0.1f);
        using var playback = ReplayManager.BeginPlayback(kept);
        // On the way the listener throws out of OnReplayEvent, and his neighbour on the same
        // object must hear his own event nevertheless.
        Stage.Steps(59);
        Assert.Equal([2], neighbour.Heard);
    }

    /// <summary>The same goal twice in a reel, with a flare that has burnt out since.</summary>
    [Fact]
    public void A_reel_shows_all_that_its_parts_hold()
    {
        Listener listener = new();
        Stage.Set(() => Stage.Recorded("Listener", listener));
        var flares = new ReplayPrefab("Flare", new ReplayIdentity(60002), static () => Stage.Recorded("Flare", new ReplayTransform()));
        // Registered with the static manager, hence the removal in finally, which also runs when
        // an assertion fails. The playback is declared inside the try, so it is disposed before
        // its provider goes.
        var template = ReplayManager.AddReplayPrefabCustomProvider(new ReplayObjectDefaultLifecycleProvider(flares, allowPooling: false));
        try
        {
            ReplayObject flare = null!;
            var goal = Record(60, each: frame =>
            {
                listener.RecordEvent((ushort)frame);
                if (frame == 2) ReplayManager.AddReplayObjectToRecordScenes(flare = template.InstantiateReplayInstance(Vector3.UnitX, Quaternion.Identity)!);
            });
            // With the recorded flare gone, the one found by name further down has to be made by
            // the playback through the provider.
            flare.Owner.Destroy();
            Runtime.Step();
            using var playback = ReplayManager.BeginPlayback(new ReplayHighlightReelStorage([goal, goal]));
            Stage.Steps(110);
            // One goal holds 60 events, so 100 or more take both parts of the reel.
            Assert.InRange(listener.Heard.Count, 100, 120);
            Assert.Equal(Vector3.UnitX, SceneManager.FindByName("Flare")!.Transform.Position);
        }
        finally
        {
            ReplayManager.RemoveReplayPrefabProvider(template);
        }
    }

    [Fact]
    public void Sparks_stand_still_with_their_smoke()
    {
        ParticleEmitter smoke = new(), sparks = new();
        // Only the smoke has a recorder. The sparks sit on a child object without one and must
        // still be moved to 0.5 s and held there.
        Stage.Set(() => new SceneObject("Sparks", Stage.Recorded("Smoke", smoke, new ReplayParticleSystem()).Transform).Add(sparks));
        using var playback = ReplayManager.BeginPlayback(Record(120));
        playback.SeekPlayback(0.5f);
        playback.PausePlayback();
        Stage.Steps(60);
        Assert.Equal((0.5f, 0.5f), (smoke.Time, sparks.Time), static (one, other) =>
            MathF.Abs(one.Item1 - other.Item1) < 0.05f && MathF.Abs(one.Item2 - other.Item2) < 0.05f);
    }

    private static AudioClip Beep => new("Beep", 0.5f, 1, static () => []);

    private static ReplayMemoryStorage Record(int frames, Action<int>? each = null) => Record(frames, Stage.EveryOtherFrame, each);

    /// <summary>
    /// Calls each before its step, numbered from 1, so what happens in frame n follows n - 1 steps.
    /// The scene has to be set beforehand, and the storage is the caller's to dispose.
    /// </summary>
    private static ReplayMemoryStorage Record(int frames, ReplayRecordOptions options, Action<int>? each)
    {
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, recordOptions: options);
        for (int i = 1; i <= frames; i++)
        {
            each?.Invoke(i);
            Runtime.Step();
        }

        recording.StopRecording();
        return storage;
    }

    /// <summary>Takes its time for every segment, of which each has its own call.</summary>
    private sealed class SlowDisk : MemoryStream
    {
        /// <summary>
        /// Volatile, because the test reads it while segments may be flushed on another thread. The
        /// increment isn't atomic, so the count holds only while one flush runs at a time.
        /// </summary>
        private volatile int segments;

        public int Segments => segments;

        public override void Flush()
        {
            Thread.Sleep(2);
            segments++;
        }
    }
}

/// <summary>Keeps the numbers of all it hears.</summary>
internal sealed class Listener : ReplayBehaviour
{
    [ReplayVar]
    public string? mood;

    public List<int> Heard { get; } = [];

    /// <summary>What the first byte of each said.</summary>
    public List<int> About { get; } = [];

    public Action? Hears { get; set; }

    [ReplayMethod]
    public void Say(string what) => About.Add(what.Length);

    protected internal override void OnReplayEvent(ushort eventID, ReplayState eventData)
    {
        // Noted before Hears is called, so an event counts even if the callback throws or ends the
        // playback. Empty data adds nothing to About.
        Heard.Add(eventID);
        if (eventData.CanRead) About.Add(eventData.ReadByte());
        Hears?.Invoke();
    }
}

internal sealed class Impatient : ReplayBehaviour
{
    public bool IsAwake { get; set; }

    protected internal override void OnReplayCapture()
    {
        if (IsAwake) ReplayObject!.RecordOperations.First().StopRecording();
    }

    protected internal override void OnReplayUpdate(float t) => Stop();

    protected internal override void OnReplayReset() => Stop();

    protected internal override void OnReplayEnd() => Stop();

    /// <summary>
    /// Looks the operation up at every call, so PlaybackOperation must still be set while a reset
    /// or an end is told.
    /// </summary>
    private void Stop() => ReplayObject!.PlaybackOperation!.StopPlayback();
}
