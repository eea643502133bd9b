using System.Buffers.Binary;
using System.IO.Compression;
using Rewindle.Storage;
using Rewindle.Storage.Streams;

namespace Whistlemark.Bench;

/// <summary>Takes replay files apart and puts them together again, so that what is wrong with them lies deeper than their checksums.</summary>
internal static class ReplayFiles
{
    private const int HeaderSize = ReplayStreamHeader.Size, EntrySize = ReplaySegmentEntry.Size;
    private const int TableOffsetAt = 22, PersistentOffsetAt = 26, MetadataOffsetAt = 30, EntryOffsetAt = 20;

    /// <summary>Packs the blocks of a file that has none packed, each as a function leaves it, with everything where the header says.</summary>
    public static byte[] Pack(byte[] plain, Func<byte[], int, byte[]> change)
    {
        int table = At(plain, TableOffsetAt), persistent = At(plain, PersistentOffsetAt), metadata = At(plain, MetadataOffsetAt);
        byte[] entries = plain[table..persistent], header = plain[..HeaderSize];
        int count = At(entries, 0);
        var file = new MemoryStream();
        file.Write(header);
        for (int i = 0; i < count; i++)
        {
            var offset = entries.AsSpan(4 + i * EntrySize + EntryOffsetAt);
            int start = BinaryPrimitives.ReadInt32LittleEndian(offset);
            int end = i + 1 < count ? At(entries, 4 + (i + 1) * EntrySize + EntryOffsetAt) : table;
            BinaryPrimitives.WriteInt32LittleEndian(offset, (int)file.Position);
            Write(plain[start..end], i);
        }

        Place(TableOffsetAt);
        Write(entries, count);
        Place(PersistentOffsetAt);
        Write(plain[persistent..metadata], count + 1);
        Place(MetadataOffsetAt);
        int name = metadata + 1 + plain[metadata];
        file.Write(plain, metadata, name - metadata);
        Write(plain[name..], count + 2);
        file.Position = 0;
        file.Write(header);
        return file.ToArray();

        void Place(int at) => BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(at), (int)file.Position);

        void Write(byte[] block, int number)
        {
            byte[] packed = Pack(change(block, number));
            file.Write(BitConverter.GetBytes(packed.Length));
            file.Write(packed);
        }
    }

    /// <summary>A small file, sound in all its parts, that unpacks to some fourteen megabytes for each segment.</summary>
    public static byte[] Bomb(int segments)
    {
        const int Snapshots = 30, States = 8, StateSize = 60000;
        byte[] content = new byte[7 + Snapshots * (14 + States * (5 + StateSize))];
        var plain = new MemoryStream();
        var writer = new BinaryWriter(plain);
        var header = new ReplayStreamHeader { SnapshotCount = segments * Snapshots, Duration = segments, MemorySize = 1, SegmentTableOffset = HeaderSize };
        header.OnReplayStreamSerialize(writer);
        var table = new ReplaySegmentTable();
        for (int i = 0; i < segments; i++)
        {
            table.AddSegment(new ReplaySegmentEntry(i + 1, i * Snapshots + 1, (i + 1) * Snapshots, i, i + 1, HeaderSize + i));
            writer.Write((byte)i);
        }

        header.SegmentTableOffset = (int)plain.Position;
        table.OnReplayStreamSerialize(writer);
        header.PersistentDataOffset = (int)plain.Position;
        new ReplayPersistentData().OnReplayStreamSerialize(writer);
        header.MetadataOffset = (int)plain.Position;
        writer.Write(typeof(ReplayMetadata).FullName!);
        new ReplayMetadata("Bomb").OnReplayStreamSerialize(writer);
        writer.Seek(0, SeekOrigin.Begin);
        header.OnReplayStreamSerialize(writer);
        return Pack(plain.ToArray(), (block, number) => number < segments ? Segment(number) : block);

        byte[] Segment(int number)
        {
            writer = new BinaryWriter(new MemoryStream(content));
            writer.Write(number + 1);
            writer.Write(false);
            writer.Write((ushort)Snapshots);
            for (int i = 0; i < Snapshots; i++)
            {
                writer.Write(number + i / (float)Snapshots);
                writer.Write(number * Snapshots + i + 1);
                writer.Write(StateSize * States);
                writer.Write((ushort)States);
                for (int identity = 1; identity <= States; identity++)
                {
                    writer.Write((ushort)identity);
                    writer.Write((byte)ReplaySnapshotStorableType.StateStorage);
                    writer.Write((ushort)StateSize);
                    writer.Seek(StateSize, SeekOrigin.Current);
                }
            }

            return content;
        }
    }

    private static byte[] Pack(byte[] block)
    {
        var packed = new MemoryStream();
        using (var coder = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true)) coder.Write(block);
        return packed.ToArray();
    }

    private static int At(byte[] bytes, int place) => BinaryPrimitives.ReadInt32LittleEndian(bytes.AsSpan(place));
}
