using System.IO.Compression;
using System.Numerics;
using Rewindle.Operations;
using Rewindle.Recorders;
using Rewindle.States;
using Rewindle.Storage;
using Rewindle.Storage.Streams;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;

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
    public void A_sound_gets_its_own_pitch_back(float speed, PlaybackDirection direction, RestoreSceneMode after)
    {
        var source = new AudioSource { Pitch = 1.25f };
        Stage.Set(() => Stage.Recorded("Whistle", source, new ReplayAudio()));
        var playback = ReplayManager.BeginPlayback(Record(60), restoreReplayScene: after);
        (playback.PlaybackTimeScale, playback.PlaybackDirection) = (speed, direction);
        playback.SeekPlayback(0.5f);
        Stage.Steps(5);
        Assert.Equal(1.25f * speed * (direction == PlaybackDirection.Forward ? 1f : -1f), source.Pitch);
        playback.StopPlayback();
        Assert.Equal(1.25f, source.Pitch);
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
        Stage.Recorded("Thing", new ParticleEmitter(), subject);
        Assert.Throws<FormatException>(() => subject.OnReplayDeserialize(ReplayState.FromByteArray(Convert.FromHexString(hex))));
    }

    /// <summary>What lies in memory changes, what is seen doesn't.</summary>
    [Fact]
    public void A_recording_larger_than_its_room_in_memory_is_read_again()
    {
        const int Size = 40000, Objects = 10, Snapshots = 30 * 6;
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
        var playback = ReplayManager.BeginPlayback(storage, playbackOptions: new ReplayPlaybackOptions(PlaybackEndBehaviour.StopPlayback));
        (playback.PlaybackTimeScale, playback.PlaybackDirection) = (speed, direction);
        if (direction == PlaybackDirection.Backward) playback.SeekPlaybackNormalized(1f);
        listener.Heard.Clear();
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
        var storage = Record(120, each: frame =>
        {
            if (frame != 60) return;
            listener.RecordEvent(1);
            neighbour.RecordEvent(2);
        });
        var place = runner.Transform.Position;
        var playback = ReplayManager.BeginPlayback(storage);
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

        Assert.InRange(playback.PlaybackTime, 0.2f, 0.4f);
        Stage.Steps(60);
        Assert.Equal([1, 1], listener.Heard);
        playback.StopPlayback();
        Assert.Equal(place, runner.Transform.Position);
    }

    private static ReplayMemoryStorage Record(int frames, Action<int>? each = null)
    {
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage, recordOptions: Stage.EveryOtherFrame);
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
    public List<int> Heard { get; } = [];

    public Action? Hears { get; set; }

    protected internal override void OnReplayEvent(ushort eventID, ReplayState eventData)
    {
        Heard.Add(eventID);
        Hears?.Invoke();
    }
}
