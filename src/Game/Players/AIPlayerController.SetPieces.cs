using System.Numerics;

namespace Whistlemark.Players;

// What the team may ask of him while play rests.
public sealed partial class AIPlayerController
{
    public SetPieceValues setPieceValues = new();
    public ThrowInValues throwInValues = new();

    public enum SetPieceSlotKind
    {
        Attacking = 0,
        DefensiveMark = 1,
        DefensiveZonal = 2,
        EdgeSupport = 3,
        CounterSecurity = 4,
    }

    public bool HasSetPieceSlot => post.IsHeld;

    public SetPieceSlotContext CurrentSetPieceSlot => post.Slot;

    public Vector3 CurrentSetPieceRuntimeTarget => post.Target;

    /// <summary>Others have stood in his way a moment ago.</summary>
    public bool WasRecentlySetPieceMicroBlocked => post.WasRecentlyBlocked;

    /// <summary>The throw-in is out of his hands.</summary>
    public bool HasCompletedThrowIn => throwIn.IsDone;

    public bool IsWallJumpLocked => wall.IsJumping;

    public bool IsCornerAerialVisualEligible =>
        IsActiveAndEnabled && !IsSendOffLocked && !IsSubstitutionControlled && !IsReplayPaused && !injury.IsInjured && !falling.IsDown;

    /// <summary>In a shoot-out all penalties go to one goal.</summary>
    public static void SetForcedPenaltyTargetGoal(SceneObject? targetGoal) => PenaltyTaking.ForcedGoal = targetGoal;

    public static void ClearForcedPenaltyTargetGoal() => PenaltyTaking.ForcedGoal = null;

    /// <summary>Gives him a post for a corner. He drops it at once if he can't take it.</summary>
    public void AssignSetPieceSlot(in SetPieceSlotContext slot) => post.Take(slot);

    public void ClearSetPieceSlot(AIRole fallbackRole, bool changeRole)
    {
        bool wasAtPost = role == AIRole.SetPiecePosition;
        post.Leave();
        if (wasAtPost && changeRole) SetRole(fallbackRole, anchorPoint);
    }

    /// <summary>The foot meets the ball. False when he can't play it.</summary>
    public bool ExecuteCornerCross(Vector3 launchVelocity, Vector3 visualAngularVelocity, float releaseGuardSeconds) =>
        aiDivereKick.OrNone()?.PerformCornerCross(launchVelocity, visualAngularVelocity, releaseGuardSeconds) == true;

    /// <summary>Which corner, who takes it and how far it has come, for the log.</summary>
    internal string CornerTrace()
    {
        var team = teamAIManager.OrNone();
        return $"token={team?.CurrentCornerContext?.sessionToken ?? 0} kicker={Name} phase={team?.CurrentRestartPhase.ToString() ?? "NoManager"}";
    }

    public void CompleteCornerKickAction()
    {
        if (role == AIRole.CornerKicker) SetRole(AIRole.Support, anchorPoint);
    }

    public bool TryStartCornerAerialVisual(int sessionToken, string stateName, Vector3? towards = null) => header.TryStart(sessionToken, stateName, towards);

    public void CancelCornerAerialVisual(bool restoreLocomotion, string reason) => header.Cancel(restoreLocomotion, reason);

    public bool BeginWallIdleAnimation() => wall.BeginPose();

    public void EndWallIdleAnimation() => wall.EndPose();

    public bool BeginWallJumpAnimation() => wall.BeginJump();

    public void CancelWallAnimationState(bool returnToLocomotion) => wall.Cancel(returnToLocomotion);

    public void AssignWallSlot(Vector3 slotPosition) => wall.TakeSlot(slotPosition);

    public void ClearWallSlotAndResume() => wall.LeaveSlot();

    /// <summary>A post at a corner and how he keeps it. Distances in metres, times in seconds.</summary>
    public readonly record struct SetPieceSlotContext
    {
        /// <summary>Of which corner; with it all variety is drawn.</summary>
        public int sessionToken { get; init; }
        public int assignmentId { get; init; }
        public SetPieceSlotKind kind { get; init; }
        public Vector3 anchorPosition { get; init; }

        /// <summary>Where he looks without a man to mark.</summary>
        public Vector3 facingPoint { get; init; }
        public Vector3 microMovementAxis { get; init; }
        public Vector3 microMovementDepthAxis { get; init; }

        /// <summary>He keeps between his man and this.</summary>
        public Vector3 goalSideReference { get; init; }
        public AIPlayerController? markTarget { get; init; }
        public float goalSideOffset { get; init; }

        public float arriveRadius { get; init; }

        /// <summary>Who stands sets off again only for this far.</summary>
        public float departureRadius { get; init; }

        /// <summary>How far he follows his man from the anchor.</summary>
        public float followRadius { get; init; }
        public float microMovementAmplitude { get; init; }
        public float microMovementDepthAmplitude { get; init; }
        public float microMovementAnchorRadius { get; init; }
        public float minimumMicroInterval { get; init; }
        public float maximumMicroInterval { get; init; }
    }
}
