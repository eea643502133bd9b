using SkiaSharp;

namespace Whistlemark.Art.Kits;

/// <summary>Soft creases at armpits and waist, painted into the kit: cloth without the price of folds.</summary>
internal static class ClothFolds
{
    /// <summary>From and to as metres beside the middle and heights on the picture, then width and darkness.</summary>
    private static readonly (float X0, float Y0, float X1, float Y1, float Width, float Depth)[] folds =
    [
        (0.19f, 0.66f, 0.08f, 0.60f, 0.014f, 0.20f), (0.18f, 0.60f, 0.10f, 0.50f, 0.010f, 0.16f),
        (0.18f, 0.38f, 0.05f, 0.345f, 0.014f, 0.20f), (0.17f, 0.32f, 0.02f, 0.30f, 0.012f, 0.18f),
        (0.16f, 0.44f, 0.09f, 0.41f, 0.010f, 0.15f), (0.20f, 0.70f, 0.20f, 0.24f, 0.024f, 0.07f),
    ];

    public static void Paint(SKCanvas canvas, float size, float middle, float scale)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, size * 0.007f);
        using var brush = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round, MaskFilter = blur };
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            foreach (var fold in folds)
            {
                brush.StrokeWidth = fold.Width * size;
                brush.Color = new SKColor(0, 0, 20, (byte)(fold.Depth * 255f));
                using var builder = new SKPathBuilder();
                builder.MoveTo(X(fold.X0), Y(fold.Y0));
                builder.QuadTo(X((fold.X0 + fold.X1) / 2f), Y((fold.Y0 + fold.Y1) / 2f - 0.018f), X(fold.X1), Y(fold.Y1));
                using var path = builder.Detach();
                canvas.DrawPath(path, brush);
            }

            float X(float metres) => (middle + side * metres * scale) * size;
            float Y(float height) => (1f - height) * size;
        }
    }
}
