using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// Which way the grass was mown, as a picture of how the blades lean. The groundsman has six ways to do it; one is
/// drawn for each match.
/// </summary>
internal static class MowingPatterns
{
    private const int Width = 512, Height = 1024;
    private const float BandLength = 5.445f;
    private const float PatchesPerMetre = 0.045f;

    /// <summary>The patterned area reaches past the lines on every side.</summary>
    private static readonly Vector2 area = new(83f, 123f);

    public static readonly Texture[] All =
    [
        Pattern("Bands across", static p => Band(p.Y, BandLength)),
        Pattern("Broad bands", static p => Band(p.Y, BandLength * 2f)),
        Pattern("Bands along", static p => Band(p.X, 69.77f / 12f)),
        Pattern("Chequers", static p => 0.5f * (Band(p.Y, BandLength) + Band(p.X, 69.77f / 12f))),
        Pattern("Slanted bands", static p => Band((p.X + p.Y) * 0.7071f, BandLength)),
        Pattern("Rings", static p => Band(p.Length() - 9.15f, BandLength)),
    ];

    /// <summary>
    /// A pattern gives -1 to 1: how far the blades lean one way or the other at a place, from the centre. Blue and alpha tell
    /// where the grass grows thick and where it is dry, which is the same in every pattern.
    /// </summary>
    private static Texture Pattern(string name, Func<Vector2, float> leanAt) => new(name, Width, Height, () =>
    {
        byte[] rgba = new byte[Width * Height * 4];
        for (int y = 0, at = 0; y < Height; y++)
        {
            for (int x = 0; x < Width; x++, at += 4)
            {
                var place = new Vector2((x + 0.5f) / Width - 0.5f, (y + 0.5f) / Height - 0.5f) * area;
                bool mown = MathF.Abs(place.X) < 37.6f && MathF.Abs(place.Y) < 57.5f;
                float lean = mown ? leanAt(place) : -0.2f;
                var blade = Vector3.Normalize(new Vector3(0.30f * lean, 0.44f * lean, 0.85f));
                var patch = place * PatchesPerMetre;
                rgba[at] = (byte)((blade.X * 0.5f + 0.5f) * 255f);
                rgba[at + 1] = (byte)((blade.Y * 0.5f + 0.5f) * 255f);
                rgba[at + 2] = (byte)(Noise.At(0, patch.X, patch.Y) * 255f);
                rgba[at + 3] = (byte)(Noise.At(1, patch.X, patch.Y) * 255f);
            }
        }

        return rgba;
    });

    private static float Band(float at, float length) => MathF.Floor(at / length) % 2f == 0f ? 1f : -1f;
}
