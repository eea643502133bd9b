namespace Rewindle.States;

/// <summary>
/// The bytes in which anything recorded keeps its state at one moment: written at the end, read from a cursor,
/// most significant byte first. States come from <see cref="Pool"/> and go back to it when disposed.
/// </summary>
public sealed partial class ReplayState : IDisposable, IReplayReusable, IReplaySerialize, IReplaySnapshotStorable, IReplayStreamSerialize, IReplayTokenSerialize
{
    internal const int DefaultByteCapacity = 64;

    /// <summary>Larger ones are rare, and the pool must not keep their room for ever.</summary>
    private const int MostPooledCapacity = 4096;

    private const int NotComputed = -1;
    private const int Disposed = -1;

    private byte[] bytes = new byte[DefaultByteCapacity];
    private int dataSize;
    private int readPointer;
    private int otherOwners;
    private long dataHash = NotComputed;

    public static ReplayInstancePool<ReplayState> Pool { get; } = new(static () => new ReplayState());

    /// <summary>Number of bytes written.</summary>
    public int Size
    {
        get
        {
            CheckDisposed();
            return dataSize;
        }
    }

    public bool CanRead => Size > 0;

    public bool EndRead => readPointer >= Size;

    /// <summary>Bytes between the cursor and the end: no count read from a state can promise more than that.</summary>
    public int Remaining => Size - readPointer;

    /// <summary>Equal contents have equal hashes, whatever they are stored in.</summary>
    public long DataHash
    {
        get
        {
            CheckDisposed();
            return FastDataHash;
        }
    }

    /// <summary>The bytes as hexadecimal text.</summary>
    [ReplayTokenSerialize("Raw Data")]
    public string AsHexString
    {
        get => Size == 0 ? "" : HexConverter.GetHexString(bytes, 0, dataSize);
        set
        {
            Clear();
            if (string.IsNullOrEmpty(value)) return;
            try
            {
                EnsureCapacity(value.Length / 2);
                HexConverter.GetHexBytes(value, bytes, 0);
                dataSize = value.Length / 2;
            }
            catch
            {
                readPointer = Disposed;
                throw;
            }
        }
    }

    ReplaySnapshotStorableType IReplaySnapshotStorable.StorageType => ReplaySnapshotStorableType.StateStorage;

    internal long FastDataHash => dataHash == NotComputed ? dataHash = ComputeHash(bytes.AsSpan(0, dataSize)) : dataHash;

    public static ReplayState FromByteArray(byte[] data)
    {
        var state = Pool.GetReusable();
        state.InitializeFromData(data);
        return state;
    }

    public void Initialize()
    {
        readPointer = 0;
        dataHash = NotComputed;
    }

    public void InitializeFromData(byte[] data)
    {
        Clear();
        Write(data);
    }

    /// <summary>Puts the state back into the pool; one that several share goes with the last of them.</summary>
    public void Dispose()
    {
        if (readPointer == Disposed) return;
        if (otherOwners > 0)
        {
            otherOwners--;
            return;
        }

        dataSize = 0;
        readPointer = Disposed;
        dataHash = NotComputed;
        if (bytes.Length > MostPooledCapacity) bytes = new byte[DefaultByteCapacity];
        Pool.PushReusable(this);
    }

    public void Clear()
    {
        CheckDisposed();
        dataSize = 0;
        readPointer = 0;
        dataHash = NotComputed;
    }

    public void EnsureCapacity(int size)
    {
        if (size > bytes.Length) Array.Resize(ref bytes, Math.Max(size, bytes.Length * 2));
    }

    public void Append(ReplayState data) => Write(data.bytes, 0, data.Size);

    /// <summary>Copies into an empty state; false, and nothing done, when there is nothing to copy or no room.</summary>
    public bool CopyTo(ReplayState destination)
    {
        ArgumentNullException.ThrowIfNull(destination);
        if (Size == 0 || destination.Size > 0) return false;
        destination.Write(bytes, 0, dataSize);
        destination.readPointer = readPointer;
        destination.dataHash = dataHash;
        return true;
    }

    /// <summary>The same content in a state from the pool, whoever goes on with this one.</summary>
    internal ReplayState Copy()
    {
        var copy = Pool.GetReusable();
        CopyTo(copy);
        return copy;
    }

    public byte[] ToArray() => bytes.AsSpan(0, Size).ToArray();

    public bool IsDataEqual(ReplayState other) => bytes.AsSpan(0, Size).SequenceEqual(other.bytes.AsSpan(0, other.Size));

    public override string ToString() => readPointer == Disposed ? "ReplayState(<Disposed>)" : $"ReplayState({dataSize})";

    void IReplaySerialize.OnReplaySerialize(ReplayState target)
    {
        CheckNotSame(target);
        target.Write(ShortSize());
        target.Write(bytes, 0, dataSize);
    }

    void IReplaySerialize.OnReplayDeserialize(ReplayState source)
    {
        CheckNotSame(source);
        Clear();
        source.ReadInto(this, source.ReadUInt16());
    }

    void IReplayStreamSerialize.OnReplayStreamSerialize(BinaryWriter writer)
    {
        writer.Write(ShortSize());
        writer.Write(bytes, 0, dataSize);
    }

    void IReplayStreamSerialize.OnReplayStreamDeserialize(ReplayStreamReader reader)
    {
        Clear();
        int size = reader.ReadUInt16();
        reader.Claim(DefaultByteCapacity + size);
        reader.BaseStream.ReadExactly(Reserve(size));
    }

    /// <summary>One more holds this state, and will dispose of it.</summary>
    internal ReplayState Share()
    {
        otherOwners++;
        return this;
    }

    private static long ComputeHash(ReadOnlySpan<byte> data)
    {
        unchecked
        {
            long hash = 2166136261;
            for (int i = 0; i < data.Length; i++) hash = (hash ^ data[i] ^ (i * (data.Length - 1 - i))) * 16777619;
            hash += hash << 13;
            hash ^= hash >> 7;
            hash += hash << 3;
            hash ^= hash >> 17;
            hash += hash << 5;
            return hash;
        }
    }

    /// <summary>Raises an error when the state is too long to stand within another one or in a file.</summary>
    internal void CheckStorable() => ShortSize();

    private ushort ShortSize() => Size <= ushort.MaxValue
        ? (ushort)dataSize
        : throw new InvalidOperationException($"A state of {dataSize} bytes is too long to be stored");

    private void CheckDisposed()
    {
        if (readPointer == Disposed) throw new ObjectDisposedException(null, "The replay state has been disposed");
    }

    private void CheckNotSame(ReplayState other)
    {
        if (ReferenceEquals(this, other)) throw new InvalidOperationException("Source state and target state references are the same");
    }
}
