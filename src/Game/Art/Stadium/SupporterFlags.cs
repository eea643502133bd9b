using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// The great flags that people swing over the heads of the home blocks. All of a stadium's are one shape: each corner
/// knows the hands that hold its pole, and the shader does the swinging.
/// </summary>
internal static class SupporterFlags
{
    private const float Pole = 5.4f, Width = 3.9f, Height = 2.5f;
    private const int Pieces = 5;

    public static readonly Material Cloth = new("Supporters' flags", StadiumShaders.SupporterFlag) { Faces = Faces.Both };

    /// <param name="shape">Takes the flag.</param>
    /// <param name="hands">Where its pole is held.</param>
    /// <param name="along">Level, along the row of seats.</param>
    /// <param name="lot">Decides pattern, size and beat.</param>
    public static void Add(MeshData shape, Vector3 hands, Vector3 along, int lot)
    {
        float size = 0.8f + lot * 7 % 5 * 0.1f;
        var pattern = new Colour(lot % 4 / 3f, lot * 37 % 64 / 63f, 0f);
        Piece(-0.035f, 0.035f, -1f, Pole, pattern with { B = 1f });
        for (int i = 0; i < Pieces; i++) Piece(Width * i / Pieces, Width * (i + 1) / Pieces, Pole - Height, Pole, pattern);

        void Piece(float left, float right, float low, float high, Colour colour)
        {
            int first = shape.Add(hands, along, new Vector2(left, low) * size, colour);
            shape.Add(hands, along, new Vector2(right, low) * size, colour);
            shape.Add(hands, along, new Vector2(right, high) * size, colour);
            shape.Add(hands, along, new Vector2(left, high) * size, colour);
            shape.AddTriangle(first, first + 1, first + 2);
            shape.AddTriangle(first, first + 2, first + 3);
        }
    }
}
