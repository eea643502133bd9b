namespace Whistlemark.TeamAI;

/// <summary>When a team has the ball. Metres, seconds, metres a second.</summary>
public sealed record PossessionValues
{
    public float possessionAcquireRadius { get; init; } = 2f;
    public float possessionRetainRadius { get; init; } = 2.6f;

    /// <summary>By how much one side must be nearer when both are near.</summary>
    public float possessionSwitchMargin { get; init; } = 0.25f;

    /// <summary>Nobody wins a faster ball from the other side just by being near it.</summary>
    public float maxBallSpeedToAcquire { get; init; } = 12f;

    /// <summary>Nor by having it at his feet, while it flies past them.</summary>
    public float MaxBallSpeedToStop { get; init; } = 12f;
    public float switchCooldown { get; init; } = 0.25f;

    /// <summary>Whoever the ball itself says has it, has it. Off, only distances count.</summary>
    public bool enableUnifiedPossessionAuthority { get; init; } = true;

    /// <summary>How long a teammate must be the nearer one before he counts as the new carrier.</summary>
    public float sameTeamCarrierConfirmation { get; init; } = 0.25f;

    /// <summary>The same, while the old carrier is still at the ball.</summary>
    public float carrierRetainGrace { get; init; } = 0.3f;

    /// <summary>Two opponents over a resting ball: one of them gets it.</summary>
    public bool enableDeadlockBreaker { get; init; } = true;
    public float deadlockMaxBallSpeed { get; init; } = 1f;
    public float deadlockTieDistanceEpsilon { get; init; } = 0.08f;
}
