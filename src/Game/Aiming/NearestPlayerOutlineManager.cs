/*
 * Keeps lit the outline of the selector's current target, or none while highlighting is off.
 * Target changes from the selector and setting changes from NearestPlayerHighlight both end in
 * ApplyTarget, which puts out the outline held in currentOutline before it lights another. The
 * choice is read from Settings in OnCreate, so that OnEnable can apply it, then written on each
 * change and saved on pause and on destruction.
 */
using Whistlemark.App.Options;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Aiming;

/// <summary>Draws the outline around whomever the referee means, if the player wants to see it.</summary>
public sealed class NearestPlayerOutlineManager : Component
{
    private Outline? currentOutline;
    /// <summary>
    /// Far enough back that the first press passes: at 0 s, 0 - (-999) is 999, well over 0.25.
    /// </summary>
    private double lastToggleTime = -999;
    private bool highlightEnabled;
    private bool createdSelectorAtRuntime;

    /// <summary>The scene's selector; without one, this makes its own with <see cref="targeting"/>.</summary>
    public RefereeTargetSelector? targetSelector;

    public TargetingSettings targeting = new();
    public bool defaultHighlightEnabled = true;
    public string savedSettingsKey = "nearest_player_highlight_enabled";

    /// <summary>Real seconds before the choice can be changed again.</summary>
    public float toggleCooldownSeconds = 0.25f;

    public Colour color = new(1f, 0.92156863f, 0.015686275f);
    public float width = 3f;

    public bool IsHighlightEnabled() => highlightEnabled;

    /// <summary>The highlight button.</summary>
    public void ToggleHighlight()
    {
        // Holds back only this button; a direct call to SetHighlightEnabled goes through at once
        // and doesn't start the wait.
        if (GameTime.RealNow - lastToggleTime < toggleCooldownSeconds) return;
        lastToggleTime = GameTime.RealNow;
        SetHighlightEnabled(!highlightEnabled);
    }

    public void SetHighlightEnabled(bool enabled)
    {
        highlightEnabled = enabled;
        Settings.Set(savedSettingsKey, enabled ? 1 : 0);
        ApplyTarget(targetSelector.OrNone()?.CurrentTarget);
    }

    public void RefreshOutlines()
    {
        ResolveTargetSelector().RefreshTargets();
        // Walks the refreshed list, so it must come after RefreshTargets. It also forgets
        // currentOutline, and ApplyTarget then lights the right one anew.
        DisableAllTargetOutlines();
        ApplyTarget(targetSelector!.CurrentTarget);
    }

    public RefereeTargetSelector GetTargetSelector()
    {
        var selector = ResolveTargetSelector();
        // A selector from the scene keeps its own settings; one made here takes these again at
        // each call, which also rebuilds its target list.
        if (createdSelectorAtRuntime) selector.Configure(targeting);
        return selector;
    }

    protected override void OnCreate()
    {
        GetTargetSelector();
        highlightEnabled = Settings.GetNumber(savedSettingsKey, defaultHighlightEnabled ? 1 : 0) != 0;
        DisableAllTargetOutlines();
    }

    protected override void OnEnable()
    {
        ResolveTargetSelector().CurrentTargetChanged += OnCurrentTargetChanged;
        NearestPlayerHighlight.Changed += SetHighlightEnabled;
        // After a talk it is still the same one.
        ApplyTarget(targetSelector!.CurrentTarget);
    }

    protected override void OnDisable()
    {
        NearestPlayerHighlight.Changed -= SetHighlightEnabled;
        if (targetSelector is not null) targetSelector.CurrentTargetChanged -= OnCurrentTargetChanged;
        ApplyTarget(null);
    }

    protected override void OnDestroy() => Settings.Save();

    protected override void OnPause(bool paused)
    {
        if (paused) Settings.Save();
    }

    private RefereeTargetSelector ResolveTargetSelector()
    {
        if (targetSelector.IsAlive()) return targetSelector;
        targetSelector = SceneManager.Find<RefereeTargetSelector>();
        if (targetSelector is not null) return targetSelector;
        createdSelectorAtRuntime = true;
        return targetSelector = Owner.Add(new RefereeTargetSelector { settings = targeting });
    }

    private void OnCurrentTargetChanged(RefereeTarget? previous, RefereeTarget? next) => ApplyTarget(next);

    private void DisableAllTargetOutlines()
    {
        foreach (var target in targetSelector!.Targets)
            if (target.Outline.IsAlive()) target.Outline.Enabled = false;
        currentOutline = null;
    }

    private void ApplyTarget(RefereeTarget? target)
    {
        // Highlighting off, no target, an inactive one or one without a live outline all give
        // null, and then the old outline only goes out.
        var wanted = highlightEnabled && target is { IsActiveAndValid: true } ? target.Outline.OrNone() : null;
        // An outline that stays wanted isn't switched off in between: that would strip its
        // materials and bring them back only a frame later.
        if (wanted != currentOutline && currentOutline.IsAlive()) currentOutline.Enabled = false;
        currentOutline = wanted;
        if (wanted is null) return;
        (wanted.OutlineMode, wanted.OutlineColor, wanted.OutlineWidth) = (Outline.Mode.OutlineVisible, color, width);
        wanted.Enabled = true;
    }
}
