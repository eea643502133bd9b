namespace Whistlemark.TeamAI;

/// <summary>What makes a good pass. Metres and metres a second; the weights of the merits add up to one.</summary>
public sealed record PassValues
{
    public bool enableIntelligentPassTargetScoring { get; init; } = true;

    /// <summary>A pass worth less is only played when there is no other.</summary>
    public float minimumPassCandidateScore { get; init; } = 0.3f;

    /// <summary>Half the range within which equal situations differ.</summary>
    public float deterministicScoreVariation { get; init; } = 0.04f;

    /// <summary>From this risk on the way counts as closed.</summary>
    public float maximumHardLaneRisk { get; init; } = 0.88f;

    public float passDistanceWeight { get; init; } = 0.2f;
    public float forwardProgressionWeight { get; init; } = 0.18f;
    public float passLaneWeight { get; init; } = 0.22f;
    public float receiverSpaceWeight { get; init; } = 0.16f;
    public float passerPressureSafetyWeight { get; init; } = 0.08f;
    public float tacticalIntentWeight { get; init; } = 0.1f;
    public float positionalBalanceWeight { get; init; } = 0.06f;
    public float repeatPassPenaltyWeight { get; init; } = 0.14f;
    public float backwardPassPenaltyWeight { get; init; } = 0.1f;
    public float centralTurnoverRiskWeight { get; init; } = 0.18f;

    public float idealPassDistanceMin { get; init; } = 4f;
    public float idealPassDistanceMax { get; init; } = 14f;
    public float maximumNormalPassDistance { get; init; } = 28f;

    // An opponent within these distances presses, or can cut off a pass.
    public float receiverHeavyPressureRadius { get; init; } = 1.5f;
    public float receiverMediumPressureRadius { get; init; } = 3f;
    public float laneHeavyRiskDistance { get; init; } = 0.8f;
    public float laneMediumRiskDistance { get; init; } = 1.8f;

    internal float LongestPass => MathF.Max(MathF.Max(idealPassDistanceMin, idealPassDistanceMax) + 0.5f, maximumNormalPassDistance);
}
