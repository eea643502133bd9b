using System.Text.Json.Serialization;

namespace Rewindle.Operations;

/// <summary>What a playback does at either end of the recording.</summary>
public enum PlaybackEndBehaviour
{
    EndPlayback,

    /// <summary>Stands still at the end and can be brought back.</summary>
    StopPlayback,

    LoopPlayback,
}

/// <summary>How often a playback moves the scene, when in the frame, and what it does at the end.</summary>
public sealed class ReplayPlaybackOptions : IJsonOnDeserialized
{
    private const float Unlimited = -1f;

    [JsonInclude]
    private float playbackFPS = Unlimited;

    public ReplayPlaybackOptions() { }

    public ReplayPlaybackOptions(PlaybackEndBehaviour endBehaviour, float playbackFPS = Unlimited)
    {
        PlaybackEndBehaviour = endBehaviour;
        PlaybackFPS = playbackFPS;
    }

    /// <summary>Seconds between two updates; -1 for every tick.</summary>
    [JsonIgnore]
    public float PlaybackInterval { get; private set; } = Unlimited;

    /// <summary>Updates a second; -1 for every tick.</summary>
    [JsonIgnore]
    public float PlaybackFPS
    {
        get => playbackFPS;
        set
        {
            playbackFPS = value;
            PlaybackInterval = value > 0f ? 1000f / value / 1000f : Unlimited;
        }
    }

    public bool IsPlaybackFPSUnlimited => playbackFPS < 0f;

    public PlaybackEndBehaviour PlaybackEndBehaviour { get; set; }

    public ReplayUpdateMode PlaybackUpdateMode { get; set; } = ReplayUpdateMode.Update;

    void IJsonOnDeserialized.OnDeserialized() => PlaybackFPS = playbackFPS;
}
