using System.Numerics;
using SkiaSharp;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Bench;

/// <summary>A body cut out of paper: enough to judge a pose by, and drawn without a window.</summary>
internal sealed class PaperFigure(SKCanvas canvas, float angle, float scale, SKPoint origin)
{
    private const float LookDown = 0.2f;

    private static readonly SKColor shirt = new(0xd8, 0x30, 0x38), shorts = new(0xf4, 0xf4, 0xf0), skin = new(0xd9, 0xa0, 0x78);
    private static readonly SKColor sock = new(0x2c, 0x50, 0xa8), boot = new(0x18, 0x18, 0x18), hair = new(0x3a, 0x26, 0x18);

    /// <summary>Limbs as tapered strokes: bone, two points in its space, two radii, colour.</summary>
    private static readonly (Bone Bone, Vector3 A, Vector3 B, float Ra, float Rb, SKColor Colour)[] limbs =
    [
        (Bone.Hips, new(-0.07f, -0.02f, 0), new(0.07f, -0.02f, 0), 0.1f, 0.1f, shorts),
        (Bone.Spine, new(0, -0.02f, 0), new(0, 0.16f, 0), 0.125f, 0.13f, shirt),
        (Bone.Chest, new(-0.08f, 0.02f, 0), new(0.08f, 0.02f, 0), 0.1f, 0.1f, shirt),
        (Bone.Chest, new(-0.11f, 0.16f, 0), new(0.11f, 0.16f, 0), 0.08f, 0.08f, shirt),
        (Bone.Neck, new(0, 0, 0), new(0, 0.1f, 0), 0.05f, 0.05f, skin),
        (Bone.Head, new(0, 0.12f, -0.025f), new(0, 0.13f, -0.02f), 0.115f, 0.115f, hair),
        (Bone.Head, new(0, 0.07f, 0.03f), new(0, 0.1f, 0.035f), 0.08f, 0.088f, skin),
        (Bone.Head, new(0, 0.07f, 0.115f), new(0, 0.085f, 0.11f), 0.016f, 0.014f, skin),
        .. Pair(Bone.LeftArm, Bone.RightArm, Vector3.Zero, new(0, -0.16f, 0), 0.064f, 0.062f, shirt),
        .. Pair(Bone.LeftArm, Bone.RightArm, new(0, -0.14f, 0), new(0, -0.275f, 0), 0.045f, 0.042f, skin),
        .. Pair(Bone.LeftForearm, Bone.RightForearm, Vector3.Zero, new(0, -0.25f, 0), 0.042f, 0.03f, skin),
        .. Pair(Bone.LeftHand, Bone.RightHand, new(0, -0.02f, 0), new(0, -0.11f, 0), 0.038f, 0.034f, skin),
        .. Pair(Bone.LeftThigh, Bone.RightThigh, Vector3.Zero, new(0, -0.3f, 0), 0.09f, 0.085f, shorts),
        .. Pair(Bone.LeftThigh, Bone.RightThigh, new(0, -0.28f, 0), new(0, -0.43f, 0), 0.066f, 0.056f, skin),
        .. Pair(Bone.LeftShin, Bone.RightShin, new(0, -0.06f, -0.01f), new(0, -0.4f, 0), 0.056f, 0.04f, sock),
        .. Pair(Bone.LeftFoot, Bone.RightFoot, new(0, -0.04f, -0.03f), new(0, -0.05f, 0.1f), 0.042f, 0.036f, boot),
        .. Pair(Bone.LeftToes, Bone.RightToes, new(0, 0, 0), new(0, 0, 0.045f), 0.036f, 0.028f, boot),
    ];

    private readonly Vector3 towardsEye = new(MathF.Sin(angle * MathF.PI / 180f), 0, MathF.Cos(angle * MathF.PI / 180f));

