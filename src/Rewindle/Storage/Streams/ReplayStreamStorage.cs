using System.IO.Compression;

namespace Rewindle.Storage.Streams;

/// <summary>
/// Keeps a recording in a stream, segment by segment. Packing, writing and reading are done away from the game's
/// thread; what goes wrong there is raised when the recording is committed, or when reading begins.
/// </summary>
public partial class ReplayStreamStorage : ReplayStorage
{
    private readonly ReplayStreamSource source;
    private readonly bool useSegmentCompression;
    private readonly ReplayCompressStream blocks;
    private readonly ReplayStorageWorker worker = new();
    private readonly List<(ReplaySegment Segment, int Memory)> loadedSegments = [];
    private readonly HashSet<int> damagedSegments = [];

    private ReplayStreamHeader header = new();
    private ReplaySegmentTable segmentTable = new();
    private Stream? readStream;
    private BinaryWriter? writer;
    private ReplaySegment writeSegment = new();

    /// <param name="source">Where the bytes are.</param>
    /// <param name="replayName">Name of the recording, if it gets one.</param>
    /// <param name="useSegmentCompression">Write repeated states only once in each segment.</param>
    /// <param name="blockCompressionLevel">How hard blocks are packed. Not told in the stream: whoever reads must know it.</param>
    public ReplayStreamStorage(ReplayStreamSource source, string? replayName = null, bool useSegmentCompression = true,
        CompressionLevel blockCompressionLevel = CompressionLevel.Optimal) : base(replayName)
    {
        this.source = source;
        this.useSegmentCompression = useSegmentCompression;
        blocks = new ReplayCompressStream(blockCompressionLevel);
    }

    public override bool CanRead => Checked(source).CanRead;

    public override bool CanWrite => Checked(source).CanWrite;

    public override float Duration => Checked(header).Duration;

    public override int MemorySize => Checked(header).MemorySize;

    public override int SnapshotSize => Checked(header).SnapshotCount;

    public override int IdentitySize => Checked(header).IdentityByteSize;

    /// <summary>Something asked for is not written or read yet.</summary>
    public bool IsBuffering => worker.IsBusy;

    public override void Prepare(ReplayStorageAction mode)
    {
        CheckDisposed();
        switch (mode)
        {
            case ReplayStorageAction.Write:
                BeginWriting();
                break;
            case ReplayStorageAction.Commit:
                Commit();
                break;
            case ReplayStorageAction.Read:
                BeginReading();
                break;
            case ReplayStorageAction.Discard:
                Close();
                header = new ReplayStreamHeader();
                segmentTable = new ReplaySegmentTable();
                PersistentData = new ReplayPersistentData();
                break;
        }
    }

    protected override void OnDispose() => Close();

    private void Close()
    {
        worker.Cancel();
        lock (loadedSegments)
        {
            foreach (var (segment, _) in loadedSegments) segment.Dispose();
            loadedSegments.Clear();
            damagedSegments.Clear();
        }

        CloseStreams();
    }

    private void CloseStreams()
    {
        readStream = null;
        writer = null;
        source.Dispose();
    }
}
