/*
 * Paints three greyless pictures of hair once, when the class is first used, and hands them out by
 * hair style. PlaceOf and At share one layout: the crown is the middle of the picture, the
 * direction around it is the direction on the head, and the distance from it grows with the angle
 * from the crown. PaintStrands draws in that layout, so its strokes run away from the crown on the
 * head too; curls and stubble have no direction and are strewn evenly over the square.
 */
using System.Numerics;
using SkiaSharp;
using Whistlemark.Art.Bodies.Shapes;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Bodies;

/// <summary>
/// Paints the strands of the hair, seen from above its crown and rolled out flat, so that they run down to the hairline
/// without a seam. Red is the brightness of a strand; green says how early it gives way to skin where hair grows thin.
/// </summary>
internal static class HairArt
{
    private const int Size = 512;

    /// <summary>Degrees from the crown to the edge of the picture: enough for the nape.</summary>
    private const float Reach = 165f;

    /// <summary>
    /// Leans about 23 degrees from upright, mostly to the back, since the face looks along positive
    /// Z. PlaceOf measures from this axis, so moving it shifts the whole pattern on the head.
    /// </summary>
    private static readonly Vector3 crown = Vector3.Normalize(new Vector3(0.08f, 1f, -0.42f));

    /// <summary>
    /// The fixed seeds make the strokes repeat from run to run. The painters draw their numbers in
    /// sequence, so an added, removed or reordered call to chance changes the rest of that picture.
    /// </summary>
    private static readonly Texture
        combed = Painting.Draw("Combed hair", Size, Size, static canvas => PaintStrands(canvas, new Random(5), 1f)),
        curly = Painting.Draw("Curly hair", Size, Size, static canvas => PaintCurls(canvas, new Random(8))),
        shorn = Painting.Draw("Shorn hair", Size, Size, static canvas => PaintStubble(canvas, new Random(13)));

    /// <summary>
    /// Styles without a case of their own, None among them, get the combed picture.
    /// </summary>
    public static Texture Of(HairStyle style) => style switch
    {
        HairStyle.Curls or HairStyle.Afro => curly,
        HairStyle.Buzz or HairStyle.Mohican => shorn,
        _ => combed,
    };

    /// <summary>A corner's place on the picture.</summary>
    public static Vector2 PlaceOf(Vector3 p)
    {
        // Just the direction from this point inside the head counts, so hair that stands off
        // further along the same ray lands on the same spot.
        var direction = Vector3.Normalize(p - Heads.At(0f, 0.015f, -0.012f));
        // Rounding can push the product of two unit vectors slightly past 1, where Acos would give
        // NaN; hence the clamp.
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(direction, crown), -1f, 1f));
        var aside = direction - crown * Vector3.Dot(direction, crown);
        var way = new Vector2(aside.X, aside.Z);
        // An angle of 82.5 degrees is half of Reach and lands 0.25 from the middle. The cap of
        // 0.98 keeps the distance at 0.49 or less, so that no corner reaches the edge of the
        // picture.
        return new Vector2(0.5f) + way.NormalizedOrZero() * (0.5f * Math.Min(angle / (Reach * Rotations.ToRadians), 0.98f));
    }

    /// <summary>Locks first, then the single strands on them, all from the crown outwards with a slight turn.</summary>
    private static void PaintStrands(SKCanvas canvas, Random chance, float turn)
    {
        canvas.Clear(new SKColor(104, 120, 0));
        using var brush = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        for (int i = 0; i < 3400; i++)
        {
            bool isLock = i < 420;
            // The root spreads the starting points evenly over the disc; without it they would
            // crowd around the crown.
            float angle = chance.NextSingle() * MathF.Tau, from = MathF.Sqrt(chance.NextSingle()) * 235f,
                length = isLock ? 66f : 24f + chance.NextSingle() * 40f;
            brush.StrokeWidth = isLock ? 9f : 1.1f + chance.NextSingle() * 1.4f;
            byte tone = (byte)(isLock ? 66 + chance.Next(84) : 30 + chance.Next(190));
            brush.Color = new SKColor(tone, (byte)chance.Next(256), 0, (byte)(isLock ? 150 : 120));
            Strand(angle, from, length, turn * (0.22f + 0.16f * chance.NextSingle()));
        }

        void Strand(float angle, float from, float length, float bend)
        {
            using var builder = new SKPathBuilder();
            // The turn shrinks away from the crown: with a bend of 0.3 and a length of 60, the end
            // turns by 0.21 radians from distance 0 but by about 0.05 from 180. The added 60 also
            // keeps the division from failing at distance 0.
            var (start, middle, end) =
                (At(angle, from), At(angle + bend * length / (from + 60f) * 0.5f, from + length * 0.5f),
                At(angle + bend * length / (from + 60f) * 0.7f, from + length));
            builder.MoveTo(start);
            builder.QuadTo(middle, end);
            using var path = builder.Detach();
            canvas.DrawPath(path, brush);
        }
    }

    private static void PaintCurls(SKCanvas canvas, Random chance)
    {
        canvas.Clear(new SKColor(62, 128, 0));
        using var brush = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round };
        for (int i = 0; i < 4200; i++)
        {
            float x = chance.NextSingle() * Size, y = chance.NextSingle() * Size, radius = 3.5f + chance.NextSingle() * 5f;
            brush.StrokeWidth = 1.6f + chance.NextSingle() * 1.6f;
            brush.Color = new SKColor((byte)(40 + chance.Next(170)), (byte)chance.Next(256), 0, 190);
            // Sweeps of 120 to 269 degrees leave each curl open.
            canvas.DrawArc(SKRect.Create(x - radius, y - radius, radius * 2f, radius * 2f), chance.Next(360), 120f + chance.Next(150), false, brush);
        }
    }

    private static void PaintStubble(SKCanvas canvas, Random chance)
    {
        canvas.Clear(new SKColor(112, 170, 0));
        using var brush = new SKPaint { IsAntialias = true };
        for (int i = 0; i < 26000; i++)
        {
            brush.Color = new SKColor((byte)(70 + chance.Next(110)), (byte)chance.Next(256), 0, 150);
            canvas.DrawCircle(chance.NextSingle() * Size, chance.NextSingle() * Size, 0.9f + chance.NextSingle(), brush);
        }
    }

    private static SKPoint At(float angle, float distance)
    {
        var (sine, cosine) = MathF.SinCos(angle);
        return new SKPoint(Size * 0.5f + cosine * distance, Size * 0.5f + sine * distance);
    }
}
