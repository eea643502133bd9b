namespace Whistlemark.Engine.Audio;

/// <summary>
/// A place that sounds: one clip that can be paused and sought, and any number of one-shots on top. It keeps
/// its own time in the game's unscaled clock, so a silent or hurried game behaves like one that is heard.
/// </summary>
public sealed class AudioSource : Component
{
    /// <summary>A replay corrects the time again and again; only a jump that could be heard moves what sounds.</summary>
    private const float AudibleJump = 0.15f;

    private readonly List<Hearing> oneShots = [];
    private AudioClip? clip;
    private Hearing heard;
    private double time;
    private bool paused;

    /// <summary>The main sound. Another clip silences the one before and waits for <see cref="Play"/>.</summary>
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value) return;
            Stop();
            clip = value;
        }
    }

    /// <summary>0..1, for one-shots too.</summary>
    public float Volume { get; set; } = 1f;

    /// <summary>Speed and height of the sound: 2 is an octave up, a negative value runs backwards.</summary>
    public float Pitch { get; set; } = 1f;

    public bool Loop { get; set; }

    /// <summary>-1 is left, 1 is right.</summary>
    public float Pan { get; set; }

    /// <summary>0 sounds everywhere alike, 1 from where the object stands.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Metres up to which a sound in a place keeps its full loudness.</summary>
    public float FullUntil { get; set; } = 8f;

    /// <summary>Seconds in which <see cref="Clip"/> gives way to the next; the next comes in three times as fast.</summary>
    public float Fade { get; set; }

    /// <summary>How much the stands answer, 0..1.</summary>
    public float ReverbMix { get; set; }

    /// <summary>Begins to play <see cref="Clip"/> as soon as the object wakes.</summary>
    public bool PlayOnWake { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Place in the clip in seconds; may be set while it plays.</summary>
    public float Time
    {
        get => (float)time;
        set
        {
            double before = time;
            time = Math.Clamp(value, 0f, clip?.Length ?? 0f);
            if (!IsPlaying || Math.Abs(time - before) < AudibleJump) return;
            Silence();
            Sound();
        }
    }

    /// <summary>Place in the clip in samples.</summary>
    public int TimeSamples
    {
        get => (int)(time * AudioClip.Rate);
        set => Time = value / (float)AudioClip.Rate;
    }

    /// <summary>Plays the clip from its start, or from its end when it runs backwards.</summary>
    public void Play()
    {
        if (clip is null || !IsActiveAndEnabled) return;
        Silence();
        clip.Load();
        time = Pitch < 0f ? clip.Length : 0;
        paused = false;
        IsPlaying = true;
        Sound();
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        paused = true;
        Silence();
    }

    public void Resume()
    {
        if (!paused || !IsActiveAndEnabled) return;
        paused = false;
        IsPlaying = true;
        Sound();
    }

    public void Stop()
    {
        IsPlaying = paused = false;
        time = 0;
        Silence();
    }

    /// <summary>Plays a sound once over whatever else sounds here, at the pitch that the source has now.</summary>
    public void PlayOneShot(AudioClip? sound, float volume = 1f)
    {
        if (sound is null || !IsActiveAndEnabled) return;
        sound.Load();
        if (!AudioOutput.IsOpen) return;
        oneShots.RemoveAll(static shot => shot.IsOver);
        oneShots.Add(AudioOutput.Mixer.Begin(sound, Pitch < 0f ? sound.Frames - 1 : 0, Deliver(Volume * volume, false)));
    }

    protected internal override void OnEnable()
    {
        if (PlayOnWake) Play();
    }

    protected internal override void OnDisable()
    {
        Stop();
        foreach (var shot in oneShots) AudioOutput.Mixer.End(shot);
        oneShots.Clear();
    }

    protected internal override void OnAfterFrame()
    {
        if (!IsPlaying || clip is null) return;
        time += GameTime.RealDelta * Pitch;
        if (time < 0 || time >= clip.Length)
        {
            if (!Loop)
            {
                // What is heard ends by itself: its last moments may still be on their way to the ear.
                heard = default;
                Stop();
                return;
            }

            time -= Math.Floor(time / clip.Length) * clip.Length;
        }

        if (!heard.IsOver) AudioOutput.Mixer.Change(heard, Deliver(Volume, Loop, Fade));
        // Begun before the loudspeakers were found, or while too many others sounded.
        else if (Loop) Sound();
    }

    private void Sound()
    {
        if (AudioOutput.IsOpen && clip is not null)
            heard = AudioOutput.Mixer.Begin(clip, Math.Min(time * AudioClip.Rate, clip.Frames - 1), Deliver(Volume, Loop, Fade));
    }

    private void Silence()
    {
        if (!heard.IsOver) AudioOutput.Mixer.End(heard);
        heard = default;
    }

    private Delivery Deliver(float volume, bool loop, float fade = 0f)
    {
        float side = Pan, share = 1f;
        if (SpatialBlend > 0f && AudioListener.Current is { } ears)
        {
            var (heardSide, heardShare) = ears.Hear(Transform.Position, FullUntil);
            side = Scalars.Blend(Pan, heardSide * 0.8f, SpatialBlend);
            share = Scalars.Blend(1f, heardShare, SpatialBlend);
        }

        volume = Math.Clamp(volume, 0f, 1f) * share;
        // The stands answer from all sides: what is far away loses less of its echo than of itself.
        float echo = ReverbMix / MathF.Sqrt(MathF.Max(share, 0.1f));
        return new Delivery(Pitch, loop, volume * MathF.Min(1f, 1f - side), volume * MathF.Min(1f, 1f + side), echo, fade / 3f, fade);
    }
}
