using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>
/// A character's claim on the ball: while the ball is in the zone before his feet he asks the ball's arbiter
/// for it. The referee also shoots with this; the players' own kicks only use it to let go of the ball.
/// </summary>
public sealed partial class DivereKick : Component
{
    private RigidBody? trackedBallRigidbody;
    private BallPossessionArbiter? possessionArbiter;
    private bool ballInsideDribbleTrigger, hasLeftWhileStriking;

    /// <summary>The character's things; those of his parents when none are set.</summary>
    public DivereComponents? divereComponents;

    /// <summary>
    /// Whether the ball is driven ahead by his feet while he owns it. Off for those who must not touch it on
    /// their way to it, such as the taker of a free kick, and for keepers, whose bodies stop it.
    /// </summary>
    public bool carriesBall = true;

    /// <summary>
    /// He swings his leg. Until it is at the ball, that gets no light touches, and he keeps it though it may roll out of
    /// the zone before his feet as he turns.
    /// </summary>
    public bool IsStriking
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!value && hasLeftWhileStriking) LeaveBall();
            hasLeftWhileStriking = false;
        }
    }

    /// <summary>Off, he leaves the ball to others though it lies before his feet: a referee only takes it for a shot.</summary>
    public bool claimsBall = true;

    /// <summary>Game time before which he can't win the ball.</summary>
    public double possessionBlockedUntil = -1;

    /// <summary>Gives a character the zone before his feet in which he can play the ball.</summary>
    public static DivereKick AddTo(SceneObject character)
    {
        var feet = new SceneObject("Divere Kick", character.Transform);
        feet.Transform.LocalPosition = new Vector3(0f, -0.3f, 1.5f);
        feet.Transform.LocalScale = new Vector3(0.8f, 0.533333f, 1f);
        feet.Add(new BoxCollider { IsTrigger = true, Center = new Vector3(0f, 0f, -0.666296f), Size = new Vector3(3f, 3f, 1.667408f) });
        return feet.Add<DivereKick>();
    }

    /// <summary>He is there, the ball is before his feet, and he hasn't just kicked it away.</summary>
    public bool IsPossessionCandidate => IsActiveAndEnabled && ballInsideDribbleTrigger && claimsBall && !IsBlocked;

    public bool HasBallPossession =>
        IsActiveAndEnabled && possessionArbiter is { IsActiveAndEnabled: true } arbiter && arbiter.CurrentOwner == this;

    internal bool IsBlocked => GameTime.Now < possessionBlockedUntil;

    public bool IsTrackingBall(RigidBody? ball) => ball.IsAlive() && ResolveBallReference(null) && trackedBallRigidbody == ball;

    public SceneObject GetPossessionPivot() => divereComponents?.player.OrNone() ?? Owner;

    public float DistanceToBall(Vector3 ball) => Vector3.Distance(GetPossessionPivot().Transform.Position, ball);

    public void SyncDribbleStateFromArbiter(bool hasBall)
    {
        if (!divereComponents.IsAlive()) return;
        // Whoever wins the ball anew ends the claim of the last kicker to a goal.
        if (hasBall && !divereComponents.isDribbling) MatchDataTransfer.InvalidateGoalScorer();
        divereComponents.isDribbling = hasBall;
    }

    /// <summary>Gives up the ball and, for some seconds, the claim to win it back.</summary>
    public void ReleaseDribbleOwnership(float blockSeconds)
    {
        BlockPossessionRequests(blockSeconds);
        possessionArbiter.OrNone()?.ReleaseOwnerIfCurrent(this, 0f);
        SyncDribbleStateFromArbiter(false);
    }

    /// <summary>Never shortens a block that already runs.</summary>
    public void BlockPossessionRequests(float seconds)
    {
        if (seconds > 0f) possessionBlockedUntil = Math.Max(possessionBlockedUntil, GameTime.Now + seconds);
    }

    /// <summary>Finds out which ball this is about; the hint is something that came near his feet.</summary>
    public bool ResolveBallReference(Collider? hintedBall)
    {
        if (trackedBallRigidbody.IsAlive() && trackedBallRigidbody.Owner.ActiveInHierarchy) return true;
        if (divereComponents.IsAlive() && divereComponents.ballRigidbody.IsAlive())
        {
            trackedBallRigidbody = divereComponents.ballRigidbody;
            return true;
        }

        if (hintedBall.IsAlive() && hintedBall.Owner.Tag == "Ball")
        {
            trackedBallRigidbody = hintedBall.Body;
            if (divereComponents.IsAlive()) divereComponents.ballRigidbody = trackedBallRigidbody;
        }

        return trackedBallRigidbody.IsAlive();
    }

    protected override void OnCreate()
    {
        divereComponents ??= Owner.GetInParents<DivereComponents>(includeInactive: true);
        if (divereComponents.IsAlive()) divereComponents.Kick = this;
        ResolveBallReference(null);
        ResolveArbiter();
    }

    protected override void OnTriggerEnter(Collider other) => ClaimBall(other);

    protected override void OnTriggerStay(Collider other) => ClaimBall(other);

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Owner.Tag != "Ball") return;
        if (IsStriking) hasLeftWhileStriking = true;
        else LeaveBall();
    }

    protected override void OnDisable() => LeaveBall();

    private void ClaimBall(Collider other)
    {
        if (other.Owner.Tag != "Ball") return;
        ballInsideDribbleTrigger = true;
        hasLeftWhileStriking = false;
        ResolveBallReference(other);
        TryRequestOwnership();
    }

    private void LeaveBall()
    {
        ballInsideDribbleTrigger = false;
        ReleaseDribbleOwnership(0f);
        possessionArbiter.OrNone()?.UnregisterContender(this);
    }

    private void TryRequestOwnership()
    {
        if (IsBlocked || !trackedBallRigidbody.IsAlive()) return;
        ResolveArbiter();
        possessionArbiter?.RegisterContender(this);
    }

    private void ResolveArbiter()
    {
        if (!possessionArbiter.IsAlive()) possessionArbiter = BallPossessionArbiter.ResolveFromBall(trackedBallRigidbody, createIfMissing: true);
    }
}
