using System.Numerics;

namespace Whistlemark.Players;

/// <summary>How a player defends against the man with the ball. Distances in metres, times in seconds.</summary>
public sealed record DefendingValues
{
    /// <summary>How often he thinks about where to stand.</summary>
    public float defensiveTargetRefreshInterval { get; init; } = 0.12f;

    // How far ahead the carrier is seen: the faster he runs, the further.
    public float defensePredictionMinSeconds { get; init; } = 0.25f;
    public float defensePredictionNormalSeconds { get; init; } = 0.5f;
    public float defensePredictionMaxSeconds { get; init; } = 0.8f;
    public float defensePredictionNormalSpeed { get; init; } = 3f;
    public float defensePredictionSprintSpeed { get; init; } = 6f;
    public float defenseVelocitySmoothing { get; init; } = 8f;

    /// <summary>Degrees. After such a turn nobody knows for a moment where he will go.</summary>
    public float defenseSharpTurnAngle { get; init; } = 55f;
    public float defenseSharpTurnLookAheadMultiplier { get; init; } = 0.45f;
    public float defenseMaxPredictionLead { get; init; } = 5f;

    /// <summary>Room left to a carrier who walks, and to one who sprints.</summary>
    public float containMinDistance { get; init; } = 1.5f;
    public float containMaxDistance { get; init; } = 3f;
    public float engageDistance { get; init; } = 5f;

    /// <summary>Who is slower than this is neither blocked nor chased.</summary>
    public float blockRunMinCarrierSpeed { get; init; } = 2f;
    public float blockRunMaxLateralDistance { get; init; } = 3.25f;
    public float blockRunLeadDistance { get; init; } = 1.25f;

    /// <summary>So far behind the carrier he has been beaten and must catch up.</summary>
    public float recoveryBehindDistance { get; init; } = 0.75f;
    public float recoveryLateralOffset { get; init; } = 0.75f;
    public float recoveryExtraLead { get; init; } = 1.25f;
    public float recoverySpeedMultiplier { get; init; } = 1.12f;
    public float recoverySpeedBoostDuration { get; init; } = 1.25f;

    public float coverDepth { get; init; } = 4f;
    public float coverLateralOffset { get; init; } = 1.75f;

    public bool clampDefensiveTargetsToField { get; init; } = true;
    public Vector2 defensiveFieldXBounds { get; init; } = new(-35f, 35f);
    public Vector2 defensiveFieldZBounds { get; init; } = new(-98f, 1f);
    public float defensiveNavMeshSampleRadius { get; init; } = 2f;
}
