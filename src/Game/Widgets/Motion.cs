namespace Whistlemark.Widgets;

/// <summary>How things on the screen move: fast at first, then settling, in real time.</summary>
public static class Motion
{
    public const float PageTurn = 0.22f;
    public const float CountUp = 0.6f;

    /// <summary>The share of the way that is left, 1..0, at a time after the start.</summary>
    public static float Remaining(double now, double start, float seconds)
    {
        float share = (float)Math.Clamp((now - start) / seconds, 0, 1);
        return (1f - share) * (1f - share) * (1f - share);
    }

    public static float Done(double now, double start, float seconds) => 1f - Remaining(now, start, seconds);
}
