namespace Whistlemark.Players;

/// <summary>When and how a goalkeeper dives. Metres, seconds, metres a second.</summary>
public sealed record DiveValues
{
    public float minBallSpeedForDive { get; init; } = 3f;

    /// <summary>How near the ball must be, or be about to come.</summary>
    public float diveRange { get; init; } = 6.5f;
    public float divePredictionTime { get; init; } = 0.45f;

    /// <summary>From the middle of his goal. What goes by further outside or above he only looks after.</summary>
    public float WidestShot { get; init; } = 4.3f;
    public float HighestShot { get; init; } = 3.2f;

    /// <summary>Before that he hasn't understood that it is a shot.</summary>
    public float ReactionSeconds { get; init; } = 0.2f;

    /// <summary>How often he waits at a penalty instead of choosing a corner, and how late he is then.</summary>
    public float WaitsAtPenalty { get; init; } = 0.15f;
    public float WaitingReaction { get; init; } = 0.3f;

    /// <summary>How far aside his hands get in a dive, and how fast he flies on at a penalty that is further.</summary>
    public float FullLength { get; init; } = 2.2f;
    public float PenaltyLunge { get; init; } = 2f;
    public float PenaltyMisjudgement { get; init; } = 0.001f;

    /// <summary>How far his hands may miss the ball for each metre a second that it is fast, and again for each metre that he flies.</summary>
    public float Misjudgement { get; init; } = 0.008f;

    /// <summary>With time to spare he shuffles towards the ball before he jumps.</summary>
    public float ShuffleSpeed { get; init; } = 1.5f;

    /// <summary>He goes straight up for a ball that is this high and no further aside.</summary>
    public float highBallY { get; init; } = 2.3f;
    public float sideThreshold { get; init; } = 0.7f;

    /// <summary>A shot no further aside and no higher he stops with his whole body behind the hands.</summary>
    public float BlockAside { get; init; } = 0.6f;
    public float BlockHeight { get; init; } = 2.4f;

    /// <summary>What is this slow he holds for sure, and what is that fast hardly ever.</summary>
    public float SureCatch { get; init; } = 11f;
    public float NoCatch { get; init; } = 24f;

    /// <summary>Metres between his hands and a ball that they get hold of.</summary>
    public float HandReach { get; init; } = 0.45f;
    public float FlyingReach { get; init; } = 0.28f;

    /// <summary>In the air a shot is as hard to hold as one this much faster, and he has to get up before he can play it.</summary>
    public float FlyingCatch { get; init; } = 1.25f;
    public float GetsUpAfter { get; init; } = 1.3f;

    /// <summary>
    /// How fast the others leave his hands, and how far from the middle of the goal they cross its line, which is a step
    /// before the goal's own place.
    /// </summary>
    public float PushSpeed { get; init; } = 12f;
    public float PastPost { get; init; } = 5f;
    public float LineBeforeGoal { get; init; } = 0.95f;

    public float diveStateEnterTimeout { get; init; } = 0.25f;
    public float diveFreezeTime { get; init; } = 0.55f;
    public float diveLandingNormalizedTime { get; init; } = 0.98f;
    public float maxDiveLockTime { get; init; } = 2.5f;
    public float diveCooldown { get; init; } = 1f;
}
