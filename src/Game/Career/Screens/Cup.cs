/*
 * Computes two cup pictures pixel by pixel and paints the one that IsWorldCup picks. For each
 * pixel Shade asks RadiusAt how wide the outline is at that height, treats the cup as a solid
 * turned on a lathe, and gives the surface direction to Polished for its light. Pixels outside the
 * body may belong to a handle. The textures are static, so all cups share them and Paint only
 * stretches one over its area.
 */
using System.Numerics;
using Whistlemark.Art;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;

namespace Whistlemark.Career.Screens;

/// <summary>What a season is played for: silver with two handles, and gold for the world.</summary>
public sealed class Cup : Graphic
{
    /// <summary>
    /// Ten to eleven, like the 300 by 330 area in ChampionPanel; an area of another shape would
    /// distort the cup.
    /// </summary>
    private const int Columns = 600, Rows = 660;

    /// <summary>How wide the cups are at a height, both from 0 at the foot to 1; between the points the line is smooth.</summary>
    private static readonly Vector2[] leagueCup =
    [
        new(0f, 0.27f), new(0.075f, 0.27f), new(0.08f, 0.21f), new(0.15f, 0.20f), new(0.17f, 0.08f), new(0.25f, 0.045f), new(0.31f, 0.075f),
        new(0.34f, 0.05f), new(0.42f, 0.14f), new(0.55f, 0.245f), new(0.75f, 0.285f), new(0.94f, 0.30f), new(0.95f, 0.325f), new(0.985f, 0.325f),
        new(0.99f, 0.30f),
    ];

    /// <summary>A ball on a slender foot.</summary>
    private static readonly Vector2[] worldCup =
    [
        new(0f, 0.20f), new(0.05f, 0.20f), new(0.055f, 0.175f), new(0.10f, 0.17f), new(0.14f, 0.10f), new(0.24f, 0.055f), new(0.38f, 0.06f), new(0.50f, 0.10f),
        new(0.58f, 0.155f), new(0.61f, 0.16f), new(0.615f, 0.10f), new(0.64f, 0.123f), new(0.70f, 0.17f), new(0.785f, 0.19f), new(0.87f, 0.17f),
        new(0.93f, 0.123f),
        new(0.96f, 0.074f), new(0.975f, 0f),
    ];

    /// <summary>
    /// The textures must stay below the outlines: static fields are filled from top to bottom, and
    /// an outline further down would still be null if the picture is computed at once.
    /// </summary>
    private static readonly Texture silver =
        Painting.Compute("League cup", Columns, Rows, static (x, y) => Shade(x, y, leagueCup, new Vector3(0.93f, 0.97f, 1f), hasHandles: true), repeats: false);
    private static readonly Texture gold =
        Painting.Compute("World cup", Columns, Rows, static (x, y) => Shade(x, y, worldCup, new Vector3(1f, 0.74f, 0.33f), hasHandles: false), repeats: false);

    public bool IsWorldCup { get; init; }

    protected override void Paint(Painter painter) => painter.Picture(IsWorldCup ? gold : silver, 0f, 0f, painter.Width, painter.Height, Colour);

    private static Colour Shade(int column, int row, Vector2[] outline, Vector3 metal, bool hasHandles)
    {
        // Both axes are measured in cup heights, so lengths compare directly and multiplying by
        // Rows gives pixels. x runs from about -0.454 to 0.454, and y grows upwards.
        float x = (column + 0.5f - Columns / 2f) / Rows, y = 1f - (row + 0.5f) / Rows;
        // An edge through the middle of a pixel gives a cover of 0.5; half a pixel further in
        // gives 1, half a pixel further out 0.
        float radius = RadiusAt(outline, y), cover = Scalars.Clamp01((radius - MathF.Abs(x)) * Rows + 0.5f);
        if (cover > 0f && radius > 0f)
        {
            // Where the cup widens upwards the slope is positive and the surface faces down, hence
            // the minus below. Past either end RadiusAt gives 0, which makes the foot face steeply
            // down and the rim steeply up.
            float slope = (RadiusAt(outline, y + 0.004f) - RadiusAt(outline, y - 0.004f)) / 0.008f;
            // A partly covered edge pixel can lie just outside the radius; unclamped, the square
            // root below would be of a negative number.
            float aside = Math.Clamp(x / radius, -1f, 1f);
            return Polished(new Vector3(aside, -slope, MathF.Sqrt(1f - aside * aside)), metal, cover);
        }

        // One handle serves both sides through the absolute x, and the side is passed on to turn
        // its light. The body has been tried first, so it hides the inner half of the ellipse.
        return hasHandles ? Handle(MathF.Abs(x), y, x < 0f, metal) : Colour.Clear;
    }

