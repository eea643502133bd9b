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
        IsPlaying = 64,
    }

    [ReplayTokenSerialize("Serialize Flags")]
    public ReplayAudioSerializeFlags SerializeFlags { get; private set; }

    /// <summary>Place in the clip.</summary>
    [ReplayTokenSerialize("Time Samples")]
    public int TimeSample { get; private set; }

    /// <summary>Pitch, volume, pan, blend and reverb, of which the flags tell the recorded ones.</summary>
    public AudioValues Values { get; private set; }

    public bool IsPlaying => Has(ReplayAudioSerializeFlags.IsPlaying);

    public void UpdateFromAudioSource(AudioSource audio, ReplayAudioSerializeFlags flags)
    {
        SerializeFlags = flags | (audio.IsPlaying ? ReplayAudioSerializeFlags.IsPlaying : 0);
        TimeSample = audio.TimeSamples;
        Values = new AudioValues(audio.Pitch, audio.Volume, audio.Pan, audio.SpatialBlend, audio.ReverbMix);
    }

    public override void OnReplaySerialize(ReplayState state)
    {
        state.Write((byte)SerializeFlags);
        state.Write(TimeSample);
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
        SerializeFlags = (ReplayAudioSerializeFlags)state.ReadByte();
        TimeSample = state.ReadInt32();
        Values = new AudioValues(
            Read(ReplayAudioSerializeFlags.Pitch), Read(ReplayAudioSerializeFlags.Volume), Read(ReplayAudioSerializeFlags.StereoPan),
            Read(ReplayAudioSerializeFlags.SpatialBlend), Read(ReplayAudioSerializeFlags.ReverbZoneMix));

        float Read(ReplayAudioSerializeFlags flag) => Has(flag) ? Axes.Read(state, Has(ReplayAudioSerializeFlags.LowPrecision)) : 0f;
    }

    private bool Has(ReplayAudioSerializeFlags flag) => (SerializeFlags & flag) != 0;
}

/// <summary>The values of an audio source that can be recorded.</summary>
public readonly record struct AudioValues(float Pitch, float Volume, float StereoPan, float SpatialBlend, float ReverbZoneMix)
{
    public static AudioValues Lerp(in AudioValues from, in AudioValues to, float share) => new(
        Scalars.Blend(from.Pitch, to.Pitch, share), Scalars.Blend(from.Volume, to.Volume, share), Scalars.Blend(from.StereoPan, to.StereoPan, share),
        Scalars.Blend(from.SpatialBlend, to.SpatialBlend, share), Scalars.Blend(from.ReverbZoneMix, to.ReverbZoneMix, share));
}
