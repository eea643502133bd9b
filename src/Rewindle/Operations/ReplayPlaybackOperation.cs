namespace Rewindle.Operations;

/// <summary>Plays a recording onto a scene: at any speed, in both directions and from any moment.</summary>
public sealed partial class ReplayPlaybackOperation : ReplayOperation
{
    private readonly ReplayPlaybackOptions options;
    private float time;
    private float timeScale = 1f;
    private float serviceTimer;
    private bool paused;

    internal ReplayPlaybackOperation(ReplayManager manager, ReplayScene scene, ReplayStorage storage, ReplayPlaybackOptions options)
        : base(manager, scene, storage) => this.options = options;

    public bool IsReplaying => !Checked(paused);

    public bool IsPlaybackPaused => Checked(paused);

    public bool IsReplayingOrPaused => Checked(true);

    public float Duration => Storage.Duration;

    public float PlaybackTime => Checked(time);

    /// <summary>Share of the recording that has been played, 0..1.</summary>
    public float PlaybackTimeNormalized => Scalars.ShareOf(0f, Duration, time);

    /// <summary>Speed, never below 0: backwards is a direction.</summary>
    public float PlaybackTimeScale
    {
        get => Checked(timeScale);
        set => timeScale = float.IsFinite(Checked(value)) ? MathF.Abs(value)
            : throw new ArgumentOutOfRangeException(nameof(value), value, "A playback needs a finite speed");
    }

    public PlaybackDirection PlaybackDirection
    {
        get => Checked(field);
        set => field = Checked(value);
    }

    public PlaybackSeekSnap SeekSnap
    {
        get => Checked(field);
        set => field = Checked(value);
    }

    public RestoreSceneMode RestoreSceneMode
    {
        get => Checked(field);
        set => field = Checked(value);
    }

    public ReplayPlaybackOptions Options => Checked(options);

    public PlaybackEndBehaviour EndBehaviour => Options.PlaybackEndBehaviour;

    public float PlaybackRate => Options.PlaybackFPS;

    public override ReplayUpdateMode UpdateMode => options.PlaybackUpdateMode;

    private protected override string Kind => "playback";

    public void PausePlayback() => SetPaused(true);

    public void ResumePlayback() => SetPaused(false);

    public override void ReplayTick(float delta)
    {
        CheckDisposed();
        serviceTimer += delta;
        if (seekIsDue) ShowSought();
        if (paused) return;
        foreach (var behaviour in Scene.ActiveReplayBehaviours) behaviour.UpdateReplayVariables();
        float step = MathF.Abs(delta) * timeScale;
        time += PlaybackDirection == PlaybackDirection.Forward ? step : -step;
        if (serviceTimer < options.PlaybackInterval) return;
        serviceTimer = 0f;
        UpdatePlayback();
    }

    /// <summary>
    /// Puts the scene back and lets it live again. Whoever asks because of something that happens in the replay waits until
    /// the frame is over.
    /// </summary>
    public void StopPlayback()
    {
        if (IsDisposed) return;
        if (isShowing)
        {
            ReplayManager.ReplayLateCallEvent(StopPlayback);
            return;
        }

        var scene = Scene;
        // Whoever hears of the end may ask for it once more, or for another moment: both come too late.
        isShowing = true;
        try
        {
            // What was paused goes on in live play.
            SetPaused(false);
            // Live play has its own pace: nothing may go on sounding like a slow or a backward replay.
            timeScale = 1f;
            PlaybackDirection = PlaybackDirection.Forward;
            scene.SetReplaySceneMode(ReplaySceneMode.Live, RestoreSceneMode);
            scene.Notify(ReplayBehaviour.InvokeReplayEndEvent);
        }
        finally
        {
            scene.EndPlaybackOperation(this);
            ReplayManager.StopPlaybackOperation(this);
            IsDisposed = true;
        }
    }

    /// <summary>Goes on playing for some seconds of game time, then stops.</summary>
    public void StopPlaybackDelayed(float delay) => DisposeDelayed(delay);

    public override void Dispose() => StopPlayback();

    internal void BeginPlayback(RestoreSceneMode restoreMode)
    {
        RestoreSceneMode = restoreMode;
        Storage.Prepare(ReplayStorageAction.Read);
        Scene.BeginPlaybackOperation(this);
        isShowing = true;
        Scene.SetReplaySceneMode(ReplaySceneMode.Playback);
        Scene.Notify(ReplayBehaviour.InvokeReplayStartEvent);
        isShowing = false;
        if (!ShowMoment(snap: false)) Log.Warn("Replay storage does not contain any data");
    }

    private void SetPaused(bool value)
    {
        if (Checked(paused) == value) return;
        paused = value;
        Scene.Notify(ReplayBehaviour.InvokeReplayPlayPauseEvent, value);
    }
}
