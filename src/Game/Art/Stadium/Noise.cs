using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>
/// Cloudy noise that tiles. Red and green are two broad patterns, blue is a fine one for single blades and grains.
/// </summary>
internal static class Noise
{
    private const int Size = 256;
    private const int Fine = 2;
    private const int TurfSize = 1024;
    private static Texture? texture, turf;

    /// <summary>
    /// Blades of grass and the grain between them. Three of the fine pattern fit into its width and four into its height, under
    /// one coarser pattern, so that nobody sees it repeat.
    /// </summary>
    public static Texture Turf => turf ??= new Texture("Turf", TurfSize, TurfSize, PaintTurf) { Repeats = true };

    public static Texture Texture => texture ??= new Texture("Noise", Size, Size, Paint) { Repeats = true };

    /// <summary>The noise of a channel, 0 to 1, at a place counted in repetitions of the picture.</summary>
    public static float At(int channel, float u, float v)
    {
        byte[] pixels = Texture.Pixels;
        float x = u * Size - 0.5f, y = v * Size - 0.5f;
        int column = (int)MathF.Floor(x), row = (int)MathF.Floor(y);
        float upper = float.Lerp(Pixel(column, row), Pixel(column + 1, row), x - column);
        float lower = float.Lerp(Pixel(column, row + 1), Pixel(column + 1, row + 1), x - column);
        return float.Lerp(upper, lower, y - row) / 255f;

        // The size is a power of two.
        float Pixel(int x, int y) => pixels[((y & (Size - 1)) * Size + (x & (Size - 1))) * 4 + channel];
    }

    private static byte[] PaintTurf()
    {
        byte[] rgba = new byte[TurfSize * TurfSize * 4];
        for (int y = 0, at = 0; y < TurfSize; y++)
        {
            for (int x = 0; x < TurfSize; x++, at += 4)
            {
                float u = (x + 0.5f) / TurfSize, v = (y + 0.5f) / TurfSize;
                float blades = At(Fine, u * 3f, v * 4f), patches = At(Fine, u, v);
                rgba[at] = (byte)(255f * (0.5f + ((blades - 0.5f) * 1.5f + (patches - 0.5f) * 0.8f) / 2.3f));
                rgba[at + 1] = (byte)(255f * At(0, u * 3f, v * 4f));
                rgba[at + 2] = (byte)(255f * blades);
                rgba[at + 3] = (byte)(255f * patches);
            }
        }

        return rgba;
    }

    private static byte[] Paint()
    {
        byte[] rgba = new byte[Size * Size * 4];
        Array.Fill(rgba, (byte)255);
        var chance = new Random(3);
        for (int channel = 0; channel < 3; channel++)
        {
            bool fine = channel == Fine;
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
