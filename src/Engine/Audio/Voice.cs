namespace Whistlemark.Engine.Audio;

/// <summary>How a voice sounds: its speed (negative runs backwards), its loudness on each side, its share in the echo.</summary>
internal readonly record struct Delivery(float Speed, bool Loop, float Left, float Right, float Echo);

/// <summary>A hold on a voice for as long as it speaks for the one who began it.</summary>
internal readonly record struct Hearing(Voice Voice, int Number)
{
    public bool IsOver => Voice is null || Voice.Number != Number || Voice.Clip is null;
}

/// <summary>One sound being heard, and where it is in its clip.</summary>
internal sealed class Voice
{
    private const float GainStep = 1f / 400f;

    private Delivery delivery;
    private double place;
    private float left, right;
    private bool leaving;

    public AudioClip? Clip { get; private set; }

    /// <summary>Counts the sounds that this voice has been.</summary>
    public int Number { get; private set; }

    public void Begin(AudioClip clip, double at, Delivery how)
    {
        Number++;
        (Clip, place, delivery, leaving) = (clip, at, how, false);
        // From the start of a clip the attack must be whole; a jump into its middle fades in.
        (left, right) = at == 0 ? (how.Left, how.Right) : (0f, 0f);
    }

    public void Change(Delivery how) => delivery = how;

    /// <summary>Fades out within milliseconds, so that a stop is no click.</summary>
    public void Leave() => leaving = true;

    /// <summary>Adds this voice to a stretch of stereo sound and to what goes to the echo.</summary>
    public void Mix(Span<float> output, Span<float> echo)
    {
        if (Clip is not { } clip) return;
        float[]? samples = clip.Samples;
        int frames = clip.Frames, channels = clip.Channels;
        for (int i = 0; i < output.Length; i += 2)
        {
            left = Approach(left, leaving ? 0f : delivery.Left);
            right = Approach(right, leaving ? 0f : delivery.Right);
            if (leaving && left == 0f && right == 0f)
            {
                Clip = null;
                return;
            }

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

    private static float Approach(float from, float to) =>
        from < to ? MathF.Min(from + GainStep, to) : MathF.Max(from - GainStep, to);
}
