namespace Rewindle.Storage.Streams;

public partial class ReplayStreamStorage
{
    private bool isCut;
    private long writeSegmentMemory;

    public override void StoreSnapshot(ReplaySnapshot snapshot)
    {
        CheckDisposed();
        ArgumentNullException.ThrowIfNull(snapshot);
        if (writer is null)
            throw new InvalidOperationException("Stream storage is not ready to accept write calls. You must prepare the storage target for writing first!");

        if (snapshot.LeaveOutLongStates() && !isCut)
        {
            isCut = true;
            Log.Warn("A recorded object takes more than 64 KB at a time, which a replay file can't hold: it will be missing for that time");
        }

        // Nobody could read it again.
        if (snapshot.Footprint > ReplayStreamReader.BlockLimit)
            throw new InvalidOperationException($"A snapshot of {snapshot.Footprint >> 20} MB is too large for a replay file");

        header.MemorySize += snapshot.Size;
        header.Duration = snapshot.TimeStamp;
        header.SnapshotCount++;
        writeSegmentMemory += snapshot.Footprint;
        if (writeSegment.IsFull || writeSegmentMemory > ReplayStreamReader.BlockLimit)
        {
            int id = writeSegment.SegmentID;
            FinishSegment();
            writeSegment = NewSegment(id + 1);
            writeSegmentMemory = snapshot.Footprint;
        }

        writeSegment.AddSnapshot(snapshot);
    }

    private static ReplaySegment NewSegment(int id)
    {
        var segment = ReplaySegment.Pool.GetReusable();
        segment.SegmentID = id;
        segment.SnapshotCapacity = ReplaySegment.DefaultCapacity;
        return segment;
    }

    private void BeginWriting()
    {
        // What is still being written of another recording must not end up in this one.
        Close();
        writer = new BinaryWriter(source.OpenWrite());
        header = new ReplayStreamHeader();
        segmentTable = new ReplaySegmentTable();
        writeSegment = NewSegment(1);
        writeSegmentMemory = 0;
        worker.Enqueue(WriteHeader);
    }

    private void FinishSegment()
    {
        var finished = writeSegment;
        worker.Enqueue(() =>
        {
            segmentTable.AddSegment(new ReplaySegmentEntry(finished.SegmentID, finished.StartSequenceID, finished.EndSequenceID,
                finished.StartTimeStamp, finished.EndTimeStamp, Position()));
            if (useSegmentCompression) finished.CompressSegment();
            blocks.Write(writer!, finished);
            finished.Dispose();
        });
    }

    /// <summary>Writes what is left and then the header again, which makes a replay of it. Raises what went wrong since the start.</summary>
    private void Commit()
    {
        if (writer is null) return;
        if (!writeSegment.IsEmpty) FinishSegment();
        if (PersistentData.LeaveOutLongStates())
            Log.Warn("Recorders keep more for the whole recording than a replay file can hold: some of it will be missing");
        worker.Enqueue(() =>
        {
            header.SegmentTableOffset = Position();
            blocks.Write(writer, segmentTable);
            header.PersistentDataOffset = Position();
            blocks.Write(writer, PersistentData);
            header.MetadataOffset = Position();
            writer.Write(Metadata.TypeName);
            blocks.Write(writer, Metadata);
            WriteHeader();
            writer.Flush();
            source.Commit();
        });
        try
        {
            worker.WaitUntilIdle();
        }
        finally
        {
            CloseStreams();
        }
    }

    private void WriteHeader()
    {
        writer!.Seek(0, SeekOrigin.Begin);
        header.OnReplayStreamSerialize(writer);
    }

    private int Position()
    {
        writer!.Flush();
        return checked((int)writer.BaseStream.Position);
    }
}
