using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>
/// Sits on the ball and gives it to one character at a time: the nearest, with enough reluctance that two
/// players over the ball don't take turns in every step.
/// </summary>
public sealed class BallPossessionArbiter : Component
{
    private const double Never = -999;

    // In the order of arrival, so that of two equally near the one who came first has the ball.
    private readonly List<DivereKick> contenders = [];
    private RigidBody? ballRigidbody;
    private double lastSwitchAt = Never;
    private double ownerOutOfRangeSince = Never;

    /// <summary>From further away nobody wins the ball.</summary>
    public float contenderMaxDistance = 2.2f;

    /// <summary>Up to here the owner keeps it.</summary>
    public float ownerReleaseDistance = 2.8f;

    /// <summary>By how much a challenger must be nearer than the owner.</summary>
    public float switchDistanceMargin = 0.18f;

    /// <summary>Seconds between two changes; losing the ball to nobody is one.</summary>
    public float switchCooldown = 0.12f;

    /// <summary>Seconds that an owner may be out of range before the ball is free.</summary>
    public float ownerGraceSeconds = 0.12f;

    public DivereKick? CurrentOwner { get; private set; }

    public static BallPossessionArbiter? ResolveFromBall(RigidBody? ball, bool createIfMissing)
    {
        if (!ball.IsAlive()) return null;
        return ball.Get<BallPossessionArbiter>() ?? (createIfMissing ? ball.Owner.Add<BallPossessionArbiter>() : null);
    }

    public void RegisterContender(DivereKick? contender)
    {
        if (contender.IsAlive() && !contenders.Contains(contender)) contenders.Add(contender);
    }

    public void RefreshContender(DivereKick? contender) => RegisterContender(contender);

    public void UnregisterContender(DivereKick? contender)
    {
        if (contender is null) return;
        contenders.Remove(contender);
        if (contender == CurrentOwner) SetOwner(null);
    }

    public void ReleaseOwnerIfCurrent(DivereKick? contender, float blockRequestsForSeconds)
    {
        if (contender is null) return;
        contender.BlockPossessionRequests(blockRequestsForSeconds);
        if (contender == CurrentOwner) SetOwner(null);
    }

    public void ForceReleaseOwner(float blockCurrentOwnerForSeconds) => ReleaseOwnerIfCurrent(CurrentOwner, blockCurrentOwnerForSeconds);

    public bool CanSwitch() => GameTime.Now - lastSwitchAt >= switchCooldown;

    protected override void OnCreate()
    {
        ballRigidbody = Get<RigidBody>();
        if (Get<DribbleTouch>() is null) Owner.Add<DribbleTouch>();
    }

    protected override void OnPhysicsStep()
    {
        if (!ballRigidbody.IsAlive()) ballRigidbody = Get<RigidBody>();
        if (!ballRigidbody.IsAlive()) return;

        CleanupContenders(ballRigidbody);
        ReconcileOwnership(ballRigidbody.Position);
    }

    private void CleanupContenders(RigidBody ball)
    {
        for (int i = contenders.Count - 1; i >= 0; i--)
            if (!contenders[i].IsAlive() || !contenders[i].IsTrackingBall(ball)) contenders.RemoveAt(i);
    }

    private void ReconcileOwnership(Vector3 ball)
    {
        // Once the leg swings nobody is quick enough to take the ball from before it.
        if (CurrentOwner is { IsActiveAndEnabled: true, IsStriking: true }) return;
        bool ownerInRange = TryGetContenderDistance(CurrentOwner, ball, ownerReleaseDistance, out float ownerDistance);
        if (ownerInRange || CurrentOwner is null) ownerOutOfRangeSince = Never;
        else if (ownerOutOfRangeSince < 0) ownerOutOfRangeSince = GameTime.Now;
        else if (GameTime.Now - ownerOutOfRangeSince >= ownerGraceSeconds) SetOwner(null);

        var best = FindBestContender(ball, out float bestDistance);
        if (best is null || best == CurrentOwner || !CanSwitch()) return;
        if (!ownerInRange || bestDistance + switchDistanceMargin < ownerDistance) SetOwner(best);
    }

    private void SetOwner(DivereKick? newOwner)
    {
        if (newOwner == CurrentOwner) return;
        var old = CurrentOwner;
        CurrentOwner = newOwner;
        lastSwitchAt = GameTime.Now;
        ownerOutOfRangeSince = Never;
        if (old.IsAlive()) old.SyncDribbleStateFromArbiter(false);
        newOwner?.SyncDribbleStateFromArbiter(true);
    }

    private bool TryGetContenderDistance(DivereKick? contender, Vector3 ball, float maxDistance, out float distance)
    {
        distance = float.MaxValue;
        if (!contender.IsAlive() || !contender.IsPossessionCandidate || !contender.IsTrackingBall(ballRigidbody)) return false;
        distance = contender.DistanceToBall(ball);
        return distance <= maxDistance;
    }

    private DivereKick? FindBestContender(Vector3 ball, out float bestDistance)
    {
        DivereKick? best = null;
        bestDistance = float.MaxValue;
        foreach (var contender in contenders)
        {
            if (!TryGetContenderDistance(contender, ball, contenderMaxDistance, out float distance) || distance >= bestDistance) continue;
            (best, bestDistance) = (contender, distance);
        }

        return best;
    }
}
