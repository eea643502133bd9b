namespace Rewindle.States;

/// <summary>A float and the whole number with the same bits.</summary>
public static class Common32
{
    public static int ToInteger(float value) => BitConverter.SingleToInt32Bits(value);

    public static float ToSingle(int bits) => BitConverter.Int32BitsToSingle(bits);
}
