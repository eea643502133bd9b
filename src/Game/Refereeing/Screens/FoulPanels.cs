using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>Puts the panels for fouls and walls into the match's screen.</summary>
public static class FoulPanels
{
    private const float Width = 800f, Height = 158f;

    /// <summary>Whose free kick, while the referee looks at the spot.</summary>
    public static (SceneObject Panel, Button Home, Button Away, Button None) AddQuestion(Transform screen)
    {
        var panel = AddPanel(screen, "FoulDecisionPanel", "foul_question", "foul_where");
        var answers = panel.AddStretched("Answers");
        answers.KeepsDirection = true;
        var home = AddAnswer(answers, "FoulHomeButton", 20f, Key.Q, PadButton.LeftShoulder, isHome: true);
        var away = AddAnswer(answers, "FoulAwayButton", 310f, Key.E, PadButton.RightShoulder, isHome: false);
        var none = answers.AddButton("FoulExitButton", "", 600f, 70f, 180f, 68f).InTheirLanguage("foul_none");
        (none.Shortcut, none.PadShortcut) = (Key.X, PadButton.East);
        panel.Add(new FocusArea { InPlay = true, LeavesMouse = true, First = home });
        panel.Owner.SetActive(false);
        return (panel.Owner, home, away, none);
    }

    /// <summary>Spray the line that the referee aims, or do without a wall.</summary>
    public static (SceneObject Panel, Button Spray, Button Leave) AddWall(Transform screen)
    {
        var panel = AddPanel(screen, "WallVerifyPanel", "restart_wall", "wall_where");
        var spray = panel.AddButton("WallTickButton", "", 20f, 70f, 560f, 68f, Icon.Spray, new TextStyle(Face.Heading, 22f)).InTheirLanguage("wall_spray");
        (spray.Shortcut, spray.PadShortcut) = (Key.Space, PadButton.South);
        var leave = panel.AddButton("WallCloseButton", "", 592f, 70f, 188f, 68f).InTheirLanguage("wall_leave");
        (leave.Shortcut, leave.PadShortcut) = (Key.X, PadButton.East);
        panel.Add(new FocusArea { InPlay = true, LeavesMouse = true, First = spray });
        panel.Owner.SetActive(false);
        return (panel.Owner, spray, leave);
    }

    private static RectTransform AddPanel(Transform screen, string name, string title, string note)
    {
        var panel = screen.AddInkPanel(name, 0f, MatchHud.DeskFoot, Width, Height, Corner.Bottom);
        panel.Add(new Entrance());
        panel.AddText("Title", "", Lettering.Heading, 20f, 8f, Width - 40f, 34f).InTheirLanguage(title, capitals: true);
        panel.AddText("Note", "", Lettering.Body, 20f, 40f, Width - 40f, 24f, colour: Look.Ash).InTheirLanguage(note);
        LocalizedHints.AddTo(panel, ("←↑↓→", PadButton.None, "hint_aim")).Rect.Place(20f, 14f, 145f, 24f, Corner.TopRight);
        return panel;
    }

    private static Button AddAnswer(RectTransform panel, string name, float x, Key key, PadButton pad, bool isHome)
    {
        var button = panel.AddButton(name, "", x, 70f, 280f, 68f, style: new TextStyle(Face.Heading, 20f));
        button.Owner.Add(new ClubAnswer { IsHome = isHome });
        (button.Shortcut, button.PadShortcut) = (key, pad);
        return button;
    }
}
