namespace Whistlemark.TeamAI;

/// <summary>How a team stands on the pitch: pulled together while it defends, spread out while it attacks. Metres and seconds.</summary>
public sealed record ShapeValues
{
    public bool enableDynamicTeamShape { get; init; } = true;
    public bool enableTargetSeparation { get; init; } = true;

    /// <summary>How often a second the shape is laid out anew; 4 to 10.</summary>
    public float shapeUpdateHz { get; init; } = 6f;

    /// <summary>Seconds from the one shape to the other.</summary>
    public float shapeTransitionSeconds { get; init; } = 0.65f;

    public float defensiveWidth { get; init; } = 42f;
    public float attackingWidth { get; init; } = 58f;

    /// <summary>Where the backs stand, as shares of the pitch, with the ball at the own goal line and at the other one.</summary>
    public (float, float) DefendingBackLine { get; init; } = (0.13f, 0.42f);
    public (float, float) AttackingBackLine { get; init; } = (0.2f, 0.5f);

    // Between the lines; a defending team never lets them part further than the hard limits.
    public float defensiveBackMidGap { get; init; } = 11f;
    public float defensiveBackMidHardMax { get; init; } = 15f;
    public float defensiveMidForwardGap { get; init; } = 12f;
    public float defensiveMidForwardHardMax { get; init; } = 18f;
    public float attackingBackMidGap { get; init; } = 16f;
    public float attackingMidForwardGap { get; init; } = 18f;

    /// <summary>How far the team leans to the side of the ball, for each metre that the ball is off the middle.</summary>
    public float teamBallLateralShift { get; init; } = 0.28f;
    public float shapeFieldMargin { get; init; } = 1f;

    /// <summary>Neighbours nearer than the radius are not sent closer together than the separation.</summary>
    public float shapeTargetSeparation { get; init; } = 2.2f;
    public float separationSearchRadius { get; init; } = 5f;

    /// <summary>How fast the lines move, and how fast while the ball has just changed sides.</summary>
    public float shapeAnchorMoveSpeed { get; init; } = 2.2f;
    public float shapeTransitionMoveSpeed { get; init; } = 4f;

    // What the players are told about following the shape.
    public float shapePlayerRefreshInterval { get; init; } = 0.2f;
    public float shapeTargetDelta { get; init; } = 0.55f;
    public float shapeNavMeshSampleRadius { get; init; } = 1.5f;
}
