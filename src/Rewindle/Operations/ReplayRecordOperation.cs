namespace Rewindle.Operations;

/// <summary>Takes snapshots of a scene at a steady rate, from the moment it begins until it is stopped.</summary>
public sealed class ReplayRecordOperation : ReplayOperation
{
    private readonly ReplayRecordOptions options;
    private int recordSequenceId = ReplaySnapshot.StartSequenceID;
    private float time;
    private float serviceTimer;
    private bool paused;

    internal ReplayRecordOperation(ReplayManager manager, ReplayScene scene, ReplayStorage storage, ReplayRecordOptions options)
        : base(manager, scene, storage) => this.options = options;

    public bool IsRecording => !Checked(paused);

    public bool IsRecordingPaused => Checked(paused);

    public bool IsRecordingOrPaused => Checked(true);

    public ReplayRecordOptions Options => Checked(options);

    public float RecordRate => Options.RecordFPS;

    public override ReplayUpdateMode UpdateMode => Options.RecordUpdateMode;

    /// <summary>Who has joined the scene since the last snapshot.</summary>
    internal List<ReplayObject> Newcomers { get; } = [];

    private protected override string Kind => "record";

    public void PauseRecording() => paused = Checked(true);

    public void ResumeRecording() => paused = Checked(false);

    public override void ReplayTick(float delta)
    {
        CheckDisposed();
        serviceTimer += delta;
        if (paused) return;
        time += delta;
        if (serviceTimer < options.RecordInterval) return;
        serviceTimer = 0f;
        RecordFrame();
    }

    /// <summary>Takes the snapshot with which a recording begins, unless there is one.</summary>
    public void RecordInitialFrame()
    {
        if (Checked(recordSequenceId) == ReplaySnapshot.StartSequenceID) RecordFrame();
    }

    /// <summary>Ends the recording and makes it ready to be played. Raises what a storage met while writing.</summary>
    public void StopRecording()
    {
        if (IsDisposed) return;
        try
        {
            Scene.EndRecordOperation(this);
            Storage.Prepare(ReplayStorageAction.Commit);
        }
        finally
        {
            Storage.Unlock(this);
            ReplayManager.StopRecordingOperation(this);
            IsDisposed = true;
        }
    }

    /// <summary>Goes on recording for some seconds of game time, then stops.</summary>
    public void StopRecordingDelayed(float delay) => DisposeDelayed(delay);

    public override void Dispose() => StopRecording();

    internal void BeginRecording(bool cleanRecording)
    {
        if (cleanRecording) Storage.Prepare(ReplayStorageAction.Discard);
        Storage.Prepare(ReplayStorageAction.Write);
        Storage.Metadata.UpdateMetadata();
        Scene.BeginRecordOperation(this);
        RecordInitialFrame();
    }

    private void RecordFrame()
    {
        Scene.Notify(ReplayBehaviour.InvokeReplayCaptureEvent);
        // Somebody may have seen enough.
        if (IsDisposed) return;
        Storage.StoreSnapshot(Scene.CaptureSnapshot(time, recordSequenceId++, Storage.PersistentData, this));
    }
}
