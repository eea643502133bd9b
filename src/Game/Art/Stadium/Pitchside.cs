using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// What stands beside the pitch, each in its own space with the front towards negative x, where the pitch is:
/// shelters for the benches, the tunnel, the review monitor, boards and flags.
/// </summary>
internal static class Pitchside
{
    public const float ShelterLength = 9f;
    public const float TunnelHalfWidth = 2.2f, TunnelHeight = 2.7f, TunnelDepth = 1.75f;
    public const float BoardHeight = 0.95f;
    public const float BoardLength = 6f;
    public const float CornerFlagHeight = 1.5f;

    private static readonly Colour frame = Colour.Hex("#3A4450"), pale = Colour.Hex("#DDE3E8"), leather = Colour.Hex("#3E6FC4");

    /// <summary>A row of seats under a bent roof. Its second part is the glass.</summary>
    public static MeshData BuildShelter()
    {
        var shape = new MeshData();
        const float Half = ShelterLength / 2f;
        (float X, float Y)[] bend = [(1.0f, 0f), (1.05f, 1.1f), (0.85f, 1.75f), (0.35f, 2.15f), (-0.45f, 2.3f)];

        shape.AddBox(new(0.35f, 0.06f, 0f), new(1.5f, 0.12f, ShelterLength), pale);
        for (int seat = 0; seat < 12; seat++)
        {
            float z = -Half + 0.45f + seat * 0.736f;
            shape.AddBox(new(0.45f, 0.48f, z), new(0.5f, 0.12f, 0.58f), leather);
            shape.AddBox(new(0.74f, 0.85f, z), new(0.12f, 0.75f, 0.58f), leather);
            shape.AddBox(new(0.5f, 0.26f, z), new(0.1f, 0.34f, 0.1f), frame);
        }

        for (int rib = 0; rib <= 4; rib++)
        {
            float z = float.Lerp(-Half, Half, rib / 4f);
            for (int i = 0; i < bend.Length - 1; i++)
                shape.AddTube(new(bend[i].X, bend[i].Y, z), new(bend[i + 1].X, bend[i + 1].Y, z), 0.045f, frame, sides: 5);
        }

        shape.AddTube(new(-0.45f, 2.3f, -Half), new(-0.45f, 2.3f, Half), 0.05f, frame, sides: 5);

        shape.BeginPart();
        var glass = new Colour(0.80f, 0.90f, 0.98f, 0.32f);
        for (int i = 0; i < bend.Length - 1; i++)
            shape.AddQuad(new(bend[i].X, bend[i].Y, Half), new(bend[i].X, bend[i].Y, -Half), new(bend[i + 1].X, bend[i + 1].Y, -Half),
                new(bend[i + 1].X, bend[i + 1].Y, Half), glass);
        return shape;
    }

    /// <summary>The way to the dressing rooms, dark inside.</summary>
    public static MeshData BuildTunnel()
    {
        var shape = new MeshData();
        const float Half = TunnelHalfWidth, Height = TunnelHeight, Depth = TunnelDepth;
        var inside = Colour.Hex("#1B222B");
        // It stands against the wall of the stand, which must not show at its end.
        const float End = Depth - 0.15f;
        shape.AddQuad(new(End, 0f, -Half), new(End, 0f, Half), new(End, Height, Half), new(End, Height, -Half), Colour.Hex("#0B0E12"));
        foreach (float side in (ReadOnlySpan<float>)[-1f, 1f])
        {
            var wall = new Vector3(0f, 0f, Half * side);
            Vector3 near = wall, far = wall + Vector3.UnitX * Depth, up = Vector3.UnitY * Height;
            if (side < 0f) shape.AddQuad(near, far, far + up, near + up, inside);
            else shape.AddQuad(far, near, near + up, far + up, inside);
            shape.AddBox(wall + new Vector3(Depth / 2f, Height / 2f, 0.12f * side), new(Depth, Height, 0.16f), pale);
        }

        shape.AddBox(new(Depth / 2f - 0.1f, Height + 0.1f, 0f), new(Depth + 0.3f, 0.2f, Half * 2f + 0.5f), frame);
        shape.AddBox(new(-0.2f, Height + 0.32f, 0f), new(0.12f, 0.5f, Half * 2f + 0.5f), Colour.Hex("#FF7A1A"));
        return shape;
    }

