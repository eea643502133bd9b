using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Whistlemark.Match;

namespace Whistlemark.Players;

// Where he stands, goes and looks.
public sealed partial class AIGoalkeeperController
{
    internal Transform Facing => visual.OrNone()?.Transform ?? Transform;

    /// <summary>He can walk: he has legs, and they stand on walkable ground.</summary>
    [MemberNotNullWhen(true, nameof(agent))]
    internal bool CanWalk => agent.IsAlive() && agent.IsOnMesh;

    /// <summary>Sends him somewhere. The goal stands in the way of everybody who walks, so he needn't mind it.</summary>
    public void SetKeeperDestination(Vector3 target) => SetKeeperDestination(target, runSpeed);

    private void SetKeeperDestination(Vector3 target, float speed)
    {
        // Lying there he would be dragged over the grass.
        if (agent is not { IsDestroyed: false, Enabled: true } || diving.HasJumped) return;
        agent.IsStopped = false;
        agent.Speed = speed;
        agent.SetDestination(target.WithY(Position.Y));
    }

    /// <summary>From here on he guards this place and, with nothing to look at, looks that way.</summary>
    internal void SetHome(Vector3 place, Vector3 facing)
    {
        HomePosition = place;
        if (facing.Flat().NormalizedOrZero() is var forward && forward != Vector3.Zero) HomeFacingDirection = forward;
    }

    /// <summary>Moves with the ball, so that he always covers as much of the goal as he can.</summary>
    internal void KeepPlace()
    {
        // A shot is on its way: now every inch counts.
        bool isShot = BallVelocity.Length() > values.Positioning.shotFrom && Vector3.Dot(BallVelocity, Position - Ball) > 0f;
        agent!.Acceleration = isShot ? 30f : 12f;
        if (GameTime.Now < nextReplanTime && !isShot) return;
        nextReplanTime = GameTime.Now + values.Positioning.replanCooldown;
        var place = coverage.GetNormalPositioningTarget();
        float way = Vectors.FlatDistance(Position, place);
        // A few inches aren't worth a step, and a few steps no run.
        isOnWay = way > (isOnWay ? values.Positioning.arrivesWithin : values.Positioning.setsOffFor);
        if (isShot) SetKeeperDestination(place);
        else if (isOnWay) SetKeeperDestination(place, Math.Clamp(way * values.Positioning.pacePerMetre, values.Positioning.slowestPace, runSpeed));
        else agent!.ResetPath();
    }

    internal bool IsHoldingBall => distribution.HoldsStill;

    /// <summary>He has caught a shot, and looks for somebody to throw it to.</summary>
    internal bool TakeShot(float getsUp)
    {
        if (aiDivereKick.OrNone()?.TryCatch(getsUp) != true) return false;
        distribution.BeginWithBall();
        return true;
    }

    /// <summary>He has played the ball: he walks home and leaves it to others.</summary>
    internal void LeaveBall()
    {
        var after = values.Possession;
        GoHome(after.postPassHomeDuration, after.postPassHomeDuration + after.postPassReacquireDelay);
    }

    /// <summary>Whatever he was about with the ball is over.</summary>
    internal void GiveUpBall(string reason)
    {
        Log.Debug($"[GK] {Name} goes home: {reason}", this);
        distribution.Stop();
        goalKick.Abort();
        GoHome(values.Possession.postPassHomeDuration, values.Possession.afterTeleportBlock);
    }

    internal void Halt()
    {
        if (!CanWalk) return;
        agent.ResetPath();
        agent.Velocity = Vector3.Zero;
        agent.IsStopped = true;
    }

    internal void Resume() => agent.OrNone()?.IsStopped = false;

    internal void Face(Vector3 place, float rate) => TurnTowards(place - Facing.Position, rate);

    internal void TurnTowards(Vector3 direction, float rate) => Facing.TurnTowards(direction, rate * GameTime.Delta, deadZone: 0.03f);

    internal void ShowMovement() => ShowMovement(agent.OrNone()?.Locomotion() ?? Vector3.Zero);

    internal void ShowMovement(Vector3 velocity) => animator.OrNone()?.ShowMovement(Facing, velocity);

    /// <summary>He would have to turn his back to his goal to look at it.</summary>
    internal bool IsBallBehind()
    {
        var values = this.values.Positioning;
        var way = (Ball - Facing.Position).Flat().NormalizedOrZero();
        return values.forbidRotateAndDiveWhenBallBehind && Vector3.Dot(Facing.Forward, way) < -values.behindDotThreshold;
    }

    private void GoHome(float seconds, float leaveBallSeconds)
    {
        forceHomeUntil = GameTime.Now + seconds;
        blockPossessionUntil = GameTime.Now + leaveBallSeconds;
        SetKeeperDestination(HomePosition);
    }

    /// <summary>His other self, who leads him off the pitch, has other ideas of how to use his legs.</summary>
    private void TakeCharge()
    {
        animator.OrNone()?.SetBool("keepsGoal", true);
        // His body stops the ball; his feet don't run off with it.
        Owner.GetInChildren<DivereKick>(includeInactive: true)?.carriesBall = false;
        if (!agent.IsAlive()) return;
        agent.IsStopped = false;
        runSpeed = agent.Speed;
        agent.Acceleration = 12f;
        agent.AngularSpeed = 720f;
        agent.StoppingDistance = 0.05f;
        // He comes to a stop on his place instead of dancing round it.
        agent.AutoBraking = true;
        agent.UpdateRotation = false;
    }
}
