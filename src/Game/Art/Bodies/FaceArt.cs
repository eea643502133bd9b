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

    /// <summary>Half the width and height of the eye, how far its outer corner hangs down, and how much of the iris is dark.</summary>
    private readonly record struct Eyes(float Width, float Height, float Slant, byte Iris);

    /// <summary>Thickness of the brows, and how high they stand at the nose, in the middle and at the temple.</summary>
    private readonly record struct Brows(float Thickness, float Inner, float Middle, float Outer);

    /// <summary>Half its width, how far its middle hangs below the corners, and how much higher one corner is.</summary>
    private readonly record struct Mouth(float Width, float Smile, float Askew);

    private static readonly (Eyes Eyes, Brows Brows, Mouth Mouth)[] features =
    [
        (new(17.5f, 12.4f, 0.5f, 205), new(6.4f, -24f, -33f, -23f), new(21f, 8f, 0f)),
        (new(17.0f, 10.6f, 1.5f, 225), new(8.2f, -19.5f, -28f, -24f), new(18f, 2.2f, 0f)),
        (new(18.5f, 10.2f, -2.0f, 190), new(5.4f, -21f, -31f, -28f), new(19f, 5f, 3.2f)),
        (new(17.0f, 13.8f, 0.8f, 150), new(5.8f, -27f, -36f, -27f), new(16f, 6f, -1.2f)),
    ];

    private static readonly Texture[] open = [.. Enum.GetValues<FaceKind>().Select(static face => Draw(face, closed: false))];
    private static readonly Texture[] closed = [.. Enum.GetValues<FaceKind>().Select(static face => Draw(face, closed: true))];

    /// <summary>Somebody's face with each kind of beard, two by two.</summary>
    public static Texture Of(FaceKind face, bool eyesClosed = false) => (eyesClosed ? closed : open)[(int)face];

    private static Texture Draw(FaceKind face, bool closed) => Painting.Draw(closed ? $"{face} face, blinking" : $"{face} face", Size, Size, canvas =>
    {
        foreach (var beard in Enum.GetValues<Beard>())
        {
            canvas.Save();
            canvas.ClipRect(SKRect.Create((int)beard % 2 * Size / 2, (int)beard / 2 * Size / 2, Size / 2, Size / 2));
            canvas.Translate(((int)beard % 2 + 0.5f) * Size / 2, ((int)beard / 2 + 0.5f) * Size / 2);
            // From here on in millimetres from the middle of the face, down is positive.
            canvas.Scale(Size / 2 / (Extent * 1000f));
            canvas.Translate(0f, Lower * -1000f);
            Paint(canvas, face, beard, closed);
            canvas.Restore();
        }
    });

    /// <summary>A corner's place on its face: projected from the front.</summary>
    public static Vector2 PlaceOf(Vector3 p) => new(
        Math.Clamp(0.5f - p.X / Extent, 0.01f, 0.99f), Math.Clamp((p.Y - Heads.Middle + Lower) / Extent + 0.5f, 0.01f, 0.99f));

    /// <summary>How much of it shows there: nothing on neck, ears and the back of the head.</summary>
    public static float ShareAt(Vector3 p) => Solid.Ramp(0f, 0.03f, p.Z) * MathF.Max(Solid.Ramp(1.58f, 1.60f, p.Y), Solid.Ramp(0.04f, 0.05f, p.Z));

    private static void Paint(SKCanvas canvas, FaceKind face, Beard beard, bool closed)
    {
        var (eyes, brows, mouth) = features[(int)face];
        using var fill = new SKPaint { IsAntialias = true };
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        PaintBeard(canvas, beard, fill, line);

        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            canvas.Save();
            canvas.Scale(side, 1f);
            float inner = 31f - eyes.Width, outer = 31f + eyes.Width;
            Oval(31f, -4f, eyes.Width + 4f, eyes.Height + 3f, shade.WithAlpha(50));
            if (closed)
            {
                Stroke(dark, 3.4f, inner, -1f, 31f, 5f, outer, -1f + eyes.Slant);
            }
            else
            {
                canvas.Save();
                using (var lids = new SKPathBuilder())
                {
                    lids.MoveTo(inner - 1f, -2f);
                    lids.QuadTo(30f, -3f - eyes.Height * 2f, outer, -3f + eyes.Slant);
                    lids.QuadTo(32f, -3f + eyes.Height * 1.7f, inner - 1f, -2f);
                    using var opening = lids.Detach();
                    canvas.ClipPath(opening, SKClipOperation.Intersect, antialias: true);
                }

                Oval(31f, -3f, eyes.Width + 2f, eyes.Height + 2f, white);
                Oval(30f, -4f, 10.2f, 10.2f, dark.WithAlpha(eyes.Iris));
                Oval(30f, -4f, 5.4f, 5.4f, dark);
                // The upper lid throws a shadow on the eye.
                Stroke(shade.WithAlpha(90), 4f, inner, -1f, 30f, -1f - eyes.Height * 2f, outer, -1f + eyes.Slant);
                canvas.Restore();
                Stroke(dark, 3.4f, inner - 1f, -2f, 30f, -3f - eyes.Height * 2f, outer + 1.5f, -3f + eyes.Slant);
                Stroke(shade.WithAlpha(80), 1.6f, inner + 4f, 4f, 32f, -2f + eyes.Height * 1.8f, outer - 2f, 2.5f + eyes.Slant);
            }

            Stroke(shade.WithAlpha(60), 1.6f, inner + 3f, -11f - eyes.Height * 0.4f, 31f, -9f - eyes.Height * 1.6f, outer, -9f - eyes.Height * 0.3f);
            Stroke(hair, brows.Thickness, 16f, brows.Inner, 32f, brows.Middle, 45f, brows.Outer + 1f);
            Stroke(hair, brows.Thickness * 0.55f, 40f, (brows.Middle + brows.Outer) * 0.5f + 1f, 46f, brows.Outer, 51f, brows.Outer + 4f);
            canvas.Restore();
            if (!closed) Oval(side * 30f + 3f, -7.4f, 2.5f, 2.5f, white);
        }

        float left = 51f + mouth.Askew, right = 51f - mouth.Askew;
        Stroke(shade.WithAlpha(60), 6.5f, -mouth.Width * 0.55f, 56f + mouth.Smile * 0.4f, 0f, 59f + mouth.Smile * 0.6f, mouth.Width * 0.55f,
            56f + mouth.Smile * 0.4f);
        Stroke(shade.WithAlpha(225), 3.6f, -mouth.Width, left, 0f, 51f + mouth.Smile, mouth.Width, right);
        Stroke(shade.WithAlpha(110), 2.2f, -mouth.Width - 2.5f, left - 2.5f, -mouth.Width - 2f, left, -mouth.Width, left + 1f);
        Stroke(shade.WithAlpha(110), 2.2f, mouth.Width + 2.5f, right - 2.5f, mouth.Width + 2f, right, mouth.Width, right + 1f);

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
