/*
 * Writes a segment as its ID, compressed flag, snapshot count and snapshots, and reads them back
 * in that order; pointers stay unresolved until DecompressSegment.
 */
namespace Rewindle.Storage;

public sealed partial class ReplaySegment
{
    public void OnReplayStreamSerialize(BinaryWriter writer)
    {
        writer.Write(SegmentID);
        writer.Write(IsCompressed);
        writer.Write((ushort)snapshots.Count);
        foreach (var snapshot in snapshots) snapshot.OnReplayStreamSerialize(writer);
    }

    public void OnReplayStreamDeserialize(ReplayStreamReader reader)
    {
        SegmentID = reader.ReadInt32();
        IsCompressed = reader.ReadBoolean();
        // The count read becomes the capacity, so a loaded segment is full and AddSnapshot throws.
        SnapshotCapacity = reader.ReadCount(ReplaySnapshot.LeastStreamSize);
        for (int i = 0; i < SnapshotCapacity; i++)
        {
            var snapshot = ReplaySnapshot.Pool.GetReusable();
            snapshot.OnReplayStreamDeserialize(reader);
            // Times may be equal, numbers may not. FetchSnapshot by time relies on this order.
            if (EndSnapshot is { } previous && !(snapshot.SequenceID > previous.SequenceID && snapshot.TimeStamp >= previous.TimeStamp))
                throw ReplayStreamReader.Corrupt("its snapshots are out of order");
            snapshots.Add(snapshot);
        }
    }
}
