/*
 * Turns a snapshot into its binary form and back: time, number, size and entry count, then for
 * each entry the identity, a byte for its kind, and the pointer or state. Pointers are stored as
 * they stand, so a compressed snapshot stays compressed through the round trip. A separate pass
 * swaps states above 65535 bytes for a one-byte one.
 */
namespace Rewindle.Storage;

public sealed partial class ReplaySnapshot
{
    /// <summary>Bytes in a replay file of a snapshot in which nothing was there.</summary>
    internal const int LeastStreamSize = 14;

    private const int LeastEntryStreamSize = 4;
    private const int EntryMemorySize = 128;

    public void OnReplayStreamSerialize(BinaryWriter writer)
    {
        writer.Write(timeStamp);
        writer.Write(sequenceID);
        writer.Write(Size);
        // With more than 65535 identities this throws instead of writing a wrapped count that
        // would misplace all that follows.
        writer.Write(checked((ushort)States.Count));
        foreach (var (identity, entry) in States)
        {
            identity.OnReplayStreamSerialize(writer);
            var stored = entry.Stored!;
            writer.Write((byte)stored.StorageType);
            if (stored is ReplayStatePointer pointer) writer.Write(pointer.SnapshotOffset);
            else ((IReplayStreamSerialize)stored).OnReplayStreamSerialize(writer);
        }
    }

    public void OnReplayStreamDeserialize(ReplayStreamReader reader)
    {
        // Drops old states and pending recorded bytes, so the loop can fill the states field
        // directly. It also marks the size stale, and Size then adds it up from the states read.
        Reset();
        timeStamp = reader.ReadSingle();
        sequenceID = reader.ReadInt32();
        // NaN or infinity would defeat the comparisons that order and find snapshots by time.
        if (!float.IsFinite(timeStamp)) throw ReplayStreamReader.Corrupt("a snapshot has no time");
        reader.ReadInt32(); // The size, which the states tell better.
        for (int left = reader.ReadCount(LeastEntryStreamSize); left > 0; left--)
        {
            reader.Claim(EntryMemorySize);
            var identity = reader.ReadIdentity();
            if (!states.TryAdd(identity, new ReplayStateEntry(ReadStored(reader)))) throw ReplayStreamReader.Corrupt($"a snapshot holds {identity} twice");
        }
    }

    /// <summary>A file has no room for very long states. Whoever has one is left as he is for this moment; true when there was one.</summary>
    internal bool LeaveOutLongStates()
    {
        bool isCut = false;
        foreach (var (identity, entry) in States)
        {
            // A state of 65535 bytes stays, one of 65536 is replaced. Pointers are passed over.
            if (entry.Stored is not ReplayState { Size: > ushort.MaxValue } state) continue;
            state.Dispose();
            // This assigns the value of an existing key by reference, which leaves the running
            // enumeration valid; adding or removing a key would not.
            OverrideStateDataForReplayObject(identity, ReplayState.FromByteArray([0]));
            isCut = true;
        }

        return isCut;
    }

    private static IReplaySnapshotStorable ReadStored(ReplayStreamReader reader)
    {
        switch ((ReplaySnapshotStorableType)reader.ReadByte())
        {
            case ReplaySnapshotStorableType.StatePointer:
                return new ReplayStatePointer(reader.ReadByte());
            case ReplaySnapshotStorableType.StateStorage:
                var state = ReplayState.Pool.GetReusable();
                ((IReplayStreamSerialize)state).OnReplayStreamDeserialize(reader);
                return state;
            default:
                throw ReplayStreamReader.Corrupt("a state is of no known kind");
        }
    }
}
