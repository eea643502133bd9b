using Whistlemark.Engine.Input;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Aiming;

/// <summary>
/// Knows whom the referee means: of all people in the match, the one at whom the picture and the referee point best.
/// Cards, talks, the outline and the names above the heads follow this choice.
/// </summary>
[RunOrder(MatchOrder.TargetSelection)]
public sealed partial class RefereeTargetSelector : Component, IPlayAid
{
    private const float LeastInterval = 0.02f;

    private readonly List<RefereeTarget> targets = new(40);
    private double nextEvaluationTime;
    private TargetEvaluation currentEvaluation;

    public TargetingSettings settings = new();

    /// <summary>The referee's body; the avatar's when none is set.</summary>
    public Transform? refereeTransform;

    /// <summary>Used while the switcher has no camera on.</summary>
    public Camera? targetCamera;

    public CameraSwitcher? cameraSwitcher;

    /// <summary>While this is true whoever is meant stays meant: the player is choosing what to do with him.</summary>
    public Func<bool>? IsHeld { get; set; }

    /// <summary>The one before and the new one; either may be none.</summary>
    public event Action<RefereeTarget?, RefereeTarget?>? CurrentTargetChanged;

    public RefereeTarget? CurrentTarget { get; private set; }

    public Camera? ActiveTargetCamera { get; private set; }

    public IReadOnlyList<RefereeTarget> Targets => targets;

    public float FallbackTargetHeight => settings.fallbackTargetHeight;

    public bool DebugLoggingEnabled => settings.debugLogging;

    /// <summary>Takes over other settings, kept within sensible limits, and looks for everybody anew.</summary>
    public void Configure(TargetingSettings wanted)
    {
        settings = wanted.WithinLimits();
        ResolveReferences();
        RefreshTargets();
    }

    /// <summary>Looks around once: keeps the current target unless it is gone or somebody else is clearly better.</summary>
    public void EvaluateTargets()
    {
        var camera = ActiveTargetCamera = ResolveActiveCamera();
        if (camera is null)
        {
            if (CurrentTarget is not null) ChangeTarget(null, "No active camera", default);
            return;
        }

        var profile = ResolveTargetingProfile(camera);
        RefereeTarget? best = null;
        TargetEvaluation bestEvaluation = default, own = default;
        foreach (var candidate in targets)
        {
            var evaluation = EvaluateCandidate(candidate, camera, profile);
            if (candidate == CurrentTarget) own = evaluation;
            if (evaluation.valid && (best is null || evaluation.score > bestEvaluation.score)) (best, bestEvaluation) = (candidate, evaluation);
        }

        if (CurrentTarget is null)
        {
            if (best is not null) ChangeTarget(best, "Target acquired", bestEvaluation);
            return;
        }

        if (!own.valid)
        {
            ChangeTarget(best, best is null ? "No valid target" : "Current target became invalid", bestEvaluation);
            return;
        }

        currentEvaluation = own;
        if (best != CurrentTarget && bestEvaluation.score >= own.score + MathF.Max(profile.targetSwitchThreshold, 0f))
            ChangeTarget(best, "New target exceeded switch threshold", bestEvaluation);
    }

    /// <summary>F9 in a match: tells the log whom the referee means, and how clearly.</summary>
    public void DebugLogCurrentTarget() => Log.Debug(CurrentTarget is null
        ? "[RefereeTargetSelector] CurrentTarget is null."
        : $"[RefereeTargetSelector] Current='{CurrentTarget.DisplayName}' Type={CurrentTarget.TargetType} "
            + $"Profile={currentEvaluation.profileName} {currentEvaluation}", this);

    protected override void OnCreate()
    {
        ResolveReferences();
        RefreshTargets();
    }

    protected override void OnFirstFrame() => EvaluateTargets();

    protected override void OnUpdate()
    {
        if (GameTime.Now < nextEvaluationTime) return;
        if (CurrentTarget is { IsActiveAndValid: true } && IsHeld?.Invoke() == true) return;
        nextEvaluationTime = GameTime.Now + MathF.Max(settings.refreshInterval, LeastInterval);
        EvaluateTargets();
    }

    protected override void OnAfterFrame()
    {
        if (UserInput.Pressed(Key.F9)) DebugLogCurrentTarget();
    }

    private void ResolveReferences()
    {
        refereeTransform ??= SceneManager.Find<DivereFPSController>()?.Transform ?? Transform;
        if (!cameraSwitcher.IsAlive()) cameraSwitcher = SceneManager.Find<CameraSwitcher>();
    }

    private Camera? ResolveActiveCamera()
    {
        if (cameraSwitcher.OrNone()?.CurrentCamera is { IsActiveAndEnabled: true } shown) return shown;
        return targetCamera is { IsActiveAndEnabled: true } ? targetCamera : Camera.Main ?? (Camera.All.Count > 0 ? Camera.All[0] : null);
    }

    private void ChangeTarget(RefereeTarget? next, string reason, in TargetEvaluation evaluation)
    {
        currentEvaluation = evaluation;
        if (next == CurrentTarget) return;
        var previous = CurrentTarget;
        CurrentTarget = next;
        CurrentTargetChanged?.Invoke(previous, next);
        if (!settings.debugLogging) return;
        Log.Debug(next is null
            ? $"[RefereeTargetSelector] Target cleared. Reason={reason}"
            : $"[RefereeTargetSelector] Target='{next.DisplayName}' Type={next.TargetType} "
                + $"Profile={evaluation.profileName} {evaluation} Reason={reason}", this);
    }
}
