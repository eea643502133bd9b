/*
 * Sums the memory of recordings through one static list of weak references, with each access under
 * a lock on that list. Entries whose recording is collected or disposed are skipped in the sum and
 * removed at the next addition.
 */
namespace Rewindle.Statistics;

/// <summary>Knows how much memory all recordings take together, without keeping any of them alive.</summary>
public static class ReplayStorageTargetStatistics
{
    private static readonly List<WeakReference<ReplayStorage>> storageTargets = [];

    public static int CalculateReplayMemoryUsage()
    {
        int total = 0;
        lock (storageTargets)
        {
            foreach (var reference in storageTargets)
                if (reference.TryGetTarget(out var storage) && !storage.IsDisposed) total += storage.MemorySize;
        }

        return total;
    }

    internal static void AddStorageTarget(ReplayStorage target)
    {
        lock (storageTargets)
        {
            // A weak reference outlives its target, so without this the list would only grow.
            storageTargets.RemoveAll(static reference => !reference.TryGetTarget(out var storage) || storage.IsDisposed);
            storageTargets.Add(new WeakReference<ReplayStorage>(target));
        }
    }
}
