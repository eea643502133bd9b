namespace Rewindle.Storage;

/// <summary>Keeps a recording in memory: all of it, or only the last stretch of time.</summary>
public sealed partial class ReplayMemoryStorage(string? replayName = null, float rollingBufferDuration = -1f) : ReplayStorage(replayName)
{
    /// <summary>Times are sums of many small steps: a window may be this much longer than asked.</summary>
    private const float TimeTolerance = 0.001f;

    private readonly List<ReplaySegment> segments = [];
    private float duration;
    private int memorySize;

    /// <summary>Seconds that are kept; everything when not above 0.</summary>
    public float RollingBufferDuration { get; } = rollingBufferDuration;

    public override bool CanRead => Checked(true);

    public override bool CanWrite => Checked(true);

    public override float Duration => Checked(duration);

    public override int MemorySize => Checked(memorySize);

    public override int SnapshotSize => Checked(segments.Count == 0 ? 0 : segments[^1].EndSequenceID);

    public override int IdentitySize => Checked(ReplayIdentity.ByteSize);

    public override void StoreSnapshot(ReplaySnapshot snapshot)
    {
        CheckDisposed();
        if (segments.Count == 0 || segments[^1].IsFull) segments.Add(NewSegment());
        segments[^1].AddSnapshot(snapshot);
        memorySize += snapshot.Size;
        duration = segments[^1].EndTimeStamp;
        if (RollingBufferDuration <= 0f || duration <= RollingBufferDuration) return;

        // By time and not by number: the rate may have changed since the oldest were taken.
        while (Span() > RollingBufferDuration + TimeTolerance) ConstrainBuffer();
        duration = Span();

        float Span() => segments[^1].EndTimeStamp - segments[0].StartTimeStamp;
    }

    /// <summary>
    /// Makes all that a full window will need, going by the last snapshot, and puts it into the pools: filling the window
    /// then costs no memory while somebody plays.
    /// </summary>
    public void ReserveWindow(float snapshotsPerSecond)
    {
        CheckDisposed();
        if (segments.Count == 0 || segments[^1].EndSnapshot is not { } last) return;
        int snapshots = (int)(RollingBufferDuration * snapshotsPerSecond) + 1;
        // What an earlier recording has left is there already.
        while (ReplaySnapshot.Pool.Waiting < snapshots) last.MakeSpare().Dispose();
    }

    public override ReplaySnapshot? FetchSnapshot(float timeStamp)
    {
        CheckDisposed();
        if (segments.Count == 0) return null;
        if (timeStamp >= duration) return segments[^1].EndSnapshot;

        var found = segments[0];
        foreach (var segment in segments)
        {
            if (segment.StartTimeStamp > timeStamp) break;
            found = segment;
        }

        return found.FetchSnapshot(timeStamp);
    }

    public override ReplaySnapshot? FetchSnapshot(int sequenceID)
    {
        CheckDisposed();
        foreach (var segment in segments)
            if (segment.EndSequenceID >= sequenceID) return segment.FetchSnapshot(sequenceID);
        return null;
    }

    public override void Prepare(ReplayStorageAction mode)
    {
        CheckDisposed();
        switch (mode)
        {
            case ReplayStorageAction.Commit when segments.Count > 0:
                BeginAtZero();
                break;
            case ReplayStorageAction.Discard:
                DisposeSegments();
                PersistentData = new ReplayPersistentData();
                break;
            case ReplayStorageAction.Write when segments.Count > 0:
                throw new InvalidOperationException("The memory storage target already has data store. You must clear the data to begin new "
                    + "writing operations");
        }
    }

    protected override void OnDispose() => DisposeSegments();

    private ReplaySegment NewSegment()
    {
        var segment = ReplaySegment.Pool.GetReusable();
        segment.SegmentID = segments.Count;
        segment.SnapshotCapacity = ReplaySegment.DefaultCapacity;
        return segment;
    }

    private void ConstrainBuffer()
    {
        segments[0].TrimLeadingSnapshot(out int freed);
        memorySize -= freed;
        if (!segments[0].IsEmpty) return;
        segments[0].Dispose();
        segments.RemoveAt(0);
    }

    /// <summary>Whatever the window has dropped, a finished recording starts at time 0 with snapshot 1.</summary>
    private void BeginAtZero()
    {
        float start = segments[0].StartTimeStamp;
        int sequenceId = ReplaySnapshot.StartSequenceID;
        foreach (var segment in segments)
        {
            segment.CorrectSequenceId(ref sequenceId);
            foreach (var snapshot in segment.Snapshots) snapshot.CorrectTimestamp(-start);
        }

        PersistentData.CorrectTimestamps(-start);
    }

    private void DisposeSegments()
    {
        foreach (var segment in segments) segment.Dispose();
        segments.Clear();
        duration = 0f;
        memorySize = 0;
    }
}
