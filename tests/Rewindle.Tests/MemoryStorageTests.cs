/*
 * Checks that storages keep, find, drop and renumber snapshots correctly, mostly without a running
 * scene. Tests fill a ReplayMemoryStorage by hand through the Snapshot helper, call Prepare to
 * change its phase (Write, Commit, Read or Discard), and fetch by time or by sequence number. A
 * float argument to FetchSnapshot means a time and an int means a sequence number, so the type of
 * a literal matters. Segments and highlight reels are checked in the same way.
 */
using Rewindle.States;
using Rewindle.Storage;
using Rewindle.Storage.Streams;

namespace Rewindle.Tests;

public class MemoryStorageTests
{
    /// <summary>
    /// At a steady rate, 20 seconds hold 20 times the rate plus one snapshots, as both ends count:
    /// 20 * 12 + 1 = 241. One fewer is accepted, because the times are rounded floats.
    /// </summary>
    [Theory]
    [InlineData(12f, 12f, 241)]
    [InlineData(30f, 20f, 401)]
    [InlineData(20f, 30f, 601)]
    public void The_window_spans_its_time_whatever_the_rate(float firstRate, float thenRate, int kept)
    {
        var storage = new ReplayMemoryStorage("Window", 20f);
        int id = 1;
        float time = 0f;
        // The time that ends this loop isn't stored; it becomes the start of the second run, so
        // times and numbers go on without a gap.
        for (; time < 60f; time = id++ / firstRate) storage.StoreSnapshot(Snapshot(time, id));
        float since = time;
        // Thirty seconds at the new rate outlast the window of 20, so nothing from the first rate
        // is left.
        for (int i = 0; i < 30 * thenRate; i++) storage.StoreSnapshot(Snapshot(since + i / thenRate, id++));

        Assert.InRange(storage.Duration, 19.9f, 20.01f);
        // Committing makes the oldest snapshot kept number 1 at time 0, which the checks below
        // rely on.
        storage.Prepare(ReplayStorageAction.Commit);
        Assert.InRange(storage.SnapshotSize, kept - 1, kept);
        Assert.Equal(storage.MemorySize, Enumerable.Range(1, storage.SnapshotSize).Sum(sequence => storage.FetchSnapshot(sequence)!.Size));
        Assert.Equal(0f, storage.FetchSnapshot(1)!.TimeStamp);
        Assert.Null(storage.FetchSnapshot(storage.SnapshotSize + 1));
    }

    /// <summary>
    /// Snapshots lie half a second apart: 15.4 falls after the one at 15.0, which is number 31. An
    /// exact hit counts as found, and times outside the recording give its first or last snapshot.
    /// </summary>
    [Theory]
    [InlineData(-1f, 1)]
    [InlineData(0.5f, 2)]
    [InlineData(0.7f, 2)]
    [InlineData(15.4f, 31)]
    [InlineData(99f, 41)]
    public void The_snapshot_of_a_time_is_the_last_before_it(float time, int expected)
    {
        var storage = new ReplayMemoryStorage();
        for (int i = 0; i <= 40; i++) storage.StoreSnapshot(Snapshot(i * 0.5f, i + 1));
        Assert.Equal(expected, storage.FetchSnapshot(time)!.SequenceID);
    }

    [Fact]
    public void A_filled_storage_must_be_emptied_before_it_is_written_again()
    {
        var storage = new ReplayMemoryStorage();
        storage.StoreSnapshot(Snapshot(0f, 1));
        Assert.Throws<InvalidOperationException>(() => storage.Prepare(ReplayStorageAction.Write));
        storage.Prepare(ReplayStorageAction.Discard);
        storage.Prepare(ReplayStorageAction.Write);
        Assert.Equal((0, 0f), (storage.MemorySize, storage.Duration));
        storage.Dispose();
        Assert.Throws<ObjectDisposedException>(() => storage.Duration);
    }

    /// <summary>A window that has dropped its beginning starts at 0 again; how objects came must move with it.</summary>
    [Fact]
    public void What_is_kept_by_time_moves_with_the_start()
    {
        // Of the seconds 0 to 30, the window keeps 20 to 30. Committing turns 20 into 0, so the
        // data stored at 24 has to be found at 4.
        var storage = new ReplayMemoryStorage("Window", 10f);
        var object1 = new ReplayIdentity(1);
        for (int i = 0; i <= 30; i++) storage.StoreSnapshot(Snapshot(i, i + 1));
        foreach (int time in new[] { 3, 24 })
            storage.PersistentData.StorePersistentDataByTimestamp(object1, time, ReplayState.FromByteArray([(byte)time]));
        storage.Prepare(ReplayStorageAction.Commit);
        Assert.Equal(24, storage.PersistentData.FetchPersistentDataByTimestamp(object1, 4f)!.ReadByte());
    }

