namespace Rewindle.Storage.Streams;

/// <summary>Where the bytes of a replay live: in a file, in memory or in a stream of the caller's own.</summary>
public abstract class ReplayStreamSource : IDisposable
{
    private Stream? readStream;
    private Stream? writeStream;

    public abstract bool CanRead { get; }

    public abstract bool CanWrite { get; }

    /// <summary>True for a stream that belongs to the caller and stays open.</summary>
    protected virtual bool KeepStreamOpen => false;

    public static ReplayStreamSource FromData(byte[] data) => new DataSource(data);

    public static ReplayStreamSource FromFile(string filePath) => new FileSource(filePath);

    public static ReplayStreamSource FromStream(Stream stream) => new CallersSource(stream);

    public Stream OpenWrite()
    {
        if (writeStream is not null) Dispose();
        writeStream = OpenForWriting() ?? throw new IOException("Failed to open stream for writing");
        return writeStream.CanWrite ? writeStream : throw new IOException("Target stream must be writable");
    }

    public Stream OpenRead()
    {
        if (readStream is not null) Dispose();
        readStream = OpenForReading() ?? throw new IOException("Failed to open stream for reading");
        return readStream is { CanRead: true, CanSeek: true } ? readStream : throw new IOException("Target stream must be readable and support seeking");
    }

    public void Dispose()
    {
        var (reading, writing) = (readStream, writeStream);
        readStream = writeStream = null;
        if (KeepStreamOpen) return;
        reading?.Dispose();
        writing?.Dispose();
    }

    protected abstract Stream? OpenForReading();

    protected abstract Stream? OpenForWriting();

    private sealed class DataSource(byte[] data) : ReplayStreamSource
    {
        public override bool CanRead => true;

        public override bool CanWrite => false;

        protected override Stream OpenForReading() => new MemoryStream(data, writable: false);

        protected override Stream OpenForWriting() => throw new NotSupportedException();
    }

    private sealed class FileSource(string filePath) : ReplayStreamSource
    {
        public override bool CanRead
        {
            get
            {
                if (File.Exists(filePath)) return true;
                Log.Warn($"The target replay file does not exist: {filePath}");
                return false;
            }
        }

        public override bool CanWrite => Path.GetDirectoryName(filePath) is not null;

        protected override Stream? OpenForReading() => File.Exists(filePath) ? File.OpenRead(filePath) : null;

        protected override Stream OpenForWriting() => File.Create(filePath);
    }

    private sealed class CallersSource(Stream stream) : ReplayStreamSource
    {
        public override bool CanRead => stream.CanRead;

        public override bool CanWrite => stream.CanWrite;

        protected override bool KeepStreamOpen => true;

        protected override Stream OpenForReading() => stream;

        protected override Stream OpenForWriting() => stream;
    }
}
