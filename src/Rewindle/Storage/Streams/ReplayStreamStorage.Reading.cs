namespace Rewindle.Storage.Streams;

public partial class ReplayStreamStorage
{
    private const int LongestTypeName = 256;

    /// <summary>
    /// Bytes that loaded segments may take together before those go that were not used for longest. There is always room for
    /// the two that somebody looks at.
    /// </summary>
    private const int MemoryLimit = ReplayStreamReader.BlockLimit * 2;

    public override ReplaySnapshot? FetchSnapshot(int sequenceID)
    {
        CheckReading();
        foreach (var entry in segmentTable.SegmentEntries)
            if (sequenceID >= entry.StartSequenceId && sequenceID <= entry.EndSequenceId) return LoadIfSound(entry)?.FetchSnapshot(sequenceID);
        return null;
    }

    public override ReplaySnapshot? FetchSnapshot(float timeStamp)
    {
        CheckReading();
        ReplaySegmentEntry? found = null;
        foreach (var entry in segmentTable.SegmentEntries)
        {
            if (entry.StartTimeStamp > timeStamp && timeStamp < header.Duration) break;
            found = entry;
        }

        return found is { } segment ? LoadIfSound(segment)?.FetchSnapshot(timeStamp) : null;
    }

    /// <summary>
    /// Reads the whole recording, and raises an error when a part of it is damaged. As much as may be stays in memory; the
    /// rest is read again when it is needed.
    /// </summary>
    public void LoadStreamCompletely()
    {
        CheckFree();
        Prepare(ReplayStorageAction.Read);
        LoadSegments(null);
    }

    public ReplayAsyncOperation LoadStreamCompletelyAsync()
    {
        var load = new ReplayAsyncOperation();
        LoadStreamCompletelyAsync(load);
        return load;
    }

    protected void LoadStreamCompletelyAsync(ReplayAsyncOperation load)
    {
        CheckFree();
        Prepare(ReplayStorageAction.Read);
        load.Run(() => LoadSegments(load));
    }

    private void CheckFree()
    {
        CheckDisposed();
        if (IsLocked) throw new InvalidOperationException("This replay storage is currently being used by a replay operation");
    }

    private void CheckReading()
    {
        CheckDisposed();
        if (readStream is null)
            throw new InvalidOperationException("Stream storage is not ready to accept read calls. You must prepare the storage target for reading first!");
    }

    private void BeginReading()
    {
        Close();
        readStream = source.OpenRead();
        try
        {
            worker.Enqueue(() =>
            {
                ReadDescription();
                ReadBlock(header.SegmentTableOffset, header.PersistentDataOffset, segmentTable = new ReplaySegmentTable());
                ReadBlock(header.PersistentDataOffset, header.MetadataOffset, PersistentData = new ReplayPersistentData());
            });
            worker.WaitUntilIdle();
        }
        catch
        {
            header = new ReplayStreamHeader();
            CloseStreams();
            throw;
        }
    }

    /// <summary>The header, and what the recording says of itself.</summary>
    private void ReadDescription()
    {
        readStream!.Position = 0;
        var reader = new ReplayStreamReader(readStream, ReplayIdentity.ByteSize);
        header = new ReplayStreamHeader();
        header.OnReplayStreamDeserialize(reader);

        readStream.Position = header.MetadataOffset;
        int length = reader.Read7BitEncodedInt();
        if (length is < 0 or > LongestTypeName) throw ReplayStreamReader.Corrupt("it doesn't say what describes it");
        string typeName = System.Text.Encoding.UTF8.GetString(reader.ReadBytes(length));
        // Another game may have had more to say of it. What all recordings tell is there as well.
        if (Metadata.TypeName != typeName) Metadata = ReplayMetadata.CreateFromType(typeName) ?? new ReplayMetadata();
        blocks.Read(readStream, readStream.Length, header.IdentityByteSize, Metadata);
    }

    private int ReadBlock(int offset, int end, IReplayStreamSerialize record)
    {
        readStream!.Position = offset;
        return blocks.Read(readStream, end, header.IdentityByteSize, record);
    }

    private void LoadSegments(ReplayAsyncOperation? load)
    {
        foreach (var entry in segmentTable.SegmentEntries)
        {
            Load(entry);
            load?.UpdateProgress((float)entry.EndSequenceId / header.SnapshotCount);
        }
    }

    /// <summary>A segment for a running playback: one that is damaged is reported once and then missing.</summary>
    private ReplaySegment? LoadIfSound(ReplaySegmentEntry entry)
    {
        if (damagedSegments.Contains(entry.SegmentId)) return null;
        try
        {
            return Load(entry);
        }
        catch (Exception error)
        {
            damagedSegments.Add(entry.SegmentId);
            Log.Warn($"Segment {entry.SegmentId} of the replay could not be read: {error.Message}");
            return null;
        }
    }

    /// <summary>A segment, read when it is asked for and not in memory. The last one used stands last.</summary>
    private ReplaySegment Load(ReplaySegmentEntry entry)
    {
        lock (loadedSegments)
        {
            int at = loadedSegments.Count - 1;
            while (at >= 0 && loadedSegments[at].Segment.SegmentID != entry.SegmentId) at--;
            if (at < 0) ReadIntoMemory(entry);
            else if (at < loadedSegments.Count - 1)
            {
                loadedSegments.Add(loadedSegments[at]);
                loadedSegments.RemoveAt(at);
            }

            return loadedSegments[^1].Segment;
        }
    }

    private void ReadIntoMemory(ReplaySegmentEntry entry)
    {
        worker.Enqueue(() => loadedSegments.Add(ReadSegment(entry)));
        worker.WaitUntilIdle();
        while (loadedSegments.Sum(static loaded => (long)loaded.Memory) > MemoryLimit)
        {
            loadedSegments[0].Segment.Dispose();
            loadedSegments.RemoveAt(0);
        }
    }

    private (ReplaySegment Segment, int Memory) ReadSegment(ReplaySegmentEntry entry)
    {
        int next = header.SegmentTableOffset;
        foreach (var other in segmentTable.SegmentEntries)
            if (other.StreamOffset > entry.StreamOffset) next = Math.Min(next, other.StreamOffset);

        var segment = ReplaySegment.Pool.GetReusable();
        int memory = ReadBlock(entry.StreamOffset, next, segment);
        if (segment.SegmentID != entry.SegmentId || segment.StartSequenceID != entry.StartSequenceId || segment.EndSequenceID != entry.EndSequenceId)
            throw ReplayStreamReader.Corrupt("the table and a segment disagree");
        if (segment.IsCompressed) segment.DecompressSegment();
        return (segment, memory);
    }
}
