using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>What a shoot-out shows: the marks of both teams on top, and below the referee's next whistle or verdict.</summary>
public sealed class ShootoutScreen : Component
{
    private const float Width = 640f, Height = 132f, TitleHeight = 56f, Margin = 20f, Gap = 10f, Third = (Width - 2f * Margin - 2f * Gap) / 3f;

    public required ShootoutBoard Board { get; init; }

    public required SceneObject Panel { get; init; }

    public required Label Title { get; init; }

    public required Button Whistle { get; init; }

    public required Button Goal { get; init; }

    public required Button NoGoal { get; init; }

    public required Button Retake { get; init; }

    public required FocusArea Focus { get; init; }

    /// <summary>What the match shows otherwise.</summary>
    public required SceneObject[] uiToHideDuringShootout { get; init; }

    public static ShootoutScreen Add(MatchHud hud)
    {
        var screen = hud.Canvas.Transform;
        var board = screen.AddRect("ShootoutBoard", 344f, 20f, 592f, 118f).Add(new ShootoutBoard());
        var panel = screen.AddInkPanel("ShootoutPanel", 0f, MatchHud.DeskFoot, Width, Height, Corner.Bottom);
        panel.Add(new Entrance());
        var title = panel.AddText("Title", "", Lettering.Strong, Margin, 14f, Width - 2f * Margin, 28f);
        var whistle = panel.AddButton("ShootoutWhistleButton", "", Margin, 50f, Width - 2f * Margin, 62f, Icon.Whistle, new TextStyle(Face.Heading, 24f))
            .InTheirLanguage("shootout_whistle", capitals: true);
        (whistle.Shortcut, whistle.PadShortcut) = (Key.Space, PadButton.South);
        // The answers stand as their keys lie.
        var answers = panel.AddStretched("Answers");
        answers.KeepsDirection = true;
        var shown = panel.Add(new ShootoutScreen
        {
            Board = board, Panel = panel.Owner, Title = title, Whistle = whistle, Focus = panel.Add(new FocusArea { InPlay = true }),
            Goal = AddAnswer(answers, "ShootoutGoalButton", "answer_goal", Key.Q, PadButton.LeftShoulder),
            NoGoal = AddAnswer(answers, "ShootoutNoGoalButton", "answer_no_goal", Key.E, PadButton.RightShoulder),
            Retake = AddAnswer(answers, "ShootoutRetakeButton", "shootout_retake", Key.R, PadButton.North),
            uiToHideDuringShootout = [hud.Score.Owner, hud.Pocket.Owner],
        });
        board.Owner.SetActive(false);
        panel.Owner.SetActive(false);
        return shown;
    }

    public void Open(ShootoutScore score)
    {
        Board.Score = score;
        Board.Owner.SetActive(true);
        foreach (var shown in uiToHideDuringShootout) shown.SetActive(false);
    }

    public void Close()
    {
        Board.Owner.SetActive(false);
        ShowNothing();
        foreach (var hidden in uiToHideDuringShootout) hidden.SetActive(true);
    }

    /// <summary>Says whose turn it is while he walks up.</summary>
    public void Announce(bool isHome, AIPlayerController? kicker)
    {
        NameKicker(isHome, kicker);
        Show();
    }

    public void AskForWhistle(bool isHome, AIPlayerController? kicker)
    {
        NameKicker(isHome, kicker);
        Show(Whistle);
    }

    /// <summary>A ball that wasn't in can't be made a goal.</summary>
    public void AskForVerdict(bool wentIn)
    {
        Title.Text = Texts.Get("UITexts", wentIn ? "shootout_went_in" : "shootout_stayed_out");
        if (wentIn) Show(Goal, NoGoal, Retake);
        else Show(NoGoal, Retake);
    }

    public void ShowNothing() => Panel.SetActive(false);

    private void NameKicker(bool isHome, AIPlayerController? kicker)
    {
        Board.IsHomeKick = isHome;
        int kick = Board.Score.KicksOf(isHome).Count + 1;
        Title.Text = kicker?.soccerNameLabel is WorldLabel label
            ? Texts.Get("UITexts", "shootout_kick", kick, label.Text.Trim(), (label.Plate as LabelPlate)?.Figures ?? "")
            : Texts.Get("UITexts", "restart_penalty", Clubs.Shown(isHome ? MatchDataTransfer.HomeTeam : MatchDataTransfer.AwayTeam));
    }

    /// <summary>Shares the panel's width among some of the buttons and hides the others.</summary>
    private void Show(params ReadOnlySpan<Button> buttons)
    {
        Panel.SetActive(false);
        foreach (var button in (ReadOnlySpan<Button>)[Whistle, Goal, NoGoal, Retake]) button.Owner.SetActive(false);
        ((RectTransform)Panel.Transform).Resize(Width, buttons.Length > 0 ? Height : TitleHeight);
        Focus.Enabled = buttons.Length > 0;
        float width = (Width - 2f * Margin - (buttons.Length - 1) * Gap) / MathF.Max(1f, buttons.Length), x = Margin;
        foreach (var button in buttons)
        {
            ((RectTransform)button.Transform).Place(x, 50f, width, 62f);
            button.Owner.SetActive(true);
            x += width + Gap;
        }

        if (buttons.Length > 0) Focus.First = buttons[0];
        Panel.SetActive(true);
    }

    private static Button AddAnswer(Transform panel, string name, string text, Key key, PadButton pad)
    {
        var button = panel.AddButton(name, "", Margin, 50f, Third, 62f, style: new TextStyle(Face.Heading, 18f)).InTheirLanguage(text, capitals: true);
        (button.Shortcut, button.PadShortcut) = (key, pad);
        return button;
    }
}
