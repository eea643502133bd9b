using Rewindle.Operations;

namespace Rewindle.Storage;

/// <summary>Plays several recordings one after another as if they were one.</summary>
public sealed class ReplayHighlightReelStorage : ReplayStorage
{
    private readonly List<ReplayStorage> highlights;
    private readonly bool disposeHighlights;

    /// <param name="highlights">The recordings in the order of playing.</param>
    /// <param name="disposeHighlights">They belong to the reel and go with it.</param>
    public ReplayHighlightReelStorage(IEnumerable<ReplayStorage> highlights, bool disposeHighlights = true)
    {
        this.highlights = [.. highlights];
        this.disposeHighlights = disposeHighlights;
        if (this.highlights.Contains(null!))
            throw new ArgumentNullException(nameof(highlights), "One or more elements in the collection are null");
    }

    public override bool CanRead => true;

    public override bool CanWrite => false;

    /// <summary>As the recordings stand now: one in a file tells its length only when it is prepared for reading.</summary>
    public override float Duration => Checked(highlights.Sum(static highlight => highlight.Duration));

    public override int MemorySize => Checked(highlights.Sum(static highlight => highlight.MemorySize));

    public override int SnapshotSize => Checked(highlights.Sum(static highlight => highlight.SnapshotSize));

    public override int IdentitySize => Checked(ReplayIdentity.ByteSize);

    internal override IEnumerable<ReplayStorage> Parts => highlights.SelectMany(static highlight => highlight.Parts);

    public override void StoreSnapshot(ReplaySnapshot snapshot) => throw new NotSupportedException("Highlight reel is read only");

    /// <summary>The snapshot is that of the recording it comes from, with its own time and number.</summary>
    public override ReplaySnapshot? FetchSnapshot(float timeStamp) => PartAt(ref timeStamp)?.FetchSnapshot(timeStamp);

    public override ReplaySnapshot? FetchSnapshot(int sequenceID)
    {
        foreach (var highlight in highlights)
        {
            if (sequenceID <= highlight.SnapshotSize) return highlight.FetchSnapshot(sequenceID);
            sequenceID -= highlight.SnapshotSize;
        }

        return null;
    }

    public override void Prepare(ReplayStorageAction mode)
    {
        foreach (var highlight in highlights) highlight.Prepare(mode);
    }

    public override void Lock(ReplayOperation operation)
    {
        base.Lock(operation);
        foreach (var highlight in highlights) highlight.Lock(operation);
    }

    public override void Unlock(ReplayOperation operation)
    {
        base.Unlock(operation);
        foreach (var highlight in highlights) highlight.Unlock(operation);
    }

    /// <summary>Nothing moves from one recording into the next: there is a cut between them.</summary>
    internal override ReplayStorage? PartAt(ref float timeStamp)
    {
        CheckDisposed();
        foreach (var highlight in highlights)
        {
            if (timeStamp <= highlight.Duration) return highlight.PartAt(ref timeStamp);
            timeStamp -= highlight.Duration;
        }

        return null;
    }

    protected override void OnDispose()
    {
        if (disposeHighlights)
            foreach (var highlight in highlights) highlight.Dispose();
        highlights.Clear();
    }
}
