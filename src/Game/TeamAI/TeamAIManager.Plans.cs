using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

// The passes that a team can plan, and why it didn't.
public sealed partial class TeamAIManager
{
    public enum OpenPlayGroundPassMode
    {
        Direct = 0,

        /// <summary>Into the way of somebody who runs along the wing.</summary>
        Lead = 1,

        /// <summary>Behind the last men.</summary>
        Through = 2,
    }

    /// <summary>Why a pass along the ground goes to the feet.</summary>
    public enum GroundSpacePassFallbackReason
    {
        None = 0,
        DirectIntent = 4,
        InvalidAssignment = 5,
        DefensiveAssignment = 6,
        Cooldown = 7,
        NoRunDirection = 8,
        DirectionMisaligned = 9,
        OutsideDistance = 10,
        FieldClampTooLarge = 11,
        GoalMouthRisk = 12,
        LaneBlocked = 13,
        ReceiverLate = 14,
        OpponentWinsRace = 15,
        BelowMinimumScore = 16,
        InsufficientDirectAdvantage = 17,
    }

    public enum OpenPlayAerialPassMode
    {
        LongDirect = 0,
        LongLead = 1,
        SwitchPlay = 2,
    }

    public enum OpenPlayAerialPassFallbackReason
    {
        None = 0,
        InvalidOpenPlayState = 1,
        Cooldown = 2,
        NoCandidate = 3,
        OutsideDistance = 4,
        InvalidTarget = 5,
        InvalidIntent = 6,
        SwitchConditionsNotMet = 7,
        TrajectoryBlocked = 8,
        LandingPressure = 9,
        OpponentWinsRace = 10,
        ReceiverLate = 11,
        LaunchSpeedExceeded = 12,
        BelowMinimumScore = 13,
        InsufficientGroundAdvantage = 14,
    }

    public enum OpenPlayCrossMode
    {
        LowDrivenCross = 0,
        LoftedCross = 1,
        Cutback = 2,
    }

    /// <summary>The near post is the one on the side of the ball.</summary>
    public enum CrossTargetZone
    {
        NearPost = 0,
        Central = 1,
        FarPost = 2,
        PenaltySpot = 3,
        EdgeOfBox = 4,
    }

    public enum OpenPlayCrossFallbackReason
    {
        None = 0,
        InvalidOpenPlayState = 1,
        OutsideFinalThird = 2,
        NotWideEnough = 3,
        Cooldown = 4,
        NoCandidate = 5,
        InvalidReceiver = 6,
        InvalidZone = 7,
        OutsideDistance = 8,
        FieldClampTooLarge = 9,
        LaneBlocked = 10,
        TrajectoryBlocked = 11,
        LandingPressure = 12,
        OpponentWinsRace = 13,
        ReceiverLate = 14,
        GoalkeeperRisk = 15,
        LaunchSpeedExceeded = 16,
        BelowMinimumScore = 17,
        InsufficientExistingPlanAdvantage = 18,
    }

    public struct OpenPlayGroundPassPlan
    {
        public AIPlayerController? receiver;
        public Vector3 targetPoint;
        public OpenPlayGroundPassMode mode;
        public float score;
        public float passDistance;
        public float requestedSpeed;
        public int passDecisionId;
        public GroundSpacePassFallbackReason fallbackReason;
        public bool isValid;
    }

    public struct OpenPlayAerialPassPlan
    {
        public AIPlayerController? receiver;
        public Vector3 targetPoint;
        public Vector3 initialVelocity;
        public OpenPlayAerialPassMode mode;
        public float score;
        public float travelTime;
        public float horizontalSpeed;
        public int passDecisionId;
        public OpenPlayAerialPassFallbackReason fallbackReason;
        public bool isValid;
    }

    public struct OpenPlayCrossPlan
    {
        public AIPlayerController? receiver;
        public Vector3 targetPoint;
        public Vector3 initialVelocity;
        public OpenPlayCrossMode mode;
        public CrossTargetZone targetZone;
        public float score;
        public float travelTime;
        public int passDecisionId;
        public OpenPlayCrossFallbackReason fallbackReason;
        public bool isValid;
    }
}
