using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>The referee's watch: a time, what it is the time of, and a ring that fills clockwise.</summary>
public sealed class WatchFace : Graphic, ITextLabel
{
    private const float Size = 92f;
    private static readonly TextStyle note = new(Face.Bold, 12f);
    private static readonly Sprite dial = Dial(Look.Ink600, withFace: true);
    private static readonly Sprite ring = Dial(Colour.White, withFace: false);

    /// <summary>The time as it is written.</summary>
    public string Text { get; set; } = "00:00";

    public string Caption { get; set; } = "";

    /// <summary>How much of the ring is filled, 0..1.</summary>
    public float Share { get; set; }

    protected override void Paint(Painter painter)
    {
        float size = painter.Width, scale = size / Size;
        painter.Sprite(dial, 0f, 0f, size, size, Colour.White);
        if (Share > 0f) painter.Wedge(ring, 0f, 0f, size, size, Share, Look.Flag);
        // From the hundredth minute on there is a digit more between the sides of the ring.
        painter.Text(Text, Lettering.Number((Text.Length > 5 ? 21f : 25f) * scale), Colour, 0f, 24f * scale, size, 36f * scale, TextAlign.Centre);
        painter.Text(Caption, note with { Size = 12f * scale }, Look.Ash, 14f * scale, 52f * scale, size - 28f * scale, 18f * scale, TextAlign.Centre);
    }

    private static Sprite Dial(Colour colour, bool withFace) => new(Size, Size, brush =>
    {
        const float middle = Size / 2f;
        if (withFace)
        {
            brush.Circle(middle, middle, middle - 1f, Look.Ink900);
            brush.Ring(middle, middle, middle - 1f, 1.5f, Look.InkLine);
        }

        brush.Ring(middle, middle, middle - 6f, 5f, colour);
        // Nine marks cut the ring, one for every five minutes of a half.
        for (int i = 0; i < 9 && withFace; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * 40f * Rotations.ToRadians);
            brush.Line(middle + sine * 37f, middle - cosine * 37f, middle + sine * 42f, middle - cosine * 42f, 1.5f, Look.Ink900);
        }
    });
}
