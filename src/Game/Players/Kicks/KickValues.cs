using System.Numerics;

namespace Whistlemark.Players;

/// <summary>How players strike the ball. Speeds in metres a second, distances in metres, spin in radians a second.</summary>
public sealed record KickValues
{
    public Vector2 ShotSpeed { get; init; } = new(18f, 27f);

    /// <summary>Over the wall and down again, which a harder ball couldn't.</summary>
    public Vector2 FreeKickSpeed { get; init; } = new(16f, 20f);

    /// <summary>How far past posts and bar a shot may go.</summary>
    public float ShotSpread { get; init; } = 1.2f;
    public float goalHeightMeters { get; init; } = 2.44f;

    // Penalties go to the left, the middle or the right, each with its weight.
    public float goalMargin { get; init; } = 0.35f;
    public float wLeft { get; init; } = 0.33f;
    public float wCenter { get; init; } = 0.34f;
    public float wRight { get; init; } = 0.33f;
    public Vector2 PenaltySpeed { get; init; } = new(15.5f, 22f);
    public Vector2 PenaltyLift { get; init; } = new(0.8f, 3.2f);
    public Vector2 Spin { get; init; } = new(-8f, 8f);

    public Vector2 FreeKickPassSpeed { get; init; } = new(12f, 18f);
    public Vector2 FreeKickPassLift { get; init; } = new(0.8f, 2.2f);
    public float FreeKickMateAimSide { get; init; } = 0.6f;
    public float freeKickMateCenterBias { get; init; } = 0.7f;
}