    /// <summary>A round bar bent to half an ellipse, beside the bowl.</summary>
    private static Colour Handle(float x, float y, bool isLeft, Vector3 metal)
    {
        const float Thickness = 0.021f, Wide = 0.155f, High = 0.185f;
        float across = (x - 0.265f) / Wide, up = (y - 0.68f) / High, reach = MathF.Sqrt(across * across + up * up);
        var outward = new Vector2(across / Wide, up / High);
        // Dividing by the steepness turns the ellipse's own measure into a distance from the bar's
        // middle line. At x 0.43 and y 0.68, reach is 1.065 and steepness 6.45, giving 0.01, just
        // as far as 0.43 lies beyond the outer end at 0.42. At the very centre the lower limits
        // prevent a division by zero, and the early return keeps Normalize from a zero vector.
        float steepness = outward.Length() / MathF.Max(reach, 0.001f), distance = (reach - 1f) / MathF.Max(steepness, 0.001f);
        float cover = Scalars.Clamp01((Thickness - MathF.Abs(distance)) * Rows + 0.5f);
        if (cover <= 0f) return Colour.Clear;
        float tilt = Math.Clamp(distance / Thickness, -1f, 1f);
        var way = Vector2.Normalize(outward) * tilt;
        return Polished(new Vector3(isLeft ? -way.X : way.X, way.Y, MathF.Sqrt(1f - tilt * tilt)), metal, cover);
    }

    /// <summary>Metal shows the room: a window to the left, a lamp to the right, the dark floor below.</summary>
    private static Colour Polished(Vector3 normal, Vector3 metal, float cover)
    {
        normal = Vector3.Normalize(normal);
        var seen = Vector3.Reflect(-Vector3.UnitZ, normal);
        float room = 0.10f + 0.34f * Scalars.SmoothStep(0f, 1f, seen.Y * 0.5f + 0.5f);
        float window = Strip(seen.X, -0.62f, 0.26f) * Scalars.SmoothStep(0f, 1f, (seen.Y + 0.75f) / 0.5f);
        float lamp = Strip(seen.X, 0.78f, 0.10f) * 0.7f, rim = MathF.Pow(1f - MathF.Abs(normal.Z), 3f) * 0.35f;
        float light = room + window * 0.95f + lamp + rim;
        // Light above 0.95 adds white on top of the metal's tint, so highlights on gold turn pale
        // instead of a stronger yellow.
        var colour = metal * light + Vector3.One * MathF.Max(0f, light - 0.95f) * 0.7f;
        return new Colour(MathF.Min(colour.X, 1f) * cover, MathF.Min(colour.Y, 1f) * cover, MathF.Min(colour.Z, 1f) * cover, cover);

        // Full up to 0.06 inside the half width, gone 0.06 outside it: the lamp is full from 0.74
        // to 0.82 and ends at 0.62 and 0.94.
        static float Strip(float place, float middle, float half) => Scalars.SmoothStep(0f, 1f, (half - MathF.Abs(place - middle)) / 0.12f + 0.5f);
    }

    /// <summary>
    /// Heights in an outline must rise strictly from 0, since equal ones would divide by zero. The
    /// first test also guarantees that the search stops at the last point.
    /// </summary>
    private static float RadiusAt(Vector2[] outline, float height)
    {
        if (height < 0f || height > outline[^1].X) return 0f;
        int next = 0;
        while (outline[next].X < height) next++;
        if (next == 0) return outline[0].Y;
        Vector2 from = outline[next - 1], to = outline[next];
        float length = to.X - from.X, t = (height - from.X) / length, left = 1f - t;
        // A curve through the points that never swings beyond them.
        return left * left * (1f + 2f * t) * from.Y + t * t * (3f - 2f * t) * to.Y
            + t * left * length * (left * SlopeAt(outline, next - 1) - t * SlopeAt(outline, next));
    }

    /// <summary>
    /// The harmonic mean of the slopes on both sides, which stays near the flatter one: 1.125 and
    /// 0.81 give 0.94. Where the outline turns, as at the stem's narrowest point, the slope is 0,
    /// so the curve doesn't overshoot there.
    /// </summary>
    private static float SlopeAt(Vector2[] outline, int point)
    {
        if (point == 0 || point == outline.Length - 1) return 0f;
        Vector2 before = outline[point] - outline[point - 1], after = outline[point + 1] - outline[point];
        float into = before.Y / before.X, onward = after.Y / after.X;
        return into * onward <= 0f ? 0f : 2f * into * onward / (into + onward);
    }
}
