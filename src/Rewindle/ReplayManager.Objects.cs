/*
 * Changes the scenes of operations that are already running. The SceneObject overloads look up the
 * replay object through On and pass it to the overload that takes a ReplayObject. The methods for
 * all scenes repeat the call for one operation over the static list of recordings or playbacks.
 * Those for one operation check it for null and change its Scene; removal also goes through
 * Living, which rejects destroyed objects.
 */
using Rewindle.Operations;

namespace Rewindle;

/// <summary>Objects that come into running recordings and playbacks, or leave them. Take one out before it is destroyed.</summary>
public sealed partial class ReplayManager
{
    public static void AddReplayObjectToRecordScenes(SceneObject gameObject) => AddReplayObjectToRecordScenes(On(gameObject));

    public static void AddReplayObjectToRecordScenes(ReplayObject replayObject)
    {
        // With no recording running, nothing happens. The list must not change during the loop: a
        // recording that began or stopped from inside AddReplayObject would make the foreach
        // throw.
        foreach (var operation in recordOperations) AddReplayObjectToRecordOperation(operation, replayObject);
    }

    public static void AddReplayObjectToRecordOperation(ReplayRecordOperation recordOperation, SceneObject gameObject) =>
        AddReplayObjectToRecordOperation(recordOperation, On(gameObject));

    public static void AddReplayObjectToRecordOperation(ReplayRecordOperation recordOperation, ReplayObject replayObject)
    {
        ArgumentNullException.ThrowIfNull(recordOperation);
        recordOperation.Scene.AddReplayObject(replayObject);
    }

    /// <summary>
    /// On runs before the loop, so a scene object without a replay object raises an error even when
    /// nothing is playing.
    /// </summary>
    public static void AddReplayObjectToPlaybackScenes(SceneObject gameObject) => AddReplayObjectToPlaybackScenes(On(gameObject));

    public static void AddReplayObjectToPlaybackScenes(ReplayObject replayObject)
    {
        foreach (var operation in playbackOperations) AddReplayObjectToPlaybackOperation(operation, replayObject);
    }

    public static void AddReplayObjectToPlaybackOperation(ReplayPlaybackOperation playbackOperation, SceneObject gameObject) =>
        AddReplayObjectToPlaybackOperation(playbackOperation, On(gameObject));

    public static void AddReplayObjectToPlaybackOperation(ReplayPlaybackOperation playbackOperation, ReplayObject replayObject)
    {
        ArgumentNullException.ThrowIfNull(playbackOperation);
        playbackOperation.Scene.AddReplayObject(replayObject);
    }

    public static void RemoveReplayObjectFromRecordScenes(SceneObject gameObject) => RemoveReplayObjectFromRecordScenes(On(gameObject));

    public static void RemoveReplayObjectFromRecordScenes(ReplayObject replayObject)
    {
        foreach (var operation in recordOperations) RemoveReplayObjectFromRecordOperation(operation, replayObject);
    }

    public static void RemoveReplayObjectFromRecordOperation(ReplayRecordOperation recordOperation, SceneObject gameObject) =>
        RemoveReplayObjectFromRecordOperation(recordOperation, On(gameObject));

    public static void RemoveReplayObjectFromRecordOperation(ReplayRecordOperation recordOperation, ReplayObject replayObject)
    {
        ArgumentNullException.ThrowIfNull(recordOperation);
        // Living is evaluated before RemoveReplayObject is entered, so its error leaves the scene
        // as it was.
        recordOperation.Scene.RemoveReplayObject(Living(replayObject));
    }

    public static void RemoveReplayObjectFromPlaybackScenes(SceneObject gameObject) => RemoveReplayObjectFromPlaybackScenes(On(gameObject));

    public static void RemoveReplayObjectFromPlaybackScenes(ReplayObject replayObject)
    {
        foreach (var operation in playbackOperations) RemoveReplayObjectFromPlaybackOperation(operation, replayObject);
    }

    public static void RemoveReplayObjectFromPlaybackOperation(ReplayPlaybackOperation playbackOperation, SceneObject gameObject) =>
        RemoveReplayObjectFromPlaybackOperation(playbackOperation, On(gameObject));

    public static void RemoveReplayObjectFromPlaybackOperation(ReplayPlaybackOperation playbackOperation, ReplayObject replayObject)
    {
        ArgumentNullException.ThrowIfNull(playbackOperation);
        playbackOperation.Scene.RemoveReplayObject(Living(replayObject));
    }

    /// <summary>
    /// Tells two failures apart: ArgumentNullException for a null scene object,
    /// InvalidOperationException for one that has no replay object.
    /// </summary>
    private static ReplayObject On(SceneObject gameObject)
    {
        ArgumentNullException.ThrowIfNull(gameObject);
        return gameObject.Get<ReplayObject>() ?? throw new InvalidOperationException($"{gameObject} has no replay object");
    }

    /// <summary>
    /// Null and destroyed both count as not alive and end in the same ArgumentNullException. A
    /// destroyed component can still be a non-null reference, which a plain null check would let
    /// through.
    /// </summary>
    private static ReplayObject Living(ReplayObject replayObject) => replayObject.IsAlive()
        ? replayObject
        : throw new ArgumentNullException(nameof(replayObject), "You should remove the specified object before it is destroyed");
}
