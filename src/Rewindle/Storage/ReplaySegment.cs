namespace Rewindle.Storage;

/// <summary>
/// A run of snapshots that is stored, compressed and loaded as one. Compressing it puts a pointer in the place of
/// every state that the same identity already had earlier in the segment.
/// </summary>
public sealed partial class ReplaySegment : IDisposable, IReplayReusable, IReplayStreamSerialize, IReplayTokenSerialize
{
    public const int DefaultCapacity = 30;

    private readonly List<ReplaySnapshot> snapshots = new(DefaultCapacity);

    public ReplaySegment() : this(1, DefaultCapacity) { }

    public ReplaySegment(int segmentID, int snapshotCount)
    {
        if (snapshotCount > byte.MaxValue) throw new ArgumentException("Snapshot count cannot exceed '255'");
        SegmentID = segmentID;
        SnapshotCapacity = snapshotCount;
    }

    public static ReplayInstancePool<ReplaySegment> Pool { get; } = new(static () => new ReplaySegment());

    [ReplayTokenSerialize("Segment ID")]
    public int SegmentID { get; set; }

    [ReplayTokenSerialize("Capacity", isOptional: true)]
    public int SnapshotCapacity { get; set; }

    /// <summary>True while pointers stand in the segment: then no snapshot can be fetched.</summary>
    [ReplayTokenSerialize("Compressed", isOptional: true)]
    public bool IsCompressed { get; private set; }

    [ReplayTokenSerialize("Snapshots")]
    public IReadOnlyList<ReplaySnapshot> Snapshots => snapshots;

    public int SnapshotCount => snapshots.Count;

    public bool IsFull => snapshots.Count >= SnapshotCapacity;

    public bool IsEmpty => snapshots.Count == 0;

    public ReplaySnapshot? StartSnapshot => IsEmpty ? null : snapshots[0];

    public ReplaySnapshot? EndSnapshot => IsEmpty ? null : snapshots[^1];

    public int StartSequenceID => StartSnapshot?.SequenceID ?? -1;

    public int EndSequenceID => EndSnapshot?.SequenceID ?? -1;

    public float StartTimeStamp => StartSnapshot?.TimeStamp ?? -1f;

    public float EndTimeStamp => EndSnapshot?.TimeStamp ?? -1f;

    public void AddSnapshot(ReplaySnapshot snapshot)
    {
        ArgumentNullException.ThrowIfNull(snapshot);
        if (IsFull) throw new InvalidOperationException("Cannot add snapshot to segment because it is already full");
        if (Find(snapshot.SequenceID) is null) snapshots.Add(snapshot);
    }

    /// <summary>The last snapshot at or before a time; the first one for a time before them all.</summary>
    public ReplaySnapshot? FetchSnapshot(float timeStamp)
    {
        CheckDecompressed();
        var found = StartSnapshot;
        foreach (var snapshot in snapshots)
        {
            if (snapshot.TimeStamp > timeStamp) break;
            found = snapshot;
        }

        return found;
    }

    public ReplaySnapshot? FetchSnapshot(int sequenceId)
    {
        CheckDecompressed();
        return Find(sequenceId);
    }

    /// <summary>Numbers the snapshots anew, from the given number on.</summary>
    public void CorrectSequenceId(ref int currentSequenceId)
    {
        foreach (var snapshot in snapshots) snapshot.SequenceID = currentSequenceId++;
    }

    /// <summary>Drops the oldest snapshot and tells how much room that makes.</summary>
    public void TrimLeadingSnapshot(out int memorySize)
    {
        memorySize = 0;
        if (StartSnapshot is not { } oldest) return;
        memorySize = oldest.Size;
        snapshots.RemoveAt(0);
        oldest.Dispose();
    }

    public void Initialize()
    {
        SegmentID = 0;
        IsCompressed = false;
        snapshots.Clear();
    }

    public void Dispose()
    {
        foreach (var snapshot in snapshots) snapshot.Dispose();
        Initialize();
        Pool.PushReusable(this);
    }

    private ReplaySnapshot? Find(int sequenceId)
    {
        foreach (var snapshot in snapshots)
            if (snapshot.SequenceID == sequenceId) return snapshot;
        return null;
    }

    private void CheckDecompressed()
    {
        if (IsCompressed) throw new InvalidOperationException("Replay segment needs to be decompressed before snapshots can be accessed");
    }
}
