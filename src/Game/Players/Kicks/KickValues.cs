using System.Numerics;

namespace Whistlemark.Players;

/// <summary>How players strike the ball. Speeds in metres a second, distances in metres, spin in radians a second.</summary>
public sealed record KickValues
{
    public Vector2 ShotSpeed { get; init; } = new(18f, 27f);

    /// <summary>How far aside a clearance goes for each metre that it goes up the pitch.</summary>
    public Vector2 ClearanceAside { get; init; } = new(0.2f, 1f);
    public Vector2 ClearanceSpeed { get; init; } = new(14f, 20f);
    public float ClearanceLift { get; init; } = 7f;

    public Vector2 HeaderSpeed { get; init; } = new(13.5f, 17f);
    public float HeaderLift { get; init; } = 4f;

    /// <summary>How far past posts and bar a header may go: most do.</summary>
    public float HeaderSpread { get; init; } = 4f;

    /// <summary>Over the wall and down again; the hardest hit it, or fly on over the goal.</summary>
    public Vector2 FreeKickSpeed { get; init; } = new(18f, 23f);

    /// <summary>How far past posts and bar a free kick may go: every other one misses.</summary>
    public float FreeKickSpread { get; init; } = 2.5f;

    /// <summary>Before a kick he turns to it for so long at most, until he looks that way to so many degrees with the ball this near.</summary>
    public float TurnSeconds { get; init; } = 0.25f;
    public float TurnedWithin { get; init; } = 70f;
    public float BallWithin { get; init; } = 1.1f;

    /// <summary>A plan that the last moment has changed by more degrees comes too late for his leg.</summary>
    public float SameWay { get; init; } = 25f;

    /// <summary>Slower than this he needn't mind his stride.</summary>
    public float StandingBelow { get; init; } = 2.5f;

    /// <summary>Seconds that he waits for his stride at most.</summary>
    public float LongestWait { get; init; } = 0.15f;

    /// <summary>Having kicked it he leaves the ball to others for so long.</summary>
    public float LeavesBallSeconds { get; init; } = 0.7f;

    /// <summary>Further away the ball is gone, and the kick with it.</summary>
    public float BallLostFrom { get; init; } = 2.2f;

    /// <summary>Where the foot meets the ball, before him and beside, and how much faster than he the ball may roll there.</summary>
    public float FootAhead { get; init; } = 0.5f;
    public float FootAside { get; init; } = 0.12f;
    public float MostPull { get; init; } = 5f;

    /// <summary>How far past posts and bar a shot may go.</summary>
    public float ShotSpread { get; init; } = 1.15f;
    public float goalHeightMeters { get; init; } = 2.44f;

    // Penalties go to the left, the middle or the right, each with its weight.
    public float goalMargin { get; init; } = 0.35f;
    public float wLeft { get; init; } = 0.38f;
    public float wCenter { get; init; } = 0.24f;
    public float wRight { get; init; } = 0.38f;
    public float PenaltySideFrom { get; init; } = 1.2f;
    public Vector2 PenaltySpeed { get; init; } = new(17f, 23f);
    public Vector2 PenaltyLift { get; init; } = new(0.8f, 6f);
    public Vector2 Spin { get; init; } = new(-8f, 8f);

    public Vector2 FreeKickPassSpeed { get; init; } = new(12f, 18f);
    public Vector2 FreeKickPassLift { get; init; } = new(0.8f, 2.2f);
    public float FreeKickMateAimSide { get; init; } = 0.6f;
    public float freeKickMateCenterBias { get; init; } = 0.7f;
}
