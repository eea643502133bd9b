using Rewindle.Formatters;
using Rewindle.Operations;
using Whistlemark.Engine.Audio;
using Flags = Rewindle.Formatters.ReplayAudioFormatter.ReplayAudioSerializeFlags;

namespace Rewindle.Recorders;

/// <summary>
/// Records an audio source. The replay starts its clip again where it started, at the speed and in the direction of
/// the playback.
/// </summary>
public sealed class ReplayAudio : ReplayRecordableBehaviour
{
    /// <summary>Noted when a clip starts: from here it plays forwards.</summary>
    public const ushort AudioEventIDForward = 14;

    /// <summary>Noted when it ends: from here it plays backwards.</summary>
    public const ushort AudioEventIDBackward = 15;

    private static readonly ReplayAudioFormatter formatter = new();

    private AudioValues lastAudio, targetAudio;
    private Flags deserializeFlags;
    private bool lastPlayState;
    private float lastPlayTime;

    /// <summary>Paused together with the replay, and not before it by the game.</summary>
    private bool isHeld;

    /// <summary>The source to record; without one, that of the same object.</summary>
    public AudioSource? ObservedAudio { get; set; }

    public bool ReplayPitch { get; set; } = true;

    public bool ReplayVolume { get; set; } = true;

    public bool ReplayStereoPan { get; set; }

    public bool ReplaySpatialBlend { get; set; }

    public bool ReplayReverbZoneMix { get; set; }

    public RecordPrecision RecordPrecision { get; set; } = RecordPrecision.HalfPrecision16Bit;

    public bool Interpolate { get; set; } = true;

    private AudioSource? Source => Observed(ObservedAudio) is { Enabled: true } source ? source : null;

    public override void OnReplaySerialize(ReplayState state)
    {
        if (Source is not { } audio) return;
        formatter.UpdateFromAudioSource(audio, ReplayAudioFormatter.GetSerializeFlags(
            ReplayPitch, ReplayVolume, ReplayStereoPan, ReplaySpatialBlend, ReplayReverbZoneMix, RecordPrecision));
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        lastAudio = targetAudio;
        formatter.OnReplayDeserialize(state);
        deserializeFlags = formatter.SerializeFlags;
        targetAudio = formatter.Values;
    }

    protected override void OnFirstFrame()
    {
        if (Source is null) Log.Warn($"Replay audio '{this}' will not record or replay because the observed audio has not been assigned", this);
    }

    protected override void OnUpdate()
    {
        if (!IsRecording || Source is not { } audio) return;
        if (audio.IsPlaying && (!lastPlayState || audio.Time < lastPlayTime)) NoteStart(audio);
        lastPlayState = audio.IsPlaying;
        lastPlayTime = audio.Time;
    }

    protected internal override void OnReplayUpdate(float t)
    {
        if (Source is not { } audio) return;
        var values = Interpolate ? AudioValues.Lerp(lastAudio, targetAudio, t) : targetAudio;
        float pace = PlaybackTimeScale * (PlaybackDirection == PlaybackDirection.Backward ? -1f : 1f);
        (values with { Pitch = values.Pitch * pace }).ApplyTo(audio, deserializeFlags);
    }

    protected internal override void OnReplayEvent(ushort eventID, ReplayState eventData)
    {
        var start = PlaybackDirection == PlaybackDirection.Forward ? AudioEventIDForward : AudioEventIDBackward;
        if (eventID != start || Source is not { } audio) return;
        // The direction may have changed just now, and tells at which end the clip begins.
        OnReplayUpdate(1f);
        audio.Play();
    }

    protected internal override void OnReplayPlayPause(bool paused)
    {
        if (paused)
        {
            isHeld = Source is { IsPlaying: true };
            Source?.Pause();
        }
        else if (isHeld) Source?.Resume();
    }

    protected internal override void OnReplayReset()
    {
        lastAudio = targetAudio;
        lastPlayState = false;
        lastPlayTime = 0f;
    }

    private void NoteStart(AudioSource audio)
    {
        RecordEvent(AudioEventIDForward);
        if (audio.Clip is not { } clip || audio.Pitch == 0f) return;
        After(clip.Length / MathF.Abs(audio.Pitch), () =>
        {
            if (IsRecording) RecordEvent(AudioEventIDBackward);
        });
    }
}
