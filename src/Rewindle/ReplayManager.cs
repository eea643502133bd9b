/*
 * Starts operations and keeps the static lists of running ones. A begin method finds or takes the
 * scene, checks it and the storage, makes the manager if needed, runs the operation's own begin
 * step and only then adds it to its list; if that step fails, the scene is told to end the
 * operation and the error goes on to the caller. The clock ticks what is in the lists until
 * StopRecordingOperation or StopPlaybackOperation takes it out. The overloads for single objects
 * wrap them in a ReplayScene and end in the same two methods.
 */
using Rewindle.Operations;
using Rewindle.Preparation;

namespace Rewindle;

/// <summary>
/// Begins recordings and playbacks, and lets time pass for them. One manager, made when it is first needed, stays
/// from scene to scene.
/// </summary>
public sealed partial class ReplayManager : Component
{
    /// <summary>
    /// Ticked before the recordings, so a recording in the same part of the frame comes after what
    /// a playback has just set.
    /// </summary>
    private static readonly List<ReplayPlaybackOperation> playbackOperations = [];
    private static readonly List<ReplayRecordOperation> recordOperations = [];
    /// <summary>
    /// Emptied after an Update tick, when both lists have been gone through. A failed operation is
    /// disposed from here, not in the midst of the loop.
    /// </summary>
    private static readonly Queue<Action> replayLateCall = [];
    private static ReplayManager? managerInstance;

    /// <summary>
    /// Loaded on first use and then kept, so prefab providers added to it are still there at the
    /// next call.
    /// </summary>
    public static ReplaySettings Settings => field ??= ReplaySettings.Load();

    /// <summary>
    /// An operation counts only once its begin step is over: while its first snapshot is taken, it
    /// is not in the list yet.
    /// </summary>
    public static bool IsRecordingAny => recordOperations.Count > 0;

    public static bool IsReplayingAny => playbackOperations.Count > 0;

    /// <summary>The frame does nothing: the owner of the game's clock calls <see cref="ReplayTick"/>.</summary>
    public static bool ManualStateUpdate { get; set; }

    /// <summary>Records into a storage: the given scene, or all that the settings let it find.</summary>
    public static ReplayRecordOperation BeginRecording(ReplayStorage storage, ReplayScene? recordScene = null, bool cleanRecording = true,
        ReplayRecordOptions? recordOptions = null)
    {
        ArgumentNullException.ThrowIfNull(storage);
        recordScene ??= Discover();
        recordScene.CheckIntegrity(throwOnError: true);
        if (!storage.CanWrite) throw new NotSupportedException("The specified storage is not writable and cannot be used for recording");

        var operation = new ReplayRecordOperation(ForceAwake(), recordScene, storage, recordOptions ?? Settings.RecordOptions);
        // Stands outside the try: if Lock throws, this operation holds nothing, and the catch must
        // not unlock the storage.
        storage.Lock(operation);
        try
        {
            operation.BeginRecording(cleanRecording);
        }
        catch
        {
            recordScene.EndRecordOperation(operation);
            storage.Unlock(operation);
            throw;
        }

        // Whoever was asked for the first snapshot may have seen enough.
        if (!operation.IsDisposed) recordOperations.Add(operation);
        // The operation may have ended already. The caller gets it all the same, but it is not in
        // the list and is never ticked.
        return operation;
    }

    public static ReplayRecordOperation BeginRecording(ReplayStorage storage, ReplayObject recordObject, bool cleanRecording = true,
        ReplayRecordOptions? recordOptions = null)
    {
        ArgumentNullException.ThrowIfNull(recordObject);
        return BeginRecording(storage, new ReplayScene(recordObject), cleanRecording, recordOptions);
    }

    /// <summary>Plays a storage onto the given scene, or onto all that the settings let it find.</summary>
    public static ReplayPlaybackOperation BeginPlayback(ReplayStorage storage, ReplayScene? playbackScene = null,
        ReplayPlaybackOptions? playbackOptions = null, RestoreSceneMode restoreReplayScene = RestoreSceneMode.RestoreState)
    {
        ArgumentNullException.ThrowIfNull(storage);
        playbackScene ??= Discover();
        playbackScene.CheckIntegrity(throwOnError: true);
        if (!storage.CanRead) throw new NotSupportedException("The specified replay storage is not readable and cannot be used for replaying");

        var operation = new ReplayPlaybackOperation(ForceAwake(), playbackScene, storage, playbackOptions ?? Settings.PlaybackOptions);
        try
        {
            operation.BeginPlayback(restoreReplayScene);
        }
        catch
        {
            playbackScene.EndPlaybackOperation(operation);
            throw;
        }

        // Reached only when the begin step succeeded, so a playback that failed to begin is never
        // ticked.
        playbackOperations.Add(operation);
        return operation;
    }

    public static ReplayPlaybackOperation BeginPlayback(ReplayStorage storage, ReplayObject playbackObject, IReplayPreparer? preparer = null,
        ReplayPlaybackOptions? playbackOptions = null, RestoreSceneMode restoreSceneMode = RestoreSceneMode.RestoreState)
    {
        ArgumentNullException.ThrowIfNull(playbackObject);
        return BeginPlayback(storage, new ReplayScene(playbackObject, preparer), playbackOptions, restoreSceneMode);
    }

    /// <summary>Lets one object play what was recorded of another.</summary>
    public static ReplayPlaybackOperation BeginPlayback(ReplayStorage storage, ReplayObject recordedObject, ReplayObject playbackObject,
        IReplayPreparer? preparer = null, ReplayPlaybackOptions? playbackOptions = null, RestoreSceneMode restoreSceneMode = RestoreSceneMode.RestoreState)
    {
        ArgumentNullException.ThrowIfNull(recordedObject);
        ArgumentNullException.ThrowIfNull(playbackObject);
        // Recorded data is matched by identity, so the playback object must bear the recorded
        // object's identities before the playback begins.
        if (!ReplayObject.CloneReplayObjectIdentity(recordedObject, playbackObject))
            throw new InvalidOperationException("Playback object is not compatible with the recorded object. Make sure both replay objects "
                + "use the same replay components!");
        return BeginPlayback(storage, playbackObject, preparer, playbackOptions, restoreSceneMode);
    }

    /// <summary>
    /// Does nothing when the operation is not in the list. The clock walks the list by index, so
    /// taking one out during a tick raises no error.
    /// </summary>
    internal static void StopRecordingOperation(ReplayRecordOperation operation) => recordOperations.Remove(operation);

    internal static void StopPlaybackOperation(ReplayPlaybackOperation operation) => playbackOperations.Remove(operation);

    /// <summary>
    /// Runs at each begin without a scene. Every setting but AllScenes means the current scene.
    /// </summary>
    private static ReplayScene Discover() =>
        Settings.SceneDiscovery == ReplaySceneDiscovery.AllScenes ? ReplayScene.FromAllScenes() : ReplayScene.FromCurrentScene();
}
