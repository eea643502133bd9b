using System.Numerics;
using SkiaSharp;
using Whistlemark.Art.Bodies.Shapes;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Bodies;

/// <summary>How a face is shaved.</summary>
public enum Beard
{
    None,
    Stubble,
    Goatee,
    Full,
}

/// <summary>
/// Paints eyes, brows, mouth and beard, one face for each beard. Red stands for the colour of the hair, green for
/// white, blue for the dark of the eye and black for lips and shade; the shader mixes them into each one's skin.
/// </summary>
internal static class FaceArt
{
    /// <summary>Width and height of the painted part of a head, in metres.</summary>
    private const float Extent = 0.23f;

    /// <summary>The painted part reaches down under the chin: its middle lies this much below that of the head.</summary>
    private const float Lower = 0.015f;

    private const int Size = 512;
    private static readonly SKColor hair = new(255, 0, 0), white = new(0, 255, 0), dark = new(0, 0, 255), shade = new(0, 0, 0);

    /// <summary>Four faces on one sheet, two by two.</summary>
    public static Texture Sheet { get; } = Painting.Draw("Faces", Size, Size, static canvas =>
    {
        foreach (var beard in Enum.GetValues<Beard>())
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Create((int)beard % 2 * Size / 2, (int)beard / 2 * Size / 2, Size / 2, Size / 2));
            canvas.Translate(((int)beard % 2 + 0.5f) * Size / 2, ((int)beard / 2 + 0.5f) * Size / 2);
            // From here on in millimetres from the middle of the face, down is positive.
            canvas.Scale(Size / 2 / (Extent * 1000f));
            canvas.Translate(0f, Lower * -1000f);
            Paint(canvas, beard);
            canvas.Restore();
        }
    });

    /// <summary>A corner's place on its face: projected from the front, with the back of the head on a blank spot.</summary>
    public static Vector2 PlaceOf(Vector3 p) => p.Z > 0.015f
        ? new Vector2(Math.Clamp(0.5f - p.X / Extent, 0.01f, 0.99f), Math.Clamp((p.Y - Heads.Middle + Lower) / Extent + 0.5f, 0.01f, 0.99f))
        : new Vector2(p.X > 0f ? 0.01f : 0.99f, 0.99f);

    private static void Paint(SKCanvas canvas, Beard beard)
    {
        using var fill = new SKPaint { IsAntialias = true };
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        PaintBeard(canvas, beard, fill, line);

        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            canvas.Save();
            canvas.Scale(side, 1f);
            Oval(31f, -3f, 17f, 11f, shade.WithAlpha(46));
            Oval(31f, -3f, 13f, 8.6f, white);
            Oval(30f, -3.4f, 7.9f, 7.9f, dark.WithAlpha(190));
            Oval(30f, -3.4f, 4.5f, 4.5f, dark);
            Stroke(dark, 3.6f, 17.5f, -3f, 30f, -16f, 45.5f, -3.2f);
            Stroke(shade.WithAlpha(70), 1.8f, 21f, 4.6f, 31f, 7.6f, 41f, 3.6f);
            Stroke(hair, 6.4f, 17f, -23f, 33f, -31.5f, 49f, -22f);
            canvas.Restore();
            Oval(side * 30f + 2.8f, -6.8f, 2.3f, 2.3f, white);
        }

        Stroke(shade.WithAlpha(215), 3.8f, -20f, 51f, 0f, 58f, 20f, 51f);
        Stroke(shade.WithAlpha(52), 3f, -9f, 64.5f, 0f, 66f, 9f, 64.5f);

        void Oval(float x, float y, float halfWidth, float halfHeight, SKColor colour)
        {
            fill.Color = colour;
            canvas.DrawOval(x, y, halfWidth, halfHeight, fill);
        }

        void Stroke(SKColor colour, float width, float x0, float y0, float x1, float y1, float x2, float y2)
        {
            (line.Color, line.StrokeWidth) = (colour, width);
            using var builder = new SKPathBuilder();
            builder.MoveTo(x0, y0);
            builder.QuadTo(x1, y1, x2, y2);
            using var path = builder.Detach();
            canvas.DrawPath(path, line);
        }
    }

    private static void PaintBeard(SKCanvas canvas, Beard beard, SKPaint fill, SKPaint line)
    {
        if (beard == Beard.None) return;
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, beard == Beard.Stubble ? 5f : 2.2f);
        (fill.MaskFilter, line.MaskFilter) = (soft, soft);
        fill.Color = line.Color = hair.WithAlpha(beard == Beard.Stubble ? (byte)75 : (byte)235);

        // The jaw from ear to ear, without mouth and cheeks.
        using var builder = new SKPathBuilder { FillType = SKPathFillType.EvenOdd };
        if (beard == Beard.Goatee)
        {
            builder.AddRoundRect(new SKRoundRect(new SKRect(-28f, 34f, 28f, 106f), 20f));
            builder.AddRoundRect(new SKRoundRect(new SKRect(-20f, 43f, 20f, 76f), 10f));
        }
        else
        {
            builder.MoveTo(-110f, 2f);
            builder.CubicTo(-62f, 14f, -58f, 36f, -27f, 36f);
            builder.CubicTo(-12f, 33f, 12f, 33f, 27f, 36f);
            builder.CubicTo(58f, 36f, 62f, 14f, 110f, 2f);
            builder.LineTo(110f, 112f);
            builder.LineTo(-110f, 112f);
            builder.Close();
            builder.AddOval(new SKRect(-22f, 43f, 22f, 64f));
        }

        using var jaw = builder.Detach();
        canvas.DrawPath(jaw, fill);
        fill.MaskFilter = line.MaskFilter = null;
    }
}
