using System.Numerics;

namespace Whistlemark.Veterans;

/// <summary>
/// The ground of the older match, in metres. It lies far from today's and is a little smaller, and its ball is half as
/// large again. Home-side players attack the high goal line.
/// </summary>
public static class OldGround
{
    public const float Left = 179.5f, Right = 246.34f;
    public const float LowLine = 95.261f, HighLine = 198.74f;

    public const float GroundHeight = 0.06f;

    /// <summary>Where the centre of a resting ball lies.</summary>
    public const float BallHeight = 0.225f;

    public const float BallScale = 1.5f;

    /// <summary>On the ground, between the lines.</summary>
    public static readonly Vector3 Centre = new((Left + Right) / 2f, GroundHeight, (LowLine + HighLine) / 2f);

    public static readonly Vector3 KickOffSpot = new(212.32f, BallHeight, 147.02f);

    /// <summary>Where a ball is put that is to be kicked off again after a goal.</summary>
    public static readonly Vector3 CentreSpot = new(212.88f, BallHeight, 147.02f);

    /// <summary>Where a ball is put that went out over a goal line and is nobody's corner.</summary>
    public static readonly Vector3 HighGoalKick = new(206.4f, BallHeight, 194.06f), LowGoalKick = new(220.1f, BallHeight, 99.92f);

    /// <summary>Whether a place lies between the lines, or not further beyond them than a margin.</summary>
    public static bool Holds(Vector3 place, float margin = 0f) =>
        place.X > Left - margin && place.X < Right + margin && place.Z > LowLine - margin && place.Z < HighLine + margin;

    /// <summary>The nearest place that keeps away from the lines.</summary>
    public static Vector3 Within(Vector3 place, float margin) =>
        new(Math.Clamp(place.X, Left + margin, Right - margin), place.Y, Math.Clamp(place.Z, LowLine + margin, HighLine - margin));
}
