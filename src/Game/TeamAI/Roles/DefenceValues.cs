namespace Whistlemark.TeamAI;

/// <summary>How a team without the ball picks the two who go against its carrier.</summary>
public sealed record DefenceValues
{
    /// <summary>Seconds between two looks at who is best placed.</summary>
    public float defensiveAssignmentRefresh { get; init; } = 0.25f;

    /// <summary>So long a man keeps his task, whoever would do it better.</summary>
    public float primaryAssignmentLock { get; init; } = 0.6f;

    /// <summary>The share by which another one must be better placed to take over.</summary>
    public float primarySwitchImprovement { get; init; } = 0.15f;

    public float primaryInterceptDistanceWeight { get; init; } = 1f;
    public float primaryInterceptTimeWeight { get; init; } = 0.65f;
    public float primaryGoalSidePenaltyWeight { get; init; } = 2f;
    public float primaryTurnPenaltyWeight { get; init; } = 0.35f;
    public float primaryReassignmentPenalty { get; init; } = 0.75f;

    /// <summary>1: he stands straight between the carrier and the goal. Below this it counts against him.</summary>
    public float primaryMinimumGoalSideDot { get; init; } = 0.35f;

    public float assignedCoverDepth { get; init; } = 4f;
    public float assignedCoverLateralOffset { get; init; } = 1.75f;
    public float coverInterceptTimeWeight { get; init; } = 0.4f;
}
