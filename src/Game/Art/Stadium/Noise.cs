using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// Cloudy noise that tiles. Red and green are two broad patterns, blue is a fine one for single blades and grains.
/// </summary>
internal static class Noise
{
    private const int Size = 256;
    private static Texture? texture;

    public static Texture Texture => texture ??= new Texture("Noise", Size, Size, Paint) { Repeats = true };

    private static byte[] Paint()
    {
        byte[] rgba = new byte[Size * Size * 4];
        Array.Fill(rgba, (byte)255);
        var chance = new Random(3);
        for (int channel = 0; channel < 3; channel++)
        {
            bool fine = channel == 2;
            float[] sum = new float[Size * Size];
            float total = 0f, strength = 1f;
            for (int octave = fine ? 6 : 2; octave <= 8; octave++)
            {
                AddOctave(sum, 1 << octave, strength, chance);
                total += strength;
                strength *= fine ? 1f : 0.62f;
            }

            float contrast = fine ? 2.2f : 1.9f;
            for (int i = 0; i < sum.Length; i++)
                rgba[i * 4 + channel] = (byte)Math.Clamp(((sum[i] / total - 0.5f) * contrast + 0.5f) * 255f, 0f, 255f);
        }

        return rgba;
    }

    private static void AddOctave(float[] sum, int cells, float strength, Random chance)
    {
        float[] lattice = new float[cells * cells];
        for (int i = 0; i < lattice.Length; i++) lattice[i] = chance.NextSingle();
        for (int y = 0; y < Size; y++)
        {
            float v = y * cells / (float)Size;
            int row = (int)v, next = (row + 1) % cells;
            for (int x = 0; x < Size; x++)
            {
                float u = x * cells / (float)Size;
                int column = (int)u, right = (column + 1) % cells;
                float across = Scalars.SmoothStep(0f, 1f, u - column), down = Scalars.SmoothStep(0f, 1f, v - row);
                float upper = float.Lerp(lattice[row * cells + column], lattice[row * cells + right], across);
                float lower = float.Lerp(lattice[next * cells + column], lattice[next * cells + right], across);
                sum[y * Size + x] += strength * float.Lerp(upper, lower, down);
            }
        }
    }
}