    public void Draw(Matrix4x4[] bones)
    {
        DrawGround();
        var strokes = new List<(float Depth, Vector3 A, Vector3 B, float Ra, float Rb, SKColor Colour)>();
        foreach (var (bone, a, b, ra, rb, colour) in limbs)
        {
            Vector3 start = Vector3.Transform(a, bones[(int)bone]), end = Vector3.Transform(b, bones[(int)bone]);
            using var shadow = new SKPaint { Color = new SKColor(0x30, 0x50, 0x28, 70), IsAntialias = true };
            Stroke(start with { Y = 0 }, end with { Y = 0 }, ra, rb, shadow);
            bool isLeft = bone.ToString().StartsWith("Left", StringComparison.Ordinal);
            // What comes later in the list lies on top of what is equally near: a face on its hair.
            strokes.Add((Vector3.Dot((start + end) / 2, towardsEye) + strokes.Count * 0.001f, start, end, ra, rb, isLeft ? Darker(colour) : colour));
        }

        strokes.Sort(static (x, y) => x.Depth.CompareTo(y.Depth));
        foreach (var stroke in strokes)
        {
            using var edge = new SKPaint { Color = new SKColor(0, 0, 0, 150), IsAntialias = true };
            using var fill = new SKPaint { Color = stroke.Colour, IsAntialias = true };
            Stroke(stroke.A, stroke.B, stroke.Ra + 0.009f, stroke.Rb + 0.009f, edge);
            Stroke(stroke.A, stroke.B, stroke.Ra, stroke.Rb, fill);
        }
    }

    private void DrawGround()
    {
        using var line = new SKPaint { Color = new SKColor(255, 255, 255, 110), StrokeWidth = 1.5f, IsAntialias = true };
        canvas.DrawLine(Project(new Vector3(-0.5f, 0, 0)), Project(new Vector3(0.5f, 0, 0)), line);
        canvas.DrawLine(Project(Vector3.Zero), Project(new Vector3(0, 0, 0.7f)), line);
    }

    private SKPoint Project(Vector3 point)
    {
        float across = Vector3.Dot(point, new Vector3(-towardsEye.Z, 0, towardsEye.X));
        float up = point.Y - Vector3.Dot(point, towardsEye) * LookDown;
        return new SKPoint(origin.X + across * scale, origin.Y - up * scale);
    }

    /// <summary>Two circles and their outer tangents.</summary>
    private void Stroke(Vector3 a, Vector3 b, float ra, float rb, SKPaint paint)
    {
        SKPoint p = Project(a), q = Project(b);
        (ra, rb) = (ra * scale, rb * scale);
        canvas.DrawCircle(p, ra, paint);
        canvas.DrawCircle(q, rb, paint);
        var way = q - p;
        float length = way.Length;
        if (length <= MathF.Abs(ra - rb) + 0.01f) return;
        float cosine = (ra - rb) / length, sine = MathF.Sqrt(1 - cosine * cosine);
        var along = new SKPoint(way.X / length, way.Y / length);
        SKPoint Side(float s) => new(along.X * cosine - s * along.Y * sine, along.Y * cosine + s * along.X * sine);
        using var path = new SKPathBuilder();
        path.MoveTo(p.X + Side(1).X * ra, p.Y + Side(1).Y * ra);
        path.LineTo(q.X + Side(1).X * rb, q.Y + Side(1).Y * rb);
        path.LineTo(q.X + Side(-1).X * rb, q.Y + Side(-1).Y * rb);
        path.LineTo(p.X + Side(-1).X * ra, p.Y + Side(-1).Y * ra);
        path.Close();
        using var shape = path.Detach();
        canvas.DrawPath(shape, paint);
    }

    private static SKColor Darker(SKColor colour) => new((byte)(colour.Red * 0.62f), (byte)(colour.Green * 0.62f), (byte)(colour.Blue * 0.62f));

    private static (Bone, Vector3, Vector3, float, float, SKColor)[] Pair(Bone left, Bone right, Vector3 a, Vector3 b, float ra, float rb, SKColor colour) =>
        [(left, a, b, ra, rb, colour), (right, a, b, ra, rb, colour)];
}
