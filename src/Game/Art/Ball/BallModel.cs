using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Ball;

/// <summary>A football of radius 1, sewn from twelve dark pentagons and twenty white hexagons.</summary>
public static class BallModel
{
    private const float Golden = 1.618034f;

    private static readonly Colour white = Colour.Hex("#F7F7F5");
    private static readonly Colour dark = Colour.Hex("#1B2A4A");
    private static readonly Colour seam = Colour.Hex("#9DA3AD");

    public static Mesh Mesh { get; } = new("Ball", Sew(perSide: 4, [0f, 0.35f, 0.65f, 0.93f, 1f]));

    /// <summary>For the distance.</summary>
    public static Mesh Coarse { get; } = new("Ball, coarse", Sew(perSide: 1, [0f, 0.92f, 1f]));

    public static Material Leather { get; } = new("Ball leather");

    /// <summary>For snow.</summary>
    public static Material SnowLeather { get; } = new("Ball leather for snow") { Colour = Stadium.GroundMarks.OnSnow };

    private static MeshData Sew(int perSide, ReadOnlySpan<float> rings)
    {
        Vector3[] tips = [.. Tips()];
        float edge = Vector3.Distance(tips[0], tips[1]);
        var ball = new MeshData();

        // A pentagon is what is cut off around each tip of an icosahedron; a hexagon what is left of each side.
        foreach (var tip in tips)
            AddPatch(ball, tip, [.. tips.Where(other => AreNeighbours(tip, other)).Select(other => Vector3.Lerp(tip, other, 1f / 3f))], dark, perSide, rings);
        for (int a = 0; a < tips.Length; a++)
            for (int b = a + 1; b < tips.Length; b++)
                for (int c = b + 1; c < tips.Length; c++)
                    if (AreNeighbours(tips[a], tips[b]) && AreNeighbours(tips[b], tips[c]) && AreNeighbours(tips[a], tips[c]))
                        AddPatch(ball, tips[a] + tips[b] + tips[c], [.. Corners(tips[a], tips[b], tips[c])], white, perSide, rings);
        return ball;

        bool AreNeighbours(Vector3 one, Vector3 other) => MathF.Abs(Vector3.Distance(one, other) - edge) < 0.01f;
    }

    private static IEnumerable<Vector3> Tips()
    {
        foreach (float one in new[] { -1f, 1f })
        {
            foreach (float golden in new[] { -Golden, Golden })
            {
                yield return new Vector3(0f, one, golden);
                yield return new Vector3(one, golden, 0f);
                yield return new Vector3(golden, 0f, one);
            }
        }
    }

    private static IEnumerable<Vector3> Corners(Vector3 a, Vector3 b, Vector3 c)
    {
        foreach (var (from, to) in new[] { (a, b), (b, c), (c, a), (b, a), (c, b), (a, c) }) yield return Vector3.Lerp(from, to, 1f / 3f);
    }

    /// <summary>A rounded patch in rings from its middle to the seam.</summary>
    private static void AddPatch(MeshData ball, Vector3 middle, Vector3[] corners, Colour colour, int perSide, ReadOnlySpan<float> rings)
    {
        var up = Vector3.Normalize(middle);
        var right = Vector3.Normalize(corners[0] - up * Vector3.Dot(corners[0], up));
        var forward = Vector3.Cross(up, right);
        Array.Sort(corners, (one, other) => Angle(one).CompareTo(Angle(other)));

        int around = corners.Length * perSide;
        int first = ball.Vertices.Count;
        foreach (float ring in rings)
        {
            for (int i = 0; i < around; i++)
            {
                var border = Vector3.Lerp(corners[i / perSide], corners[(i / perSide + 1) % corners.Length], i % perSide / (float)perSide);
                var place = Vector3.Normalize(Vector3.Lerp(up, Vector3.Normalize(border), ring));
                // Sewn patches are a little deeper at the seam.
                ball.Add(place * (ring == 1f ? 0.985f : 1f), place, Vector2.Zero, ring == 1f ? seam : colour);
            }
        }

        for (int ring = 0; ring < rings.Length - 1; ring++)
        {
            for (int i = 0; i < around; i++)
            {
                int inner = first + ring * around + i, innerNext = first + ring * around + (i + 1) % around;
                ball.AddTriangle(inner, inner + around, innerNext + around);
                if (ring > 0) ball.AddTriangle(inner, innerNext + around, innerNext);
            }
        }

        float Angle(Vector3 corner) => MathF.Atan2(Vector3.Dot(corner, forward), Vector3.Dot(corner, right));
    }
}
