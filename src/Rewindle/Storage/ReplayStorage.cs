using Rewindle.Operations;

namespace Rewindle.Storage;

/// <summary>
/// Where a recording is kept: written snapshot by snapshot, read by time or by number. One recording or copy
/// holds it at a time.
/// </summary>
public abstract partial class ReplayStorage : IDisposable
{
    private ReplayMetadata metadata;
    private ReplayPersistentData persistentData = new();
    private object? holder;

    protected ReplayStorage(string? replayName = null)
    {
        metadata = new ReplayMetadata(replayName);
        ReplayStorageTargetStatistics.AddStorageTarget(this);
    }

    public bool IsDisposed { get; private set; }

    /// <summary>An operation is using the storage.</summary>
    public bool IsLocked => holder is not null;

    public virtual ReplayMetadata Metadata
    {
        get => Checked(metadata);
        set => metadata = Checked(value);
    }

    public virtual ReplayPersistentData PersistentData
    {
        get => Checked(persistentData);
        set => persistentData = Checked(value);
    }

    public abstract bool CanRead { get; }

    public abstract bool CanWrite { get; }

    /// <summary>Seconds that can be played.</summary>
    public abstract float Duration { get; }

    /// <summary>Bytes that the stored states take.</summary>
    public abstract int MemorySize { get; }

    /// <summary>Number of snapshots.</summary>
    public abstract int SnapshotSize { get; }

    /// <summary>Bytes that an identity takes in the stored states.</summary>
    public abstract int IdentitySize { get; }

    /// <summary>The recordings that play one after another: this one, unless it is made of several.</summary>
    internal virtual IEnumerable<ReplayStorage> Parts => [this];

    /// <summary>Bytes of memory that a recording copied into this storage may take.</summary>
    private protected virtual long CopyLimit => long.MaxValue;

    /// <summary>Takes over a snapshot at the end of the recording.</summary>
    public abstract void StoreSnapshot(ReplaySnapshot snapshot);

    /// <summary>The last snapshot at or before a time.</summary>
    public abstract ReplaySnapshot? FetchSnapshot(float timeStamp);

    public abstract ReplaySnapshot? FetchSnapshot(int sequenceID);

    /// <summary>
    /// The snapshots on both sides of a time, and the share of the way from one to the other, 0..1. At the end of the
    /// recording both are the last one. False when there is nothing to play.
    /// </summary>
    public bool FetchAround(float timeStamp, out ReplaySnapshot current, out ReplaySnapshot next, out float share)
    {
        var part = PartAt(ref timeStamp);
        current = next = part?.FetchSnapshot(timeStamp)!;
        share = 0f;
        if (current is null) return false;
        next = part!.FetchSnapshot(current.SequenceID + 1) ?? current;
        share = Scalars.ShareOf(current.TimeStamp, next.TimeStamp, timeStamp);
        return true;
    }

    /// <summary>The recording that plays at a time, which becomes the time within it: this one, unless it is made of several.</summary>
    internal virtual ReplayStorage? PartAt(ref float timeStamp) => this;

    public abstract void Prepare(ReplayStorageAction mode);

    public virtual void Lock(ReplayOperation operation) => Hold(operation);

    /// <summary>Frees the storage, if this operation holds it.</summary>
    public virtual void Unlock(ReplayOperation operation) => Release(operation);

    public void Dispose()
    {
        if (IsDisposed) return;
        IsDisposed = true;
        OnDispose();
        GC.SuppressFinalize(this);
    }

    protected abstract void OnDispose();

    protected void CheckDisposed()
    {
        if (IsDisposed) throw new ObjectDisposedException(null, "The replay storage has already been disposed");
    }

    protected T Checked<T>(T value)
    {
        CheckDisposed();
        return value;
    }

    private void Hold(object user)
    {
        if (IsLocked) throw new InvalidOperationException("The specified storage target is already in use by another replay operation!");
        holder = user;
    }

    private void Release(object user)
    {
        if (holder == user) holder = null;
    }
}
