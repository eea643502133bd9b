using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>One choice of many, of which only the chosen one shows: left and right step through them, round and round.</summary>
public sealed class Carousel : Control
{
    /// <summary>Room at the far end for the value and its two arrows.</summary>
    public float ValueWidth { get; set; } = 200f;

    /// <summary>Right is the next also where one reads from the right: on its way through the languages the player would turn back there.</summary>
    public bool RightIsNext { get; set; }

    /// <summary>-1 for the choice before, 1 for the next.</summary>
    public event Action<int>? Stepped;

    protected override bool OnMove(Direction direction)
    {
        if (direction is Direction.Up or Direction.Down) return false;
        Step(toTheRight: direction == Direction.Right);
        return true;
    }

    protected override void OnConfirm() => Stepped?.Invoke(1);

    protected override void OnPointer(PointerEvent pointer)
    {
        if (pointer.Phase != PointerPhase.Down) return;
        bool wasMirrored = ScreenSpace.RightToLeft;
        var fromValue = pointer.Position - ValueMiddle;
        if (MathF.Abs(fromValue.X) < ValueWidth / 2f * ScreenSpace.Scale) Step(toTheRight: fromValue.X >= 0f);
        else Stepped?.Invoke(1);
        // A language that is read the other way moves the whole screen. The pointer goes with it, and the next press leads on.
        if (ScreenSpace.RightToLeft != wasMirrored) UserInput.PlacePointer(ValueMiddle + fromValue);
    }

    /// <summary>Between the two arrows, on the screen.</summary>
    private Vector2 ValueMiddle
    {
        get
        {
            float aside = (Rect.ActualSize.X - ValueWidth) / 2f * ScreenSpace.Scale;
            return Rect.ScreenCentre + new Vector2(ScreenSpace.RightToLeft ? -aside : aside, 0f);
        }
    }

    private void Step(bool toTheRight) => Stepped?.Invoke(toTheRight == (RightIsNext || !ScreenSpace.RightToLeft) ? 1 : -1);
}

/// <summary>A <see cref="Carousel"/> as a row: what it is about, and the chosen value between two arrows.</summary>
public sealed class CarouselFace : Graphic, ITextLabel
{
    private const float Arrow = 20f;

    private Carousel carousel = null!;

    public string Text { get; set; } = "";

    public string Value { get; set; } = "";

    public Icon? Icon { get; set; }

    protected override void OnCreate() => carousel = Get<Carousel>()!;

    protected override void Paint(Painter painter)
    {
        bool focused = carousel.IsFocused, isBoxed = Text.Length == 0;
        var ink = focused ? Look.OnFlag : Look.Chalk;
        if (focused) painter.Sprite(carousel.IsPressed ? Boxes.ButtonPressed : Boxes.ButtonFocused, 0f, 0f, painter.Width, painter.Height, Colour.White);
        else if (isBoxed) painter.Sprite(Boxes.Choices, 0f, 0f, painter.Width, painter.Height, Colour.White);

        float end = painter.Width - 16f, room = carousel.ValueWidth - 2f * Arrow - 48f;
        if (!isBoxed)
        {
            if (Icon is not null) painter.Sprite(Icon.At(24f), 16f, (painter.Height - 24f) / 2f, ink);
            float start = Icon is null ? 16f : 52f;
            painter.Text(Text, MenuRows.Lettering, ink, start, 0f, painter.Width - carousel.ValueWidth - start, painter.Height);
            // In a menu row the arrows stay close to the word; in a box they keep to its edges.
            room = MathF.Min(room, Painter.Measure(Value, MenuRows.Lettering) + 2f);
        }

        var (before, after) = painter.IsMirrored ? (Icon.Right, Icon.Left) : (Icon.Left, Icon.Right);
        float y = (painter.Height - Arrow) / 2f;
        painter.Sprite(after.At(Arrow), end - Arrow, y, ink);
        painter.Text(Value, MenuRows.Lettering, ink, end - Arrow - 8f - room, 0f, room, painter.Height, TextAlign.Centre);
        painter.Sprite(before.At(Arrow), end - 2f * Arrow - 16f - room, y, ink);
    }

    protected override void PaintFocus(Painter painter) => FocusFlag.Paint(painter, paper: false);
}
