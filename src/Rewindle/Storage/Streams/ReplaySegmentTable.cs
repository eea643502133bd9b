/*
 * Lists the segments of a recording, and writes the list as a four-byte count followed by entries
 * of fixed size. AddSegment fills it one entry at a time; reading replaces the whole list and
 * compares each entry with the one before. That order matters later, because the search by time
 * stops at the first entry that starts after the time asked for.
 */
namespace Rewindle.Storage.Streams;

/// <summary>Where in a replay file each segment stands, and what it covers.</summary>
public sealed class ReplaySegmentTable : IReplayStreamSerialize, IReplayTokenSerialize
{
    [ReplayTokenSerialize("Segment Entries")]
    private readonly List<ReplaySegmentEntry> segmentEntries = [];

    public IReadOnlyList<ReplaySegmentEntry> SegmentEntries => segmentEntries;

    public void AddSegment(ReplaySegmentEntry entry)
    {
        // Only a repeated id is refused here. Entries must still be added in order, or the written
        // table is refused on reading.
        if (segmentEntries.Exists(known => known.SegmentId == entry.SegmentId)) throw new InvalidOperationException("Segment id must be unique");
        segmentEntries.Add(entry);
    }

    public void OnReplayStreamSerialize(BinaryWriter writer)
    {
        writer.Write(segmentEntries.Count);
        foreach (var entry in segmentEntries) entry.OnReplayStreamSerialize(writer);
    }

    public void OnReplayStreamDeserialize(ReplayStreamReader reader)
    {
        segmentEntries.Clear();
        // If 52 bytes are left, 48 remain after the count, enough for two entries; a count of 3 is
        // refused before the loop.
        for (int left = reader.ReadCount(ReplaySegmentEntry.Size, wide: true); left > 0; left--)
        {
            var entry = ReplaySegmentEntry.Read(reader);
            if (segmentEntries.Count > 0 && !entry.Follows(segmentEntries[^1])) throw ReplayStreamReader.Corrupt("its segments are out of order");
            segmentEntries.Add(entry);
        }
    }
}

public readonly record struct ReplaySegmentEntry(
    [property: ReplayTokenSerialize("Segment ID")] int SegmentId,
    [property: ReplayTokenSerialize("Start Sequence ID")] int StartSequenceId,
    [property: ReplayTokenSerialize("End Sequence ID")] int EndSequenceId,
    [property: ReplayTokenSerialize("Start Time")] float StartTimeStamp,
    [property: ReplayTokenSerialize("End Time")] float EndTimeStamp,
    [property: ReplayTokenSerialize("Stream Offset")] int StreamOffset) : IReplayTokenSerialize
{
    /// <summary>
    /// Six fields of four bytes each; ReadCount relies on it.
    /// </summary>
    public const int Size = 24;

    /// <summary>
    /// Arguments are evaluated from left to right, so their order must match the writes in
    /// OnReplayStreamSerialize.
    /// </summary>
    public static ReplaySegmentEntry Read(BinaryReader reader) => new(
        reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadInt32());

    public void OnReplayStreamSerialize(BinaryWriter writer)
    {
        writer.Write(SegmentId);
        writer.Write(StartSequenceId);
        writer.Write(EndSequenceId);
        writer.Write(StartTimeStamp);
        writer.Write(EndTimeStamp);
        writer.Write(StreamOffset);
    }

    /// <summary>
    /// After segment 3 with sequences 41 to 60 at offset 9000, the next must be segment 4, start at
    /// 61 or later and stand beyond 9000. Gaps between sequences are allowed.
    /// </summary>
    internal bool Follows(ReplaySegmentEntry earlier) => SegmentId == earlier.SegmentId + 1
        && StartSequenceId > earlier.EndSequenceId && StreamOffset > earlier.StreamOffset;
}
