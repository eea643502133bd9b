namespace Rewindle.Storage;

public sealed partial class ReplaySegment
{
    /// <summary>Most of a scene stands still most of the time: a repeated state becomes one byte.</summary>
    public void CompressSegment()
    {
        if (IsEmpty) return;

        // From the end, so that every pointer leads to a state and never to another pointer.
        for (int i = snapshots.Count - 1; i > 0; i--)
        {
            for (int entry = 0; entry < snapshots[i].EntryCount; entry++)
            {
                var (identity, stored) = snapshots[i].EntryAt(entry);
                if (stored is not ReplayState state || FirstWithEqual(identity, state) is not { } earlier || earlier == i) continue;
                snapshots[i].ReplaceEntry(entry, new ReplayStatePointer(earlier));
                state.Dispose();
            }
        }

        IsCompressed = true;
    }

    public void DecompressSegment()
    {
        for (int i = 1; i < snapshots.Count; i++)
        {
            for (int entry = 0; entry < snapshots[i].EntryCount; entry++)
            {
                var (identity, stored) = snapshots[i].EntryAt(entry);
                if (stored is not ReplayStatePointer pointer) continue;
                if (pointer.SnapshotOffset >= i || snapshots[pointer.SnapshotOffset].GetReplayObjectState(identity) is not ReplayState state)
                    throw new FormatException("Could not decompress segment because it appears to be corrupted: Expected state data");
                snapshots[i].ReplaceEntry(entry, state.Share());
            }
        }

        IsCompressed = false;
    }

    private int? FirstWithEqual(ReplayIdentity identity, ReplayState state)
    {
        for (int i = 0; i < snapshots.Count; i++)
            if (snapshots[i].GetReplayObjectState(identity) is ReplayState other && other.FastDataHash == state.FastDataHash) return i;
        return null;
    }
}
