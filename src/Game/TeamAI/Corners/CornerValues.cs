namespace Whistlemark.TeamAI;

/// <summary>Corners, from the award until the ball has been won. Depths count from the goal line into the pitch; metres, seconds.</summary>
public sealed record CornerValues
{
    /// <summary>From the goal's own place, behind the line, to the line.</summary>
    public float cornerGoalLineOffset { get; init; } = 0.95f;
    public float cornerGoalHalfWidth { get; init; } = 3.66f;
    public float cornerSixYardDepth { get; init; } = 5.5f;
    public float cornerPenaltySpotDepth { get; init; } = 11f;
    public float cornerEdgeOfBoxDepth { get; init; } = 16.5f;
    public float cornerNavMeshSampleRadius { get; init; } = 1.25f;

    /// <summary>How often it is looked whether everybody is still there.</summary>
    public float cornerOrganizationValidationInterval { get; init; } = 0.5f;

    // How players keep their posts.
    public float cornerSlotArriveRadius { get; init; } = 0.28f;
    public float cornerSlotDepartureRadius { get; init; } = 0.42f;
    public float cornerAttackingMicroMovement { get; init; } = 0.55f;
    public float cornerDefendingMicroMovement { get; init; } = 0.35f;
    public float cornerFarPostLateralMicroMovement { get; init; } = 0.9f;
    public float cornerFarPostDepthMicroMovement { get; init; } = 0.32f;
    public float cornerFarPostMicroAnchorRadius { get; init; } = 1.05f;
    public float cornerMinimumMicroInterval { get; init; } = 1.8f;
    public float cornerMaximumMicroInterval { get; init; } = 3.8f;
    public float cornerMarkGoalSideOffset { get; init; } = 0.9f;
    public float cornerMarkFollowRadius { get; init; } = 1.1f;

    // The kick.
    public float cornerCrossTargetDepth { get; init; } = 11f;
    public float cornerCrossApexHeight { get; init; } = 4f;
    public float cornerCrossTravelTime { get; init; } = 1.85f;
    public float LowCrossChance { get; init; } = 0.3f;
    public string cornerKickTriggerParam { get; init; } = "shoot";
    public string cornerKickAnimationState { get; init; } = "Soccer Pass New";
    public string cornerKickAnimationFallbackState { get; init; } = "Soccer Pass";

    /// <summary>Share of the kick's motion at which the foot meets the ball.</summary>
    public float cornerKickContactNormalizedTime { get; init; } = 0.34f;

    /// <summary>The ball goes without the motion if that doesn't begin, or doesn't come to it, in time.</summary>
    public float cornerKickStateEntryTimeout { get; init; } = 0.75f;
    public float cornerKickHardTimeout { get; init; } = 1.6f;

    public float cornerVisualSpin { get; init; } = 4f;
    public float cornerCurveAcceleration { get; init; } = 1.6f;
    public float cornerCurveDuration { get; init; } = 1.35f;
    public float cornerCurveStartDelay { get; init; } = 0.05f;
    public float cornerCurveCollisionGrace { get; init; } = 0.16f;

    // The play until one side has the ball.
    public float cornerPostContactDuration { get; init; } = 7f;
    public float cornerPostContactRepathInterval { get; init; } = 0.24f;
    public float cornerInteractionMaximumDepth { get; init; } = 28f;
    public float cornerInteractionMaximumLateral { get; init; } = 24f;
    public float cornerPossessionCleanupGrace { get; init; } = 0.5f;

    // Gestures while everybody waits.
    public bool enableCornerWaitGestures { get; init; } = true;
    public float cornerGestureChance { get; init; } = 0.12f;
    public int cornerGestureMaxConcurrent { get; init; } = 3;
    public (float, float) GestureInitialStagger { get; init; } = (1.5f, 4.5f);
    public (float, float) GestureCooldown { get; init; } = (6f, 11f);
    public float cornerGestureDuration { get; init; } = 1.5f;
}
