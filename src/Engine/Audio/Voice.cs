namespace Whistlemark.Engine.Audio;

/// <summary>How a voice sounds: its speed (negative runs backwards), its loudness on each side, its share in the echo.</summary>
internal readonly record struct Delivery(float Speed, bool Loop, float Left, float Right, float Echo, float FadeIn = 0f, float FadeOut = 0f);

/// <summary>A hold on a voice for as long as it speaks for the one who began it.</summary>
internal readonly record struct Hearing(Voice Voice, int Number)
{
    public bool IsOver => Voice is null || Voice.Number != Number || Voice.Clip is null;
}

/// <summary>One sound being heard, and where it is in its clip.</summary>
internal sealed class Voice
{
    /// <summary>Seconds in which loudness may change without a click.</summary>
    private const float LeastFade = 0.009f;

    private Delivery delivery;
    private double place;
    private float left, right;
    private bool leaving;

    public AudioClip? Clip { get; private set; }

    /// <summary>Counts the sounds that this voice has been.</summary>
    public int Number { get; private set; }

    /// <summary>Keeps its place and is silent.</summary>
    public bool IsHeld { get; set; }

    public void Begin(AudioClip clip, double at, Delivery how)
    {
        Number++;
        (Clip, place, delivery, leaving, IsHeld) = (clip, at, how, false, false);
        // From the start of a clip the attack must be whole; a jump into its middle fades in.
        (left, right) = at == 0 && how.FadeIn == 0f ? (how.Left, how.Right) : (0f, 0f);
    }

    public void Change(Delivery how) => delivery = how;

    /// <summary>Fades out, if only within milliseconds, so that a stop is no click.</summary>
    public void Leave() => leaving = true;

    /// <summary>Adds this voice to a stretch of stereo sound and to what goes to the echo.</summary>
    public void Mix(Span<float> output, Span<float> echo)
    {
        if (Clip is not { } clip) return;
        float[]? samples = clip.Samples;
        int frames = clip.Frames, channels = clip.Channels;
        // A sound that is still being made comes in softly wherever it has got to by then.
        if (samples is null) left = right = 0f;
        float step = 1f / (AudioClip.Rate * MathF.Max(LeastFade, leaving ? delivery.FadeOut : delivery.FadeIn));
        for (int i = 0; i < output.Length; i += 2)
        {
            left = Approach(left, leaving || IsHeld ? 0f : delivery.Left, step);
            right = Approach(right, leaving || IsHeld ? 0f : delivery.Right, step);
            if (leaving && left == 0f && right == 0f)
            {
                Clip = null;
                return;
            }

            if (IsHeld && left == 0f && right == 0f) return;
            if (samples is not null)
            {
                int at = (int)place, next = at + 1 < frames ? at + 1 : delivery.Loop ? 0 : at;
                float share = (float)(place - at);
                float first = samples[at * channels], second = samples[at * channels + channels - 1];
                first = (first + (samples[next * channels] - first) * share) * left;
                second = (second + (samples[next * channels + channels - 1] - second) * share) * right;
                output[i] += first;
                output[i + 1] += second;
                echo[i] += first * delivery.Echo;
                echo[i + 1] += second * delivery.Echo;
            }

            place += delivery.Speed;
            if (place >= 0 && place < frames) continue;
            if (!delivery.Loop)
            {
                Clip = null;
                return;
            }

            place -= Math.Floor(place / frames) * frames;
            if (place >= frames) place = 0;
        }
    }

    private static float Approach(float from, float to, float step) =>
        from < to ? MathF.Min(from + step, to) : MathF.Max(from - step, to);
}
