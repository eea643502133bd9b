using Whistlemark.Engine.Audio;

namespace Whistlemark.Art.Sounds;

/// <summary>
/// The referee's whistle with a pea in it: the pea chops the tone some forty times a second and never quite evenly.
/// </summary>
internal static class WhistleSounds
{
    /// <summary>A pattern of blows, each with its start and length in seconds.</summary>
    public static float[] Blow(float seconds, params (float At, float Length)[] blows)
    {
        var tape = new Tape(seconds);
        for (int i = 0; i < blows.Length; i++) tape.Add(One(blows[i].Length, seed: 31 + i), blows[i].At);
        return tape.Peak(0.85f).Samples;
    }

    private static Tape One(float length, int seed)
    {
        var chance = new Random(seed);
        float wander = 0f, pea = 0f;
        // The breath builds up and breaks off; pitch and pea follow it.
        float Breath(float time) => MathF.Min(1f, time / 0.022f) * MathF.Min(1f, MathF.Max(0f, length - time) / 0.035f);
        var trill = new Tape(length + 0.02f).Each((_, time) =>
        {
            wander += (chance.NextSingle() - 0.5f) * 0.02f - wander * 0.002f;
            pea += (36f + 9f * Breath(time) + 14f * wander) / AudioClip.Rate;
            return 0.5f + 0.5f * MathF.Sin(pea * MathF.Tau);
        });

        float Chop(float time) => trill.Samples[Math.Min((int)(time * AudioClip.Rate), trill.Samples.Length - 1)];
        float Height(float time) => 2520f + 330f * Breath(time) + 95f * Chop(time);
        var tone = Tape.Tone(length + 0.02f, Height)
            .Add(Tape.Tone(length + 0.02f, time => Height(time) * 1.093f), gain: 0.55f)
            .Add(Tape.Tone(length + 0.02f, time => Height(time) * 2.01f), gain: 0.16f)
            .Add(Tape.Tone(length + 0.02f, time => Height(time) * 3.02f), gain: 0.05f)
            .Shape(time => 0.42f + 0.58f * Chop(time));
        var air = Tape.Noise(length + 0.02f, seed).BandPass(3400f, 1.2f).Shape(time => 0.6f + 0.4f * Chop(time));
        return tone.Add(air, gain: 0.3f).Shape(Breath);
    }
}
