namespace Whistlemark.Engine.Audio;

/// <summary>Adds up all voices. The device asks for sound on its own thread; the game changes voices on its own.</summary>
internal sealed class Mixer
{
    private const int MostVoices = 64;

    private readonly Lock changing = new();
    private readonly Voice[] voices = [.. Enumerable.Range(0, MostVoices).Select(static _ => new Voice())];
    private readonly Echo echo = new();
    private float[] sent = new float[8192];
    private float volume;

    /// <summary>Loudness of everything, 0..1.</summary>
    public float Volume { get; set; } = 1f;

    /// <summary>Lets a sound begin; it is over at once while too many others sound.</summary>
    public Hearing Begin(AudioClip clip, double at, Delivery how)
    {
        lock (changing)
        {
            if (Array.Find(voices, static voice => voice.Clip is null) is not { } free) return default;
            free.Begin(clip, at, how);
            return new Hearing(free, free.Number);
        }
    }

    public void Change(Hearing heard, Delivery how)
    {
        lock (changing)
        {
            if (!heard.IsOver) heard.Voice.Change(how);
        }
    }

    public void End(Hearing heard)
    {
        lock (changing)
        {
            if (!heard.IsOver) heard.Voice.Leave();
        }
    }

    /// <summary>Silences what sounds now, until it is let go on from where it was. What begins meanwhile is heard.</summary>
    public void Hold(bool hold)
    {
        lock (changing)
        {
            foreach (var voice in voices) voice.IsHeld = hold && voice.Clip is not null;
        }
    }

    public void Mix(Span<float> output)
    {
        if (sent.Length < output.Length) sent = new float[output.Length];
        var toEcho = sent.AsSpan(0, output.Length);
        output.Clear();
        toEcho.Clear();
        lock (changing)
        {
            foreach (var voice in voices) voice.Mix(output, toEcho);
        }

        echo.Mix(toEcho, output);
        for (int i = 0; i < output.Length; i++)
        {
            volume += (Volume - volume) * 0.001f;
            output[i] = Soften(output[i] * volume);
        }
    }

    /// <summary>Leaves quiet sound alone and bends what is too loud, where cutting it off would crackle.</summary>
    private static float Soften(float sample)
    {
        const float knee = 0.8f;
        float size = MathF.Abs(sample);
        if (size <= knee) return sample;
        float over = (size - knee) / (1f - knee);
        return MathF.CopySign(knee + (1f - knee) * over / (1f + over), sample);
    }
}
