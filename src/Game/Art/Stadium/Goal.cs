using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// A goal in its own space: the line runs through the middle of its posts along x, and forward points into the
/// pitch. So the net hangs towards negative z.
/// </summary>
internal static class Goal
{
    public const float PostRadius = 0.06f;
    public const float Depth = 2.1f;

    private const float HalfWidth = Pitch.GoalWidth / 2f + PostRadius;
    private const float Height = Pitch.GoalHeight + PostRadius;
    private const int Steps = 12, Columns = 10;

    public static MeshData BuildFrame()
    {
        var shape = new MeshData();
        var steel = new Colour(0.42f, 0.46f, 0.52f);
        foreach (float side in (ReadOnlySpan<float>)[-HalfWidth, HalfWidth])
        {
            shape.AddTube(new(side, 0f, 0f), new(side, Height + PostRadius, 0f), PostRadius, Colour.White, sides: 10);
            shape.AddTube(new(side, 0.04f, 0f), new(side, 0.04f, -Depth), 0.035f, new Colour(0.9f, 0.9f, 0.9f), sides: 6);
            shape.AddTube(new(side, 0f, -Depth - 0.6f), new(side, 2.7f, -Depth - 0.6f), 0.04f, steel, sides: 6);
            shape.AddTube(new(side, 2.65f, -Depth - 0.6f), new(side, Height, -1.45f), 0.012f, steel, sides: 3);
        }

        shape.AddTube(new(-HalfWidth - PostRadius, Height, 0f), new(HalfWidth + PostRadius, Height, 0f), PostRadius, Colour.White, sides: 10);
        shape.AddTube(new(-HalfWidth, 0.04f, -Depth), new(HalfWidth, 0.04f, -Depth), 0.035f, new Colour(0.9f, 0.9f, 0.9f), sides: 6);
        return shape;
    }

    /// <summary>Faces whose texture coordinates are metres of net, so that the meshes keep their size.</summary>
    public static MeshData BuildNet()
    {
        var shape = new MeshData();
        for (int i = 0; i < Steps; i++)
        {
            float from = i / (float)Steps, to = (i + 1) / (float)Steps;
            for (int column = 0; column < Columns; column++)
            {
                float left = HalfWidth * (column * 2f / Columns - 1f), right = HalfWidth * ((column + 1) * 2f / Columns - 1f);
                shape.AddQuad(Hang(left, from), Hang(right, from), Hang(right, to), Hang(left, to), Colour.White,
                    new Vector2(left, LengthAt(from)), new Vector2(right, LengthAt(to)));
            }

            foreach (float side in (ReadOnlySpan<float>)[-HalfWidth, HalfWidth])
            {
                Vector3 near = Hang(side, from), far = Hang(side, to);
                int first = shape.Vertices.Count;
                foreach (var corner in (ReadOnlySpan<Vector3>)[near with { Y = 0f }, far with { Y = 0f }, far, near])
                    shape.Add(corner, Vector3.UnitX, new Vector2(corner.Z, corner.Y), Colour.White);
                shape.AddTriangle(first, first + 1, first + 2);
                shape.AddTriangle(first, first + 2, first + 3);
            }
        }

        return shape;
    }

    /// <summary>
    /// A point of the net between the crossbar (0) and the ground behind (1): it sags on top, most in the middle between
    /// the stays that hold it up, and bulges behind.
    /// </summary>
    private static Vector3 Hang(float x, float share)
    {
        const float Fold = 0.35f, TopDepth = 1.45f;
        float droop = 0.30f * (1f - x * x / (HalfWidth * HalfWidth));
        if (share < Fold)
        {
            float top = share / Fold;
            return new Vector3(x, Height - 0.10f * MathF.Sin(top * MathF.PI) - droop * top * top, -top * TopDepth);
        }

        float down = (share - Fold) / (1f - Fold);
        return new Vector3(x, (Height - droop) * (1f - down), -TopDepth - (Depth - TopDepth) * down - (0.12f + 0.3f * droop) * MathF.Sin(down * MathF.PI));
    }

    private static float LengthAt(float share) => share < 0.35f ? share / 0.35f * 1.45f : 1.45f + (share - 0.35f) / 0.65f * 2.5f;
}
