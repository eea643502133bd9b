using Ringwise;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>What the segments of both pages do, and how they get to do it.</summary>
public sealed partial class MiniRadialMenu
{
    private const float BindBudgetSeconds = 3f;

    public WiredEvent option1Event { get; } = new();
    public WiredEvent option2Event { get; } = new();
    public WiredEvent option3Event { get; } = new();
    public WiredEvent option4Event { get; } = new();
    public WiredEvent option5Event { get; } = new();
    public WiredEvent option6Event { get; } = new();
    public WiredEvent option7Event { get; } = new();
    public WiredEvent secondSettingsEvent { get; } = new();

    /// <summary>Opens the panel on which a video review can be asked for.</summary>
    public WiredEvent secondReviewEvent { get; } = new();

    public WiredEvent undoRedCardEvent { get; } = new();
    public WiredEvent undoYellowCardEvent { get; } = new();

    public bool autoBindFirstTwoRuntimeButtons { get; set; } = true;
    public bool autoBindThirdAndFourthRuntimeButtons { get; set; } = true;
    public bool autoBindFifthAndSixthRuntimeButtons { get; set; } = true;
    public bool autoBindSeventhRuntimeButton { get; set; } = true;

    /// <summary>The eighth segment leads to the second page.</summary>
    public bool autoBindMoreOptionsRuntimeButton { get; set; }

    public bool overrideOption3And4Tint { get; set; } = true;
    public Colour option3TintColor { get; set; } = Colour.White;
    public Colour option4TintColor { get; set; } = Colour.White;
    public bool overrideOption3And4HoverTint { get; set; } = true;
    public Colour option3HoverTintColor { get; set; } = Colour.FromBytes(255, 235, 4);
    public Colour option4HoverTintColor { get; set; } = new(1f, 0f, 0f);
    public bool forceUnlockBoundButtons { get; set; } = true;

    public void OnOption1Selected() => RaiseConfirmed(option1Event);

    public void OnOption2Selected() => RaiseConfirmed(option2Event);

    public void OnOption3Selected() => RaiseConfirmed(option3Event);

    public void OnOption4Selected() => RaiseConfirmed(option4Event);

    public void OnOption5Selected() => RaiseConfirmed(option5Event);

    public void OnOption6Selected() => RaiseConfirmed(option6Event);

    public void OnOption7Selected() => RaiseConfirmed(option7Event);

    public void OnSecondSettingsSelected() => secondSettingsEvent.Raise();

    public void OnSecondVARSelected() => secondReviewEvent.Raise();

    public void OnUndoRedCardSelected() => undoRedCardEvent.Raise();

    public void OnUndoYellowCardSelected() => undoYellowCardEvent.Raise();

    public bool ShouldAutoBindAnyRuntimeButtons() => autoBindFirstTwoRuntimeButtons || autoBindThirdAndFourthRuntimeButtons
        || autoBindFifthAndSixthRuntimeButtons || autoBindSeventhRuntimeButton || autoBindMoreOptionsRuntimeButton || secondRadialMenu.IsAlive();

    /// <summary>Gives each segment its action, once. False while a segment that must be there is missing.</summary>
    public bool TryBindRuntimeButtons()
    {
        if (!radialMenu.IsAlive()) return false;
        bool ready = true, any = false;
        Bind(radialMenu, 0, OnOption1Selected, autoBindFirstTwoRuntimeButtons, required: true);
        Bind(radialMenu, 1, OnOption2Selected, autoBindFirstTwoRuntimeButtons, required: true);
        Bind(radialMenu, 2, OnOption3Selected, autoBindThirdAndFourthRuntimeButtons, tint: 3);
        Bind(radialMenu, 3, OnOption4Selected, autoBindThirdAndFourthRuntimeButtons, tint: 4);
        Bind(radialMenu, 4, OnOption5Selected, autoBindFifthAndSixthRuntimeButtons);
        Bind(radialMenu, 5, OnOption6Selected, autoBindFifthAndSixthRuntimeButtons);
        Bind(radialMenu, 6, OnOption7Selected, autoBindSeventhRuntimeButton);
        Bind(radialMenu, 7, OpenMoreOptionsSelector, autoBindMoreOptionsRuntimeButton, required: true);
        bool second = secondRadialMenu.IsAlive();
        Bind(secondRadialMenu, 0, OpenMainSelector, second, required: true);
        Bind(secondRadialMenu, 1, OnSecondSettingsSelected, second);
        Bind(secondRadialMenu, 2, OnSecondVARSelected, second);
        Bind(secondRadialMenu, 3, OnUndoRedCardSelected, second, tint: 4);
        Bind(secondRadialMenu, 4, OnUndoYellowCardSelected, second, tint: 3);
        return ready && (any || !ShouldAutoBindAnyRuntimeButtons());

        void Bind(CircleSelector? page, int index, Action handler, bool wanted, bool required = false, int tint = 0)
        {
            if (!wanted) return;
            if (!TryGetButtonAt(page, index, out var button))
            {
                ready &= !required;
                return;
            }

            if (tint == 3) ApplyButtonTintOverride(button, option3TintColor, option3HoverTintColor);
            if (tint == 4) ApplyButtonTintOverride(button, option4TintColor, option4HoverTintColor);
            button.action.AddOnce(handler);
            if (forceUnlockBoundButtons) button.unlocked = true;
            any = true;
        }
    }

    private static bool TryGetButtonAt(CircleSelector? selector, int index, out Ringwise.Button button)
    {
        button = null!;
        if (!selector.IsAlive() || index < 0) return false;
        var built = selector.Transform.Find("Buttons")?.Children;
        var found = (index < built?.Count ? built[index].Owner.Get<Ringwise.Button>() : null)
            ?? (index < selector.Buttons.Count ? selector.Buttons[index].Get<Ringwise.Button>() : null);
        if (found is null) return false;
        button = found;
        return true;
    }

    private void ApplyButtonTintOverride(Ringwise.Button button, Colour idle, Colour hover)
    {
        if (overrideOption3And4Tint)
        {
            button.useCustomColor = true;
            button.customColor = idle;
            button.SetColor(idle);
        }

        button.useHoverColor = overrideOption3And4HoverTint;
        if (overrideOption3And4HoverTint) button.hoverColor = hover;
    }

    private void RaiseConfirmed(WiredEvent option)
    {
        if (CanConfirmSelection()) option.Raise();
    }

    private IEnumerator<Wait> BindRuntimeButtonsWhenReady()
    {
        for (float budget = BindBudgetSeconds; budget > 0f; budget -= GameTime.RealDelta)
        {
            if (TryBindRuntimeButtons())
            {
                bindRoutine = null;
                yield break;
            }

            yield return Wait.Frame;
        }

        Log.Warn("MiniRadialMenu: Could not auto-bind configured pie buttons. Check CircleSelector Buttons list.", this);
        bindRoutine = null;
    }
}
