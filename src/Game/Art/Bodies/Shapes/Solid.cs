using System.Numerics;

namespace Whistlemark.Art.Bodies.Shapes;

/// <summary>
/// The clay that bodies are modelled in: each shape tells how far a point lies outside of it, in metres, negative
/// inside. Shapes melt into each other where they meet.
/// </summary>
internal static class Solid
{
    /// <summary>A bar with round ends that may be thicker at one of them.</summary>
    public static float Bar(Vector3 p, Vector3 from, Vector3 to, float radiusFrom, float radiusTo)
    {
        var along = to - from;
        float share = Scalars.Clamp01(Vector3.Dot(p - from, along) / along.LengthSquared());
        return (p - from - along * share).Length() - (radiusFrom + (radiusTo - radiusFrom) * share);
    }

    public static float Ellipsoid(Vector3 p, Vector3 centre, Vector3 radii)
    {
        p -= centre;
        float scaled = (p / radii).Length(), slope = (p / (radii * radii)).Length();
        return slope < 1e-5f ? -MathF.Min(radii.X, MathF.Min(radii.Y, radii.Z)) : scaled * (scaled - 1f) / slope;
    }

    /// <summary>Both shapes, with a fillet of some width where they meet.</summary>
    public static float Join(float a, float b, float fillet)
    {
        float near = MathF.Max(fillet - MathF.Abs(a - b), 0f) / fillet;
        return MathF.Min(a, b) - near * near * fillet * 0.25f;
    }

    /// <summary>What the shape has in common with another, with a rounded edge.</summary>
    public static float Keep(float a, float within, float edge) => -Join(-a, -within, edge);

    /// <summary>0 up to a, 1 from b on, soft between; b may be the smaller one.</summary>
    public static float Ramp(float a, float b, float x)
    {
        x = Scalars.Clamp01((x - a) / (b - a));
        return x * x * (3f - 2f * x);
    }

    /// <summary>The same point on the right side of the body, for shapes that exist twice.</summary>
    public static Vector3 Mirrored(Vector3 p) => new(MathF.Abs(p.X), p.Y, p.Z);

    /// <summary>Direction in which the distance grows fastest: the outward normal of the surface.</summary>
    public static Vector3 Outward(Func<Vector3, float> shape, Vector3 p, float step)
    {
        Vector3 x = new(step, 0f, 0f), y = new(0f, step, 0f), z = new(0f, 0f, step);
        var slope = new Vector3(shape(p + x) - shape(p - x), shape(p + y) - shape(p - y), shape(p + z) - shape(p - z));
        return slope.LengthSquared() < 1e-14f ? Vector3.UnitY : Vector3.Normalize(slope);
    }
}
