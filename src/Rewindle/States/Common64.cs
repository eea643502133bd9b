namespace Rewindle.States;

/// <summary>A double and the whole number with the same bits.</summary>
public static class Common64
{
    public static long ToInteger(double value) => BitConverter.DoubleToInt64Bits(value);

    public static double ToDouble(long bits) => BitConverter.Int64BitsToDouble(bits);
}
