namespace Whistlemark.Art.Sounds;

/// <summary>
/// The stands in stereo: single voices scattered over left and right, near and far. What sounds past the end
/// of a loop comes round to its start, so that a loop has no seam.
/// </summary>
internal sealed class Terrace(float seconds, bool loop, int seed)
{
    private readonly Tape left = new(seconds), right = new(seconds);
    private readonly Random chance = new(seed);

    /// <summary>Puts a sound somewhere in the stands; side is -1 for left and 1 for right.</summary>
    public void Place(Tape sound, float at, float gain, float side, float speed = 1f)
    {
        // The far ear hears it later, which tells a place better than loudness does.
        float late = 0.012f * MathF.Abs(side);
        left.Add(sound, at + (side > 0f ? late : 0f), gain * MathF.Sqrt((1f - side * 0.85f) / 2f), speed, loop);
        right.Add(sound, at + (side < 0f ? late : 0f), gain * MathF.Sqrt((1f + side * 0.85f) / 2f), speed, loop);
    }

    /// <summary>
    /// Scatters many copies of a few voices, each at its own pitch and place. <paramref name="mood"/> says how
    /// much is going on at a time, 0..1.
    /// </summary>
    public void Scatter(IReadOnlyList<Tape> voices, int count, Func<float, float> mood, float from = 0f, float until = float.MaxValue)
    {
        until = MathF.Min(until, seconds);
        float gain = 1f / MathF.Sqrt(count);
        for (int i = 0; i < count; i++)
        {
            float at = from + (until - from) * chance.NextSingle();
            float far = chance.NextSingle();
            float speed = 0.86f + 0.3f * chance.NextSingle();
            Place(voices[chance.Next(voices.Count)], at, gain * mood(at) * (1.3f - far), chance.NextSingle() * 2f - 1f, speed);
        }
    }

    /// <summary>The far crowd, of which no voice stands out: breath shaped like speech, different on each side.</summary>
    public void Murmur(float gain, Func<float, float> mood)
    {
        for (int side = -1; side <= 1; side += 2)
        {
            var ear = side < 0 ? left : right;
            foreach (var (hertz, sharpness, share) in new[] { (420f, 0.9f, 1f), (950f, 1.1f, 0.55f), (2300f, 1.2f, 0.2f) })
            {
                var band = Tape.Noise(seconds, seed * 7 + side + (int)hertz).FilterLoop(Resonance.BandPass(hertz, sharpness));
                ear.Add(band.Shape(mood), gain: gain * share);
            }
        }
    }

    /// <summary>Both ears as the samples of a stereo clip, as loud as asked on average.</summary>
    public float[] Finish(float loudness, float brightness = 5200f)
    {
        double sum = 0;
        foreach (var ear in new[] { left, right })
        {
            ear.FilterLoop(Resonance.HighPass(110f, 0.707f)).FilterLoop(Resonance.LowPass(brightness, 0.6f));
            foreach (float sample in ear.Samples) sum += sample * sample;
        }

        float gain = loudness / (float)Math.Sqrt(sum / (left.Samples.Length * 2));
        float[] samples = new float[left.Samples.Length * 2];
        for (int i = 0; i < left.Samples.Length; i++)
        {
            samples[i * 2] = Bend(left.Samples[i] * gain);
            samples[i * 2 + 1] = Bend(right.Samples[i] * gain);
        }

        return samples;

        static float Bend(float sample) => MathF.Tanh(sample * 1.1f) / 1.1f;
    }
}
