/*
 * Holds the fixed-size start of a replay, which points to the segment table, the persistent data
 * and the metadata. Reading stops at a wrong identifier, then takes the other fields and checks
 * them against the stream's length, because the storage uses the offsets as starts and ends of
 * blocks. Six of the numbers also have a hexadecimal text form; it is the text, not the number,
 * that carries the token attribute, and setting it changes the number.
 */
using static Rewindle.States.HexConverter;

namespace Rewindle.Storage.Streams;

/// <summary>The first bytes of a replay: what it is, how much it holds and where its parts stand.</summary>
public sealed class ReplayStreamHeader : IReplayStreamSerialize, IReplayTokenSerialize
{
    /// <summary>
    /// Identifier, version and identity size take 4 + 4 + 2 bytes, then six values take 4 each: 10
    /// + 24 = 34. A new field must change this and both methods below.
    /// </summary>
    public const int Size = 34;
    public const int CurrentVersion = 120;

    /// <summary>The bytes "RW30".</summary>
    public const int ReplayIdentifier = 0x30335752;

    [ReplayTokenSerialize("File Identifier")]
    public int FileIdentifier { get; private set; } = ReplayIdentifier;

    [ReplayTokenSerialize("Version")]
    public int Version { get; private set; } = CurrentVersion;

    /// <summary>
    /// Handed to the reader of each block, which uses it to choose between identities of 2 and 4
    /// bytes.
    /// </summary>
    [ReplayTokenSerialize("Identity Byte Size")]
    public ushort IdentityByteSize { get; private set; } = ReplayIdentity.ByteSize;

    public int MemorySize { get; set; }

    /// <summary>
    /// For a time at or past this one, the search by time ends at the last segment.
    /// </summary>
    public float Duration { get; set; }

    public int SnapshotCount { get; set; }

    public int SegmentTableOffset { get; set; }

    public int PersistentDataOffset { get; set; }

    /// <summary>
    /// A type name with its length stands here, followed by the metadata record up to the end of
    /// the stream.
    /// </summary>
    public int MetadataOffset { get; set; }

    // As text these have a fixed length, so that they can be written over once the recording has ended.
    [ReplayTokenSerialize("Memory Size")]
    public string MemorySizeFixedLengthString { get => ToHexString(MemorySize); set => MemorySize = FromHexStringInt32(value); }

    [ReplayTokenSerialize("Duration")]
    public string DurationFixedLengthString { get => ToHexString(Duration); set => Duration = FromHexStringSingle(value); }

    [ReplayTokenSerialize("Snapshot Count")]
    public string SnapshotCountFixedLengthString { get => ToHexString(SnapshotCount); set => SnapshotCount = FromHexStringInt32(value); }

    [ReplayTokenSerialize("Segment Table Offset")]
    public string SegmentTableOffsetFixedLengthString { get => ToHexString(SegmentTableOffset); set => SegmentTableOffset = FromHexStringInt32(value); }

    [ReplayTokenSerialize("Persistent Data Offset")]
    public string PersistentDataOffsetString { get => ToHexString(PersistentDataOffset); set => PersistentDataOffset = FromHexStringInt32(value); }

    [ReplayTokenSerialize("Metadata Offset")]
    public string MetadataOffsetFixedLengthString { get => ToHexString(MetadataOffset); set => MetadataOffset = FromHexStringInt32(value); }

    public void OnReplayStreamSerialize(BinaryWriter writer)
    {
        writer.Write(FileIdentifier);
        writer.Write(Version);
        writer.Write(IdentityByteSize);
        writer.Write(MemorySize);
        writer.Write(Duration);
        writer.Write(SnapshotCount);
        writer.Write(SegmentTableOffset);
        writer.Write(PersistentDataOffset);
        writer.Write(MetadataOffset);
    }

    public void OnReplayStreamDeserialize(ReplayStreamReader reader)
    {
        FileIdentifier = reader.ReadInt32();
        if (FileIdentifier != ReplayIdentifier) throw new FormatException("The specified stream does not contain a valid replay format");
        Version = reader.ReadInt32();
        IdentityByteSize = reader.ReadUInt16();
        MemorySize = reader.ReadInt32();
        Duration = reader.ReadSingle();
        SnapshotCount = reader.ReadInt32();
        SegmentTableOffset = reader.ReadInt32();
        PersistentDataOffset = reader.ReadInt32();
        MetadataOffset = reader.ReadInt32();
        // The fields are already set when this throws, so a header that failed must be replaced,
        // as BeginReading does.
        Check(reader.BaseStream.Length);
    }

    private void Check(long streamLength)
    {
        if (Version < CurrentVersion) throw new FormatException($"The replay has the old format {Version}, which can't be read");
        if (IdentityByteSize is not (2 or 4)) throw ReplayStreamReader.Corrupt("its identities have no known size");
        // Comparisons with NaN are false, so !(Duration >= 0f) refuses NaN as well, which Duration
        // < 0f would let through.
        if (MemorySize < 0 || SnapshotCount < 0 || !(Duration >= 0f) || float.IsInfinity(Duration))
            throw ReplayStreamReader.Corrupt("its length makes no sense");
        // The table may start at 34 when there are no segments. With offsets 34, 60 and 90 the
        // stream needs at least 91 bytes, so none of the three blocks is empty.
        if (SegmentTableOffset < Size || PersistentDataOffset <= SegmentTableOffset || MetadataOffset <= PersistentDataOffset || streamLength <= MetadataOffset)
            throw ReplayStreamReader.Corrupt("its parts are not where they should be");
    }
}
