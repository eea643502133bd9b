/*
 * Keeps a locked set of disposables that are still open; the first use of the class hooks
 * Runtime.Quitting, which then warns of and disposes whatever was registered and not unregistered.
 */
namespace Rewindle.Storage.Streams;

/// <summary>Closes at the end of the game what its owner forgot to close.</summary>
public static class ReplayCleanupUtility
{
    private static readonly HashSet<IDisposable> unreleasedResources = [];

    static ReplayCleanupUtility() => Runtime.Quitting += CleanupUnreleasedResources;

    public static void RegisterUnreleasedResource(IDisposable resource)
    {
        lock (unreleasedResources) unreleasedResources.Add(resource);
    }

    public static void UnregisterUnreleasedResource(IDisposable resource)
    {
        lock (unreleasedResources) unreleasedResources.Remove(resource);
    }

    public static void CleanupUnreleasedResources()
    {
        IDisposable[] forgotten;
        // A copy is walked because a resource may unregister itself while it is disposed, and
        // changing the set during a foreach would throw.
        lock (unreleasedResources) forgotten = [.. unreleasedResources];
        foreach (var resource in forgotten)
        {
            Log.Warn($"Cleaning up unreleased resource: {resource}. You should manually release this resource by calling 'Dispose' before the game exits");
            // A resource that fails is logged, and the rest still get their turn.
            try
            {
                resource.Dispose();
            }
            catch (Exception error)
            {
                Log.Error($"{resource} could not be released: {error}");
            }
        }

        lock (unreleasedResources) unreleasedResources.Clear();
    }
}
