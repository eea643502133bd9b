namespace Whistlemark.TeamAI;

/// <summary>
/// Variety without chance: the same situation always gives the same choice. What must differ between two decisions
/// goes into the key.
/// </summary>
internal static class Variation
{
    /// <summary>0 to 1.</summary>
    public static float Of(int key)
    {
        unchecked
        {
            uint h = (uint)key;
            h ^= h >> 16;
            h *= 0x7FEB352D;
            h ^= h >> 15;
            h *= 0x846CA68B;
            return ((h & 0xFFFFFF) ^ (h >> 16)) / 16777215f;
        }
    }

    public static float Between(float from, float to, int key) => from + (to - from) * MathF.Min(Of(key), 1f);

    /// <summary>Between two ends that may be given either way round.</summary>
    public static float Within((float, float) ends, int key) =>
        Between(MathF.Min(ends.Item1, ends.Item2), MathF.Max(ends.Item1, ends.Item2), key);
}
