using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>What the referee draws on the grass: the spot of a foul, and the foam line before a wall.</summary>
public static class GroundMarks
{
    /// <summary>What would be white is seen on snow in this, as the lines there.</summary>
    public static readonly Colour OnSnow = Colour.Hex("#FF6A14");

    private const float LineLength = 3.6f, LineWidth = 0.13f;

    /// <summary>A ring with a cross in it, under a light that is seen from far off.</summary>
    public static readonly Mesh Spot = new("Foul spot", BuildSpot());

    public static readonly Mesh Foam = new("Wall line", BuildFoam());

    /// <summary>The line while it is aimed: from his height the referee would hardly see it without the light above it.</summary>
    public static readonly Mesh AimedFoam = new("Aimed wall line", BuildAimedFoam());

    public static Material Paint(string name) => new(name, ShaderProgram.Unlit)
    {
        Blending = Blending.Alpha, Faces = Faces.Both, Queue = RenderQueue.Transparent, WritesDepth = false,
    };

    private static MeshData BuildSpot()
    {
        const int Pieces = 40, Shells = 6;
        const float Outer = 0.55f, Inner = 0.46f, Arm = 0.28f, Half = 0.035f;
        var data = new MeshData();
        for (int i = 0; i < Pieces; i++)
        {
            data.AddQuad(At(i, Inner), At(i + 1, Inner), At(i + 1, Outer), At(i, Outer), Colour.White);
            // Shell within shell, so that the light is faint at its edge and doesn't look like a glass box.
            for (int shell = 1; shell <= Shells; shell++)
                AddLight(data, At(i, Outer * shell / Shells), At(i + 1, Outer * shell / Shells), 1.3f, 0.09f);
        }

        foreach (float turn in (ReadOnlySpan<float>)[45f, 135f])
        {
            var along = Vector3.Transform(Vector3.UnitZ, Rotations.Euler(0f, turn, 0f));
            var aside = new Vector3(along.Z, 0f, -along.X) * Half;
            data.AddQuad(-along * Arm - aside, along * Arm - aside, along * Arm + aside, -along * Arm + aside, Colour.White);
        }

        return data;

        static Vector3 At(int piece, float radius)
        {
            var (sine, cosine) = MathF.SinCos(piece * MathF.Tau / Pieces);
            return new Vector3(sine * radius, 0f, cosine * radius);
        }
    }

    private static MeshData BuildAimedFoam()
    {
        var data = BuildFoam();
        AddLight(data, new Vector3(-LineLength / 2f, 0f, 0f), new Vector3(LineLength / 2f, 0f, 0f), 0.9f, 0.65f);
        return data;
    }

    /// <summary>A light that rises from an edge and fades out.</summary>
    private static void AddLight(MeshData data, Vector3 from, Vector3 to, float height, float strength)
    {
        var (low, high) = (Colour.White.WithOpacity(strength), Colour.White.WithOpacity(0f));
        var up = Vector3.UnitY * height;
        int a = data.Add(from, Vector3.UnitY, default, low), b = data.Add(from + up, Vector3.UnitY, default, high);
        int c = data.Add(to + up, Vector3.UnitY, default, high), d = data.Add(to, Vector3.UnitY, default, low);
        data.AddTriangle(a, b, c);
        data.AddTriangle(a, c, d);
    }

    /// <summary>Sprayed by hand: of uneven width.</summary>
    private static MeshData BuildFoam()
    {
        const int Pieces = 36;
        var data = new MeshData();
        for (int i = 0; i < Pieces; i++)
        {
            var (left, right) = (At(i), At(i + 1));
            data.AddQuad(left.Near, left.Far, right.Far, right.Near, Colour.White);
        }

        return data;

        static (Vector3 Near, Vector3 Far) At(int piece)
        {
            float x = (piece / (float)Pieces - 0.5f) * LineLength;
            float width = piece is 0 or Pieces ? 0.02f : LineWidth / 2f * (0.85f + 0.25f * MathF.Sin(piece * 2.3f) * MathF.Sin(piece * 0.9f + 1f));
            return (new Vector3(x, 0f, -width), new Vector3(x, 0f, width));
        }
    }
}
