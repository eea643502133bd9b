/*
 * Checks recordings on their way to files, streams and byte arrays and back again. One test fixes
 * the layout of a file byte by byte, and others compare a loaded recording with the one it was
 * saved from, read at once or in the background. The rest covers what must be refused or reported:
 * text formats, foreign content, a full disk, an empty recording and data that unpacks to far too
 * much. Recordings.Make supplies the live recordings, and each test has a temporary file name of
 * its own, deleted in Dispose.
 */
using System.IO.Compression;
using System.Numerics;
using Rewindle.States;
using Rewindle.Storage;
using Rewindle.Storage.Streams;

namespace Rewindle.Tests;

public sealed class ReplayFileTests : IDisposable
{
    /// <summary>
    /// This is just a name, and a test creates the file if it needs one. xUnit makes a new instance
    /// for each test, so tests don't meet in the same file.
    /// </summary>
    private readonly string file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid():N}.replay");

    /// <summary>
    /// File.Delete does nothing when the file isn't there, so tests that never write one need no
    /// special care.
    /// </summary>
    public void Dispose() => File.Delete(file);

    /// <summary>One snapshot of one object, unpacked, byte for byte.</summary>
    [Fact]
    public void A_file_has_its_bytes()
    {
        var stream = new MemoryStream();
        using var storage = ReplayStreamStorage.FromStream(stream, "Goal", blockCompressionLevel: CompressionLevel.NoCompression);
        // Write opens the storage for snapshots and persistent data, and Commit completes it. The
        // header at the front holds offsets that depend on the size of all that was stored in
        // between.
        storage.Prepare(ReplayStorageAction.Write);
        var snapshot = new ReplaySnapshot(0.5f, 1);
        snapshot.RecordSnapshot(new ReplayIdentity(258), ReplayState.FromByteArray([0xAA, 0xBB]));
        storage.StoreSnapshot(snapshot);
        storage.PersistentData.StorePersistentData(new ReplayIdentity(3), ReplayState.FromByteArray([0xCC]));
        storage.Prepare(ReplayStorageAction.Commit);

        // Numbers have their lowest byte first here, so identity 258 is 0201. The last three
        // numbers of the header are offsets: the header takes 34 bytes and the segment 28, so the
        // segment table begins at 62 (3E). Its 28 bytes lead to the persistent data at 90 (5A),
        // whose 9 bytes lead to the metadata at 99 (63). The 22 that ends the table is 34, where
        // the segment begins.
        string[] expected =
        [
            "52573330", "78000000", "0200", "03000000", "0000003F", "01000000", "3E000000", "5A000000", "63000000", // header
            "01000000", "01", "0100", // segment 1, compressed, one snapshot
            "0000003F", "01000000", "03000000", "0100", "0201", "00", "0200", "AABB", // at 0.5, number 1, 3 bytes, one state
            "01000000", "01000000", "01000000", "01000000", "0000003F", "0000003F", "22000000", // segment table
            "0000", "0100", "0300", "0100", "CC", // persistent data
            "19", Convert.ToHexString("Rewindle.Storage.ReplayMetadata"u8), // metadata
        ];
        // The type's name has 31 characters, so its length byte is 1F. Whatever follows the name
        // isn't compared, as the check is for the beginning alone.
        expected[^2] = "Rewindle.Storage.ReplayMetadata".Length.ToString("X2");
        Assert.StartsWith(string.Concat(expected), Convert.ToHexString(stream.ToArray()));

        using var read = ReplayStreamStorage.FromStream(new MemoryStream(stream.ToArray()), blockCompressionLevel: CompressionLevel.NoCompression);
        read.LoadStreamCompletely();
        Assert.Equal("Goal", read.Metadata.ReplayName);
        Assert.Equal("AABB", read.FetchSnapshot(1)!.RestoreSnapshot(new ReplayIdentity(258))!.AsHexString);
        Assert.Equal("CC", read.PersistentData.FetchPersistentData(new ReplayIdentity(3))!.AsHexString);
    }

    /// <summary>
    /// Goes both ways, through a file and through a byte array, and compares every snapshot and not
    /// just the totals.
    /// </summary>
    [Fact]
    public void A_saved_recording_is_the_same_when_loaded()
    {
        using var original = Recordings.Make(seconds: 5);
        Assert.True(original.SaveToFile(file));
        Assert.True(ReplayFileStorage.IsReplayFile(file));
        Assert.Equal("Stage", ReplayFileStorage.ReadMetadataOnly(file).SceneName);

        using var loaded = new ReplayMemoryStorage();
        Assert.True(loaded.LoadFromFile(file));
        AssertSame(original, loaded);
        using var again = new ReplayMemoryStorage();
        Assert.True(again.FromBytes(original.ToBytes()));
        AssertSame(original, again);

        static void AssertSame(ReplayStorage a, ReplayStorage b)
        {
            Assert.Equal((a.SnapshotSize, a.Duration, a.MemorySize), (b.SnapshotSize, b.Duration, b.MemorySize));
            // Snapshots are numbered from 1, so the last one has the number SnapshotSize.
            for (int i = 1; i <= a.SnapshotSize; i++)
            {
                var (one, other) = (a.FetchSnapshot(i)!, b.FetchSnapshot(i)!);
                Assert.Equal(one.TimeStamp, other.TimeStamp);
                Assert.Equal(one.Identities, other.Identities);
                foreach (var identity in one.Identities) Assert.True(one.RestoreSnapshot(identity)!.IsDataEqual(other.RestoreSnapshot(identity)!));
            }
        }
    }

    /// <summary>In the middle of other bytes, at once or beside the game, wholly or only to hear what it is.</summary>
    [Fact]
    public void A_recording_can_be_read_in_many_ways()
    {
        using var original = Recordings.Make(seconds: 3);
        // Three foreign bytes in front and two behind, so a reader that ignores its offset or its
        // length goes wrong.
        byte[] bytes = original.ToBytes(), among = [1, 2, 3, .. bytes, 4, 5];
        Assert.True(original.SaveToFile(file));
        var loads = new ReplayAsyncOperation<ReplayStreamStorage>[]
        {
            ReplayStreamStorage.ReadBytesCompletelyAsync(bytes), ReplayStreamStorage.ReadBytesCompletelyAsync(among, 3, bytes.Length),
        };
        var fileLoad = ReplayFileStorage.ReadFileCompletelyAsync(file);
        var description = ReplayStreamStorage.ReadMetadataOnlyAsync(new MemoryStream(bytes));
        ReplayAsyncOperation[] all = [.. loads, fileLoad, description];
        foreach (var work in all)
        {
            // The long limit makes a load that never ends fail the test instead of hanging it, and
            // leaves slow machines time enough.
            Assert.True(SpinWait.SpinUntil(() => work.IsDone, TimeSpan.FromMinutes(5)));
            Assert.True(work.Success, work.Error);
        }

        var atOnce = ReplayStreamStorage.ReadBytesCompletely(among, 3, bytes.Length);
        foreach (var storage in (ReplayStreamStorage[])[.. loads.Select(static load => load.Result!), fileLoad.Result!, atOnce])
        {
            Assert.Equal(original.SnapshotSize, storage.SnapshotSize);
            Assert.Equal(original.FetchSnapshot(9)!.Size, storage.FetchSnapshot(9)!.Size);
            storage.Dispose();
        }

        Assert.Equal("Stage", description.Result!.SceneName);
        Assert.NotNull(ReplayStreamStorage.ReadMetadataOnly<ReplayMetadata>(new MemoryStream(bytes)));
        // Asking for a class that the recording wasn't saved with gives null, not an exception.
        Assert.Null(ReplayStreamStorage.ReadMetadataOnly<GoalMetadata>(new MemoryStream(bytes)));
        // Capitals in the extension don't count as the text format, so this opens, while goal.json
        // is refused in Texts. The replay is named after the file, without its extension.
        using var capitals = ReplayFileStorage.FromFile("goal.JSON");
        Assert.Equal("goal", capitals.Metadata.ReplayName);
    }

    /// <summary>A game that doesn't know the class still plays the recording.</summary>
    [Fact]
    public void A_game_may_have_more_to_say_of_a_recording()
    {
        using (var original = Recordings.Make(seconds: 1))
        using (var saved = ReplayFileStorage.FromFile(file))
        {
            // Set before copying: CopyTo fills in the scene's name but keeps the object's class
            // and its own fields, as the end of the test shows.
            saved.Metadata = new GoalMetadata { scorer = "Ada", place = Vector3.One };
            Assert.True(original.CopyTo(saved));
        }

        using var loaded = new ReplayMemoryStorage();
        // This has to come before Register, as it shows what a game sees that doesn't know the
        // class: the common part, such as SceneName, can still be read.
        Assert.True(loaded.LoadFromFile(file));
        Assert.Equal("Stage", loaded.Metadata.SceneName);
        // From here on the name in the file leads to GoalMetadata, and reading the same file gives
        // the fields back too.
        ReplayMetadata.Register<GoalMetadata>();
        var found = Assert.IsType<GoalMetadata>(ReplayFileStorage.ReadMetadataOnly(file));
        Assert.Equal(("Ada", Vector3.One), (found.scorer, found.place));
    }

    private sealed class GoalMetadata : ReplayMetadata
    {
        public string scorer = "";
        public Vector3 place;
    }

    /// <summary>
    /// The text format can be asked for by extension, by file type, by stream type or through the
    /// JSON string methods. Each way must end in the same message.
    /// </summary>
    public static TheoryData<Action> Texts =>
    [
        static () => ReplayFileStorage.FromFile("goal.json"),
        static () => ReplayFileStorage.FromFile("goal", ReplayFileType.Json, includeOptionalProperties: true),
        static () => ReplayFileStorage.FromFile("goal", ReplayFileType.Bson),
        static () => ReplayStreamStorage.FromStream(Stream.Null, streamType: ReplayStreamType.Json, includeOptionalProperties: true),
        static () => ReplayStreamStorage.FromStream(Stream.Null, streamType: ReplayStreamType.Bson),
        static () => ReplayStreamStorage.FromJsonString("{}"),
        static () => ReplayStreamStorage.FromStream(new MemoryStream()).ToJsonString(),
    ];

    [Theory, MemberData(nameof(Texts))]
    public void A_replay_as_text_is_refused(Action open) =>
        Assert.Equal("JSON support is not enabled in this build", Assert.Throws<NotSupportedException>(open).Message);

    [Fact]
    public void Saving_beside_the_game_reports_its_end()
    {
        using var original = Recordings.Make(seconds: 3);
        var saving = original.SaveToFileAsync(file);
        Assert.True(SpinWait.SpinUntil(() => saving.IsDone, TimeSpan.FromMinutes(5)));
        Assert.True(saving.Success, saving.Error);
        // Once IsDone is true the storage must be free again, or the game couldn't record into it.
        Assert.False(original.IsLocked);
        Assert.True(ReplayFileStorage.IsReplayFile(file));
    }

    [Fact]
    public void Whoever_begins_anew_keeps_nothing_of_the_first_try()
    {
        using (var storage = ReplayFileStorage.FromFile(file))
        {
            foreach (int snapshots in (ReadOnlySpan<int>)[100, 40])
            {
                // The second Write comes without a Commit after the first. The 40 snapshots must
                // replace the 100, not be added to them or leave numbers 41 to 100 behind.
                storage.Prepare(ReplayStorageAction.Write);
                for (int id = 1; id <= snapshots; id++) storage.StoreSnapshot(new ReplaySnapshot(id, id));
            }

            storage.Prepare(ReplayStorageAction.Commit);
        }

        using var read = ReplayFileStorage.ReadFileCompletely(file);
        Assert.Equal((40, 40), (read.SnapshotSize, read.FetchSnapshot(40)!.SequenceID));
    }

    /// <summary>
    /// Copying at once lets the exception through to the caller. In the background there is nobody
    /// to catch it, so the operation ends with Success false and the message in Error.
    /// </summary>
    [Fact]
    public void A_full_disk_is_reported()
    {
        using var original = Recordings.Make(seconds: 3);
        using var storage = ReplayStreamStorage.FromStream(new FullDisk(1000));
        Assert.Contains("No space", Assert.Throws<IOException>(() => original.CopyTo(storage)).Message);
        using var other = ReplayStreamStorage.FromStream(new FullDisk(1000));
        var saving = original.CopyToAsync(other);
        Assert.True(SpinWait.SpinUntil(() => saving.IsDone, TimeSpan.FromMinutes(5)));
        Assert.False(saving.Success);
        Assert.Contains("No space", saving.Error);
    }

    /// <summary>
    /// An empty recording gives false, and the check must come before the file is opened for
    /// writing, or the older content would be gone.
    /// </summary>
    [Fact]
    public void Nothing_to_save_leaves_the_file_alone()
    {
        File.WriteAllText(file, "an older one");
        using var empty = new ReplayMemoryStorage();
        Assert.False(empty.SaveToFile(file));
        Assert.Equal("an older one", File.ReadAllText(file));
    }

    /// <summary>
    /// The cases go from no content at all to a good beginning: a text, the mark in the wrong
    /// order, the mark alone, and the mark with its next two numbers as in A_file_has_its_bytes (x
    /// is 78), but cut off after 10 of the header's 34 bytes.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("hello, I am a text and no replay at all, whatever my name says")]
    [InlineData("03WR, and then the rest, which is long enough for a header")]
    [InlineData("RW30")]
    [InlineData("RW30x\0\0\0\x02\0")]
    public void A_foreign_file_is_recognised_by_its_content(string content)
    {
        File.WriteAllText(file, content);
        Assert.False(ReplayFileStorage.IsReplayFile(file));
        using var storage = new ReplayMemoryStorage();
        Assert.ThrowsAny<Exception>(() => storage.LoadFromFile(file));
        Assert.Throws<FileNotFoundException>(() => ReplayFileStorage.ReadFileCompletely(file + ".none"));
    }

    /// <summary>A few megabytes that unpack to gigabytes must be given up long before.</summary>
    [Fact]
    public void A_packed_bomb_takes_little_memory()
    {
        var packed = new MemoryStream();
        // The coder has to be closed before packed is measured, as it writes its last bytes then.
        // The 500 blocks of one megabyte are all zeros and shrink to very little.
        using (var coder = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true))
            for (int i = 0; i < 500; i++) coder.Write(new byte[1 << 20]);
        var bytes = new MemoryStream();
        using (var writer = new BinaryWriter(bytes, System.Text.Encoding.UTF8, leaveOpen: true))
        {
            // The header takes 34 bytes and the length of the block 4, so the segment table would
            // begin right where the packed bytes end. The persistent data is said to begin at 34,
            // at the block itself.
            var header = new ReplayStreamHeader { SegmentTableOffset = 34 + 4 + (int)packed.Length, SnapshotCount = 1, Duration = 1f };
            header.PersistentDataOffset = 34;
            header.OnReplayStreamSerialize(writer);
            writer.Write((uint)packed.Length);
            writer.Write(packed.ToArray());
        }

        // Taken after the packing, so that the 500 megabytes made for it don't count. The number
        // is a running total for the whole process, so memory that has been collected meanwhile
        // still shows.
        long before = GC.GetTotalAllocatedBytes(precise: true);
        Assert.Throws<FormatException>(() => ReplayStreamStorage.ReadBytesCompletely(bytes.ToArray()));
        // The limit of 200 megabytes is well under the 500 that unpacking everything would need,
        // but leaves room for the copy of the input.
        Assert.InRange(GC.GetTotalAllocatedBytes(precise: true) - before, 0, 200L << 20);
    }

    /// <summary>
    /// Throws before anything of the write is stored, and a write that ends exactly at room still
    /// fits: 900 + 100 passes with 1000, 901 + 100 doesn't. Writes from a span arrive here too, as
    /// MemoryStream passes them on to this overload in derived classes.
    /// </summary>
    private sealed class FullDisk(int room) : MemoryStream
    {
        public override void Write(byte[] buffer, int offset, int count)
        {
            if (Position + count > room) throw new IOException("No space left on device");
            base.Write(buffer, offset, count);
        }
    }
}

internal static class Recordings
{
    /// <summary>Three runners, recorded live.</summary>
    public static ReplayMemoryStorage Make(int seconds)
    {
        // Each runner gets a number of its own along with its name, so the three can be told
        // apart.
        Stage.Set(() =>
        {
            for (int i = 1; i <= 3; i++) Stage.Runner($"Runner {i}", i);
        });
        var storage = new ReplayMemoryStorage();
        var recording = ReplayManager.BeginRecording(storage);
        // Sixty steps make a second. The caller owns the storage returned and disposes of it.
        Stage.Steps(seconds * 60);
        recording.StopRecording();
        return storage;
    }
}
