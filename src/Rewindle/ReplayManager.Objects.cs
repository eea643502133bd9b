using Rewindle.Lifecycle;
using Rewindle.Operations;

namespace Rewindle;

public sealed partial class ReplayManager
{
    /// <summary>Lets every running recording contain an object that has come into the scene.</summary>
    public static void AddReplayObjectToRecordScenes(ReplayObject replayObject)
    {
        foreach (var operation in recordOperations) operation.Scene.AddReplayObject(replayObject);
    }

    /// <summary>Takes an object out of all running recordings; call it before the object is destroyed.</summary>
    public static void RemoveReplayObjectFromRecordScenes(ReplayObject replayObject)
    {
        foreach (var operation in recordOperations) operation.Scene.RemoveReplayObject(replayObject);
    }

    public static void AddReplayObjectToPlaybackScenes(ReplayObject replayObject)
    {
        foreach (var operation in playbackOperations) operation.Scene.AddReplayObject(replayObject);
    }

    public static void RemoveReplayObjectFromPlaybackScenes(ReplayObject replayObject)
    {
        foreach (var operation in playbackOperations) operation.Scene.RemoveReplayObject(replayObject);
    }

    /// <summary>Lets replays make objects of a template again, and remove them.</summary>
    public static ReplayObjectLifecycleProvider AddReplayPrefabProvider(ReplayObjectLifecycleProvider provider)
    {
        Settings.AddPrefabProvider(provider);
        return provider;
    }

    public static void RemoveReplayPrefabProvider(ReplayObjectLifecycleProvider provider) => Settings.RemovePrefabProvider(provider);
}
