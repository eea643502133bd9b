using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>A restart that waits for the whistle: what it is, the whistle, and the way back to open play.</summary>
public sealed class RestartPanel : Graphic
{
    private const float Width = 700f, Margin = 16f, AsideWidth = 136f, Height = 64f;

    /// <summary>What is about to happen, such as "restart_corner", and for which club.</summary>
    public (string Text, string? Club) Restart { get; set; } = ("", null);

    public required Button Whistle { get; init; }

    public required Button CallOff { get; init; }

    /// <summary>Only a free kick can have a wall.</summary>
    public Button? Wall { get; init; }

    /// <summary>A penalty has none, and the whistle takes its place.</summary>
    public void AllowWall(bool allowed)
    {
        Wall?.Owner.SetActive(allowed);
        ((RectTransform)Whistle.Transform).Resize(WhistleWidth(allowed), Height);
    }

    /// <summary>Locks the whistle and says why. It keeps the focus: who presses too early mustn't call the penalty off.</summary>
    public void WaitForKeeper(bool waits)
    {
        Whistle.Interactable = CallOff.Focusable = !waits;
        Whistle.Get<ButtonFace>()!.Detail = waits ? Texts.Get("UITexts", "restart_no_keeper") : "";
    }

    public static RestartPanel Add(Transform screen, string name, bool withWall)
    {
        var rect = screen.AddInkPanel(name, 0f, MatchHud.DeskFoot, Width, 126f, Corner.Bottom);
        rect.Add(new Entrance());
        var whistle = rect.AddButton(name + "Whistle", "", Margin, 46f, WhistleWidth(withWall), Height, Icon.Whistle, new TextStyle(Face.Heading, 21f))
            .InTheirLanguage("restart_whistle");
        (whistle.Shortcut, whistle.PadShortcut) = (Key.Space, PadButton.South);
        var callOff = AddAside(rect, name + "CallOff", "restart_cancel", Width - Margin - AsideWidth, Key.X, PadButton.East);
        var wall = withWall ? AddAside(rect, name + "Wall", "restart_wall", Width - Margin - 2f * AsideWidth - 12f, Key.V, PadButton.West) : null;
        rect.Add(new FocusArea { InPlay = true, LeavesMouse = true, First = whistle });
        var panel = rect.Add(new RestartPanel { Whistle = whistle, CallOff = callOff, Wall = wall });
        rect.Owner.SetActive(false);
        return panel;
    }

    protected override void OnEnable()
    {
        Texts.LocaleChanged += ExplainCallOff;
        ExplainCallOff(Texts.Selected);
    }

    protected override void OnDisable() => Texts.LocaleChanged -= ExplainCallOff;

    protected override void Paint(Painter painter) => painter.Text(
        Texts.Get("UITexts", Restart.Text, Clubs.Shown(Restart.Club)), Lettering.Strong, Look.Chalk, Margin + 4f, 10f, Width - 2f * Margin, 30f);

    /// <summary>What happens without the kick.</summary>
    private void ExplainCallOff(Locale locale) => CallOff.Get<ButtonFace>()!.Detail = Texts.Get("UITexts", "restart_call_off");

    private static float WhistleWidth(bool besideWall) => Width - 2f * Margin - (besideWall ? 2f : 1f) * (AsideWidth + 12f);

    private static Button AddAside(RectTransform panel, string name, string text, float x, Key key, PadButton pad)
    {
        var button = panel.AddButton(name, "", x, 46f, AsideWidth, Height).InTheirLanguage(text);
        (button.Shortcut, button.PadShortcut) = (key, pad);
        return button;
    }
}
