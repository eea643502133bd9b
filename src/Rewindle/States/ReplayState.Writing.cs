/*
 * Appends values to the end of the state's bytes, most significant byte first. The writing methods
 * get their room from Reserve, directly or through one another, and fill it at once. Neither type
 * nor field names are stored, so each change in order or size here needs the same change in the
 * reading methods. Writing doesn't move the read cursor.
 */
using System.Buffers.Binary;
using System.Text;

namespace Rewindle.States;

public sealed partial class ReplayState
{
    public void Write(byte value) => Reserve(1)[0] = value;

    public void Write(sbyte value) => Write((byte)value);

    public void Write(bool value) => Reserve(1)[0] = value ? (byte)1 : (byte)0;

    public void Write(short value) => BinaryPrimitives.WriteInt16BigEndian(Reserve(2), value);

    /// <summary>
    /// Keeps the 16 bits: 65535 goes out as FF FF, which ReadUInt16 turns back.
    /// </summary>
    public void Write(ushort value) => Write((short)value);

    public void Write(int value) => BinaryPrimitives.WriteInt32BigEndian(Reserve(4), value);

    public void Write(uint value) => Write((int)value);

    public void Write(long value) => BinaryPrimitives.WriteInt64BigEndian(Reserve(8), value);

    public void Write(ulong value) => Write((long)value);

    public void Write(float value) => BinaryPrimitives.WriteSingleBigEndian(Reserve(4), value);

    public void Write(double value) => BinaryPrimitives.WriteDoubleBigEndian(Reserve(8), value);

    public void Write(string value)
    {
        int length = Encoding.UTF8.GetByteCount(value);
        // The length is stored as a signed 16-bit number, so 32767 bytes is the most. The check
        // comes before the first write, and a refused text leaves no trace.
        if (length > short.MaxValue) throw new ArgumentException($"A text of {length} bytes is too long to be recorded");
        // Bytes, not characters: "é" is written as 00 02 C3 A9.
        Write((short)length);
        Encoding.UTF8.GetBytes(value, Reserve(length));
    }

    public void Write(byte[] value) => Write(value, 0, value.Length);

    /// <summary>
    /// No length is stored, so the reader has to know the amount. A bad range throws before the
    /// state has grown.
    /// </summary>
    public void Write(byte[] value, int offset, int length) => value.AsSpan(offset, length).CopyTo(Reserve(length));

    public void Write(Vector2 value)
    {
        var room = Reserve(8);
        BinaryPrimitives.WriteSingleBigEndian(room, value.X);
        BinaryPrimitives.WriteSingleBigEndian(room[4..], value.Y);
    }

    public void Write(Vector3 value)
    {
        // One reservation for the three values, so the size is checked and the hash reset once.
        var room = Reserve(12);
        BinaryPrimitives.WriteSingleBigEndian(room, value.X);
        BinaryPrimitives.WriteSingleBigEndian(room[4..], value.Y);
        BinaryPrimitives.WriteSingleBigEndian(room[8..], value.Z);
    }

    public void Write(Vector4 value)
    {
        var room = Reserve(16);
        BinaryPrimitives.WriteSingleBigEndian(room, value.X);
        BinaryPrimitives.WriteSingleBigEndian(room[4..], value.Y);
        BinaryPrimitives.WriteSingleBigEndian(room[8..], value.Z);
        BinaryPrimitives.WriteSingleBigEndian(room[12..], value.W);
    }

    public void Write(Quaternion value) => Write(value.AsVector4());

    /// <summary>Four bytes: each channel is kept to a 255th.</summary>
    public void Write(Colour value) => Write(Colour32.Of(value));

    public void Write(Colour32 value)
    {
        // ReadColor32 relies on this order: red, green, blue, alpha.
        ReadOnlySpan<byte> channels = [value.R, value.G, value.B, value.A];
        channels.CopyTo(Reserve(4));
    }

    public void Write(IReplaySerialize value) => value.OnReplaySerialize(this);

    /// <summary>
    /// Half the room for less precision: 0.1 comes back as about 0.09998, and 70000 is too large
    /// and becomes infinity.
    /// </summary>
    public void WriteHalf(float value) => BinaryPrimitives.WriteHalfBigEndian(Reserve(2), (Half)value);

    public void WriteHalf(Vector2 value)
    {
        WriteHalf(value.X);
        WriteHalf(value.Y);
    }

    public void WriteHalf(Vector3 value)
    {
        WriteHalf(value.X);
        WriteHalf(value.Y);
        WriteHalf(value.Z);
    }

    public void WriteHalf(Vector4 value)
    {
        WriteHalf(value.X);
        WriteHalf(value.Y);
        WriteHalf(value.Z);
        WriteHalf(value.W);
    }

    /// <summary>
    /// Eight bytes instead of the sixteen of a full quaternion.
    /// </summary>
    public void WriteHalf(Quaternion value) => WriteHalf(value.AsVector4());

    /// <summary>Room for more bytes at the end, which the caller fills.</summary>
    private Span<byte> Reserve(int count)
    {
        CheckDisposed();
        int start = dataSize, end = start + count;
        // Growing comes before the span is made, so that the span lies in the array that the state
        // goes on using.
        if (end > bytes.Length) EnsureCapacity(end);
        dataSize = end;
        // The content is about to change, so a hash computed earlier no longer holds.
        dataHash = NotComputed;
        // With 10 bytes written and a count of 4, this is bytes 10 to 13, and the size is 14
        // already. The caller must fill all of it, since it counts as data from now on.
        return bytes.AsSpan(start, count);
    }
}
