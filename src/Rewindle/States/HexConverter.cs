/*
 * Turns bytes, integers and floats into hexadecimal text and back. Floats travel by their bits, so
 * no digits are lost to decimal rounding.
 */
using System.Globalization;

namespace Rewindle.States;

/// <summary>Bytes and 32-bit values as hexadecimal text.</summary>
public static class HexConverter
{
    /// <summary>
    /// The range is checked by subtraction, which can't overflow as offset + length could. With 8
    /// bytes and offset 6, a length of 2 passes and 3 throws.
    /// </summary>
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
        // The first digit is the high half: "1F" gives 1 << 4 | 15 = 31. A bad digit throws when
        // it is reached, and the bytes before it are already written.
        for (int i = 0; i < hex.Length; i += 2) bytes[offset + i / 2] = (byte)(GetHexValue(hex[i]) << 4 | GetHexValue(hex[i + 1]));
    }

    /// <summary>What a digit stands for, 0..15.</summary>
    public static int GetHexValue(char digit) => digit switch
    {
        >= '0' and <= '9' => digit - '0',
        >= 'A' and <= 'F' => digit - 'A' + 10,
        >= 'a' and <= 'f' => digit - 'a' + 10,
        _ => throw new FormatException($"'{digit}' is no hexadecimal digit"),
    };

    /// <summary>The two digits of a byte.</summary>
    public static string GetHexValue(byte value) => $"{value:X2}";

    /// <summary>"0x" and eight digits, so that every value takes the same room.</summary>
    public static string ToHexString(int value) => $"0x{value:X8}";

    public static string ToHexString(float value) => ToHexString(Common32.ToInteger(value));

    /// <summary>
    /// The prefix is optional, and eight digits may give a negative number: "0xFFFFFFFF" is -1.
    /// Signs and spaces are refused.
    /// </summary>
    public static int FromHexStringInt32(string hex) =>
        int.Parse(hex.StartsWith("0x", StringComparison.OrdinalIgnoreCase) ? hex.AsSpan(2) : hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture);

    public static float FromHexStringSingle(string hex) => Common32.ToSingle(FromHexStringInt32(hex));
}
