namespace Whistlemark.Engine.Audio;

/// <summary>
/// The answer of a big bowl of stands: four delays that feed each other, each pass a little duller than the last.
/// </summary>
internal sealed class Echo
{
    private static readonly int[] lengths = [3203, 4391, 5801, 7121];
    private readonly float[][] lines = [.. lengths.Select(static length => new float[length])];
    private readonly int[] places = new int[lengths.Length];
    private readonly float[] dulled = new float[lengths.Length];

    public void Mix(ReadOnlySpan<float> input, Span<float> output)
    {
        for (int i = 0; i < input.Length; i += 2)
        {
            float a = lines[0][places[0]], b = lines[1][places[1]], c = lines[2][places[2]], d = lines[3][places[3]];
            output[i] += (a + c) * 0.5f;
            output[i + 1] += (b + d) * 0.5f;

            // A Hadamard matrix mixes the four without adding energy.
            Feed(0, input[i], (a + b + c + d) * 0.5f);
            Feed(1, input[i + 1], (a - b + c - d) * 0.5f);
            Feed(2, input[i], (a + b - c - d) * 0.5f);
            Feed(3, input[i + 1], (a - b - c + d) * 0.5f);
        }
    }

    private void Feed(int line, float fresh, float returned)
    {
        const float kept = 0.62f, dullness = 0.45f;
        dulled[line] += (returned * kept - dulled[line]) * (1f - dullness);
        // Numbers too small to hear would slow the processor down.
        if (MathF.Abs(dulled[line]) < 1e-15f) dulled[line] = 0f;
        lines[line][places[line]] = fresh + dulled[line];
        places[line] = (places[line] + 1) % lines[line].Length;
    }
}
