namespace Whistlemark.Engine.Maths;

public static class Scalars
{
    public static float Clamp01(float value) => Math.Clamp(value, 0f, 1f);

    public static float Blend(float a, float b, float share) => a + (b - a) * Clamp01(share);

    /// <summary>Where a value lies between two ends, 0..1; 0 when the ends are the same.</summary>
    public static float ShareOf(float a, float b, float value) => a == b ? 0f : Clamp01((value - a) / (b - a));

    public static float MoveTowards(float from, float to, float maxStep) =>
        MathF.Abs(to - from) <= maxStep ? to : from + MathF.Sign(to - from) * maxStep;

    /// <summary>Eases in and out between two values.</summary>
    public static float SmoothStep(float a, float b, float share)
    {
        share = Clamp01(share);
        return a + (b - a) * (share * share * (3f - 2f * share));
    }

    public static bool Approximately(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8f);

    /// <summary>The shortest way from one angle to another, in -180..180 degrees.</summary>
    public static float DeltaAngle(float from, float to)
    {
        float delta = Repeat(to - from, 360f);
        return delta > 180f ? delta - 360f : delta;
    }

    /// <summary>Wraps a value into 0..length.</summary>
    public static float Repeat(float value, float length) => Math.Clamp(value - MathF.Floor(value / length) * length, 0f, length);
}
