using System.Numerics;

namespace Whistlemark.Players;

/// <summary>How a goalkeeper plays. Whoever takes his place takes them over. Metres, seconds, metres a second.</summary>
public sealed record GoalkeeperValues
{
    public KeeperPositioningValues Positioning { get; init; } = new();
    public DiveValues Dives { get; init; } = new();
    public KeeperPossessionValues Possession { get; init; } = new();
    public GoalKickValues GoalKick { get; init; } = new();
}

/// <summary>How far he goes along with the ball.</summary>
public sealed record KeeperPositioningValues
{
    public float replanCooldown { get; init; } = 0.2f;

    /// <summary>He sets off for a place this far away, goes until he is this near, and the faster the further it is.</summary>
    public float setsOffFor { get; init; } = 0.45f;
    public float arrivesWithin { get; init; } = 0.12f;
    public float pacePerMetre { get; init; } = 1.6f;
    public float slowestPace { get; init; } = 0.9f;

    /// <summary>Metres a second of a ball at which he no longer spares himself a step.</summary>
    public float shotFrom { get; init; } = 9f;

    /// <summary>From here on he crouches, ready for a shot.</summary>
    public float alertWithin { get; init; } = 45f;

    /// <summary>Share of the way that he turns in a second.</summary>
    public float turnLerp { get; init; } = 12f;

    public bool forbidRotateAndDiveWhenBallBehind { get; init; } = true;

    /// <summary>The ball is behind him when the cosine between his view and the way to it is below minus this.</summary>
    public float behindDotThreshold { get; init; } = 0.05f;

    /// <summary>He dares to go this far, but only with the ball far away.</summary>
    public float maxSideOffset { get; init; } = 5f;
    public float maxForwardOffset { get; init; } = 5f;
    public float nearBallDist { get; init; } = 8f;
    public float farBallDist { get; init; } = 40f;
    public float lateralTightenAtNear { get; init; } = 0.6f;

    /// <summary>Shares of the ball's way aside and forward that he goes himself.</summary>
    public float nearSideFollowWeight { get; init; } = 0.62f;
    public float farSideFollowWeight { get; init; } = 0.35f;
    public float stepOutFollowWeight { get; init; } = 0.28f;

    public float maxGoalCoverSidePercent { get; init; } = 0.72f;
}

public sealed record GoalKickValues
{
    /// <summary>Where the ball lies and where he waits behind it, as x and z.</summary>
    public Vector2 gkBallPosA { get; init; } = new(-5.8f, -97.3f);
    public Vector2 gkSpotA { get; init; } = new(-5.8f, -102f);
    public Vector2 gkBallPosB { get; init; } = new(-5.8f, 0.53f);
    public Vector2 gkSpotB { get; init; } = new(-5.8f, 5f);

    public float gkDetectTol { get; init; } = 0.25f;
    public float gkMinSpeedToStart { get; init; } = 0.25f;
    public float gkWaitAtSpot { get; init; } = 0.6f;
    public float gkReachSpotTol { get; init; } = 0.25f;
    public float gkReachBallTol { get; init; } = 0.65f;

    public float gkCooldown { get; init; } = 2f;
    public float gkAbortCooldown { get; init; } = 1.5f;

    /// <summary>A ball that has moved further is no goal kick any more.</summary>
    public float gkActiveBallLeaveTolerance { get; init; } = 1.25f;
}
