using Whistlemark.Engine.Audio;

namespace Whistlemark.Art.Sounds;

/// <summary>
/// A stretch of mono sound while it is being made. Every step changes the tape and hands it on, so that a
/// sound reads as the list of what is done to it.
/// </summary>
internal sealed class Tape(float seconds)
{
    public float[] Samples { get; } = new float[(int)MathF.Round(seconds * AudioClip.Rate)];

    /// <summary>White noise, always the same for the same seed.</summary>
    public static Tape Noise(float seconds, int seed)
    {
        var chance = new Random(seed);
        return new Tape(seconds).Each((_, _) => chance.NextSingle() * 2f - 1f);
    }

    /// <summary>A tone whose height in hertz may change over time.</summary>
    public static Tape Tone(float seconds, Func<float, float> hertz)
    {
        double turn = 0;
        return new Tape(seconds).Each((_, time) =>
        {
            turn += hertz(time) / AudioClip.Rate;
            return MathF.Sin((float)(turn - Math.Floor(turn)) * MathF.Tau);
        });
    }

    /// <summary>Replaces each sample by a function of it and its time.</summary>
    public Tape Each(Func<float, float, float> change)
    {
        for (int i = 0; i < Samples.Length; i++) Samples[i] = change(Samples[i], i / (float)AudioClip.Rate);
        return this;
    }

    /// <summary>Shapes the loudness over time.</summary>
    public Tape Shape(Func<float, float> loudness) => Each((sample, time) => sample * loudness(time));

    /// <summary>Rises within an attack and dies away: at <paramref name="half"/> seconds half of it is left.</summary>
    public Tape Strike(float attack, float half) =>
        Shape(time => MathF.Min(1f, time / attack) * MathF.Pow(0.5f, MathF.Max(0f, time - attack) / half));

    public Tape LowPass(float hertz, float sharpness = 0.707f) => Filter(Resonance.LowPass(hertz, sharpness));

    public Tape HighPass(float hertz, float sharpness = 0.707f) => Filter(Resonance.HighPass(hertz, sharpness));

    /// <summary>Keeps what lies round a frequency; the sharper, the narrower.</summary>
    public Tape BandPass(float hertz, float sharpness) => Filter(Resonance.BandPass(hertz, sharpness));

    public Tape Gain(float factor) => Each((sample, _) => sample * factor);

    /// <summary>Lays another sound over this one; what runs past the end is lost, or comes round to the start on a loop.</summary>
    public Tape Add(Tape other, float at = 0f, float gain = 1f, float speed = 1f, bool round = false)
    {
        int place = (int)(at * AudioClip.Rate), length = (int)((other.Samples.Length - 1) / speed);
        for (int i = 0; i < length; i++)
        {
            int to = place + i;
            if (to >= Samples.Length)
            {
                if (!round) break;
                to %= Samples.Length;
            }

            float from = i * speed;
            int whole = (int)from;
            Samples[to] += gain * (other.Samples[whole] + (other.Samples[whole + 1] - other.Samples[whole]) * (from - whole));
        }

        return this;
    }

    /// <summary>Brings the loudest sample to a level below 1.</summary>
    public Tape Peak(float level)
    {
        float loudest = 0f;
        foreach (float sample in Samples) loudest = MathF.Max(loudest, MathF.Abs(sample));
        return loudest > 0f ? Gain(level / loudest) : this;
    }

    /// <summary>Bends what is loud, as a throat or a loudspeaker does.</summary>
    public Tape Drive(float amount) => Each((sample, _) => MathF.Tanh(sample * amount));

    /// <summary>
    /// Filters a loop as if it had always been running: a first round fills the filter's memory, so that the end meets the start.
    /// </summary>
    public Tape FilterLoop(Resonance filter)
    {
        foreach (float sample in Samples) filter.Pass(sample);
        return Filter(filter);
    }

    private Tape Filter(Resonance filter)
    {
        for (int i = 0; i < Samples.Length; i++) Samples[i] = filter.Pass(Samples[i]);
        return this;
    }
}
