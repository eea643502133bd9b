/*
 * Opens and closes the streams of a replay, at most one for reading and one for writing, over an
 * array, a file or a caller's stream. OpenRead and OpenWrite keep what they open in shared fields;
 * Dispose closes both, and Commit is for the moment when everything is written. Only for a file do
 * these two differ: the bytes go to a second file, which Commit moves into place and Dispose
 * deletes.
 */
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
        // Dispose closes both directions, so opening one a second time also ends the other.
        if (writeStream is not null) Dispose();
        // Kept in the field before the check, so that a later Dispose still deals with a refused
        // stream.
        writeStream = OpenForWriting() ?? throw new IOException("Failed to open stream for writing");
        return writeStream.CanWrite ? writeStream : throw new IOException("Target stream must be writable");
    }

    public Stream OpenRead()
    {
        if (readStream is not null) Dispose();
        readStream = OpenForReading() ?? throw new IOException("Failed to open stream for reading");
        return readStream is { CanRead: true, CanSeek: true } ? readStream : throw new IOException("Target stream must be readable and support seeking");
    }

    /// <summary>Closes what is open. What was written and not committed is lost.</summary>
    public virtual void Dispose()
    {
        var (reading, writing) = (readStream, writeStream);
        // Cleared before closing, so a second call finds nothing to close.
        readStream = writeStream = null;
        DisposeStream(reading);
        DisposeStream(writing);
    }

    /// <summary>What was written is whole, and counts from now on.</summary>
    internal virtual void Commit() => Dispose();

    protected abstract Stream? OpenForReading();

    protected abstract Stream? OpenForWriting();

    private void DisposeStream(Stream? stream)
    {
        if (!KeepStreamOpen) stream?.Dispose();
    }

    private sealed class DataSource(byte[] data) : ReplayStreamSource
    {
        public override bool CanRead => true;

        public override bool CanWrite => false;

        protected override Stream OpenForReading() => new MemoryStream(data, writable: false);

        protected override Stream OpenForWriting() => throw new NotSupportedException();
    }

    /// <summary>A recording takes the place of an older one only when it is whole.</summary>
    private sealed class FileSource(string filePath) : ReplayStreamSource
    {
        /// <summary>
        /// For match.rpl this is match.rpl.new in the same folder, so the move stays on one volume
        /// and needs no copying.
        /// </summary>
        private readonly string unfinished = filePath + ".new";
        private FileStream? writing;

        public override bool CanRead
        {
            get
            {
                if (File.Exists(filePath)) return true;
                Log.Warn($"The target replay file does not exist: {filePath}");
                return false;
            }
        }

        /// <summary>
        /// The folder's name is null for a root such as "/", but empty for a bare file name, which
        /// passes. Whether the folder exists is not tested.
        /// </summary>
        public override bool CanWrite => Path.GetDirectoryName(filePath) is not null;

        protected override Stream? OpenForReading() => File.Exists(filePath) ? File.OpenRead(filePath) : null;

        public override void Dispose()
        {
            base.Dispose();
            // Set only while a recording is unfinished. The base has closed the file by now, which
            // Windows needs before it can be deleted.
            if (writing is not null) File.Delete(unfinished);
            writing = null;
        }

        internal override void Commit()
        {
            // Needs an earlier OpenWrite. The bytes must reach the disk and the file must be
            // closed before it replaces the old one. If the move fails, writing is still set, so a
            // later Dispose deletes the new file.
            writing!.Flush(flushToDisk: true);
            writing.Dispose();
            File.Move(unfinished, filePath, overwrite: true);
            writing = null;
            Dispose();
        }

        protected override Stream OpenForWriting() => writing = File.Create(unfinished);
    }

    /// <summary>
    /// Each opening gives the same stream with its position as it stands.
    /// </summary>
    private sealed class CallersSource(Stream stream) : ReplayStreamSource
    {
        public override bool CanRead => stream.CanRead;

        public override bool CanWrite => stream.CanWrite;

        protected override bool KeepStreamOpen => true;

        protected override Stream OpenForReading() => stream;

        protected override Stream OpenForWriting() => stream;
    }
}
