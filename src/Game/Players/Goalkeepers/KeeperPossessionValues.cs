namespace Whistlemark.Players;

/// <summary>How a goalkeeper gets hold of a loose ball and plays it on. Metres, seconds, metres a second.</summary>
public sealed record KeeperPossessionValues
{
    public float takePossessionDist { get; init; } = 3f;
    public float HighestBallToTake { get; init; } = 2.5f;

    /// <summary>Where he lines up behind the ball.</summary>
    public float possessBackOffset { get; init; } = 0.9f;
    public float possessAlignTol { get; init; } = 0.35f;

    /// <summary>He stays this far inside his goal line.</summary>
    public float RoomAtGoalLine { get; init; } = 0.3f;
    public float approachBehindOffsetWhilePassing { get; init; } = 0.25f;

    /// <summary>He plays it from here, with his foot or with his hands.</summary>
    public float minPassDistance { get; init; } = 0.65f;

    /// <summary>Lined up, he doesn't chase a rolling ball for longer than this.</summary>
    public float possessionTimeout { get; init; } = 1.25f;

    public float handDistributionChance { get; init; } = 0.35f;
    public float handDistributionCooldown { get; init; } = 4f;
    public float handDistributionMaxBallSpeed { get; init; } = 4.5f;
    public float handDistributionMaxBallHeight { get; init; } = 1.2f;
    public float handDistributionMaxDistanceFromHome { get; init; } = 18f;

    /// <summary>Having played it he walks home, and leaves the ball to others for a little longer.</summary>
    public float postPassHomeDuration { get; init; } = 1.75f;
    public float postPassReacquireDelay { get; init; } = 0.75f;

    /// <summary>He lets a ball go that gets so far away from him, or from his place.</summary>
    public float possessionBailDistanceFromKeeper { get; init; } = 12f;
    public float possessionBailDistanceFromHome { get; init; } = 18f;

    /// <summary>So long he leaves a ball alone that the referee has put somewhere.</summary>
    public float afterTeleportBlock { get; init; } = 1.5f;
}
