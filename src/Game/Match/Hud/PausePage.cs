using Whistlemark.App.Loading;
using Whistlemark.App.Options;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>
/// The whole match stands still: when the player asks for it, and when he turns to another window. From here he can also
/// leave it.
/// </summary>
public sealed class PausePage : Component
{
    private const float Width = 460f;

    public required SceneObject Page { get; init; }

    /// <summary>Adds the page over a match's screen; the component lies on that screen, so there is a pause only while the match is shown.</summary>
    public static PausePage Add(Canvas match, SettingsPanel settings, HowToPlayManager help)
    {
        var canvas = Canvas.Create("PauseCanvas", order: 25);
        settings.Behind.Add(canvas.Owner.Add(new CanvasGroup()));
        canvas.Transform.AddStretched("Dim").Add(new Image { Colour = Look.Ink900.WithOpacity(0.62f), BlocksPointer = true });
        var page = canvas.Transform.AddPage("PausePage", 0f, 0f, Width, 432f, Corner.Centre);
        page.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
        page.AddText("Title", "", Lettering.Title, 28f, 34f, Width - 56f, 48f).InTheirLanguage("pause_title");
        var goOn = AddChoice("PauseGoOnButton", "pause_go_on", 94f, Icon.Whistle);
        AddChoice("PauseSettingsButton", "settings", 150f, Icon.Settings).Click.Wire(settings.Open);
        AddChoice("PauseHelpButton", "radial_help", 206f, Icon.Notebook).Click.Wire(help.OpenPanel);
        var leave = AddChoice("PauseLeaveButton", "pause_leave", 270f, Icon.Cross);
        leave.HoldSeconds = 0.5f;
        page.AddParagraph("LeaveText", "", Lettering.Body, 28f, 324f, Width - 56f, 84f, colour: Look.Pen2).InTheirLanguage("pause_leave_text");

        var pause = match.Owner.Add(new PausePage { Page = canvas.Owner });
        var key = match.Transform.AddRect("PauseButton", 0f, 0f, 0f, 0f)
            .Add(new Button { Shortcut = Key.Escape, PadShortcut = PadButton.Start, Focusable = false });
        key.Click.Wire(pause.Open);
        goOn.Click.Wire(pause.Close);
        leave.Click.Wire(Leave);
        Listen(canvas.Owner.Add(new FocusArea { Modal = true, StopsPlay = true, First = goOn }), pause.Close);
        canvas.Owner.SetActive(false);
        return pause;

        Button AddChoice(string name, string text, float y, Icon icon) => page.AddButton(name, "", 28f, y, Width - 56f, 48f, icon).InTheirLanguage(text);
    }

    public void Open()
    {
        if (MatchEndManager.isMatchEnded || Page.ActiveSelf) return;
        Page.SetActive(true);
    }

    public void Close()
    {
        // Whoever leaves the match has left it.
        if (AsyncLoader.Instance is not { IsLoading: true }) Page.SetActive(false);
    }

    /// <summary>Lets the match wait from a page that takes every key for itself.</summary>
    public void ServeIn(FocusArea page) => Listen(page, Open);

    protected override void OnPause(bool paused)
    {
        // Under a page that holds the match already there is nothing to hold.
        if (paused && !Standstill.IsOn) Open();
    }

    private static void Listen(FocusArea page, Action call)
    {
        page.Back.Wire(call);
        page.Transform.AddRect("PausePadButton", 0f, 0f, 0f, 0f).Add(new Button { PadShortcut = PadButton.Start, Focusable = false }).Click.Wire(call);
    }

    /// <summary>As if it had never been selected: the next selection begins it anew.</summary>
    private static void Leave() => AsyncLoader.Instance?.LoadScene(MatchDataTransfer.SceneAfterMatch);
}
