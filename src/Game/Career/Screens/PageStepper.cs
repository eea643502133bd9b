/*
 * Paints a page's heading between two arrows, while a Carousel on the same rectangle takes the
 * input. AddTo puts both there and wires the carousel's steps to the caller, who sets the text and
 * the two flags afterwards. The flags only choose how strong an arrow is painted; they aren't
 * passed to the carousel.
 */
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The heading of a page that can be turned: an arrow at each side leads to the page before and the next.</summary>
public sealed class PageStepper : Graphic, ITextLabel
{
    private const float Arrow = 24f, Inset = 10f;

    private Carousel carousel = null!;

    public PageStepper() => Colour = Look.Pen;

    public string Text { get; set; } = "";

    public bool HasPrevious { get; set; } = true;

    public bool HasNext { get; set; } = true;

    public static PageStepper AddTo(RectTransform page, string name, float y, Action<int> step)
    {
        var rect = page.AddRect(name, 20f, y, page.Size.X - 40f, 40f);
        // Half of the row for each arrow.
        rect.Add(new Carousel { ValueWidth = rect.Size.X }).Stepped += step;
        // Added after the carousel, which has to be on the rectangle when OnCreate looks for it.
        return rect.Add(new PageStepper());
    }

    protected override void OnCreate() => carousel = Get<Carousel>()!;

    protected override void Paint(Painter painter)
    {
        bool focused = carousel.IsFocused;
        var ink = focused ? Look.OnFlag : Colour;
        if (focused) painter.Sprite(Boxes.ButtonFocused, 0f, 0f, painter.Width, painter.Height, Colour.White);
        painter.Text(Text, Lettering.Heading, ink, 44f, 0f, painter.Width - 88f, painter.Height, TextAlign.Centre);
        // Mirrored, only the two pictures change over: the first is still painted at Inset and
        // still goes with HasPrevious.
        var (before, after) = painter.IsMirrored ? (Icon.Right, Icon.Left) : (Icon.Left, Icon.Right);
        float y = (painter.Height - Arrow) / 2f;
        painter.Sprite(before.At(Arrow), Inset, y, HasPrevious ? ink : ink.WithOpacity(0.25f));
        painter.Sprite(after.At(Arrow), painter.Width - Inset - Arrow, y, HasNext ? ink : ink.WithOpacity(0.25f));
    }

    protected override void PaintFocus(Painter painter) => FocusFlag.Paint(painter, paper: true);
}
