using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Whistlemark.Engine.Navigation;

namespace Whistlemark.Players;

// His legs: how fast each role runs, and the one way by which everybody who moves him sends him somewhere.
public sealed partial class AIPlayerController
{
    private Vector3 lastPathTarget;
    private bool hasPathTarget;
    private double nextPathUpdateTime;

    public float jogSpeed = 4.8f;
    public float sprintSpeed = 6.5f;
    public float dribblerSpeed = 6.6f;
    public float accel = 24f;
    public float turnDegPerSec = 720f;
    public float stopDist = 0.15f;

    /// <summary>Nobody needs a new way in every frame: one is looked for after this time, or when the target has moved this far.</summary>
    public float minPathUpdateInterval = 0.08f, minPathTargetDelta = 0.25f;

    /// <summary>He can walk: he has legs, and they stand on walkable ground.</summary>
    [MemberNotNullWhen(true, nameof(agent))]
    internal bool CanWalk => agent.IsAlive() && agent.IsOnMesh;

    /// <summary>The same point as high as his own feet.</summary>
    internal Vector3 AtOwnHeight(Vector3 point) => point.WithY(Position.Y);

    public void ApplyAgentTuning()
    {
        if (!agent.IsAlive()) return;
        agent.Speed = injury.SpeedFactor * role switch
        {
            AIRole.BallCarrier => dribblerSpeed,
            AIRole.BallSeeker => sprintSpeed * defending.RecoveryFactor,
            AIRole.FoulMaker or AIRole.FoulProtester => sprintSpeed,
            // Play rests, and the clock doesn't.
            AIRole.KickoffWait or AIRole.KickoffReturn or AIRole.FoulWait or AIRole.CornerWait or AIRole.ThrowKicker => sprintSpeed,
            _ => jogSpeed,
        };
        agent.Acceleration = accel;
        agent.AngularSpeed = turnDegPerSec;
        agent.AutoBraking = role is AIRole.Defender or AIRole.Attacker or AIRole.SetPiecePosition;
        agent.StoppingDistance = stopDist;
    }

    /// <summary>Sends him somewhere, unless he has only just been told. True when he has a new way.</summary>
    /// <param name="target">Where to.</param>
    /// <param name="force">At once, whatever he was told before.</param>
    /// <param name="minInterval">Seconds between two ways; his usual ones when negative.</param>
    /// <param name="minDelta">Metres the target must have moved; his usual ones when negative.</param>
    /// <param name="needsBoth">Time and distance must both have passed, not just one of them.</param>
    public bool SetDestinationSmart(Vector3 target, bool force = false, float minInterval = -1f, float minDelta = -1f, bool needsBoth = false)
    {
        if (!CanWalk) return false;
        if (minInterval < 0f) minInterval = minPathUpdateInterval;
        if (minDelta < 0f) minDelta = minPathTargetDelta;
        if (!force && hasPathTarget)
        {
            bool due = GameTime.Now >= nextPathUpdateTime, moved = Vector3.DistanceSquared(target, lastPathTarget) >= minDelta * minDelta;
            if (needsBoth ? !(due && moved) : !(due || moved)) return false;
        }

        if (!agent.SetDestination(target)) return false;
        lastPathTarget = target;
        hasPathTarget = true;
        nextPathUpdateTime = GameTime.Now + minInterval;
        return true;
    }

    public void ResetPathSafe()
    {
        if (!CanWalk) return;
        agent.ResetPath();
        ForgetPathTarget();
    }

    /// <summary>He comes to a stop as fast as legs can, and stays there until somebody lets him go.</summary>
    internal void Halt()
    {
        if (!CanWalk) return;
        ResetPathSafe();
        agent.IsStopped = true;
    }

    /// <summary>He may move again, as fast as his role has him.</summary>
    internal void Resume()
    {
        wasHeld = false;
        if (agent.IsAlive()) agent.IsStopped = false;
        ApplyAgentTuning();
    }

    internal void Walk(Vector3 target)
    {
        if (!CanWalk) return;
        agent.IsStopped = false;
        SetDestinationSmart(AtOwnHeight(target));
    }

    /// <summary>The same to a place where he is to stand: he slows down before it.</summary>
    internal void WalkUpTo(Vector3 place)
    {
        Walk(place);
        agent.OrNone()?.AutoBraking = true;
    }

    /// <summary>Puts him elsewhere without a step.</summary>
    public void SafeWarp(Vector3 position)
    {
        if (agent.IsAlive()) agent.Warp(position);
        else Transform.Position = position;
    }

    /// <summary>Walkable ground near a point, at the height of his feet.</summary>
    internal bool TryFindGround(Vector3 point, float radius, out Vector3 found)
    {
        bool ok = NavigationWorld.TryNearest(point, radius, out found, agent.OrNone()?.AreaMask ?? NavigationWorld.AllAreas);
        found = AtOwnHeight(ok ? found : point);
        return ok;
    }

    internal void ForgetPathTarget()
    {
        hasPathTarget = false;
        nextPathUpdateTime = 0;
    }
}