    /// <summary>The stand on which the referee looks at replays. Its second part is the screen.</summary>
    public static MeshData BuildMonitor()
    {
        var shape = new MeshData();
        shape.AddBox(new(0f, 0.04f, 0f), new(0.7f, 0.08f, 0.9f), frame);
        shape.AddBox(new(0.1f, 0.6f, 0f), new(0.12f, 1.1f, 0.16f), frame);
        shape.AddBox(new(0.05f, 1.42f, 0f), new(0.10f, 0.74f, 1.2f), Colour.Hex("#10181D"));
        shape.AddBox(new(-0.16f, 1.86f, 0f), new(0.52f, 0.05f, 1.26f), frame);
        foreach (float side in (ReadOnlySpan<float>)[-0.62f, 0.62f]) shape.AddBox(new(-0.14f, 1.45f, side), new(0.48f, 0.8f, 0.04f), frame);

        shape.BeginPart();
        const float X = -0.01f;
        shape.AddQuad(new(X, 1.10f, -0.55f), new(X, 1.10f, 0.55f), new(X, 1.74f, 0.55f), new(X, 1.74f, -0.55f), Colour.White, new Vector2(1f, 1f),
            new Vector2(0f, 0f));
        return shape;
    }

    /// <summary>One panel of the boards round the pitch, which faces negative z and reads from left to right.</summary>
    public static MeshData BuildBoard()
    {
        var shape = new MeshData();
        const float Half = BoardLength / 2f;
        shape.AddQuad(new(Half, 0.06f, 0f), new(-Half, 0.06f, 0f), new(-Half, BoardHeight, 0f), new(Half, BoardHeight, 0f), Colour.White, new Vector2(1f, 1f),
            new Vector2(0f, 0f));
        return shape;
    }

    /// <summary>What holds a row of panels: the back, the top edge and the feet, along x.</summary>
    public static MeshData BuildBoardCase(float length)
    {
        var shape = new MeshData();
        shape.AddBox(new(0f, BoardHeight / 2f + 0.02f, 0.14f), new(length, BoardHeight + 0.04f, 0.22f), Colour.Hex("#20262E"));
        shape.AddBox(new(0f, BoardHeight + 0.05f, 0.10f), new(length, 0.05f, 0.32f), Colour.Hex("#59636E"));
        return shape;
    }

    public static MeshData BuildPole()
    {
        var shape = new MeshData();
        shape.AddTube(Vector3.Zero, new(0f, CornerFlagHeight, 0f), 0.022f, Colour.Hex("#F2E94E"), sides: 6);
        shape.AddSphere(new(0f, CornerFlagHeight, 0f), 0.035f, Colour.Hex("#F2E94E"), around: 6, down: 4);
        return shape;
    }

    /// <summary>A cloth with enough corners to wave, its left edge at the origin.</summary>
    public static MeshData BuildCloth(float width, float height, int columns, int rows)
    {
        var shape = new MeshData();
        for (int row = 0; row <= rows; row++)
        {
            for (int column = 0; column <= columns; column++)
            {
                float u = column / (float)columns, v = row / (float)rows;
                shape.Add(new(u * width, -v * height, 0f), -Vector3.UnitZ, new(u, v), Colour.White);
            }
        }

        for (int row = 0; row < rows; row++)
        {
            for (int column = 0; column < columns; column++)
            {
                int corner = row * (columns + 1) + column, below = corner + columns + 1;
                shape.AddTriangle(corner, corner + 1, below + 1);
                shape.AddTriangle(corner, below + 1, below);
            }
        }

        return shape;
    }
}
