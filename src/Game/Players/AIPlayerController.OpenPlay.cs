using System.Numerics;

namespace Whistlemark.Players;

// What the team may ask of him and tell him while the ball is in play.
public sealed partial class AIPlayerController
{
    public DribblingValues dribblingValues = new();
    public PositioningValues positioningValues = new();

    /// <summary>He keeps near the x at which he started, or that of his anchor.</summary>
    public bool lockToLane = true;
    public float laneX;

    /// <summary>How far he may leave his lane: by so many degrees ahead or, without the clamp, by a blend.</summary>
    public bool laneUseAngleClamp = true;
    public float laneMaxAngleDeg = 2f, laneBlend = 1f;

    /// <summary>He keeps near the z at which he started.</summary>
    public bool lockRowToSpawn = true;
    public float rowZSpawn, rowMaxDrift = 4f, rowBlend = 0.35f;

    public enum FootballMovementIntent
    {
        HoldShape = 0,
        SupportBall = 1,
        OfferPassingLane = 2,
        StayWide = 3,
        RunBehind = 4,
        DiagonalRun = 5,
        Overlap = 6,
        Underlap = 7,
        ThirdManRun = 8,
        DropToLink = 9,
        FarPostRun = 10,
        EdgeOfBoxSupport = 11,
    }

    /// <summary>The kind of pass that a receiver runs for.</summary>
    public enum OpenPlayReceiveTargetSource
    {
        Ground = 0,
        Aerial = 1,
        Cross = 2,
    }

    public bool HasDynamicTeamShapeTarget => positioning.HasShape;

    public Vector3 DynamicShapeAnchor => positioning.ShapeAnchor;

    public Vector3 DynamicShapeFinalTarget => positioning.ShapeTarget;

    public bool HasActiveTacticalAssignment => positioning.Assignment is not null;

    /// <summary>Without one of his own, an order to hold the shape of the team.</summary>
    public TacticalAssignment CurrentTacticalAssignment => positioning.Assignment ?? new TacticalAssignment { target = DynamicShapeFinalTarget };

    public FootballMovementIntent CurrentFootballMovementIntent => CurrentTacticalAssignment.intent;

    public bool HasActiveOpenPlayReceiveTarget => receiveRun.IsActive;

    public int ActiveReceivePassId => receiveRun.PassId;

    public Vector3 OpenPlayReceiveTarget => receiveRun.Target;

    /// <summary>He leads the ball.</summary>
    internal bool HasBall => divereComponents is { IsDestroyed: false, isDribbling: true };

    /// <summary>Nothing that comes before football has hold of him.</summary>
    internal bool CanPlay => IsActiveAndEnabled && !IsSendOffLocked && !IsSubstitutionControlled && !IsReplayPaused && !IsInjuryControlled
        && !falling.IsDown && !tackling.IsTackling && !tackling.IsLocked;

    /// <summary>He can play, and no card of a moment ago is on his mind.</summary>
    internal bool IsFree => CanPlay && !yellow.IsActive;

    public static bool IsAdvancedAttackingIntent(FootballMovementIntent intent) => intent >= FootballMovementIntent.Overlap;

    /// <summary>The place that he keeps while the team moves. The first call lets him set off a little later than others.</summary>
    public void SetDynamicTeamShapeTarget(
        Vector3 anchor, Vector3 finalTarget, float anchorMoveSpeed, float refreshInterval, float targetDelta, float initialStagger) =>
        positioning.SetShape(anchor, finalTarget, anchorMoveSpeed, refreshInterval, targetDelta, initialStagger);

    public void ClearDynamicTeamShapeTarget() => positioning.ClearShape();

    public void SetTacticalAssignment(in TacticalAssignment assignment) => positioning.SetTacticalAssignment(assignment);

    public void UpdateTacticalAssignmentTarget(Vector3 target) => positioning.MoveTacticalTarget(target);

    public void ClearTacticalAssignment() => positioning.ClearTacticalAssignment();

    public bool IsAttackingIntentCooldownReady(FootballMovementIntent intent) => positioning.IsReadyFor(intent);

    public void SetAttackingIntentCooldown(FootballMovementIntent intent, float readyAt) => positioning.Rest(intent, readyAt);

    public bool IsEligibleForAttackingIntent(bool allowBallCarrier) =>
        IsFree && CurrentDefensiveAssignment == DefensiveAssignment.None
        && (role is AIRole.Support or AIRole.Attacker || allowBallCarrier && role == AIRole.BallCarrier);

    public bool IsEligibleForNormalOpenPlayPassReceiver(bool allowIdleGoalkeeper) =>
        IsFree && (role is >= AIRole.BallCarrier and <= AIRole.Attacker || allowIdleGoalkeeper && role == AIRole.Idle);

    /// <summary>Sends him to where a pass will arrive. False when he can't go.</summary>
    public bool SetOpenPlayReceiveTarget(AIPlayerController? passer, int passId, Vector3 target, float expireTime, bool useSprint,
        OpenPlayReceiveTargetSource source) =>
        receiveRun.TryStart(passer, passId, target, expireTime, useSprint, source);

    public bool HasPossession(float radius) =>
        ball.IsAlive() && (HasBall || Vector3.Distance(ball.Transform.Position, Position) <= radius);

    public void SetIsDribbling(bool value)
    {
        if (divereComponents.IsAlive()) divereComponents.isDribbling = value;
        if (!value) divereKick.OrNone()?.ReleaseDribbleOwnership(0.12f);
    }

    internal void LeadBall(Vector3 way) => dribbling.Lead(ball!.Transform.Position, way);

    /// <summary>On the way of a kick; from standing he stays where he is.</summary>
    internal void RunThrough(Vector3 way)
    {
        if (!CanWalk) return;
        if (Locomotion.Length() < 1f) ResetPathSafe();
        else SetDestinationSmart(AtOwnHeight(Position + way * 2f));
    }

    /// <summary>Changes his pace no faster than legs can.</summary>
    internal void RunAt(float speed) => agent!.Speed = Scalars.MoveTowards(agent.Speed, speed * injury.SpeedFactor, MathF.Max(accel, 1f) * GameTime.Delta);

    /// <summary>A run that the team wants of him for a while.</summary>
    public readonly record struct TacticalAssignment
    {
        public FootballMovementIntent intent { get; init; }
        public Vector3 target { get; init; }

        /// <summary>The teammate for whom he runs.</summary>
        public SceneObject? relatedPlayer { get; init; }

        public float assignedAt { get; init; }
        public float lockUntil { get; init; }
        public float expiresAt { get; init; }
        public int assignmentId { get; init; }
        public float score { get; init; }
        public string? reasonCode { get; init; }
    }
}