    [Fact]
    public void A_segment_keeps_repeated_states_once()
    {
        // The segment has room for three snapshots; a fourth is refused.
        var segment = new ReplaySegment(1, 3);
        var identity = new ReplayIdentity(7);
        for (int i = 0; i < 3; i++)
        {
            var snapshot = new ReplaySnapshot(i, i + 1);
            snapshot.RecordSnapshot(identity, ReplayState.FromByteArray([1, 2, 3]));
            snapshot.RecordSnapshot(identity, ReplayState.FromByteArray([9]));
            segment.AddSnapshot(snapshot);
        }

        Assert.Throws<InvalidOperationException>(() => segment.AddSnapshot(new ReplaySnapshot(9f, 9)));
        segment.CompressSegment();
        Assert.Equal([4, 3, 3], segment.Snapshots.Select(snapshot => snapshot.Size));
        // A compressed segment can't be searched; it has to be decompressed first.
        Assert.Throws<InvalidOperationException>(() => segment.FetchSnapshot(1));
        segment.DecompressSegment();
        var states = segment.Snapshots.Select(snapshot => snapshot.RestoreSnapshot(identity)!).ToArray();
        Assert.All(states, state => Assert.Same(states[0], state));

        // A state that three snapshots share goes back to the pool once.
        segment.Dispose();
        Assert.Same(states[0], ReplayState.Pool.GetReusable());
        // Had the state gone back twice, the pool could hand it out again here, and two users
        // would write to one object.
        Assert.NotSame(states[0], ReplayState.Pool.GetReusable());
    }

    [Fact]
    public void Storages_serve_one_recording_at_a_time()
    {
        Stage.Set(() => Stage.Runner());
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage);
        Assert.Throws<InvalidOperationException>(() => ReplayManager.BeginRecording(storage));
        Stage.Steps(30);
        // While it is being recorded to, a storage can't be copied either.
        Assert.Throws<InvalidOperationException>(() => storage.CopyTo(new ReplayMemoryStorage()));
        recording.StopRecording();
        Assert.False(storage.IsLocked);
        Assert.False(ReplayManager.IsRecordingAny);
        Assert.InRange(storage.Duration, 0.45f, 0.55f);
    }

    [Fact]
    public void A_reel_plays_recordings_one_after_another()
    {
        using var reel = new ReplayHighlightReelStorage([Recording(10), Recording(5)]);
        // Recordings of 10 and 5 seconds hold 11 and 6 snapshots, as each has one at 0.
        Assert.Equal((15f, 17), (reel.Duration, reel.SnapshotSize));
        // Second 12 of the reel is second 2 of the second recording, whose snapshot keeps its own
        // number 3.
        Assert.Equal(3, reel.FetchSnapshot(12f)!.SequenceID);
        // The seam at 10 belongs to the first recording.
        Assert.Equal(11, reel.FetchSnapshot(10f)!.SequenceID);
        // Unlike a single storage, a reel gives nothing beyond its end.
        Assert.Null(reel.FetchSnapshot(16f));
        // By sequence, the first recording takes 1 to 11, so 12 is the first snapshot of the
        // second.
        Assert.Equal(1, reel.FetchSnapshot(12)!.SequenceID);
        Assert.True(reel.FetchAround(12.25f, out var from, out var to, out float share));
        Assert.Equal((3, 4, 0.25f), (from.SequenceID, to.SequenceID, share));
        Assert.Throws<NotSupportedException>(() => reel.StoreSnapshot(Snapshot(0f, 1)));

        // Saved, it is one recording; and a reel can be made of files that nobody has opened yet.
        using var stream = new MemoryStream();
        // The storage is closed before the stream is read again below, and the stream stays usable
        // after that.
        using (var whole = ReplayStreamStorage.FromStream(stream)) Assert.True(reel.CopyTo(whole));
        using var saved = new ReplayHighlightReelStorage([ReplayStreamStorage.FromStream(stream)]);
        // Preparing for reading comes before the reel is asked for its length.
        saved.Prepare(ReplayStorageAction.Read);
        Assert.Equal((15f, 17), (saved.Duration, saved.SnapshotSize));
        Assert.True(saved.FetchAround(12.25f, out from, out to, out share));
        // The copy is numbered throughout: 3 and 4 of the second recording follow 11 others and
        // become 14 and 15.
        Assert.Equal((14, 15, 0.25f), (from.SequenceID, to.SequenceID, share));

        static ReplayMemoryStorage Recording(int seconds)
        {
            var storage = new ReplayMemoryStorage();
            for (int i = 0; i <= seconds; i++) storage.StoreSnapshot(Snapshot(i, i + 1));
            return storage;
        }
    }

    /// <summary>
    /// Makes a snapshot with one state of 1 to 5 bytes, depending on the number: 4 gives five
    /// bytes, 5 gives one. Unequal sizes let a wrong memory sum show.
    /// </summary>
    private static ReplaySnapshot Snapshot(float time, int id)
    {
        var snapshot = new ReplaySnapshot(time, id);
        snapshot.RecordSnapshot(new ReplayIdentity(1), ReplayState.FromByteArray(new byte[id % 5 + 1]));
        return snapshot;
    }
}
