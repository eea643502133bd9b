namespace Whistlemark.Players;

/// <summary>How the takers of set pieces come to the ball. Distances in metres, angles in degrees, times in seconds.</summary>
public sealed record SetPieceValues
{
    /// <summary>From how far behind the ball, and from how many degrees beside the way of the kick, a run-up begins.</summary>
    public float ShortestRunUp { get; init; } = 1.5f;
    public float LongestRunUp { get; init; } = 3.6f;
    public float RunUpAngle { get; init; } = 45f;

    /// <summary>The last steps to a place, in which he comes to a stop.</summary>
    public float StopsWithin { get; init; } = 0.2f;

    // A kick-off: he stands before the ball, looking back at his own half.
    public float kickoffAheadOffset { get; init; } = 1f;
    public float kickoffLateralOffset { get; init; }
    public float kickoffOrbitRadius { get; init; } = 0.85f;
    public float kickoffApproachStopDist { get; init; } = 0.25f;
    public float kickoffBallTouchDist { get; init; } = 0.7f;

    public float freeKickWaitBackOffset { get; init; } = 2.2f;
    public float freeKickWaitSideMax { get; init; } = 1.8f;
    public float freeKickWaitArriveDist { get; init; } = 0.35f;
    public float freeKickOrbitRadius { get; init; } = 2.6f;

    /// <summary>From further away he passes.</summary>
    public float freeKickDirectShotMaxDist { get; init; } = 25f;

    public float penaltyWaitBackOffset { get; init; } = 2f;
    public float penaltyWaitSideMax { get; init; } = 2f;
    public float penaltyWaitStopDist { get; init; } = 0.35f;
    public float penaltyOrbitRadius { get; init; } = 5f;

    /// <summary>How far ahead a taker looks on his way round the ball, so that the way is a bow and not a short cut.</summary>
    public float OrbitAhead { get; init; } = 35f;

    public float AngleTolerance { get; init; } = 5f;

    public float cornerBackOffset { get; init; } = 3f;
    public float cornerApproachStopDist { get; init; } = 2.4f;
    public float cornerKickStanceDistance { get; init; } = 1.05f;
    public float cornerKickStanceArrivalRadius { get; init; } = 0.22f;
    public float cornerKickEntryHorizontalDistance { get; init; } = 1.15f;
}
