using System.Numerics;

namespace Whistlemark.Players;

// What the team may order him to do while the others have the ball.
public sealed partial class AIPlayerController
{
    public DefendingValues defendingValues = new();

    public enum DefensiveAssignment
    {
        None = 0,

        /// <summary>He goes for the man with the ball.</summary>
        Primary = 1,

        /// <summary>He stands behind the one who does.</summary>
        Cover = 2,
    }

    public enum DefensiveMovementState
    {
        None = 0,
        Engage = 1,
        Contain = 2,
        BlockRun = 3,
        RecoveryRun = 4,
        Cover = 5,
    }

    public DefensiveAssignment CurrentDefensiveAssignment => defending.Assignment;

    public DefensiveMovementState CurrentDefensiveMovementState => defending.Movement;

    public bool IsEligibleForDefensiveAssignment => IsFree && role <= AIRole.Attacker;

    /// <summary>A depth of 0 and a negative offset stand for his own habits.</summary>
    public void SetDefensiveAssignment(
        DefensiveAssignment assignment, AIPlayerController? carrier, AIPlayerController? primaryDefender, float assignedCoverDepth,
        float assignedCoverLateralOffset) =>
        defending.Order(assignment, carrier, primaryDefender, assignedCoverDepth, assignedCoverLateralOffset);

    public void ClearDefensiveAssignment() => defending.Clear();

    public Vector3 GetEstimatedVelocityForDefense() => stride.EstimateVelocity();

    /// <summary>Where he will be in a moment, for those who want to be there too.</summary>
    public void GetDefensivePrediction(out Vector3 predictedPosition, out Vector3 estimatedVelocity) =>
        predictedPosition = stride.Predict(out estimatedVelocity);
}
