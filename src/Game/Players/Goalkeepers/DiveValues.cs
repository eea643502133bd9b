namespace Whistlemark.Players;

/// <summary>When and how a goalkeeper dives. Metres, seconds, metres a second.</summary>
public sealed record DiveValues
{
    public float minBallSpeedForDive { get; init; } = 6f;

    /// <summary>How near the ball must be, or be about to come.</summary>
    public float diveRange { get; init; } = 6.5f;
    public float divePredictionTime { get; init; } = 0.45f;

    /// <summary>What comes past further away than this he only looks after.</summary>
    public float WidestReach { get; init; } = 3.4f;

    /// <summary>He goes straight up for a ball that is this high and no further aside.</summary>
    public float highBallY { get; init; } = 1.9f;
    public float sideThreshold { get; init; } = 0.7f;

    /// <summary>From his jump to his full length. He sets himself until the ball is this far away.</summary>
    public float StretchSeconds { get; init; } = 0.42f;

    public float diveStateEnterTimeout { get; init; } = 0.25f;
    public float diveFreezeTime { get; init; } = 0.55f;
    public float diveLandingNormalizedTime { get; init; } = 0.98f;
    public float maxDiveLockTime { get; init; } = 2.5f;
    public float diveCooldown { get; init; } = 1f;
}
