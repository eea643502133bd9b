using Whistlemark.Engine.Audio;

namespace Whistlemark.Art.Sounds;

/// <summary>A filter of the second order: what a mouth, a leather ball or a loudspeaker does to a sound.</summary>
internal sealed class Resonance
{
    private readonly float b0, b1, b2, a1, a2;
    private float z1, z2;

    private Resonance(float b0, float b1, float b2, float a0, float a1, float a2) =>
        (this.b0, this.b1, this.b2, this.a1, this.a2) = (b0 / a0, b1 / a0, b2 / a0, a1 / a0, a2 / a0);

    public static Resonance LowPass(float hertz, float sharpness)
    {
        var (cosine, alpha) = Angle(hertz, sharpness);
        return new Resonance((1f - cosine) / 2f, 1f - cosine, (1f - cosine) / 2f, 1f + alpha, -2f * cosine, 1f - alpha);
    }

    public static Resonance HighPass(float hertz, float sharpness)
    {
        var (cosine, alpha) = Angle(hertz, sharpness);
        return new Resonance((1f + cosine) / 2f, -1f - cosine, (1f + cosine) / 2f, 1f + alpha, -2f * cosine, 1f - alpha);
    }

    public static Resonance BandPass(float hertz, float sharpness)
    {
        var (cosine, alpha) = Angle(hertz, sharpness);
        return new Resonance(alpha, 0f, -alpha, 1f + alpha, -2f * cosine, 1f - alpha);
    }

    public float Pass(float input)
    {
        float output = b0 * input + z1;
        z1 = b1 * input - a1 * output + z2;
        z2 = b2 * input - a2 * output;
        return output;
    }

    private static (float Cosine, float Alpha) Angle(float hertz, float sharpness)
    {
        var (sine, cosine) = MathF.SinCos(MathF.Tau * hertz / AudioClip.Rate);
        return (cosine, sine / (2f * sharpness));
    }
}
