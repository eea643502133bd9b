namespace Whistlemark.Engine.Running;

/// <summary>
/// The one source of chance. Same seed, same build, same match; nothing that touches a match may draw from elsewhere.
/// </summary>
public static class Chance
{
    private static ulong state = 0x9E3779B97F4A7C15;

    /// <summary>0 up to and including 1.</summary>
    public static float Value => Next() / (float)uint.MaxValue;

    public static void Seed(ulong seed)
    {
        state = seed * 6364136223846793005 + 1442695040888963407;
        Next();
    }

    /// <summary>From <paramref name="min"/> up to, and without, <paramref name="max"/>.</summary>
    public static int Range(int min, int max) =>
        max <= min ? min : (int)(min + (long)(((ulong)Next() * (ulong)((long)max - min)) >> 32));

    /// <summary>From <paramref name="min"/> up to and including <paramref name="max"/>.</summary>
    public static float Range(float min, float max) => min + (max - min) * Value;

    /// <summary>True with a probability of 0..1.</summary>
    public static bool Happens(float probability) => Next() / 4294967296f < probability;

    public static T Pick<T>(IReadOnlyList<T> from) => from[Range(0, from.Count)];

    private static uint Next()
    {
        // PCG32: a linear step with a permuted output; small, fast and the same on every machine.
        ulong old = state;
        state = old * 6364136223846793005 + 1442695040888963407;
        uint mixed = (uint)(((old >> 18) ^ old) >> 27);
        return uint.RotateRight(mixed, (int)(old >> 59));
    }
}
