/*
 * Turns one record at a time into a block and back through two buffers that are reused, so an
 * instance serves one call at a time. Write packs the record with GZip behind a four-byte length.
 * Read unpacks it into block and lets the record read itself from there. With NoCompression the
 * record is written as it is, and Read takes all bytes up to the given end.
 */
using System.IO.Compression;

namespace Rewindle.Storage.Streams;

/// <summary>Writes and reads the blocks of a replay: each record as it is, or packed with its length before it.</summary>
internal sealed class ReplayCompressStream(CompressionLevel level)
{
    private readonly MemoryStream packed = new(4096);
    private readonly MemoryStream block = new(4096);

    public void Write(BinaryWriter writer, IReplayStreamSerialize record)
    {
        if (level == CompressionLevel.NoCompression)
        {
            record.OnReplayStreamSerialize(writer);
            return;
        }

        packed.SetLength(0);
        // Closing the coder makes GZip write its last bytes, without which the length below would
        // be short.
        using (var coder = new BinaryWriter(new GZipStream(packed, level, leaveOpen: true))) record.OnReplayStreamSerialize(coder);
        writer.Write((uint)packed.Length);
        writer.Write(packed.GetBuffer().AsSpan(0, (int)packed.Length));
    }

    /// <summary>Reads the record that begins where the stream stands and ends at or before a place. Tells how much memory it takes.</summary>
    public int Read(Stream stream, long end, int identitySize, IReplayStreamSerialize record)
    {
        long length = end - stream.Position;
        // Nothing in a block tells whether it is packed, so a reader needs the same choice as the
        // writer.
        bool isPacked = level != CompressionLevel.NoCompression;
        if (isPacked)
        {
            uint told = new BinaryReader(stream).ReadUInt32();
            length -= sizeof(uint);
            // With 100 bytes up to the end, 96 remain after the length: 96 is accepted, 97 is not.
            if (told > length) throw ReplayStreamReader.Corrupt("a block runs past its end");
            length = told;
        }

        if (length > ReplayStreamReader.BlockLimit) throw ReplayStreamReader.Corrupt("a block is too large");
        var source = isPacked ? packed : block;
        source.SetLength(length);
        stream.ReadExactly(source.GetBuffer(), 0, (int)length);
        if (isPacked) Unpack();
        block.Position = 0;
        var reader = new ReplayStreamReader(block, identitySize);
        record.OnReplayStreamDeserialize(reader);
        return reader.Claimed;
    }

    private void Unpack()
    {
        packed.Position = 0;
        block.SetLength(0);
        using var decoder = new GZipStream(packed, CompressionMode.Decompress, leaveOpen: true);
        Span<byte> chunk = stackalloc byte[4096];
        for (int read; (read = decoder.Read(chunk)) > 0;)
        {
            block.Write(chunk[..read]);
            // Checked after each chunk, so a small block that unpacks to a huge one is stopped at
            // most 4096 bytes past the limit.
            if (block.Length > ReplayStreamReader.BlockLimit) throw ReplayStreamReader.Corrupt("a block is too large");
        }
    }
}
