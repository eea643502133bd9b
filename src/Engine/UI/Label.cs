using Whistlemark.Engine.Text;

namespace Whistlemark.Engine.UI;

/// <summary>A text in its rectangle, in any language. One that is too long shrinks a little and then ends in "…".</summary>
public sealed class Label : Graphic, ITextLabel
{
    public string Text { get; set; } = "";

    public TextStyle Style { get; set; } = new(Face.Body, 16f);

    public TextAlign Align { get; set; } = TextAlign.Start;

    public VerticalAlign VerticalAlign { get; set; } = VerticalAlign.Middle;

    /// <summary>True breaks the text into lines as wide as the rectangle.</summary>
    public bool Wraps { get; set; }

    protected internal override void Paint(Painter painter) =>
        painter.Text(Text, Style, Colour, 0f, 0f, painter.Width, painter.Height, Align, VerticalAlign, Wraps);
}
