using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>An icon that stands for itself.</summary>
public sealed class IconImage : Graphic
{
    public required Icon Icon { get; set; }

    protected override void Paint(Painter painter) => painter.Sprite(Icon.At(painter.Width), 0f, 0f, Colour);
}

/// <summary>A line that rows sit on.</summary>
public sealed class RuledLine : Graphic
{
    protected override void Paint(Painter painter) => painter.Fill(0f, 0f, painter.Width, MathF.Max(painter.Height, 1f / painter.Scale), Colour);
}

/// <summary>How far something has come: orange on a dark track.</summary>
public sealed class ProgressBar : Graphic
{
    private static readonly Sprite track = Boxes.Outlined(4f, Look.Ink900, Look.InkLine, 1f);

    public ProgressBar() => Colour = Look.Flag;

    /// <summary>0..1.</summary>
    public float Share { get; set; }

    protected override void Paint(Painter painter)
    {
        painter.Sprite(track, 0f, 0f, painter.Width, painter.Height, Colour.White);
        float reached = painter.Width * Scalars.Clamp01(Share);
        if (reached > 1f) painter.Sprite(Boxes.Round4, 0f, 0f, MathF.Max(reached, painter.Height), painter.Height, Colour);
    }
}

/// <summary>A club by its two colours: three stripes, edged so that a white kit shows on paper.</summary>
public sealed class ClubSwatch : Graphic
{
    public Colour First { get; set; } = Look.Ash;

    public Colour Second { get; set; } = Look.Chalk;

    protected override void Paint(Painter painter) => Paint(painter, First, Second, 0f, 0f, painter.Width);

    public static void Paint(Painter painter, Colour first, Colour second, float x, float y, float size)
    {
        float stripe = size / 3f;
        painter.Sprite(edge, x - 1.5f, y - 1.5f, size + 3f, size + 3f, Colour.White);
        painter.Sprite(Boxes.Round4, x, y, size, size, first);
        painter.Fill(x + stripe, y, stripe, size, second);
        painter.Sprite(glint, x, y, size, size, Colour.White);
    }

    private static readonly Sprite edge = new(16f, 16f, brush => brush.Outline(0f, 0f, 16f, 16f, 5f, 1.5f, Look.Ink900.WithOpacity(0.4f))) { Border = 6f };
    private static readonly Sprite glint = new(16f, 16f, brush => brush.Outline(0f, 0f, 16f, 16f, 4f, 1f, Colour.White.WithOpacity(0.4f))) { Border = 5f };
}

/// <summary>A referee's card; an empty one is an outline.</summary>
public enum CardKind
{
    Yellow,
    Red,
    Used,
}

public sealed class CardShape : Graphic
{
    public CardKind Kind { get; set; }

    protected override void Paint(Painter painter) => Paint(painter, Kind, 0f, 0f, painter.Width, painter.Height);

    public static void Paint(Painter painter, CardKind kind, float x, float y, float width, float height) =>
        painter.Sprite(kind switch { CardKind.Yellow => yellow, CardKind.Red => red, _ => used }, x, y, width, height, Colour.White);

    private static readonly Sprite yellow = Boxes.Outlined(2.5f, Look.CardYellow, Colour.Lerp(Look.CardYellow, Colour.Black, 0.2f), 1f);
    private static readonly Sprite red = Boxes.Outlined(2.5f, Look.CardRed, Colour.Hex("#FFD9D6"), 1.5f);
    private static readonly Sprite used = Boxes.Outlined(2.5f, Colour.Clear, Look.Ash.WithOpacity(0.65f), 2f);
}

/// <summary>A short remark on a coloured ground, such as "Level 3".</summary>
public sealed class Tag : Graphic, ITextLabel
{
    public Tag() => Colour = Look.Pen;

    public string Text { get; set; } = "";

    public Icon? Icon { get; set; }

    public Colour Ink { get; set; } = Colour.White;

    /// <summary>The width that the text needs.</summary>
    public float WantedWidth => Painter.Measure(Text, Lettering.StrongNote) + 16f + (Icon is null ? 0f : 21f);

    protected override void Paint(Painter painter)
    {
        painter.Sprite(Boxes.Round4, 0f, 0f, painter.Width, painter.Height, Colour);
        float x = 8f;
        if (Icon is not null) painter.Sprite(Icon.At(15f), x, (painter.Height - 15f) / 2f, Ink);
        if (Icon is not null) x += 21f;
        painter.Text(Text, Lettering.StrongNote, Ink, x, 0f, painter.Width - x - 7f, painter.Height);
    }
}

/// <summary>One thing that a key does. Without a text it shares that of the next one.</summary>
public readonly record struct KeyHint(string Key, PadButton Pad, string Text);

/// <summary>What the keys do here, in the language of the device used last. A click on a hint does what its key does.</summary>
public sealed class KeyHints : Graphic, IPointerHandler
{
    private const float Gap = 22f;

    public KeyHints() => Colour = Look.Ash;

    public IReadOnlyList<KeyHint> Hints { get; set; } = [];

    /// <summary>True on a bright ground.</summary>
    public bool OnPaper { get; set; }

    public float WantedWidth
    {
        get
        {
            float width = -Gap;
            for (int i = 0; i < Hints.Count; i++)
                if (Shows(Hints[i])) width += WidthOf(Hints[i]) + GapAfter(Hints[i]);
            return MathF.Max(0f, width);
        }
    }

    protected override void Paint(Painter painter)
    {
        float x = 0f;
        for (int i = 0; i < Hints.Count; i++)
        {
            var hint = Hints[i];
            if (!Shows(hint)) continue;
            KeyCap.Paint(painter, hint.Key, hint.Pad, x, (painter.Height - KeyCap.Size) / 2f, OnPaper);
            x += KeyCap.WidthOf(hint.Key, hint.Pad) + 8f;
            float width = Painter.Measure(hint.Text, Lettering.Note);
            painter.Text(hint.Text, Lettering.Note, Colour, x, 0f, width + 1f, painter.Height);
            x += width + GapAfter(hint);
        }
    }

    void IPointerHandler.OnPointerDown(PointerEvent pointer)
    {
        float x = Rect.ToLocal(pointer.Position).X * (ScreenSpace.RightToLeft ? -1f : 1f) + Rect.ActualSize.X / 2f;
        foreach (var hint in Hints)
        {
            if (!Shows(hint)) continue;
            float width = WidthOf(hint);
            if (x >= 0f && x <= width && KeyCap.KeyOf(hint.Key) is var key and not Key.None)
            {
                UserInput.Feed(InputEvent.Of(key, true));
                UserInput.Feed(InputEvent.Of(key, false));
            }

            x -= width + GapAfter(hint);
        }
    }

    void IPointerHandler.OnPointerDrag(PointerEvent pointer) { }

    void IPointerHandler.OnPointerUp(PointerEvent pointer) { }

    private static float WidthOf(in KeyHint hint) => KeyCap.WidthOf(hint.Key, hint.Pad) + 8f + Painter.Measure(hint.Text, Lettering.Note);

    private static float GapAfter(in KeyHint hint) => hint.Text.Length > 0 ? Gap : 0f;

    // A hint without a key is for the gamepad alone, one without a button for the keyboard.
    private static bool Shows(in KeyHint hint) => UserInput.LastDevice == InputDevice.Gamepad ? hint.Pad != PadButton.None : hint.Key.Length > 0;
}
