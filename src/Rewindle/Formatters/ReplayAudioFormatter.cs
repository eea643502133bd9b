/*
 * Holds what an audio source sounds like at one moment, for recording and playback.
 * UpdateFromAudioSource takes the values, OnReplaySerialize writes those that the flags name, and
 * OnReplayDeserialize reads them back in the same order. One byte of flags carries both the
 * settings, which say what is recorded and how precisely, and whether the source was playing.
 * SyncAudioSource sets the chosen values on a source through AudioValues, which can also blend two
 * snapshots.
 */
using Whistlemark.Engine.Audio;

namespace Rewindle.Formatters;

/// <summary>How something sounds.</summary>
public sealed class ReplayAudioFormatter : ReplayFormatter
{
    [Flags]
    public enum ReplayAudioSerializeFlags : byte
    {
        None = 0,
        Pitch = 1,
        Volume = 2,
        StereoPan = 4,
        SpatialBlend = 8,
        ReverbZoneMix = 16,
        LowPrecision = 32,
        /// <summary>
        /// Unlike the other bits this is no setting but part of the snapshot: GetSerializeFlags
        /// leaves it out, and UpdateFromAudioSource sets it each time.
        /// </summary>
        IsPlaying = 64,
    }

    [ReplayTokenSerialize("Serialize Flags")]
    public ReplayAudioSerializeFlags SerializeFlags { get; private set; }

    /// <summary>Place in the clip.</summary>
    [ReplayTokenSerialize("Time Samples")]
    public int TimeSample { get; private set; }

    /// <summary>Pitch, volume, pan, blend and reverb, of which the flags tell the recorded ones.</summary>
    public AudioValues Values { get; private set; }

    [ReplayTokenSerialize("Pitch")]
    public float Pitch => Values.Pitch;

    [ReplayTokenSerialize("Volume")]
    public float Volume => Values.Volume;

    [ReplayTokenSerialize("Stereo Pan")]
    public float StereoPan => Values.StereoPan;

    [ReplayTokenSerialize("Spatial Blend")]
    public float SpatialBlend => Values.SpatialBlend;

    [ReplayTokenSerialize("Reverb Zone Mix")]
    public float ReverbZoneMix => Values.ReverbZoneMix;

    public bool IsPlaying
    {
        get => Has(ReplayAudioSerializeFlags.IsPlaying);
        // The & binds before the |, so the bit is cleared first and then set if wanted: flags of 3
        // become 67 for true and stay 3 for false.
        set => SerializeFlags = SerializeFlags & ~ReplayAudioSerializeFlags.IsPlaying | (value ? ReplayAudioSerializeFlags.IsPlaying : 0);
    }

    public static ReplayAudioSerializeFlags GetSerializeFlags(
        bool pitch, bool volume, bool stereoPan, bool spatialBlend, bool reverbZoneMix, RecordPrecision precision)
    {
        // Pitch and volume in half precision give 1 + 2 + 32 = 35.
        return When(pitch, ReplayAudioSerializeFlags.Pitch) | When(volume, ReplayAudioSerializeFlags.Volume)
            | When(stereoPan, ReplayAudioSerializeFlags.StereoPan) | When(spatialBlend, ReplayAudioSerializeFlags.SpatialBlend)
            | When(reverbZoneMix, ReplayAudioSerializeFlags.ReverbZoneMix)
            | When(precision == RecordPrecision.HalfPrecision16Bit, ReplayAudioSerializeFlags.LowPrecision);

        static ReplayAudioSerializeFlags When(bool condition, ReplayAudioSerializeFlags flag) => condition ? flag : 0;
    }

    public void UpdateFromAudioSource(AudioSource audio, ReplayAudioSerializeFlags flags)
    {
        // Must come before IsPlaying, which changes a bit of the same byte; the other way round
        // that bit would be overwritten.
        SerializeFlags = flags;
        IsPlaying = audio.IsPlaying;
        TimeSample = audio.TimeSamples;
        // All five are taken regardless of the flags, which only matter when writing.
        Values = new AudioValues(audio.Pitch, audio.Volume, audio.Pan, audio.SpatialBlend, audio.ReverbMix);
    }

