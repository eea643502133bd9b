/*
 * Reads values back from the state's bytes, moving a cursor forward. Nothing in the data tells
 * types apart, so values must be read in the order and with the types in which they were written.
 * Take checks the bounds and moves the cursor for all of the reading methods, and it throws when
 * too few bytes are left.
 */
using System.Buffers.Binary;
using System.Text;

namespace Rewindle.States;

public sealed partial class ReplayState
{
    /// <summary>Sets the cursor to the start: whoever reads a state from its beginning calls this first.</summary>
    public void PrepareForRead()
    {
        CheckDisposed();
        readPointer = 0;
    }

    public byte ReadByte() => Take(1)[0];

    public sbyte ReadSByte() => (sbyte)ReadByte();

    public bool ReadBool() => BitConverterNonAlloc.GetBool(Take(1));

    public short ReadInt16() => BitConverterNonAlloc.GetInt16(Take(2));

    /// <summary>
    /// The cast keeps the bits: 65535 was written as FF FF, is read as -1 and becomes 65535 again.
    /// </summary>
    public ushort ReadUInt16() => (ushort)ReadInt16();

    public int ReadInt32() => BitConverterNonAlloc.GetInt32(Take(4));

    public uint ReadUInt32() => (uint)ReadInt32();

    public long ReadInt64() => BitConverterNonAlloc.GetInt64(Take(8));

    public ulong ReadUInt64() => (ulong)ReadInt64();

    public float ReadSingle() => BitConverterNonAlloc.GetFloat(Take(4));

    public double ReadDouble() => BitConverterNonAlloc.GetDouble(Take(8));

    /// <summary>
    /// The length in front counts UTF-8 bytes, not characters. A negative one is refused by Take.
    /// </summary>
    public string ReadString() => Encoding.UTF8.GetString(Take(ReadInt16()));

    /// <summary>
    /// Gives a copy, so the caller may keep or change it.
    /// </summary>
    public byte[] ReadBytes(int amount) => Take(amount).ToArray();

    public void ReadBytes(byte[] buffer, int offset, int amount) => Take(amount).CopyTo(buffer.AsSpan(offset, amount));

    public Vector2 ReadVector2()
    {
        // All eight bytes are taken at once: if they aren't there, the cursor stays where it was.
        var data = Take(8);
        return new Vector2(Single(data, 0), Single(data, 1));
    }

    public Vector3 ReadVector3()
    {
        var data = Take(12);
        return new Vector3(Single(data, 0), Single(data, 1), Single(data, 2));
    }

    public Vector4 ReadVector4()
    {
        var data = Take(16);
        return new Vector4(Single(data, 0), Single(data, 1), Single(data, 2), Single(data, 3));
    }

    public Quaternion ReadQuaternion() => ReadVector4().AsQuaternion();

    public Colour ReadColor() => ReadColor32().ToColour();

    public Colour32 ReadColor32()
    {
        var data = Take(4);
        return new Colour32(data[0], data[1], data[2], data[3]);
    }

    public float ReadHalf() => (float)BinaryPrimitives.ReadHalfBigEndian(Take(2));

    public Vector2 ReadVector2Half()
    {
        var data = Take(4);
        return new Vector2(Half(data, 0), Half(data, 1));
    }

    public Vector3 ReadVector3Half()
    {
        var data = Take(6);
        return new Vector3(Half(data, 0), Half(data, 1), Half(data, 2));
    }

    public Vector4 ReadVector4Half()
    {
        var data = Take(8);
        return new Vector4(Half(data, 0), Half(data, 1), Half(data, 2), Half(data, 3));
    }

    public Quaternion ReadQuaternionHalf() => ReadVector4Half().AsQuaternion();

    /// <summary>
    /// The result is true whenever the call returns; failure shows as an exception.
    /// </summary>
    public bool ReadSerializable(IReplaySerialize value)
    {
        value.OnReplayDeserialize(this);
        return true;
    }

    /// <summary>A new value that reads itself.</summary>
    public T ReadSerializable<T>() where T : IReplaySerialize, new()
    {
        // T may be a struct: the call through the constraint fills this very variable, not a boxed
        // copy.
        var value = new T();
        value.OnReplayDeserialize(this);
        return value;
    }

    /// <summary>A state that was written into this one, as a state of its own.</summary>
    public ReplayState ReadState() => ReadState(ReadUInt16());

    /// <summary>The next bytes as a state of their own, taken from the pool.</summary>
    internal ReplayState ReadState(int size)
    {
        // Taken before the pool is asked, so that a wrong size throws before a state has been
        // fetched.
        var data = Take(size);
        var state = Pool.GetReusable();
        data.CopyTo(state.Reserve(size));
        return state;
    }

    /// <summary>
    /// The index counts values, not bytes: index 2 starts at byte 8.
    /// </summary>
    private static float Single(ReadOnlySpan<byte> data, int index) => BitConverterNonAlloc.GetFloat(data, index * 4);

    private static float Half(ReadOnlySpan<byte> data, int index) => (float)BinaryPrimitives.ReadHalfBigEndian(data[(index * 2)..]);

    /// <summary>
    /// Appends to whatever the target already holds.
    /// </summary>
    private void ReadInto(ReplayState target, int size) => Take(size).CopyTo(target.Reserve(size));

    private ReadOnlySpan<byte> Take(int count)
    {
        CheckDisposed();
        if (dataSize == 0) throw new InvalidOperationException("There is no data in the object state");
        // The limit is the data written, not the length of the array, which may be larger. With 10
        // bytes and the cursor at 8, a count of 2 passes and 4 throws.
        if (count < 0 || count > dataSize - readPointer)
            throw new InvalidOperationException("There are not enough bytes in the data to read the specified type");
        // A view into the state's own array, without a copy: callers use it up or copy it before
        // anything more is written.
        var data = bytes.AsSpan(readPointer, count);
        readPointer += count;
        return data;
    }
}
