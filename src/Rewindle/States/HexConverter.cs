using System.Globalization;

namespace Rewindle.States;

/// <summary>Bytes and 32-bit values as hexadecimal text.</summary>
public static class HexConverter
{
    public static string GetHexString(byte[] bytes, int offset, int length)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(offset);
        if (length <= 0) throw new ArgumentException("Length must be greater than zero");
        ArgumentOutOfRangeException.ThrowIfGreaterThan(length, bytes.Length - offset);
        return Convert.ToHexString(bytes, offset, length);
    }

    public static void GetHexBytes(string hex, byte[] bytes, int offset)
    {
        if (hex.Length % 2 != 0) throw new ArgumentException("Input hex cannot have an odd number of characters");
        Convert.FromHexString(hex).CopyTo(bytes, offset);
    }

    /// <summary>"0x" and eight digits, so that every value takes the same room.</summary>
    public static string ToHexString(int value) => $"0x{value:X8}";

    public static string ToHexString(float value) => ToHexString(BitConverter.SingleToInt32Bits(value));

    public static int FromHexStringInt32(string hex) =>
        int.Parse(hex.StartsWith("0x", StringComparison.OrdinalIgnoreCase) ? hex.AsSpan(2) : hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);

    public static float FromHexStringSingle(string hex) => BitConverter.Int32BitsToSingle(FromHexStringInt32(hex));
}
