using Whistlemark.Match;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Presentation;

/// <summary>Before a match begins the referee looks at the two kits; only then he gets to see the pitch.</summary>
public sealed class PreMatchCanvasSwitcher : Component
{
    public SceneObject? kitCheckCanvas;
    public SceneObject? normalUICanvas;

    /// <summary>The two people who show the kits, and what stands round them.</summary>
    public SceneObject? kitPreviewRoot;

    /// <summary>What works only while the kits are shown.</summary>
    public Component[] previewBehavioursToToggle = [];

    /// <summary>Teams change neither at half time nor before extra time.</summary>
    public static bool ShouldShowKitCheckAtSceneStart => !TeamSetup.isSecondHalf && !IsExtraTimePhase;

    private static bool IsExtraTimePhase => MatchDataTransfer.IsWorldCupKnockoutMatch
        && (MatchDataTransfer.PendingKnockoutPhase != Phase.None ? MatchDataTransfer.PendingKnockoutPhase : MatchDataTransfer.CurrentKnockoutPhase)
            is Phase.ExtraTimeFirstHalf or Phase.ExtraTimeSecondHalf;

    /// <summary>Whether the referee is still looking at the kits.</summary>
    public bool ShowsKits => kitPreviewRoot.IsAlive() && kitPreviewRoot.ActiveSelf;

    public void OnContinuePressed() => ApplyInitialState(showKitCheck: false);

    public void ApplyInitialState(bool showKitCheck)
    {
        SetKitCheckVisible(showKitCheck);
        SetNormalUIVisible(!showKitCheck);
    }

    public void SetKitCheckVisible(bool visible)
    {
        kitCheckCanvas.OrNone()?.SetActive(visible);
        kitPreviewRoot.OrNone()?.SetActive(visible);
        foreach (var behaviour in previewBehavioursToToggle)
            if (behaviour.IsAlive()) behaviour.Enabled = visible;
    }

    public void SetNormalUIVisible(bool visible) => normalUICanvas.OrNone()?.SetActive(visible);

    protected override void OnCreate() => ApplyInitialState(ShouldShowKitCheckAtSceneStart);
}
