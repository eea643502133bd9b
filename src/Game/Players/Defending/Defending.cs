using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>The order to stop the man with the ball, or to cover him who does, and where that takes a player.</summary>
internal sealed partial class Defending(AIPlayerController player)
{
    private AIPlayerController? carrier, primary;
    private float coverDepth, coverLateral;
    private double nextTargetTime;
    private Vector3? lastTarget;
    private bool boosts, boostUsed;
    private double boostUntil;

    public DefensiveAssignment Assignment { get; private set; }

    public DefensiveMovementState Movement { get; private set; }

    /// <summary>Against whom he defends, if he is told to.</summary>
    public AIPlayerController? Carrier => Assignment == DefensiveAssignment.None ? null : carrier.OrNone();

    /// <summary>A beaten defender runs a little faster for a moment.</summary>
    public float RecoveryFactor => boosts ? MathF.Max(1f, Values.recoverySpeedMultiplier) : 1f;

    private DefendingValues Values => player.defendingValues;

    public void Order(DefensiveAssignment assignment, AIPlayerController? against, AIPlayerController? helps, float depth, float lateral)
    {
        bool known = (assignment, against, helps) == (Assignment, carrier, primary);
        (Assignment, carrier, primary) = (assignment, against, helps);
        coverDepth = depth > 0f ? depth : Values.coverDepth;
        coverLateral = lateral >= 0f ? lateral : Values.coverLateralOffset;
        if (!known) StartAnew();
    }

    public void Clear()
    {
        if (Assignment == DefensiveAssignment.None && !boosts) return;
        Assignment = DefensiveAssignment.None;
        carrier = primary = null;
        StartAnew();
    }

    /// <summary>False when he has no such order or nobody to carry it out on.</summary>
    public bool TryUpdatePrimaryDefense()
    {
        if (Assignment != DefensiveAssignment.Primary || carrier is not { IsDestroyed: false, Enabled: true }) return false;
        if (IsDue()) UpdatePrimaryDefense(carrier);
        return true;
    }

    public bool TryUpdateCoverDefense()
    {
        if (Assignment != DefensiveAssignment.Cover) return false;
        if (carrier is not { IsDestroyed: false, Enabled: true } || primary is not { IsDestroyed: false, Enabled: true }) return false;
        if (IsDue()) UpdateCoverDefense(carrier, primary);
        return true;
    }

    /// <summary>One boost to a chase: it comes back only after he has caught up.</summary>
    public void EndRecoveryBoost()
    {
        boostUsed = false;
        if (!boosts) return;
        boosts = false;
        player.ApplyAgentTuning();
    }

    private void StartAnew()
    {
        nextTargetTime = 0;
        lastTarget = null;
        Movement = Assignment == DefensiveAssignment.Cover ? DefensiveMovementState.Cover : DefensiveMovementState.None;
        EndRecoveryBoost();
    }

    private bool IsDue()
    {
        if (GameTime.Now < nextTargetTime) return false;
        nextTargetTime = GameTime.Now + MathF.Max(Values.defensiveTargetRefreshInterval, 0.01f);
        return true;
    }

    private void Boost()
    {
        if (boosts && GameTime.Now >= boostUntil) boosts = false;
        else if (boosts || boostUsed) return;
        else
        {
            boosts = boostUsed = true;
            boostUntil = GameTime.Now + MathF.Max(Values.recoverySpeedBoostDuration, 0f);
        }

        player.ApplyAgentTuning();
    }

    private void MoveTo(Vector3 target, Vector3 otherwise)
    {
        if (!player.CanWalk) return;
        player.agent.IsStopped = false;
        // He stops in front of his man instead of running on past him.
        player.agent.AutoBraking = true;
        if (TryPlace(target, out var place) || TryPlace(otherwise, out place)) lastTarget = place;
        if (lastTarget is { } known) player.SetDestinationSmart(known);
    }

    private bool TryPlace(Vector3 target, out Vector3 place)
    {
        if (Values.clampDefensiveTargetsToField)
            target = new Vector3(Within(target.X, Values.defensiveFieldXBounds), target.Y, Within(target.Z, Values.defensiveFieldZBounds));
        return player.TryFindGround(target, MathF.Max(Values.defensiveNavMeshSampleRadius, 0.1f), out place);

        static float Within(float value, Vector2 ends) => Math.Clamp(value, MathF.Min(ends.X, ends.Y), MathF.Max(ends.X, ends.Y));
    }
}
