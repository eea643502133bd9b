using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

// What the player with the ball asks his team: whom to pass to, how, and what comes after it.
public sealed partial class TeamAIManager
{
    private readonly GroundPasses groundPasses;
    private readonly AerialPasses aerialPasses;
    private readonly Crosses crosses;
    internal readonly Headers headers;

    public PassValues passValues = new();
    public GroundPassValues groundPassValues = new();
    public AerialPassValues aerialPassValues = new();
    public CrossValues crossValues = new();

    /// <summary>One line for each planned pass that was played.</summary>
    public bool logPassesToConsole;

    /// <summary>For how long a passer can't win the ball back from his own kick.</summary>
    public float normalPassReleaseGuardSeconds = 0.18f;

    /// <summary>How far the ball may have run past a place before the receiver gives it up.</summary>
    public float receiveTargetReachDistance = 0.75f;

    public float shapeNavMeshSampleRadius => shapeValues.shapeNavMeshSampleRadius;

    public bool GroundSpacePassesEnabled() => groundPassValues.enableGroundLeadAndThroughPasses && IsNormalLivePlay;

    public bool OpenPlayAerialPassesEnabled() => aerialPassValues.enableOpenPlayAerialPasses && IsNormalLivePlay;

    public bool OpenPlayCrossesEnabled() => crossValues.enableOpenPlayCrosses && IsNormalLivePlay;

    public bool OpenPlayReceiveTargetsEnabled() =>
        IsNormalLivePlay && (groundPassValues.enableGroundLeadAndThroughPasses || aerialPassValues.enableOpenPlayAerialPasses
            || crossValues.enableOpenPlayCrosses);

    /// <summary>He has the ball, in play, and nobody else has a foot on it.</summary>
    public bool CanUseNormalOpenPlayPassExecution(AIPlayerController? passer)
    {
        if (!IsNormalLivePlay || !passer.IsAlive() || passer != currentPossessor || passer.role != AIPlayerController.AIRole.BallCarrier) return false;
        if (TeamOf(passer) is not { } team || team.IsGoalkeeper(passer)) return false;
        return possession.PhysicalOwner?.Owner.GetInParents<AIPlayerController>() is not { } owner || owner == passer;
    }

    public bool TrySelectIntelligentOpenPlayPassTarget(AIPlayerController passer, List<SceneObject> candidates, SceneObject? legacyTarget,
        out SceneObject? selectedTarget)
    {
        selectedTarget = null;
        if (!passValues.enableIntelligentPassTargetScoring || !TryLookUp(passer, passer, out var view)) return false;
        selectedTarget = PassChoice.Choose(view, candidates, legacyTarget);
        return selectedTarget is not null;
    }

    public float ResolveNormalGroundPassSpeed(float distance, float basePassSpeed) => groundPasses.ResolveSpeed(distance, basePassSpeed);

    public bool TryBuildOpenPlayGroundPassPlan(AIPlayerController passer, AIPlayerController receiver, Vector3 passOrigin,
        Vector3 directTargetPoint, float basePassSpeed, out OpenPlayGroundPassPlan plan) =>
        groundPasses.TryPlan(passer, receiver, passOrigin, directTargetPoint, basePassSpeed, out plan);

    public bool TryBuildOpenPlayAerialPassPlan(AIPlayerController passer, AIPlayerController receiver, in OpenPlayGroundPassPlan groundPlan,
        bool hasGroundPlan, Vector3 passOrigin, out OpenPlayAerialPassPlan plan) =>
        aerialPasses.TryPlan(passer, receiver, hasGroundPlan ? groundPlan : default, passOrigin, out plan);

    public bool TryBuildOpenPlayCrossPlan(AIPlayerController passer, AIPlayerController receiver, in OpenPlayGroundPassPlan groundPlan,
        bool hasGroundPlan, in OpenPlayAerialPassPlan aerialPlan, bool hasAerialPlan, Vector3 passOrigin, out OpenPlayCrossPlan plan)
    {
        float? toBeat = hasAerialPlan && aerialPlan.isValid ? aerialPlan.score : hasGroundPlan && groundPlan.isValid ? groundPlan.score : null;
        return crosses.TryPlan(passer, receiver, toBeat, passOrigin, out plan);
    }

    public void NotifyGroundPassPlanExecuted(AIPlayerController passer, in OpenPlayGroundPassPlan plan)
    {
        groundPasses.Executed(passer, plan);
        LogPass("GroundPassPlan", passer, plan.receiver,
            $"{plan.mode} ({plan.fallbackReason}) score={plan.score:0.00} speed={plan.requestedSpeed:0.0}", plan.targetPoint);
    }

    public void NotifyOpenPlayAerialPassExecuted(AIPlayerController passer, in OpenPlayAerialPassPlan plan)
    {
        aerialPasses.Executed(passer, plan);
        LogPass("AerialPassPlan", passer, plan.receiver, $"{plan.mode} score={plan.score:0.00} time={plan.travelTime:0.0}", plan.targetPoint);
    }

    public void NotifyOpenPlayCrossExecuted(AIPlayerController passer, in OpenPlayCrossPlan plan)
    {
        crosses.Executed(passer, plan);
        LogPass("OpenPlayCross", passer, plan.receiver,
            $"{plan.mode} {plan.targetZone} score={plan.score:0.00} time={plan.travelTime:0.0}", plan.targetPoint);
    }

    /// <summary>The ball is on its way: the team remembers it, and the passer moves on and offers himself.</summary>
    public void NotifyOpenPlayPass(AIPlayerController passer, AIPlayerController receiver)
    {
        if (!IsNormalLivePlay || passer == receiver || TeamOf(passer) is not { } team || possession.Holder != team
            || !team.Players.Contains(receiver) || !team.TryGetField(out var field)) return;
        team.Passes.Remember(passer, receiver, Vector3.Dot(receiver.Place() - passer.Place(), field.Forward));
        if (BasicAttackingIntentsEnabled() && team.Shape.IsValid) GiveAndGo.Offer(team, passer, receiver);
    }

    /// <summary>What the passer sees; false when he is in no position to play a planned pass.</summary>
    internal bool TryLookUp(AIPlayerController passer, AIPlayerController receiver, out PassView view)
    {
        view = default;
        if (!CanUseNormalOpenPlayPassExecution(passer) || TeamOf(passer) is not { } team || !team.Players.Contains(receiver)
            || !team.TryGetField(out var field)) return false;
        view = new PassView(passer, team, field, passValues);
        return true;
    }

    private void LogPass(string tag, AIPlayerController passer, AIPlayerController? receiver, FormattableString how, Vector3 target)
    {
        if (!logPassesToConsole) return;
        float way = Vectors.FlatDistance(passer.Place(), target), ahead = Ahead(passer, target);
        Log.Debug($"[{tag}] {GameTime.Now:0.00} {passer.Name} to {receiver?.Name}, {way:0.0} m, {ahead:0.0} ahead: {FormattableString.Invariant(how)}", this);
    }

    private float Ahead(AIPlayerController passer, Vector3 target) =>
        TeamOf(passer) is { } team && team.TryGetField(out var field) ? field.DepthOf(target) - field.DepthOf(passer.Place()) : 0f;

    /// <summary>How long somebody runs for a ball in the air.</summary>
    internal float ReceiveSeconds(float wanted)
    {
        var (shortest, longest) = groundPassValues.ReceiveTargetDuration;
        return Math.Clamp(wanted, MathF.Max(0.1f, shortest), MathF.Max(shortest, longest + 1f));
    }

    internal void ForgetPasses()
    {
        A.Passes.Forget();
        B.Passes.Forget();
    }
}
