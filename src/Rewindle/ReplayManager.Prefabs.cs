/*
 * Registers lifecycle providers in the shared Settings. The two specific Add methods build a
 * provider and pass it to AddReplayPrefabCustomProvider, which stores it. Arguments are checked
 * first, so a rejected call registers nothing.
 */
using Rewindle.Lifecycle;

namespace Rewindle;

/// <summary>Lets replays make objects of a template again, and remove them.</summary>
public sealed partial class ReplayManager
{
    public static ReplayObjectDefaultLifecycleProvider AddReplayPrefabAssetProvider(ReplayPrefab replayPrefab)
    {
        ArgumentNullException.ThrowIfNull(replayPrefab);
        return AddReplayPrefabCustomProvider(new ReplayObjectDefaultLifecycleProvider(replayPrefab));
    }

    /// <summary>For a template that the game offers under a path.</summary>
    public static ReplayObjectResourcesLifecycleProvider AddReplayPrefabResourcesProvider(ReplayIdentity prefabID, string resourcesPath)
    {
        if (!prefabID.IsValid) throw new ArgumentException("Prefab ID is not valid");
        if (string.IsNullOrEmpty(resourcesPath)) throw new ArgumentException("Resources path is null or empty");
        return AddReplayPrefabCustomProvider(new ReplayObjectResourcesLifecycleProvider(resourcesPath));
    }

    /// <summary>
    /// Returns the same instance under its own type, so the caller needs no cast and can keep it
    /// for RemoveReplayPrefabProvider.
    /// </summary>
    public static T AddReplayPrefabCustomProvider<T>(T provider) where T : ReplayObjectLifecycleProvider
    {
        Settings.AddPrefabProvider(provider);
        return provider;
    }

    public static void RemoveReplayPrefabProvider(ReplayObjectLifecycleProvider provider) => Settings.RemovePrefabProvider(provider);
}
