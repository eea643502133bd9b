using System.Numerics;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// The field in metres: x across, z along, y up. Side A defends the goal line of low z, side B that of high z.
/// Lines are given by their middle.
/// </summary>
public static class Pitch
{
    public const float Left = -34.94f;
    public const float Right = 34.83f;
    public const float GoalLineA = -102.86f;
    public const float GoalLineB = 6.037f;
    public const float HalfWidth = (Right - Left) / 2f;
    public const float HalfLength = (GoalLineB - GoalLineA) / 2f;

    public const float GoalWidth = 7.32f;
    public const float GoalHeight = 2.44f;
    public const float PenaltyMarkDistance = 11f;
    public const float CircleRadius = 9.15f;

    /// <summary>Where the centre of a ball lies that rests on the grass.</summary>
    public const float RestingBallHeight = 0.25f;

    public const float BallRadius = 0.11f;

    /// <summary>The grass lies a little above zero, so that a resting ball is at its height.</summary>
    public const float GroundHeight = RestingBallHeight - BallRadius;

    /// <summary>The middle of the field, on the ground.</summary>
    public static readonly Vector3 Centre = new((Left + Right) / 2f, GroundHeight, (GoalLineA + GoalLineB) / 2f);

    public static readonly Vector3 KickOffSpot = new(0f, RestingBallHeight, -48.4f);

    /// <summary>The same point seen from the other side's end.</summary>
    public static Vector3 Mirror(Vector3 place) => new(2f * Centre.X - place.X, place.Y, 2f * Centre.Z - place.Z);
}
