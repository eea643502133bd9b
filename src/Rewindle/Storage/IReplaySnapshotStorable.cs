namespace Rewindle.Storage;

/// <summary>What a snapshot keeps for an identity: its state, or where in the segment an equal one stands.</summary>
public interface IReplaySnapshotStorable
{
    ReplaySnapshotStorableType StorageType { get; }
}

public enum ReplaySnapshotStorableType : byte
{
    StateStorage,
    StatePointer,
}

/// <summary>Stands for a state equal to that of the same identity in an earlier snapshot of the segment.</summary>
public readonly struct ReplayStatePointer : IReplaySnapshotStorable
{
    public ReplayStatePointer(int snapshotOffset)
    {
        if (snapshotOffset > byte.MaxValue) throw new ArgumentException("Snapshot offset cannot exceed '255'");
        SnapshotOffset = (byte)snapshotOffset;
    }

    /// <summary>Position of the earlier snapshot in its segment, from 0.</summary>
    public byte SnapshotOffset { get; }

    public ReplaySnapshotStorableType StorageType => ReplaySnapshotStorableType.StatePointer;

    public override string ToString() => $"ReplayStatePointer({SnapshotOffset})";
}
