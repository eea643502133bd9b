/*
 * Ties a stream storage to a path and keeps it registered with ReplayCleanupUtility from
 * construction until it is disposed. FromFile picks the form; only the binary one yields a
 * storage, the others throw. ReadFileCompletely and its asynchronous twin go through OpenExisting,
 * which insists on a file that is there, and then have the base class load the segments.
 * ReadMetadataOnly and IsReplayFile open the file themselves and make no ReplayFileStorage.
 */
using System.IO.Compression;

namespace Rewindle.Storage.Streams;

public enum ReplayFileType
{
    FromExtension,
    Binary,
    Json,
    Bson,
}

/// <summary>Keeps a recording in a file, which is written anew by each recording.</summary>
public sealed class ReplayFileStorage : ReplayStreamStorage
{
    private readonly string filePath;

    private ReplayFileStorage(string filePath, bool useSegmentCompression, CompressionLevel blockCompressionLevel)
        : base(ReplayStreamSource.FromFile(filePath), Path.GetFileNameWithoutExtension(filePath), useSegmentCompression, blockCompressionLevel)
    {
        this.filePath = filePath;
        // The register holds a reference, so a storage that nobody disposes is not garbage
        // collected and gets its turn when the game quits.
        ReplayCleanupUtility.RegisterUnreleasedResource(this);
    }

    public string FilePath => Checked(filePath);

    public string FileName => Path.GetFileName(FilePath);

    /// <summary>
    /// With FromExtension, match.json is refused, while match.dat or a name without an extension is
    /// opened as binary. The compression settings matter only for the binary form.
    /// </summary>
    public static ReplayFileStorage FromFile(string filePath, ReplayFileType fileType = ReplayFileType.FromExtension,
        bool useSegmentCompression = true, CompressionLevel blockCompressionLevel = CompressionLevel.Optimal, bool includeOptionalProperties = false) =>
        fileType switch
        {
            ReplayFileType.Json => FromFileJson(filePath, includeOptionalProperties),
            ReplayFileType.Bson => FromFileBson(filePath, includeOptionalProperties),
            ReplayFileType.FromExtension when Path.GetExtension(filePath) == ".json" => FromFileJson(filePath, includeOptionalProperties),
            _ => FromFileBinary(filePath, useSegmentCompression, blockCompressionLevel),
        };

    /// <summary>Whatever the file's name ends in.</summary>
    public static ReplayFileStorage FromFileBinary(string filePath, bool useSegmentCompression = true,
        CompressionLevel blockCompressionLevel = CompressionLevel.Optimal)
    {
        CheckPath(filePath);
        return new ReplayFileStorage(filePath, useSegmentCompression, blockCompressionLevel);
    }

    /// <summary>Always refused: this build has no readable form of a replay.</summary>
    public static ReplayFileStorage FromFileJson(string filePath, bool includeOptionalProperties = false)
    {
        CheckPath(filePath);
        throw NoJson();
    }

    /// <summary>Refused as well.</summary>
    public static ReplayFileStorage FromFileBson(string filePath, bool includeOptionalProperties = false) => FromFileJson(filePath, includeOptionalProperties);

    public static ReplayFileStorage ReadFileCompletely(string filePath, ReplayFileType fileType = ReplayFileType.FromExtension)
    {
        var storage = OpenExisting(filePath, fileType);
        try
        {
            storage.LoadStreamCompletely();
            return storage;
        }
        catch
        {
            // The caller never gets this storage, so nobody else could dispose it before the game
            // ends.
            storage.Dispose();
            throw;
        }
    }

    public static ReplayAsyncOperation<ReplayFileStorage> ReadFileCompletelyAsync(string filePath, ReplayFileType fileType = ReplayFileType.FromExtension)
    {
        var storage = OpenExisting(filePath, fileType);
        var load = new ReplayAsyncOperation<ReplayFileStorage>();
        // Gives the operation its storage before the segments load. Preparing still happens on the
        // calling thread, so its errors are thrown from this method and not through the operation.
        load.UpdateResult(storage);
        storage.LoadStreamCompletelyAsync(load);
        return load;
    }

    /// <summary>What the recording in a file says of itself, without loading it.</summary>
    public static ReplayMetadata ReadMetadataOnly(string filePath)
    {
        // The storage made over this stream leaves it open, so it is closed here.
        using var file = File.OpenRead(filePath);
        return ReadMetadataOnly(file);
    }

    /// <summary>Whether a file is a recording, judged by its content.</summary>
    public static bool IsReplayFile(string filePath)
    {
        if (!File.Exists(filePath)) return false;
        try
        {
            // Reads the header and the metadata only: a file whose segments are damaged still
            // counts as a replay, while one that can't be opened does not.
            ReadMetadataOnly(filePath);
            return true;
        }
        catch (Exception)
        {
            return false;
        }
    }

    public void LoadFileCompletely() => LoadStreamCompletely();

    public ReplayAsyncOperation LoadFileCompletelyAsync() => LoadStreamCompletelyAsync();

    protected override void OnDispose()
    {
        base.OnDispose();
        // Comes last: if the base throws, the storage stays registered.
        ReplayCleanupUtility.UnregisterUnreleasedResource(this);
    }

    private static void CheckPath(string filePath)
    {
        if (string.IsNullOrEmpty(filePath)) throw new ArgumentException("filePath cannot be null or empty");
    }

    private static ReplayFileStorage OpenExisting(string filePath, ReplayFileType fileType)
    {
        var storage = FromFile(filePath, fileType);
        if (File.Exists(filePath)) return storage;
        // Takes the storage out of the register again before the error leaves.
        storage.Dispose();
        throw new FileNotFoundException($"Replay file does not exist: {filePath}");
    }
}
