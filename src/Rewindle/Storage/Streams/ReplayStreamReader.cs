namespace Rewindle.Storage.Streams;

/// <summary>
/// Reads records of a replay file, little-endian, and believes nothing that stands in it: a file from elsewhere
/// may promise more than it holds, or unpack to more than a computer has.
/// </summary>
public sealed class ReplayStreamReader(Stream stream, int identitySize) : BinaryReader(stream)
{
    /// <summary>Most bytes that one block of a replay may take in memory; a second of a full match takes a fiftieth.</summary>
    public const int BlockLimit = 16 << 20;

    /// <summary>Bytes of memory that what was read so far takes.</summary>
    public int Claimed { get; private set; }

    public ReplayIdentity ReadIdentity() => new(identitySize == ReplayIdentity.ByteSize ? ReadUInt16() : ReadUInt32());

    /// <summary>A number of records to follow, each of at least some bytes: never more than there is room for.</summary>
    public int ReadCount(int leastBytesEach, bool wide = false)
    {
        int count = wide ? ReadInt32() : ReadUInt16();
        if (count < 0 || count > (BaseStream.Length - BaseStream.Position) / leastBytesEach) throw Corrupt("a count is too high");
        return count;
    }

    /// <summary>Called before memory is taken for what is read.</summary>
    public void Claim(int bytes)
    {
        Claimed += bytes;
        if (Claimed > BlockLimit) throw Corrupt("a block is too large");
    }

    internal static FormatException Corrupt(string why) => new($"The replay is damaged: {why}");
}
