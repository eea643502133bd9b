namespace Whistlemark.TeamAI;

/// <summary>How passes along the ground are played, to the feet and into the way of a runner. Metres and seconds.</summary>
public sealed record GroundPassValues
{
    public bool enableDistanceScaledGroundPassSpeed { get; init; } = true;
    public float minimumGroundPassSpeed { get; init; } = 6f;
    public float maximumGroundPassSpeed { get; init; } = 22f;
    public float shortPassDistance { get; init; } = 4f;
    public float idealPassDistance { get; init; } = 12f;
    public float desiredShortPassTravelTime { get; init; } = 0.65f;
    public float desiredLongPassTravelTime { get; init; } = 1.65f;

    /// <summary>Metres that a receiver comes towards a ball to his feet.</summary>
    public float StepTowardsBall { get; init; } = 3f;

    public bool enableGroundLeadAndThroughPasses { get; init; } = true;
    public float minimumGroundLeadDistance { get; init; } = 2f;
    public float maximumGroundLeadDistance { get; init; } = 7f;
    public float maximumGroundThroughLeadDistance { get; init; } = 9f;
    public float groundSpacePassFieldMargin { get; init; } = 1f;
    public float maximumGroundSpacePassDistance { get; init; } = 22f;
    public float minimumGroundSpacePassScore { get; init; } = 0.62f;
    public float groundSpacePassRequiredAdvantageOverDirect { get; init; } = 0.06f;

    /// <summary>The runner must be there so much before the first opponent.</summary>
    public float minimumReceiverRaceAdvantage { get; init; } = 0.25f;

    /// <summary>And no more than so long after the ball.</summary>
    public float LatestAfterBall { get; init; } = 0.85f;
    public float maximumGroundSpaceLaneRisk { get; init; } = 0.68f;

    /// <summary>1: he must already run exactly where the run leads.</summary>
    public float minimumRunnerDirectionAlignment { get; init; } = 0.2f;
    public (float, float) GroundSpacePassCooldown { get; init; } = (0.8f, 1.8f);

    /// <summary>How long a receiver keeps running for a pass.</summary>
    public (float, float) ReceiveTargetDuration { get; init; } = (1f, 2.5f);

    // What a ball into space is worth: a share of what it is worth to the feet, and one of the merits below.
    public float ToFeetShare { get; init; } = 0.68f;
    public float MeritsShare { get; init; } = 0.4f;
    public float OpenLaneWeight { get; init; } = 0.22f;

    /// <summary>Some runs ask for it more than others.</summary>
    public float RunWeight { get; init; } = 0.13f;
    public float GainWeight { get; init; } = 0.13f;

    /// <summary>How clearly he is there first, and how long no opponent is.</summary>
    public float RaceWeight { get; init; } = 0.19f;
    public float LonelinessWeight { get; init; } = 0.1f;
    public float AlignmentWeight { get; init; } = 0.1f;

    /// <summary>He and the ball arrive together.</summary>
    public float TimingWeight { get; init; } = 0.08f;
    public float PressureWeight { get; init; } = 0.05f;
    public float LaneRiskPenalty { get; init; } = 0.1f;
    public float EdgePenalty { get; init; } = 0.06f;
}
