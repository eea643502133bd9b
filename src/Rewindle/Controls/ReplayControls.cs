/*
 * Moves a panel between live, recording and playing over one shared storage. Beginning a recording
 * or a playback first stops the other, and ReplayGoLive stops both. The state is read from the
 * operations themselves, so one that was disposed of elsewhere counts as over. OnCreate ties the
 * buttons and sliders to these methods, OnFirstFrame settles the storage before going live, and
 * OnUpdate shows the progress.
 */
using Rewindle.Operations;

namespace Rewindle.Controls;

/// <summary>
/// Records and replays the scene at the press of a button: live, recording or playing, with speed, direction, loop
/// and a bar to seek in.
/// </summary>
public partial class ReplayControls : Component
{
    private readonly ReplayPlaybackOptions playbackOptions = new();
    private ReplayStorage storage = new ReplayMemoryStorage();
    private ReplayRecordOperation? record;
    private ReplayPlaybackOperation? playback;

    public bool RecordOnStart { get; set; } = true;

    /// <summary>Keeps the recording in a file instead of in memory.</summary>
    public bool RecordToFile { get; set; }

    public string RecordFileName { get; set; } = "MyReplay.replay";

    /// <summary>
    /// Narrower than IsRecordingOrPaused: a paused recording is not disposed of, so there this is
    /// false while IsLive is false too.
    /// </summary>
    public bool IsRecording => record is { IsDisposed: false, IsRecording: true };

    public bool IsReplaying => playback is { IsDisposed: false, IsReplaying: true };

    public bool IsLive => !IsRecordingOrPaused && !IsReplayingOrPaused;

    private bool IsRecordingOrPaused => record is { IsDisposed: false };

    private bool IsReplayingOrPaused => playback is { IsDisposed: false };

    public virtual void ReplayGoLive()
    {
        ReplayStopRecording();
        ReplayStopPlayback();
        ShowMode(Widgets.LiveMode, null);
    }

    public virtual void ReplayBeginRecording()
    {
        // A second press, even while the recording is paused, must not start it again.
        if (IsRecordingOrPaused) return;
        ReplayStopPlayback();
        record = ReplayStartRecording(storage);
        ShowMode(Widgets.RecordMode, Widgets.RecordModeRoot);
    }

    public virtual void ReplayBeginPlayback()
    {
        if (IsReplayingOrPaused) return;
        // The recording is ended before the playback begins to read the same storage.
        ReplayStopRecording();
        // The options outlive a single playback, so a loop chosen during the last one is undone
        // here.
        playbackOptions.PlaybackEndBehaviour = PlaybackEndBehaviour.EndPlayback;
        playback = ReplayStartPlayback(storage, playbackOptions);
        playback.OnPlaybackEnd += ReplayGoLive;
        ShowMode(Widgets.PlayMode, Widgets.PlayModeRoot);
        // Has to come after playback is assigned, because the speed only reaches an operation that
        // is running or paused.
        SetPlaybackSpeed(1f);
    }

    public virtual void ReplayStopRecording()
    {
        // Does nothing without a recording, which lets ReplayGoLive call it in any mode.
        record?.StopRecording();
        record = null;
    }

    public virtual void ReplayStopPlayback()
    {
        playback?.StopPlayback();
        playback = null;
    }

    public void TogglePlaybackPaused()
    {
        if (!IsReplayingOrPaused) return;
        if (playback!.IsPlaybackPaused) playback.ResumePlayback();
        else playback.PausePlayback();
    }

    public void TogglePlaybackDirection()
    {
        if (IsReplayingOrPaused)
            playback!.PlaybackDirection = playback.PlaybackDirection == PlaybackDirection.Forward ? PlaybackDirection.Backward : PlaybackDirection.Forward;
    }

    public void TogglePlaybackLooped()
    {
        if (IsReplayingOrPaused)
            playbackOptions.PlaybackEndBehaviour = IsLooped ? PlaybackEndBehaviour.EndPlayback : PlaybackEndBehaviour.LoopPlayback;
    }

    public void SeekPlayback(float normalizedTime)
    {
        if (IsReplayingOrPaused) playback!.SeekPlaybackNormalized(normalizedTime);
    }

    /// <summary>Records everything that can be found; another panel may choose.</summary>
    protected virtual ReplayRecordOperation ReplayStartRecording(ReplayStorage storage) => ReplayManager.BeginRecording(storage);

    protected virtual ReplayPlaybackOperation ReplayStartPlayback(ReplayStorage storage, ReplayPlaybackOptions options) =>
        ReplayManager.BeginPlayback(storage, playbackOptions: options);

    protected override void OnDestroy()
    {
        // Both operations use the storage, so they are stopped before it is disposed of.
        ReplayGoLive();
        storage.Dispose();
    }

    private bool IsLooped => playbackOptions.PlaybackEndBehaviour == PlaybackEndBehaviour.LoopPlayback;
}
