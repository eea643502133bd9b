using System.Numerics;

namespace Whistlemark.Engine.UI;

/// <summary>The painter's last step: from boxes in pixels to quads with corners, colours and places in a texture.</summary>
public sealed partial class Painter
{
    private void Emit(ClipBox box, in Region region, Colour colour, bool upsideDown = false, bool turned = false)
    {
        float left = region.X / region.TextureWidth, right = (region.X + region.Width) / region.TextureWidth;
        float top = region.Y / region.TextureHeight, bottom = (region.Y + region.Height) / region.TextureHeight;
        if (upsideDown) (top, bottom) = (bottom, top);
        if (turned) (left, right) = (right, left);
        var source = new ClipBox(left, top, right, bottom);
        if (isUpright && !Clip(ref box, ref source)) return;
        Add(region.Texture, colour,
            new Vector2(box.Left, box.Top), new Vector2(box.Right, box.Top), new Vector2(box.Right, box.Bottom), new Vector2(box.Left, box.Bottom),
            new Vector2(source.Left, source.Top), new Vector2(source.Right, source.Top), new Vector2(source.Right, source.Bottom),
            new Vector2(source.Left, source.Bottom));
    }

    /// <summary>Nine pieces: corners keep their size, edges stretch one way, the middle both.</summary>
    private void EmitStretched(in ClipBox box, in Region region, float edge, Colour colour)
    {
        int corner = (int)MathF.Min(edge, MathF.Min(region.Width, region.Height) / 2);
        // In a small box the corners are cut, not squeezed.
        int across = Math.Min(corner, (int)box.Width / 2), down = Math.Min(corner, (int)box.Height / 2);
        Span<float> xs = [box.Left, box.Left + across, box.Right - across, box.Right];
        Span<float> ys = [box.Top, box.Top + down, box.Bottom - down, box.Bottom];
        Span<int> columns = [0, across, region.Width - across, region.Width];
        Span<int> rows = [0, down, region.Height - down, region.Height];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                if (xs[column + 1] <= xs[column] || ys[row + 1] <= ys[row]) continue;
                var piece = region with
                {
                    X = region.X + columns[column],
                    Y = region.Y + rows[row],
                    Width = columns[column + 1] - columns[column],
                    Height = rows[row + 1] - rows[row],
                };
                Emit(new ClipBox(xs[column], ys[row], xs[column + 1], ys[row + 1]), piece, colour);
            }
        }
    }

    /// <summary>A slice of a box about its middle, from and to a time on a clock of eight hours.</summary>
    private void EmitSlice(in ClipBox box, in Region region, float from, float to, Colour colour)
    {
        var (start, end) = (OnEdge(from), OnEdge(to));
        var at = new Vector2(box.Left, box.Top);
        var size = new Vector2(box.Width, box.Height);
        var texel = new Vector2(region.X / region.TextureWidth, region.Y / region.TextureHeight);
        var texels = new Vector2(region.Width / region.TextureWidth, region.Height / region.TextureHeight);
        var middle = new Vector2(0.5f);
        Add(region.Texture, colour,
            at + middle * size, at + start * size, at + end * size, at + end * size,
            texel + middle * texels, texel + start * texels, texel + end * texels, texel + end * texels);

        static Vector2 OnEdge(float hour)
        {
            var (sine, cosine) = MathF.SinCos(hour * MathF.PI / 4f);
            float reach = 0.5f / MathF.Max(MathF.Abs(sine), MathF.Abs(cosine));
            return new Vector2(0.5f + sine * reach, 0.5f - cosine * reach);
        }
    }

    private bool Clip(ref ClipBox box, ref ClipBox source)
    {
        var seen = box.Within(clip);
        if (seen.Width <= 0f || seen.Height <= 0f) return false;
        if (seen == box) return true;
        float across = source.Width / box.Width, down = source.Height / box.Height;
        source = new ClipBox(
            source.Left + (seen.Left - box.Left) * across,
            source.Top + (seen.Top - box.Top) * down,
            source.Right - (box.Right - seen.Right) * across,
            source.Bottom - (box.Bottom - seen.Bottom) * down);
        box = seen;
        return true;
    }

    private void Add(uint texture, Colour colour, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 ta, Vector2 tb, Vector2 tc, Vector2 td)
    {
        if (!isUpright)
        {
            a = Vector2.Transform(a, fromFlat);
            b = Vector2.Transform(b, fromFlat);
            c = Vector2.Transform(c, fromFlat);
            d = Vector2.Transform(d, fromFlat);
        }

        ref var quad = ref quads.Add();
        quad.Texture = texture;
        quad.Tint = Premultiplied(colour);
        (quad.A, quad.B, quad.C, quad.D) = (a, b, c, d);
        (quad.TextureA, quad.TextureB, quad.TextureC, quad.TextureD) = (ta, tb, tc, td);
    }

    // Textures hold colours that are already multiplied by their opacity, so tints must be too.
    private uint Premultiplied(Colour colour)
    {
        float opacity = Scalars.Clamp01(colour.A * alpha);
        return Part(colour.R * opacity) | (Part(colour.G * opacity) << 8) | (Part(colour.B * opacity) << 16) | (Part(opacity) << 24);

        static uint Part(float value) => (uint)(Scalars.Clamp01(value) * 255f + 0.5f);
    }
}
