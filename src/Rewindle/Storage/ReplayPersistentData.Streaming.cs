/*
 * Writes persistent states to a stream and reads them back: two counts, then the groups with
 * timestamps, then the plain states. Reading must keep exactly to the order of writing, because no
 * marker separates the parts. LeaveOutLongStates drops plain states that would not fit.
 */
namespace Rewindle.Storage;

public sealed partial class ReplayPersistentData
{
    private const int LeastEntriesStreamSize = 4;
    /// <summary>
    /// A 4-byte timestamp and the 2-byte size that precedes even an empty state.
    /// </summary>
    private const int LeastEntryStreamSize = 6;

    public void OnReplayStreamSerialize(BinaryWriter writer)
    {
        // More than 65535 entries raise an OverflowException here instead of writing a wrapped
        // count that would misplace all later reads.
        writer.Write(checked((ushort)byTimestamp.Count));
        writer.Write(checked((ushort)plain.Count));
        foreach (var (id, entries) in byTimestamp)
        {
            id.OnReplayStreamSerialize(writer);
            writer.Write(checked((ushort)entries.Count));
            foreach (var (timestamp, state) in entries)
            {
                writer.Write(timestamp);
                ((IReplayStreamSerialize)state).OnReplayStreamSerialize(writer);
            }
        }

        foreach (var (id, state) in plain)
        {
            id.OnReplayStreamSerialize(writer);
            ((IReplayStreamSerialize)state).OnReplayStreamSerialize(writer);
        }
    }

    public void OnReplayStreamDeserialize(ReplayStreamReader reader)
    {
        byTimestamp.Clear();
        plain.Clear();
        int timed = reader.ReadCount(LeastEntriesStreamSize), whole = reader.ReadCount(LeastEntriesStreamSize);
        for (; timed > 0; timed--)
        {
            var id = reader.ReadIdentity();
            for (int left = reader.ReadCount(LeastEntryStreamSize); left > 0; left--)
                StorePersistentDataByTimestamp(id, reader.ReadSingle(), ReadState(reader));
        }

        for (; whole > 0; whole--) StorePersistentData(reader.ReadIdentity(), ReadState(reader));
    }

    /// <summary>A file has no room for very long states, nor for too many of them. True when one had to go.</summary>
    internal bool LeaveOutLongStates()
    {
        // The room is shared: each state that is kept takes its size from it. With room for 100,
        // sizes 60, 50 and 30 keep the first and third, as 50 exceeds the 40 left.
        long room = ReplayStreamReader.BlockLimit / 2;
        bool isCut = false;
        foreach (var (id, state) in plain)
        {
            // The second bound is the longest size that a state's 16-bit prefix can hold; writing
            // a longer one throws.
            if (state.Size <= Math.Min(room, ushort.MaxValue))
            {
                room -= state.Size;
                continue;
            }

            plain.Remove(id);
            state.Dispose();
            isCut = true;
        }

        return isCut;
    }

    /// <summary>
    /// The state comes from the pool and is handed to the caller, which stores it.
    /// </summary>
    private static ReplayState ReadState(ReplayStreamReader reader)
    {
        var state = ReplayState.Pool.GetReusable();
        ((IReplayStreamSerialize)state).OnReplayStreamDeserialize(reader);
        return state;
    }
}
