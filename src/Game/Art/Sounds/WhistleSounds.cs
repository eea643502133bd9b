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
        return tape.Peak(0.65f).Samples;
    }

    private static Tape One(float length, int seed)
    {
        var chance = new Random(seed);
        float lasting = length + 0.02f, turn = 0f, pace = 1f, depth = 0.6f, next = 0.6f;
        // The breath builds up, sags a little and breaks off; pitch and pea follow it.
        float Breath(float time) => MathF.Min(1f, time / 0.025f) * MathF.Min(1f, MathF.Max(0f, length - time) / 0.045f) * (1f - 0.08f * time / length);
        var pea = new Tape(lasting).Each((_, time) =>
        {
            turn += pace * (24f + 16f * Breath(time)) / AudioClip.Rate;
            if (turn >= 1f)
            {
                // Every round of the pea is another: it tumbles, and hits the wall where it likes.
                turn -= 1f;
                pace = 0.8f + 0.4f * chance.NextSingle();
                (depth, next) = (next, 0.35f + 0.5f * chance.NextSingle());
            }

            // It shuts the mouth quickly and leaves it slowly.
            return 1f - (depth + (next - depth) * turn) * MathF.Pow(0.5f + 0.5f * MathF.Cos(turn * MathF.Tau), 1.6f);
        });

        float Open(float time) => pea.Samples[Math.Min((int)(time * AudioClip.Rate), pea.Samples.Length - 1)];
        float Height(float time) => 2350f + 420f * Breath(time) + 190f * Open(time);
        var tone = Tape.Tone(lasting, Height)
            .Add(Tape.Tone(lasting, time => Height(time) * 2f), gain: 0.2f)
            .Add(Tape.Tone(lasting, time => Height(time) * 3f), gain: 0.08f)
            .Shape(Open);
        var air = Tape.Noise(lasting, seed).BandPass(3300f, 0.8f).Shape(time => 0.5f + 0.5f * Open(time));
        return tone.Add(air, gain: 0.35f).Shape(Breath);
    }
}
