using Rewindle;
using Rewindle.Operations;
using Rewindle.Storage;

namespace Whistlemark.Refereeing;

/// <summary>The last seconds of play: recorded all the time, kept when a goal is given, and shown at the monitor.</summary>
public sealed class ReviewReplay : IDisposable
{
    private const string replayBufferName = "VAR_Buffer";
    private const float replayBufferSeconds = 20f;

    private static readonly ReplayPlaybackOptions looped = new(PlaybackEndBehaviour.LoopPlayback);
    private readonly ReplayMemoryStorage storage = new(replayBufferName, replayBufferSeconds);
    private ReplayRecordOperation? recording;

    public bool IsShown => Playback is not null;

    public bool IsPaused => Playback is { IsPlaybackPaused: true };

    public float Duration => storage.Duration;

    /// <summary>Share of the recording that has been shown, 0..1; writing it shows that moment.</summary>
    public float Position
    {
        get => Playback?.PlaybackTimeNormalized ?? 0f;
        set => Playback?.SeekPlaybackNormalized(value);
    }

    /// <summary>None also for one that has met an error and ended by itself.</summary>
    private ReplayPlaybackOperation? Playback
    {
        get => field is { IsDisposed: false } ? field : null;
        set;
    }

    /// <summary>Begins anew, with nothing of what was before.</summary>
    public void Record()
    {
        Stop();
        storage.Prepare(ReplayStorageAction.Discard);
        recording = ReplayManager.BeginRecording(storage);
        storage.ReserveWindow(recording.RecordRate);
    }

    /// <summary>Keeps what there is.</summary>
    public void Freeze()
    {
        recording?.StopRecording();
        recording = null;
    }

    /// <summary>Shows it from the beginning, again and again.</summary>
    public void Show()
    {
        Freeze();
        Playback = ReplayManager.BeginPlayback(storage, playbackOptions: looped);
    }

    public void TogglePause()
    {
        if (Playback is null) return;
        if (Playback.IsPlaybackPaused) Playback.ResumePlayback();
        else Playback.PausePlayback();
    }

    /// <summary>So many recorded pictures on or back; the replay waits there.</summary>
    public void StepFrames(int by)
    {
        if (Playback is null) return;
        Playback.PausePlayback();
        Playback.SeekPlayback(by / ReplayManager.Settings.RecordOptions.RecordFPS, PlaybackOrigin.Current);
    }

    /// <summary>Gives what was recorded back for the next match to use.</summary>
    public void Dispose()
    {
        Stop();
        storage.Dispose();
    }

    /// <summary>Ends recording and playback; everybody is where he was before.</summary>
    public void Stop()
    {
        Freeze();
        Playback?.StopPlayback();
        Playback = null;
    }
}
