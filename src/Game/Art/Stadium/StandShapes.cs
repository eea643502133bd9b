using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>Parts of a stand that follow its front edge: walls, roofs, rails and columns.</summary>
internal static class StandShapes
{
    /// <summary>
    /// A band along the whole line, from a lower or nearer edge to a higher or farther one. It faces the pitch and
    /// the sky; swap the edges and it faces the street and the ground.
    /// </summary>
    public static void AddBand(this MeshData shape, StandLine line, (float Behind, float Height) from, (float Behind, float Height) to, Colour colour)
    {
        float along = 0f, across = new Vector2(to.Behind - from.Behind, to.Height - from.Height).Length();
        for (int section = 0; section < line.Sections; section++)
        {
            Vector3 a = line.At(section, from.Behind, from.Height), b = line.At(section + 1, from.Behind, from.Height);
            float length = (b - a).Length();
            shape.AddQuad(a, b, line.At(section + 1, to.Behind, to.Height), line.At(section, to.Behind, to.Height), colour,
                new Vector2(along, 0f), new Vector2(along + length, across));
            along += length;
        }
    }

    /// <summary>The side of a straight stand under its rows, from the ground up.</summary>
    public static void AddFlank(this MeshData shape, StandLine line, Tier tier, Colour colour)
    {
        foreach (int post in (ReadOnlySpan<int>)[0, line.Sections])
        {
            for (int row = 0; row < tier.Rows; row++)
            {
                float front = tier.Front + row * tier.RowDepth, top = tier.Foot + (row + 1) * tier.RowRise;
                AddFacingOut(shape, line, post, (front, 0f), (front + tier.RowDepth, top + 0.35f), colour);
            }
        }
    }

    /// <summary>An upright wall at an end of a straight stand, square to its front.</summary>
    public static void AddFacingOut(this MeshData shape, StandLine line, int post, (float Behind, float Height) from, (float Behind, float Height) to,
        Colour colour)
    {
        Vector3 a = line.At(post, from.Behind, from.Height), b = line.At(post, to.Behind, from.Height);
        Vector3 c = line.At(post, to.Behind, to.Height), d = line.At(post, from.Behind, to.Height);
        var size = new Vector2(to.Behind - from.Behind, to.Height - from.Height);
        if (post == 0) shape.AddQuad(b, a, d, c, colour, Vector2.Zero, size);
        else shape.AddQuad(a, b, c, d, colour, Vector2.Zero, size);
    }

    /// <summary>An upright bar or a slanted one at a post of the line.</summary>
    public static void AddStrut(this MeshData shape, StandLine line, int post, (float Behind, float Height) from, (float Behind, float Height) to,
        float radius, Colour colour) =>
        shape.AddTube(line.At(post, from.Behind, from.Height), line.At(post, to.Behind, to.Height), radius, colour, sides: 5);
}
