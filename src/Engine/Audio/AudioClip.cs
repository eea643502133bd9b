namespace Whistlemark.Engine.Audio;

public enum ClipLoadState
{
    Unloaded,
    Loading,
    Loaded,
    Failed,
}

/// <summary>
/// A sound of a known length whose samples are made when they are first wanted, away from the game's thread.
/// Where nothing can be heard nothing is made: the clip then counts as loaded and only its length matters.
/// </summary>
public sealed class AudioClip(string name, float seconds, int channels, Func<float[]> make)
{
    /// <summary>Samples a second, of every clip and of the mixer.</summary>
    public const int Rate = 44100;

    private readonly Lock loading = new();
    private volatile float[]? samples;
    private volatile ClipLoadState state;

    public string Name => name;

    /// <summary>Length in seconds.</summary>
    public float Length { get; } = seconds;

    /// <summary>1, or 2 with left and right in turn.</summary>
    public int Channels => channels;

    /// <summary>Length in frames: one sample for each channel.</summary>
    public int Frames { get; } = (int)MathF.Round(seconds * Rate);

    public ClipLoadState LoadState => state;

    /// <summary>The sound itself, or null until it is loaded.</summary>
    internal float[]? Samples => samples;

    /// <summary>Asks for the samples; harmless when they are there or on their way.</summary>
    public void Load()
    {
        lock (loading)
        {
            // One that was asked for before the loudspeakers were found has yet to be made.
            if (state != ClipLoadState.Unloaded && !(state == ClipLoadState.Loaded && samples is null)) return;
            state = AudioOutput.IsOpen ? ClipLoadState.Loading : ClipLoadState.Loaded;
            if (state != ClipLoadState.Loading) return;
            if (AudioOutput.IsRecording) Make();
            else Task.Run(Make);
        }
    }

    /// <summary>Makes the samples here and now, for tools that look at a sound.</summary>
    public float[] Render() => samples ?? make();

    public override string ToString() => name;

    internal void Make()
    {
        try
        {
            float[] made = make();
            if (made.Length != Frames * channels)
                throw new InvalidOperationException($"{made.Length} samples where {Frames * channels} were promised.");
            samples = made;
            state = ClipLoadState.Loaded;
        }
        catch (Exception error)
        {
            Log.Error($"The sound {name} could not be made: {error}");
            state = ClipLoadState.Failed;
        }
    }
}
