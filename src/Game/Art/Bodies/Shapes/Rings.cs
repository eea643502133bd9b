using System.Numerics;

namespace Whistlemark.Art.Bodies.Shapes;

/// <summary>A trunk given by its cross-sections, from the lowest to the highest: rounded rectangles with smooth curves between.</summary>
internal sealed class Rings(float squareness, params (float Height, float HalfWidth, float HalfDepth, float Z)[] rings)
{
    public float Distance(Vector3 p)
    {
        int i = 0;
        while (i < rings.Length - 2 && p.Y > rings[i + 1].Height) i++;
        float share = Scalars.Clamp01((p.Y - rings[i].Height) / (rings[i + 1].Height - rings[i].Height));
        var (before, from, to, after) = (rings[Math.Max(i - 1, 0)], rings[i], rings[i + 1], rings[Math.Min(i + 2, rings.Length - 1)]);
        float width = Curve(before.HalfWidth, from.HalfWidth, to.HalfWidth, after.HalfWidth, share);
        float depth = Curve(before.HalfDepth, from.HalfDepth, to.HalfDepth, after.HalfDepth, share);
        float x = MathF.Abs(p.X) / width, z = MathF.Abs(p.Z - Curve(before.Z, from.Z, to.Z, after.Z, share)) / depth;
        float round = MathF.Pow(MathF.Pow(x, squareness) + MathF.Pow(z, squareness), 1f / squareness);
        return (round - 1f) * MathF.Min(width, depth);
    }

    private static float Curve(float before, float from, float to, float after, float t) =>
        from + 0.5f * t * (to - before + t * (2f * before - 5f * from + 4f * to - after + t * (3f * (from - to) + after - before)));
}
