using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>
/// The shape of one slice of a ring. Slices that are mirror images of each other share their sprites.
/// </summary>
internal sealed class RingSlice
{
    private const float Growth = 8f;
    private const float Gap = 3f;
    private static readonly Dictionary<(int Index, int Count), RingSlice> known = [];
    private readonly Part plain, lit, edge;

    private RingSlice(int index, int count)
    {
        float start = index * 360f / count * Rotations.ToRadians, end = (index + 1) * 360f / count * Rotations.ToRadians;
        plain = new Part(start, end, RadialEntry.Outer, 0f);
        lit = new Part(start, end, RadialEntry.Outer + Growth, 0f);
        edge = new Part(start, end, RadialEntry.Outer + Growth, 3f);
    }

    /// <summary>Paints a slice around the middle of its ring. A lit one is larger and has a bright edge.</summary>
    public static void Paint(Painter painter, int index, int count, Vector2 middle, Colour colour, bool isLit)
    {
        bool sideways = 2 * index >= count;
        if (sideways) index = count - 1 - index;
        bool upsideDown = count % 4 == 0 && 4 * index >= count;
        if (upsideDown) index = count / 2 - 1 - index;
        if (!known.TryGetValue((index, count), out var slice)) known[(index, count)] = slice = new RingSlice(index, count);
        (isLit ? slice.lit : slice.plain).Paint(painter, middle, sideways, upsideDown, colour);
        if (isLit) slice.edge.Paint(painter, middle, sideways, upsideDown, Look.Chalk);
    }

    private sealed class Part
    {
        private const float Margin = 3f;
        private readonly Sprite sprite;
        private readonly Vector2 corner;

        public Part(float start, float end, float outer, float thickness)
        {
            const float inner = RadialEntry.Inner;
            // The gap between two slices is as wide at the hole as at the rim.
            Vector2 a = At(start + Gap / outer, outer), b = At(end - Gap / outer, outer), c = At(end - Gap / inner, inner), d = At(start + Gap / inner, inner);
            Vector2 least = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), most = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
            // Where the rim passes straight above, beside or below the middle it reaches further than its ends.
            for (int quarter = 0; quarter < 4; quarter++)
            {
                float angle = quarter * MathF.PI / 2f;
                if (angle < start || angle > end) continue;
                least = Vector2.Min(least, At(angle, outer));
                most = Vector2.Max(most, At(angle, outer));
            }

            corner = least - new Vector2(Margin);
            var size = most - least + new Vector2(2f * Margin);
            string path = string.Create(CultureInfo.InvariantCulture,
                $"M{a.X} {a.Y}A{outer} {outer} 0 0 1 {b.X} {b.Y}L{c.X} {c.Y}A{inner} {inner} 0 0 0 {d.X} {d.Y}Z");
            sprite = new Sprite(size.X, size.Y, brush =>
            {
                if (thickness > 0f) brush.Trace(path, -corner.X, -corner.Y, 1f, thickness, Colour.White);
                else brush.Shape(path, -corner.X, -corner.Y, 1f, Colour.White);
            });
        }

        public void Paint(Painter painter, Vector2 middle, bool sideways, bool upsideDown, Colour colour)
        {
            float x = sideways ? -corner.X - sprite.Width : corner.X, y = upsideDown ? -corner.Y - sprite.Height : corner.Y;
            painter.Flipped(sprite, middle.X + x, middle.Y + y, sideways, upsideDown, colour);
        }

        private static Vector2 At(float angle, float radius) => new(MathF.Sin(angle) * radius, -MathF.Cos(angle) * radius);
    }
}
