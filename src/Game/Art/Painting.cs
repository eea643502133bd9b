using SkiaSharp;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art;

/// <summary>Textures that are drawn by code, when they are first needed.</summary>
internal static class Painting
{
    public static Texture Draw(string name, int width, int height, Action<SKCanvas> draw, bool repeats = false) =>
        new(name, width, height, () => Paint(width, height, draw)) { Repeats = repeats };

    public static byte[] Paint(int width, int height, Action<SKCanvas> draw)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        draw(canvas);
        canvas.Flush();
        return bitmap.GetPixelSpan().ToArray();
    }

    /// <summary>A texture from a formula for each pixel, given its column and row.</summary>
    public static Texture Compute(string name, int width, int height, Func<int, int, Colour> pixel, bool repeats = true) =>
        new(name, width, height, () =>
        {
            byte[] rgba = new byte[width * height * 4];
            for (int y = 0, at = 0; y < height; y++)
                for (int x = 0; x < width; x++, at += 4)
                    (rgba[at], rgba[at + 1], rgba[at + 2], rgba[at + 3]) = pixel(x, y).ToBytes();
            return rgba;
        }) { Repeats = repeats };

    public static SKColor ToSkia(this Colour colour)
    {
        var (r, g, b, a) = colour.ToBytes();
        return new SKColor(r, g, b, a);
    }

    /// <summary>A line of text that fits into a width, centred on a point of its baseline.</summary>
    public static void DrawFitted(this SKCanvas canvas, string text, float x, float baseline, float width, SKFont font, SKPaint paint)
    {
        float natural = font.MeasureText(text);
        canvas.Save();
        canvas.Translate(x, baseline);
        if (natural > width) canvas.Scale(width / natural, 1f);
        canvas.DrawText(text, 0f, 0f, SKTextAlign.Center, font, paint);
        canvas.Restore();
    }
}
