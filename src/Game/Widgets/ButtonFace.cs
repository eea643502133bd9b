using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>What a <see cref="Button"/> looks like: an icon, a text, and how it stands right now.</summary>
public sealed class ButtonFace : Graphic, ITextLabel
{
    private const float PressSeconds = 0.06f;
    private const float HoldBar = 7f;
    private Control? control;
    private bool isPaper;

    public string Text { get; set; } = "";

    /// <summary>A smaller line below the text.</summary>
    public string Detail { get; set; } = "";

    /// <summary>What stands at the far end, such as a price.</summary>
    public string Aside { get; set; } = "";

    public Icon? Icon { get; set; }

    /// <summary>A club's two colours in place of the icon.</summary>
    public (Colour First, Colour Second)? Club { get; set; }

    public float IconSize { get; set; } = 24f;

    public TextStyle Style { get; set; } = Lettering.Button;

    public TextAlign Align { get; set; }

    /// <summary>The key to show, where something else than the button itself listens to it; under a page that covers it nothing does.</summary>
    public (Key Key, PadButton Pad)? Key { get; set; }

    /// <summary>True for menu rows: nothing but the text, until it is focused.</summary>
    public bool IsBare { get; set; }

    protected override void OnCreate()
    {
        control = Get<Control>();
        isPaper = Surface.IsPaperUnder(this);
    }

    protected override void Paint(Painter painter)
    {
        bool usable = control is null || control.IsOpen, focused = usable && control is { IsFocused: true };
        bool pressed = control is not null && (control.IsPressed || painter.Now - control.PressedAt < PressSeconds);
        float width = painter.Width, height = painter.Height, down = pressed && usable ? 2f : 0f;
        var (box, ink) = Dress(usable, focused, pressed);
        if (!IsBare || focused || pressed) painter.Sprite(box, 0f, down, width, height, Colour);
        var held = usable && control is Button { HoldSeconds: > 0f } button ? button : null;
        if (held is not null) PaintHold(painter, held.HoldProgress, focused, down);

        bool small = height < 44f;
        float x = small ? 12f : 16f, room = width - 2f * x;
        float sign = Club is null ? IconSize : 32f, text = Icon is null && Club is null ? 0f : sign + 12f;
        if (Align == TextAlign.Centre && Icon is not null)
        {
            float whole = MathF.Min(room, text + Painter.Measure(Text, Style));
            x += (room - whole) / 2f;
            room = whole + 1f;
        }

        if (Club is { } club) ClubSwatch.Paint(painter, club.First, club.Second, x, (height - sign) / 2f + down, sign);
        else if (Icon is not null) painter.Sprite(Icon.At(IconSize), x, (height - IconSize) / 2f + down, ink);
        if (held is not null) room -= PaintHoldWord(painter, x + text, room - text, down, focused ? ink : isPaper ? Look.Pen2 : Look.Ash);
        var key = ShownKey(painter);
        if (Aside.Length > 0 || key.Key != Engine.Input.Key.None) room -= PaintAside(painter, key, x + text, room - text, down, ink, focused);
        var align = Icon is null ? Align : TextAlign.Start;
        if (Detail.Length == 0)
        {
            painter.Text(Text, Style, ink, x + text, down, room - text, height, align);
            return;
        }

        float line = Style.LineHeight > 0f ? Style.LineHeight : Style.Size * 1.36f, top = (height - line - 18f) / 2f + down;
        painter.Text(Text, Style, ink, x + text, top, room - text, line, align);
        painter.Text(Detail, focused ? Lettering.StrongNote : Lettering.Note,
            focused ? ink : isPaper ? Look.Pen2 : Look.Ash, x + text, top + line, room - text, 18f, align);
    }

    protected override void PaintFocus(Painter painter) => FocusFlag.Paint(painter, isPaper);

    private (Key Key, PadButton Pad) ShownKey(Painter painter)
    {
        bool isHeard = painter.IsProofreading || (Key is null ? control is Button { HasItsKey: true } : Focus.Area is not { Modal: true });
        return !isHeard ? default : Key ?? (control is Button button ? (button.Shortcut, button.PadShortcut) : default);
    }

    private float PaintAside(Painter painter, (Key Key, PadButton Pad) shown, float x, float room, float down, Colour ink, bool focused)
    {
        float taken = 0f;
        var (key, pad) = shown;
        if (key != Engine.Input.Key.None)
        {
            string name = KeyCap.NameOf(key);
            taken = KeyCap.WidthOf(name, pad) + 12f;
            KeyCap.Paint(painter, name, pad, x + room - taken + 12f, (painter.Height - KeyCap.Size) / 2f + down, focused || isPaper);
        }

        if (Aside.Length == 0) return taken;
        float width = Painter.Measure(Aside, Lettering.Strong);
        painter.Text(Aside, Lettering.Strong, ink, x + room - taken - width, down, width + 1f, painter.Height);
        return taken + width + 12f;
    }

    /// <summary>Who only taps the button reads here why nothing happens.</summary>
    private static float PaintHoldWord(Painter painter, float x, float room, float down, Colour ink)
    {
        string word = Texts.Get("UITexts", "button_hold");
        float width = Painter.Measure(word, Lettering.StrongNote) + 1f;
        painter.Text(word, Lettering.StrongNote, ink, x + room - width, down, width, painter.Height);
        return width + 12f;
    }

    private void PaintHold(Painter painter, float progress, bool focused, float down)
    {
        float y = painter.Height - HoldBar + down;
        painter.Sprite(Boxes.Round3, 0f, y, painter.Width, HoldBar, focused ? Look.FlagPressed : Look.InkLine);
        if (progress > 0f) painter.Sprite(Boxes.Round3, 0f, y, MathF.Max(6f, painter.Width * progress), HoldBar, focused ? Look.Chalk : Look.Flag);
    }

    private (Sprite Box, Colour Ink) Dress(bool usable, bool focused, bool pressed)
    {
        if (!usable) return isPaper ? (Boxes.PaperButtonDisabled, Look.PenDisabled) : (Boxes.ButtonDisabled, Look.InkDisabled);
        if (pressed) return (Boxes.ButtonPressed, Look.OnFlag);
        if (focused) return (Boxes.ButtonFocused, Look.OnFlag);
        return isPaper ? (Boxes.PaperButton, Look.Pen) : (control is { IsHovered: true } ? Boxes.ButtonHover : Boxes.Button, Look.Chalk);
    }
}