    /// <summary>
    /// The caller's flags count here, not those of the snapshot. The place in the clip and whether
    /// it plays are not applied.
    /// </summary>
    public void SyncAudioSource(AudioSource audio, ReplayAudioSerializeFlags flags) => Values.ApplyTo(audio, flags);

    public override void OnReplaySerialize(ReplayState state)
    {
        state.Write((byte)SerializeFlags);
        state.Write(TimeSample);
        // The order of these five calls is the recorded format and has to match the arguments in
        // OnReplayDeserialize.
        Write(ReplayAudioSerializeFlags.Pitch, Values.Pitch);
        Write(ReplayAudioSerializeFlags.Volume, Values.Volume);
        Write(ReplayAudioSerializeFlags.StereoPan, Values.StereoPan);
        Write(ReplayAudioSerializeFlags.SpatialBlend, Values.SpatialBlend);
        Write(ReplayAudioSerializeFlags.ReverbZoneMix, Values.ReverbZoneMix);

        void Write(ReplayAudioSerializeFlags flag, float value)
        {
            if (Has(flag)) Axes.Write(state, value, Has(ReplayAudioSerializeFlags.LowPrecision));
        }
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        // Read first, since the flags tell which values follow and in which precision.
        SerializeFlags = (ReplayAudioSerializeFlags)state.ReadByte();
        TimeSample = state.ReadInt32();
        // Arguments are evaluated from left to right, so each Read takes its value from the state
        // in the order of writing.
        Values = new AudioValues(
            Read(ReplayAudioSerializeFlags.Pitch), Read(ReplayAudioSerializeFlags.Volume), Read(ReplayAudioSerializeFlags.StereoPan),
            Read(ReplayAudioSerializeFlags.SpatialBlend), Read(ReplayAudioSerializeFlags.ReverbZoneMix));

        // A value that was not recorded takes nothing from the state and becomes 0. Only recorded
        // ones should therefore be named to SyncAudioSource: a volume of 0 would silence the
        // source.
        float Read(ReplayAudioSerializeFlags flag) => Has(flag) ? Axes.Read(state, Has(ReplayAudioSerializeFlags.LowPrecision)) : 0f;
    }

    private bool Has(ReplayAudioSerializeFlags flag) => (SerializeFlags & flag) != 0;
}

/// <summary>The values of an audio source that can be recorded.</summary>
public readonly record struct AudioValues(float Pitch, float Volume, float StereoPan, float SpatialBlend, float ReverbZoneMix)
{
    /// <summary>
    /// Blends all five by the same share, whether recorded or not; flags come in only with ApplyTo.
    /// </summary>
    public static AudioValues Lerp(in AudioValues from, in AudioValues to, float share) => new(
        Scalars.Blend(from.Pitch, to.Pitch, share), Scalars.Blend(from.Volume, to.Volume, share), Scalars.Blend(from.StereoPan, to.StereoPan, share),
        Scalars.Blend(from.SpatialBlend, to.SpatialBlend, share), Scalars.Blend(from.ReverbZoneMix, to.ReverbZoneMix, share));

    /// <summary>Sets those of a source's values that the flags name.</summary>
    internal void ApplyTo(AudioSource audio, ReplayAudioFormatter.ReplayAudioSerializeFlags flags)
    {
        // Each value has its own flag, and one that is not named stays as the source has it.
        if (flags.HasFlag(ReplayAudioFormatter.ReplayAudioSerializeFlags.Pitch)) audio.Pitch = Pitch;
        if (flags.HasFlag(ReplayAudioFormatter.ReplayAudioSerializeFlags.Volume)) audio.Volume = Volume;
        if (flags.HasFlag(ReplayAudioFormatter.ReplayAudioSerializeFlags.StereoPan)) audio.Pan = StereoPan;
        if (flags.HasFlag(ReplayAudioFormatter.ReplayAudioSerializeFlags.SpatialBlend)) audio.SpatialBlend = SpatialBlend;
        if (flags.HasFlag(ReplayAudioFormatter.ReplayAudioSerializeFlags.ReverbZoneMix)) audio.ReverbMix = ReverbZoneMix;
    }
}
