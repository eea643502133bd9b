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
            foreach (var identity in snapshots[i].Identities)
            {
                if (snapshots[i].GetReplayObjectState(identity) is not ReplayState state) continue;
                int earlier = FirstWithEqual(identity, state);
                if (earlier == i) continue;
                state.Dispose();
                snapshots[i].OverrideStateDataForReplayObject(identity, new ReplayStatePointer(earlier));
            }
        }

        IsCompressed = true;
    }

    public void DecompressSegment()
    {
        for (int i = 1; i < snapshots.Count; i++)
        {
            foreach (var identity in snapshots[i].Identities)
            {
                if (snapshots[i].GetReplayObjectState(identity) is not ReplayStatePointer pointer) continue;
                if (pointer.SnapshotOffset >= i || snapshots[pointer.SnapshotOffset].GetReplayObjectState(identity) is not ReplayState state)
                    throw new FormatException("Could not decompress segment because it appears to be corrupted: Expected state data");
                snapshots[i].OverrideStateDataForReplayObject(identity, state.Share());
            }
        }

        IsCompressed = false;
    }

    /// <summary>At the latest, the state finds itself.</summary>
    private int FirstWithEqual(ReplayIdentity identity, ReplayState state)
    {
        int i = 0;
        while (snapshots[i].GetReplayObjectState(identity) is not ReplayState other || other.FastDataHash != state.FastDataHash) i++;
        return i;
    }
}
