using SkiaSharp;
using Whistlemark.Engine.Text;

namespace Whistlemark.Engine.Rendering;

/// <summary>What a <see cref="WorldLabel"/> can be written on instead of standing free.</summary>
public abstract record WorldPlate
{
    /// <summary>Pixels of a plate with one line.</summary>
    internal const float LineHeight = 72f;

    /// <summary>Height of such a plate as a share of the picture.</summary>
    public float Share { get; init; } = 0.05f;

    /// <summary>How far above the middle of the picture its top may lie, as a share of the picture's height.</summary>
    public float Ceiling { get; init; } = 0.48f;

    internal abstract Texture Paint(string text, Colour mark);

    protected static SKColor ToSkia(Colour colour)
    {
        var (r, g, b, a) = colour.ToBytes();
        return new SKColor(r, g, b, a);
    }
}

/// <summary>
/// A name tag for a <see cref="WorldLabel"/>: a plate of one size on the screen, with a small striped flag and a
/// few figures before the text. The label's colour, unless white, shows as a card beside it.
/// </summary>
public sealed record LabelPlate(Colour Fill, Colour Ink) : WorldPlate
{
    private const float Height = LineHeight, Corner = 14f, Margin = 24f, Gap = 16f;
    private const float FlagSize = 34f, CardWidth = 26f, CardHeight = 36f;

    /// <summary>The outer stripes and the middle one.</summary>
    public (Colour Outer, Colour Middle)? Flag { get; init; }

    /// <summary>Such as a shirt number; empty for none.</summary>
    public string Figures { get; init; } = "";

    internal override Texture Paint(string text, Colour mark)
    {
        var name = new TypesetText(text, new TextStyle(Face.Body, 34f), 1f, ToSkia(Ink), SKColors.Empty, 0f);
        var figures = new TypesetText(Figures, new TextStyle(Face.Number, 36f), 1f, ToSkia(Ink), SKColors.Empty, 0f);
        bool marked = mark != Colour.White;
        float width = 2f * Margin + name.Width + (Flag is null ? 0f : FlagSize + Gap)
            + (Figures.Length == 0 ? 0f : figures.Width + Gap) + (marked ? CardWidth + Gap : 0f);

        using var bitmap = new SKBitmap(new SKImageInfo((int)MathF.Ceiling(width), (int)Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            Box(0f, 0f, width, Height, Corner, Fill);
            float x = Margin;
            if (Flag is var (outer, middle))
            {
                Box(x, (Height - FlagSize) / 2f, FlagSize, FlagSize, 6f, outer);
                Box(x + FlagSize / 3f, (Height - FlagSize) / 2f, FlagSize / 3f, FlagSize, 0f, middle);
                x += FlagSize + Gap;
            }

            if (Figures.Length > 0)
            {
                figures.Paint(canvas, x, (Height - figures.Height) / 2f);
                x += figures.Width + Gap;
            }

            name.Paint(canvas, x, (Height - name.Height) / 2f);
            if (marked) Box(width - Margin - CardWidth, (Height - CardHeight) / 2f, CardWidth, CardHeight, 5f, mark);

            void Box(float left, float top, float boxWidth, float boxHeight, float radius, Colour colour)
            {
                using var paint = new SKPaint { Color = ToSkia(colour), IsAntialias = true };
                canvas.DrawRoundRect(left, top, boxWidth, boxHeight, radius, radius, paint);
            }
        }

        return new Texture(text, bitmap.Width, bitmap.Height, bitmap.GetPixelSpan().ToArray());
    }
}
