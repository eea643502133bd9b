using Whistlemark.Engine.Audio;

namespace Whistlemark.Art.Sounds;

/// <summary>One supporter's voice: cords that buzz, breath, and a mouth that makes a vowel of it.</summary>
internal sealed class Throat(int seed)
{
    /// <summary>The first four resonances of a mouth that says a vowel.</summary>
    private static readonly Dictionary<char, float[]> mouths = new()
    {
        ['a'] = [760f, 1180f, 2550f, 3500f],
        ['e'] = [520f, 1780f, 2480f, 3550f],
        ['i'] = [310f, 2150f, 2950f, 3600f],
        ['o'] = [520f, 880f, 2450f, 3400f],
        ['u'] = [340f, 790f, 2250f, 3300f],
    };

    private static readonly float[] weights = [1f, 0.6f, 0.28f, 0.14f];
    private readonly Random chance = new(seed);

    /// <summary>A vowel at a height in hertz that may glide; <paramref name="rough"/> is 0 for singing, 1 for a scream.</summary>
    public Tape Say(char vowel, float seconds, Func<float, float> hertz, float rough)
    {
        float size = 0.92f + 0.22f * chance.NextSingle();
        float vibrato = 4.6f + 1.6f * chance.NextSingle(), start = chance.NextSingle() * 6f;
        float turn = 0f, shake = 0f;
        var cords = new Tape(seconds).Each((_, time) =>
        {
            shake += (chance.NextSingle() - 0.5f) * 0.06f * (0.4f + rough) - shake * 0.01f;
            float height = hertz(time) * (1f + 0.012f * MathF.Sin(time * vibrato * MathF.Tau + start) + 0.25f * shake * (0.15f + rough));
            float step = height / AudioClip.Rate;
            turn += step;
            if (turn >= 1f) turn -= 1f;
            float breath = (chance.NextSingle() * 2f - 1f) * (0.12f + 0.5f * rough);
            return Saw(turn, step) + breath;
        });

        var mouth = new Tape(seconds);
        float[] places = mouths[vowel];
        for (int i = 0; i < places.Length; i++)
            mouth.Add(new Tape(seconds).Add(cords).BandPass(places[i] * size, 5f - rough * 2f), gain: weights[i] * (1f + rough * i * 0.5f));
        return mouth.Drive(1f + 2f * rough);
    }

    /// <summary>A falling ramp with its corner rounded, so that high voices don't hiss.</summary>
    private static float Saw(float turn, float step)
    {
        float value = 1f - 2f * turn;
        if (turn < step)
        {
            float t = turn / step;
            return value + (t + t - t * t - 1f);
        }

        if (turn > 1f - step)
        {
            float t = (turn - 1f) / step;
            return value + (t * t + t + t + 1f);
        }

        return value;
    }
}
