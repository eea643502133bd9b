/*
 * Writes and reads numbers at an offset in a caller's buffer without allocating. Floats and
 * doubles go through Common32 and Common64 as whole numbers with the same bits, so they share the
 * integer methods. A buffer too short for the value makes the call throw.
 */
using System.Buffers.Binary;

namespace Rewindle.States;

/// <summary>Values as bytes in memory that the caller has, most significant byte first.</summary>
public static class BitConverterNonAlloc
{
    public static void GetBytes(Span<byte> buffer, int offset, bool value) => buffer[offset] = value ? (byte)1 : (byte)0;

    public static void GetBytes(Span<byte> buffer, int offset, short value) => BinaryPrimitives.WriteInt16BigEndian(buffer[offset..], value);

    /// <summary>
    /// The order is fixed whatever the machine: 258 becomes 00 00 01 02.
    /// </summary>
    public static void GetBytes(Span<byte> buffer, int offset, int value) => BinaryPrimitives.WriteInt32BigEndian(buffer[offset..], value);

    public static void GetBytes(Span<byte> buffer, int offset, long value) => BinaryPrimitives.WriteInt64BigEndian(buffer[offset..], value);

    /// <summary>
    /// The bits are kept, not the rounded number: 1.0 is 0x3F800000 and becomes 3F 80 00 00.
    /// </summary>
    public static void GetBytes(Span<byte> buffer, int offset, float value) => GetBytes(buffer, offset, Common32.ToInteger(value));

    public static void GetBytes(Span<byte> buffer, int offset, double value) => GetBytes(buffer, offset, Common64.ToInteger(value));

    /// <summary>
    /// Any byte but 0 counts as true, though GetBytes writes 1.
    /// </summary>
    public static bool GetBool(ReadOnlySpan<byte> buffer, int offset = 0) => buffer[offset] != 0;

    public static short GetInt16(ReadOnlySpan<byte> buffer, int offset = 0) => BinaryPrimitives.ReadInt16BigEndian(buffer[offset..]);

    public static int GetInt32(ReadOnlySpan<byte> buffer, int offset = 0) => BinaryPrimitives.ReadInt32BigEndian(buffer[offset..]);

    public static long GetInt64(ReadOnlySpan<byte> buffer, int offset = 0) => BinaryPrimitives.ReadInt64BigEndian(buffer[offset..]);

    public static float GetFloat(ReadOnlySpan<byte> buffer, int offset = 0) => Common32.ToSingle(GetInt32(buffer, offset));

    public static double GetDouble(ReadOnlySpan<byte> buffer, int offset = 0) => Common64.ToDouble(GetInt64(buffer, offset));
}
