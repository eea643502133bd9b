using SkiaSharp;
using Whistlemark.Engine.Text;

namespace Whistlemark.Art.Kits;

/// <summary>Prints names and numbers on cloth.</summary>
internal static class KitLettering
{
    /// <param name="x">Middle of the text as a share of the picture's edge.</param>
    /// <param name="height">Middle of the capitals, from below.</param>
    /// <param name="letters">Size of the letters.</param>
    /// <param name="widest">A longer text is pressed together to this width.</param>
    /// <param name="turn">Degrees clockwise as painted.</param>
    /// <param name="outline">Width of the outline as a share of the letters' size.</param>
    public static void Print(SKCanvas canvas, float size, string text, float x, float height, float letters, float widest, float turn, Colour ink, Colour edge,
        float outline, string? family = null)
    {
        if (text.Length == 0) return;
        using var font = FontFor(text, family, letters * size);
        using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round, StrokeWidth = letters * size * outline * 2f };
        float width = font.MeasureText(text);
        canvas.Save();
        canvas.Translate(x * size, (1f - height) * size);
        canvas.RotateDegrees(turn);
        if (width > widest * size) canvas.Scale(widest * size / width, 1f);
        float baseline = letters * size * 0.357f;
        if (outline > 0f)
        {
            (paint.Style, paint.Color) = (SKPaintStyle.Stroke, edge.ToSkia());
            canvas.DrawText(text, 0f, baseline, SKTextAlign.Center, font, paint);
        }

        (paint.Style, paint.Color) = (SKPaintStyle.Fill, ink.ToSkia());
        canvas.DrawText(text, 0f, baseline, SKTextAlign.Center, font, paint);
        canvas.Restore();
    }

    private static SKFont FontFor(string text, string? family, float size)
    {
        var font = new SKFont(family is null ? SystemFaces.Find(800) : SystemFaces.Find(700, family: family), size) { Subpixel = true };
        foreach (var letter in text.EnumerateRunes())
        {
            if (font.ContainsGlyph(letter.Value)) continue;
            // A script that the usual letters lack: the system knows a face for it.
            if (SKFontManager.Default.MatchCharacter(letter.Value) is { } other) font.Typeface = other;
            break;
        }

        return font;
    }
}
