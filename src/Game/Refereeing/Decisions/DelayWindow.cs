using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>
/// One button that holds up a restart which was just given, and lets it go on: for a word with a player, or to wait for
/// a substitute. It goes once the ball is about to be played.
/// </summary>
public sealed class DelayWindow : Component
{
    private bool saysResume;

    /// <summary>True from the award until nobody can stop the taker any more.</summary>
    public required Func<bool> CanDelay { get; init; }

    public required Func<bool> IsPaused { get; init; }

    public required Action<bool> SetPaused { get; init; }

    public required Button Button { get; init; }

    public required string DelayKey { get; init; }

    public required string ResumeKey { get; init; }

    public bool IsOpen => Button.Owner.ActiveSelf;

    public static Button AddButton(Transform screen, string name)
    {
        var button = screen.AddButton(name, "", MatchHud.Margin, MatchHud.RowAboveTheDesk(1), 300f, 48f, Icon.Watch, corner: Corner.BottomLeft);
        (button.Shortcut, button.PadShortcut, button.Focusable) = (Key.L, PadButton.LeftStick, false);
        button.Owner.Add(new FlatWords());
        button.Owner.SetActive(false);
        return button;
    }

    public void Open()
    {
        SetPaused(false);
        Say(resume: false);
        Button.Owner.SetActive(true);
    }

    public void Close() => Button.Owner.SetActive(false);

    public void Toggle()
    {
        if (IsOpen && CanDelay()) SetPaused(!IsPaused());
    }

    protected override void OnCreate() => Button.Click.Add(Toggle);

    protected override void OnUpdate()
    {
        if (!IsOpen) return;
        if (CanDelay())
        {
            if (IsPaused() != saysResume) Say(IsPaused());
            return;
        }

        SetPaused(false);
        Close();
    }

    protected override void OnDisable()
    {
        SetPaused(false);
        Close();
    }

    /// <summary>The button says what it would do next.</summary>
    private void Say(bool resume)
    {
        saysResume = resume;
        Button.Get<ButtonFace>()!.Text = Texts.Get("UITexts", resume ? ResumeKey : DelayKey);
    }
}
