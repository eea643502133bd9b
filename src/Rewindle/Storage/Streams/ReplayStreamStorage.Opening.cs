/*
 * Makes storages over a caller's stream or bytes, and offers shortcuts that open and read in one
 * call. FromStream leads to FromStreamBinary, or to a NotSupportedException for Json and Bson. The
 * stream shortcuts check through OpenReadable, then either load the segments or, for the metadata
 * alone, read just the header and the description. ToBytes goes the other way and copies the
 * recording into a second storage over memory.
 */
using System.IO.Compression;

namespace Rewindle.Storage.Streams;

/// <summary>How a replay is written. Only the binary form has a reader and a writer.</summary>
public enum ReplayStreamType
{
    /// <summary>
    /// FromStream treats it as Binary.
    /// </summary>
    Default,
    Binary,
    Json,
    Bson,
}

public partial class ReplayStreamStorage
{
    /// <summary>A storage over a stream of the caller's, which stays open.</summary>
    public static ReplayStreamStorage FromStream(Stream stream, string? replayName = null, ReplayStreamType streamType = ReplayStreamType.Default,
        bool useSegmentCompression = true, CompressionLevel blockCompressionLevel = CompressionLevel.Optimal, bool includeOptionalProperties = false) =>
        streamType switch
        {
            ReplayStreamType.Json => FromStreamJson(stream, replayName, includeOptionalProperties),
            ReplayStreamType.Bson => FromStreamBson(stream, replayName, includeOptionalProperties),
            _ => FromStreamBinary(stream, replayName, useSegmentCompression, blockCompressionLevel),
        };

    /// <summary>
    /// For reading, the stream must support seeking and the recording must begin at position 0,
    /// because the header is read there and the offsets count from it.
    /// </summary>
    public static ReplayStreamStorage FromStreamBinary(Stream stream, string? replayName = null, bool useSegmentCompression = true,
        CompressionLevel blockCompressionLevel = CompressionLevel.Optimal)
    {
        ArgumentNullException.ThrowIfNull(stream);
        return new ReplayStreamStorage(ReplayStreamSource.FromStream(stream), replayName, useSegmentCompression, blockCompressionLevel);
    }

    public static ReplayStreamStorage FromBytes(byte[] bytes)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        return FromBytes(bytes, 0, bytes.Length);
    }

    public static ReplayStreamStorage FromBytes(byte[] bytes, int index, int count)
    {
        ArgumentNullException.ThrowIfNull(bytes);
        // The array is wrapped, not copied, so it must stay unchanged while the storage is in use.
        // With index 100 and count 50 the recording spans bytes 100 to 149, and its offsets count
        // from byte 100.
        return FromStreamBinary(new MemoryStream(bytes, index, count, writable: false));
    }

    /// <summary>
    /// The stream must stay open as long as the storage is used: when loaded segments take more
    /// than 32 MiB, the ones unused for longest are dropped and read from it again on demand.
    /// </summary>
    public static ReplayStreamStorage ReadStreamCompletely(Stream stream, ReplayStreamType streamType = ReplayStreamType.Default)
    {
        var storage = OpenReadable(stream, streamType);
        storage.LoadStreamCompletely();
        return storage;
    }

    public static ReplayAsyncOperation<ReplayStreamStorage> ReadStreamCompletelyAsync(Stream stream, ReplayStreamType streamType = ReplayStreamType.Default)
    {
        var storage = OpenReadable(stream, streamType);
        var load = new ReplayAsyncOperation<ReplayStreamStorage>();
        // Gives the operation its storage before the segments load. Opening and preparing are done
        // on the calling thread, so their errors are thrown from this method.
        load.UpdateResult(storage);
        storage.LoadStreamCompletelyAsync(load);
        return load;
    }

    public static ReplayStreamStorage ReadBytesCompletely(byte[] bytes) => ReadBytesCompletely(bytes, 0, bytes.Length);

    public static ReplayStreamStorage ReadBytesCompletely(byte[] bytes, int index, int count)
    {
        var storage = FromBytes(bytes, index, count);
        storage.LoadStreamCompletely();
        return storage;
    }

    public static ReplayAsyncOperation<ReplayStreamStorage> ReadBytesCompletelyAsync(byte[] bytes) => ReadBytesCompletelyAsync(bytes, 0, bytes.Length);

    public static ReplayAsyncOperation<ReplayStreamStorage> ReadBytesCompletelyAsync(byte[] bytes, int index, int count) =>
        ReadStreamCompletelyAsync(new MemoryStream(bytes, index, count, writable: false));

    /// <summary>None when the recording is described by another kind of record.</summary>
    public static T? ReadMetadataOnly<T>(Stream stream, ReplayStreamType streamType = ReplayStreamType.Default) where T : ReplayMetadata =>
        ReadMetadataOnly(stream, streamType) as T;

    /// <summary>The same on another thread, which has the stream until it is done.</summary>
    public static ReplayAsyncOperation<ReplayMetadata> ReadMetadataOnlyAsync(Stream stream, ReplayStreamType streamType = ReplayStreamType.Default)
    {
        var reading = new ReplayAsyncOperation<ReplayMetadata>();
        // The stream is opened inside the lambda too, so a refused one raises its error there and
        // not from this call.
        reading.Run(() => reading.UpdateResult(ReadMetadataOnly(stream, streamType)));
        return reading;
    }

    /// <summary>What a recording says of itself, without loading it.</summary>
    public static ReplayMetadata ReadMetadataOnly(Stream stream, ReplayStreamType streamType = ReplayStreamType.Default)
    {
        // Disposing the storage leaves the caller's stream open, but the stream's position has
        // moved.
        using var storage = OpenReadable(stream, streamType);
        // Set directly, without Prepare, since ReadDescription needs no more than the open stream;
        // the segment table, persistent data and segments stay unread.
        storage.readStream = storage.source.OpenRead();
        storage.ReadDescription();
        return storage.Metadata;
    }

    /// <summary>The whole recording as it would stand in a file.</summary>
    public byte[] ToBytes()
    {
        CheckCopyable();
        using var stream = new MemoryStream();
        using var copy = FromStream(stream);
        // The copy is packed with the default settings of FromStream, whatever this storage uses.
        // An empty array means that CopyTo returned false.
        return CopyTo(copy) ? stream.ToArray() : [];
    }

    private void CheckCopyable()
    {
        CheckDisposed();
        if (IsLocked) throw new InvalidOperationException("Storage is currently in use by another operation");
    }

    private static ReplayStreamStorage OpenReadable(Stream stream, ReplayStreamType streamType)
    {
        // Json and Bson already throw here, before the storage is asked whether it can be read.
        var storage = FromStream(stream, null, streamType);
        return storage.CanRead ? storage : throw new ArgumentException("Stream must be readable");
    }
}
