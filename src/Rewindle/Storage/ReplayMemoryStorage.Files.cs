namespace Rewindle.Storage;

public sealed partial class ReplayMemoryStorage
{
    /// <summary>
    /// Bytes that a recording may take that is copied or loaded into this storage: a file from elsewhere may unpack to more
    /// than a computer has. Longer ones can be played from their file.
    /// </summary>
    public long MostLoaded { get; set; } = 512L << 20;

    private protected override long CopyLimit => MostLoaded;

    /// <summary>False when there is nothing to save; an error met while writing, such as a full disk, reaches the caller.</summary>
    public bool SaveToFile(string replayFile)
    {
        using var file = ReplayFileStorage.FromFile(replayFile);
        return CopyTo(file);
    }

    /// <summary>Fills this storage, which must be empty, with a recording that was saved.</summary>
    public bool LoadFromFile(string replayFile)
    {
        using var file = ReplayFileStorage.FromFile(replayFile);
        return file.CopyTo(this);
    }

    public ReplayAsyncOperation SaveToFileAsync(string replayFile)
    {
        var file = ReplayFileStorage.FromFile(replayFile);
        return CopyToAsync(file, file.Dispose);
    }

    public ReplayAsyncOperation LoadFromFileAsync(string replayFile)
    {
        var file = ReplayFileStorage.FromFile(replayFile);
        return file.CopyToAsync(this, file.Dispose);
    }

    /// <summary>The recording as it would stand in a file; nothing when there is none.</summary>
    public byte[] ToBytes()
    {
        using var stream = new MemoryStream();
        using var storage = ReplayStreamStorage.FromStream(stream);
        return CopyTo(storage) ? stream.ToArray() : [];
    }

    public bool FromBytes(byte[] bytes)
    {
        using var storage = ReplayStreamStorage.FromBytes(bytes);
        return storage.CopyTo(this);
    }
}
