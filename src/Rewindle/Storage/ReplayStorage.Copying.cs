namespace Rewindle.Storage;

public abstract partial class ReplayStorage
{
    /// <summary>
    /// Copies the whole recording into an empty storage. False, with the reason in the log, when there is nothing to
    /// copy or not all of it can be; an error that the destination meets while writing reaches the caller.
    /// </summary>
    public bool CopyTo(ReplayStorage destination)
    {
        CheckCopy(destination);
        string? failure = PrepareCopy(destination) ?? CopyContent(destination, null);
        if (failure is not null) Log.Error(failure);
        return failure is null;
    }

    /// <summary>The same on another thread. Until it is done both storages are in use.</summary>
    public ReplayAsyncOperation CopyToAsync(ReplayStorage destination) => CopyToAsync(destination, null);

    internal ReplayAsyncOperation CopyToAsync(ReplayStorage destination, Action? afterwards)
    {
        var copy = new ReplayAsyncOperation();
        string? reason;
        try
        {
            CheckCopy(destination);
            reason = PrepareCopy(destination);
        }
        catch
        {
            afterwards?.Invoke();
            throw;
        }

        if (reason is not null)
        {
            afterwards?.Invoke();
            copy.Complete(false, reason);
            return copy;
        }

        Hold(copy);
        destination.Hold(copy);
        copy.Run(
            () =>
            {
                if (CopyContent(destination, copy) is { } failure) throw new InvalidOperationException(failure);
            },
            () =>
            {
                Release(copy);
                destination.Release(copy);
                afterwards?.Invoke();
            });
        return copy;
    }

    private void CheckCopy(ReplayStorage destination)
    {
        CheckDisposed();
        ArgumentNullException.ThrowIfNull(destination);
        if (IsLocked) throw new InvalidOperationException("Source storage is currently in use by another operation");
        if (destination.IsLocked) throw new InvalidOperationException("Destination storage is currently in use by another operation");
    }

    /// <summary>Why there is nothing to copy, if so. The source goes first: an empty one must not cost a file its content.</summary>
    private string? PrepareCopy(ReplayStorage destination)
    {
        Prepare(ReplayStorageAction.Read);
        if (Duration == 0f) return "No data to copy";
        destination.Prepare(ReplayStorageAction.Write);
        return destination.Duration > 0f ? "Destination contains replay data. It must be empty before copy" : null;
    }

    private string? CopyContent(ReplayStorage destination, ReplayAsyncOperation? progress)
    {
        int copied = 0;
        long memory = 0;
        float start = 0f;
        destination.PersistentData = new ReplayPersistentData();
        foreach (var part in Parts)
        {
            if (part.IdentitySize != destination.IdentitySize) return "The recording has identities of another size and can only be played from where it is";
            for (int id = ReplaySnapshot.StartSequenceID; part.FetchSnapshot(id) is { } snapshot; id++)
            {
                memory += snapshot.Footprint;
                if (memory > destination.CopyLimit) return "The recording is too large to be kept in memory";
                var copy = ReplaySnapshot.Pool.GetReusable();
                snapshot.CopyTo(copy);
                copy.CorrectTimestamp(start);
                copy.SequenceID = ReplaySnapshot.StartSequenceID + copied++;
                destination.StoreSnapshot(copy);
                progress?.UpdateProgress(0.9f * copy.TimeStamp / Duration);
            }

            if (!part.PersistentData.AddTo(destination.PersistentData, start)) return "Failed to copy persistent data";
            start += part.Duration;
        }

        if (copied < SnapshotSize) return $"Failed to copy all snapshots: {copied} of {SnapshotSize} could be read";
        progress?.UpdateProgress(0.95f);
        if (!Metadata.CopyTo(destination.Metadata)) return "Failed to copy metadata";
        destination.Prepare(ReplayStorageAction.Commit);
        progress?.UpdateProgress(1f);
        return null;
    }
}
