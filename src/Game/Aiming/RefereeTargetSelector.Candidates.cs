/*
 * Builds the list of targets that the selector judges. RefreshTargets goes through the name labels
 * first and then through coaches not yet listed, and TryCacheTarget turns each label into a target
 * by looking upwards for the behaviour it belongs to. The set of known roots, shared by both
 * passes, keeps one object from being listed twice. At the end the current target is found again
 * by its root object, because the targets themselves are new.
 */
using Whistlemark.Benches;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;
using Whistlemark.Players;

namespace Whistlemark.Aiming;

// Everybody who can be meant, found by the names above their heads.
public sealed partial class RefereeTargetSelector
{
    /// <summary>Looks through the scene anew; needed only when people have come whom it didn't have at its start.</summary>
    public void RefreshTargets()
    {
        var currentRoot = CurrentTarget?.RootObject;
        targets.Clear();
        var known = new HashSet<SceneObject>();
        foreach (var label in SceneManager.FindAll<WorldLabel>(includeInactive: true))
            if (label.Name == settings.soccerNameObjectName) TryCacheTarget(label, null, known);
        foreach (var coach in SceneManager.FindAll<CoachBehavior>(includeInactive: true))
            if (!known.Contains(coach.Owner) && ResolveSoccerNameLabel(coach.Owner) is { } label) TryCacheTarget(label, coach, known);

        var same = currentRoot is null ? null : targets.Find(target => target.RootObject == currentRoot);
        // Even for the same person this is a new object, so listeners are told and get the fresh
        // outline and label. If his root is gone, the target becomes null.
        if (same != CurrentTarget) ChangeTarget(same, "Target cache refreshed", default);
        // Lets the next OnUpdate judge again without waiting out the interval, unless the target
        // is held.
        nextEvaluationTime = 0;
        if (!settings.debugLogging) return;
        Log.Debug($"[RefereeTargetSelector] Cached {targets.Count} targets. Field={Count(RefereeTargetType.FieldPlayer)} "
            + $"Bench={Count(RefereeTargetType.BenchPlayer)} Coach={Count(RefereeTargetType.Coach)}", this);

        int Count(RefereeTargetType type) => targets.Count(target => target.TargetType == type);
    }

    /// <summary>
    /// Tries a direct child first, then any depth; null when there is no such label, and the coach
    /// is then left out.
    /// </summary>
    private WorldLabel? ResolveSoccerNameLabel(SceneObject root) =>
        root.Child(settings.soccerNameObjectName)?.Get<WorldLabel>()
        ?? root.GetAllInChildren<WorldLabel>(includeInactive: true).Find(label => label.Name == settings.soccerNameObjectName);

    private void TryCacheTarget(WorldLabel label, CoachBehavior? forcedCoach, HashSet<SceneObject> addedRoots)
    {
        var coach = forcedCoach ?? Above<CoachBehavior>();
        var bench = forcedCoach is null ? Above<BenchPlayerExit>() : null;
        var player = forcedCoach is null ? Above<AIPlayerController>() : null;
        // Bench goes before coach and coach before player, here and for the type below: a label
        // under both a BenchPlayerExit and an AIPlayerController gives a BenchPlayer that also has
        // its AIPlayer. A root already known is skipped, so its first label counts.
        if ((bench ?? coach ?? (Component?)player)?.Owner is not { } root || !addedRoots.Add(root)) return;

        var type = bench is not null ? RefereeTargetType.BenchPlayer : coach is not null ? RefereeTargetType.Coach : RefereeTargetType.FieldPlayer;
        var anchor = string.IsNullOrWhiteSpace(settings.customTargetAnchorName) ? null : root.Descendant(settings.customTargetAnchorName);
        // Sought only without an anchor, because GetAimPosition prefers the body and would never
        // get to the anchor.
        var body = anchor is null ? coach?.animator.OrNone() ?? root.GetInChildren<Animator>(includeInactive: true) : null;
        var target = new RefereeTarget
        {
            RootObject = root,
            SoccerNameLabel = label,
            Outline = root.GetInChildren<Outline>(includeInactive: true),
            AIPlayer = player,
            BenchPlayer = bench,
            Coach = coach,
            TargetType = type,
            AimBody = body,
            AimTransform = anchor?.Transform ?? label.Transform.Parent ?? root.Transform,
            AimTransformNeedsHeightOffset = anchor is null,
            FallbackHeightOffset = type == RefereeTargetType.Coach ? settings.coachFallbackTargetHeight : settings.fallbackTargetHeight,
        };
        targets.Add(target);
        (label.Get<DynamicPlayerName>() ?? label.Owner.Add<DynamicPlayerName>()).Bind(this, target);

        T? Above<T>() where T : class => label.Owner.GetInParents<T>(includeInactive: true);
    }
}
