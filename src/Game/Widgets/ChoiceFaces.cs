/*
 * Paints a row of options, a slider and a toggle from the state that their controls hold. Each
 * face looks its control up in OnCreate and paints nothing if there is none; Paint then reads the
 * control anew. SegmentsFace also writes back: it stores the measured widths in the control and
 * resizes its rectangle to their sum. PaintFocus leaves the focus mark to FocusFlag, which is told
 * whether the ground is paper.
 */
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>A row of <see cref="Segments"/>, as wide as its options need.</summary>
public sealed class SegmentsFace : Graphic
{
    private const float LeastWidth = 88f;
    private static readonly TextStyle style = new(Face.Bold, 17f);
    private Segments? segments;
    /// <summary>
    /// The list that the stored widths were measured for. It is compared by reference, so changed
    /// options need a new list; an edit in place keeps the old widths.
    /// </summary>
    private IReadOnlyList<string>? measured;

    protected override void OnCreate() => segments = Get<Segments>();

    protected override void Paint(Painter painter)
    {
        if (segments is null) return;
        var widths = Measure(segments);
        float whole = 0f;
        foreach (float width in widths) whole += width;
        segments.Rect.Resize(whole, painter.Height);
        bool usable = segments.IsOpen;
        painter.Sprite(Boxes.Choices, 0f, 0f, whole, painter.Height, Colour);
        float x = 0f;
        for (int i = 0; i < widths.Length; i++)
        {
            bool chosen = i == segments.Chosen, bright = chosen && segments.IsFocused && usable;
            if (chosen) painter.Sprite(Boxes.Round6, x, 0f, widths[i], painter.Height, bright ? Look.Flag : usable ? Look.Paper : Look.Ink600);
            // Disabled is tested first, so a closed row stays grey even while it has the focus.
            var ink = !usable ? Look.InkDisabled : bright ? Look.OnFlag : chosen ? Look.Pen : Look.Chalk;
            painter.Text(segments.Options[i], style, ink, x + 8f, 0f, widths[i] - 16f, painter.Height, TextAlign.Centre);
            x += widths[i];
        }
    }

    protected override void PaintFocus(Painter painter) => FocusFlag.Paint(painter, paper: false);

    private float[] Measure(Segments row)
    {
        if (row.Widths is { } known && ReferenceEquals(measured, row.Options)) return known;
        measured = row.Options;
        var widths = new float[row.Options.Count];
        // A text of 60.2 units gives 61 + 36 = 97; one of 40 gives 76 and is raised to 88. Paint
        // takes 16 off for its text box, which leaves at least 20 to spare.
        for (int i = 0; i < widths.Length; i++) widths[i] = MathF.Max(LeastWidth, MathF.Ceiling(Painter.Measure(row.Options[i], style)) + 36f);
        return row.Widths = widths;
    }
}

/// <summary>A <see cref="Slider"/> with its value at the end.</summary>
public sealed class SliderFace : Graphic
{
    private const float Track = 6f;
    private const float Knob = 24f;
    /// <summary>
    /// A white disc 24 across on a dark one of 30, so the rim is 3 wide. White takes on the tint
    /// that Paint passes, while the rim stays dark.
    /// </summary>
    private static readonly Sprite knob = new(Knob + 6f, Knob + 6f, brush =>
    {
        brush.Circle(15f, 15f, 15f, Look.Ink800);
        brush.Circle(15f, 15f, 12f, Colour.White);
    });

    private Slider? slider;
    /// <summary>
    /// NaN differs from any value, so the first Paint formats the number even at 0; after that
    /// Format runs only when the value has changed.
    /// </summary>
    private float shown = float.NaN;
    private string number = "";

    /// <summary>Writes the value; without, as a whole number.</summary>
    public Func<float, string> Format { get; set; } = value => value.ToString("0");

    protected override void OnCreate() => slider = Get<Slider>();

    protected override void Paint(Painter painter)
    {
        if (slider is null) return;
        if (slider.Value != shown) number = Format(shown = slider.Value);
        bool usable = slider.IsOpen, bright = usable && slider.IsFocused;
        float width = painter.Width, y = (painter.Height - Track) / 2f, reached = width * slider.Share;
        painter.Sprite(Boxes.Round3, 0f, y, width, Track, Look.InkLine);
        if (reached > 2f) painter.Sprite(Boxes.Round3, 0f, y, reached, Track, usable ? Look.Chalk : Look.InkDisabled);
        painter.Sprite(knob, reached - 15f, (painter.Height - 30f) / 2f, bright ? Look.Flag : usable ? Look.Chalk : Look.InkDisabled);
        // Stands outside the face's own width: 24 + 72 = 96 units to the right must be kept free.
        painter.Text(number, Lettering.Number(22f), usable ? Look.Chalk : Look.InkDisabled, width + 24f, 0f, 72f, painter.Height);
    }

    protected override void PaintFocus(Painter painter) => FocusFlag.Paint(painter, paper: false);
}

/// <summary>A <see cref="Toggle"/>: a box with a tick, and what it is about.</summary>
public sealed class ToggleFace : Graphic, ITextLabel
{
    private Toggle? toggle;
    /// <summary>
    /// Read once in OnCreate, so the toggle must already lie under its surface by then.
    /// </summary>
    private bool isPaper;

    public string Text { get; set; } = "";

    protected override void OnCreate()
    {
        toggle = Get<Toggle>();
        isPaper = Surface.IsPaperUnder(this);
    }

    protected override void Paint(Painter painter)
    {
        if (toggle is null) return;
        var ink = !toggle.IsOpen ? Look.InkDisabled : isPaper ? Look.Pen : Look.Chalk;
        float y = (painter.Height - 28f) / 2f;
        painter.Sprite(toggle.IsOn ? Boxes.Round6 : isPaper ? Boxes.PaperButton : Boxes.Choices, 0f, y, 28f, 28f,
            toggle.IsOn ? toggle.IsFocused ? Look.Flag : ink : Colour.White);
        // The box is 28 and the tick 20, so 4 on each side centres it.
        if (toggle.IsOn) painter.Sprite(Icon.Tick.At(20f), 4f, y + 4f, toggle.IsFocused ? Look.OnFlag : isPaper ? Look.Paper : Look.Ink800);
        painter.Text(Text, Lettering.Button, ink, 40f, 0f, painter.Width - 40f, painter.Height);
    }

    protected override void PaintFocus(Painter painter) => FocusFlag.Paint(painter, isPaper);
}
