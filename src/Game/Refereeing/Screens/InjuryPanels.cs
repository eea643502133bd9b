using Whistlemark.Engine.Input;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>The two small panels beside a hurt player: help him, and let him come back.</summary>
public sealed class InjuryPanels
{
    private const float Width = 324f;

    public InjuryPanels(MatchHud hud, CameraSwitcher cameras)
    {
        var screen = hud.Canvas.Transform;
        Call = AssistantBubble.Add(hud.Bubbles, "InjuryCall");
        (Call.cameras, Call.Icon) = (cameras, Icon.Medics);
        Call.Owner.SetActive(false);
        var help = screen.AddInkPanel("InjuredPlayerActionPanel", MatchHud.Margin, MatchHud.AboveTheDesk, Width, 172f, Corner.BottomRight);
        help.Add(new Entrance());
        help.AddText("Title", "", Lettering.Strong, 16f, 8f, Width - 32f, 32f).InTheirLanguage("injury_title");
        GetUp = Add(help, "InjuryGetUpButton", "injury_get_up", 44f, Icon.Speed, Key.G, PadButton.LeftStick);
        Medics = Add(help, "InjuryMedicsButton", "injury_call_medics", 104f, Icon.Medics, Key.M, PadButton.RightShoulder);

        var back = screen.AddInkPanel("InjuredPlayerReentryPanel", MatchHud.Margin, MatchHud.RowAboveTheDesk(2), Width, 76f, Corner.BottomLeft);
        back.Add(new Entrance());
        LetBack = Add(back, "InjuryReentryButton", "injury_let_back", 12f, Icon.Tick, Key.B, PadButton.RightShoulder);
        (Help, Return) = (help.Owner, back.Owner);
        Help.Add(new FlatWords());
        Return.Add(new FlatWords());
        Help.SetActive(false);
        Return.SetActive(false);
    }

    /// <summary>Points at whoever can't get up.</summary>
    public AssistantBubble Call { get; }

    public SceneObject Help { get; }

    public SceneObject Return { get; }

    public Button GetUp { get; }

    public Button Medics { get; }

    public Button LetBack { get; }

    private static Button Add(RectTransform panel, string name, string text, float y, Icon icon, Key key, PadButton pad)
    {
        var button = panel.AddButton(name, "", 12f, y, Width - 24f, 52f, icon).InTheirLanguage(text);
        (button.Shortcut, button.PadShortcut, button.Focusable) = (key, pad, false);
        return button;
    }
}
