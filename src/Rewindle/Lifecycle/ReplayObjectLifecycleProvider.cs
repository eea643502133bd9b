namespace Rewindle.Lifecycle;

/// <summary>
/// Makes the objects of one template, so that a replay can show what has gone since, and removes what was not there
/// yet.
/// </summary>
public abstract class ReplayObjectLifecycleProvider
{
    public abstract string ItemName { get; }

    /// <summary>The number under which recordings know the template.</summary>
    public abstract ReplayIdentity ItemPrefabIdentity { get; }

    /// <summary>Removes an object in the way of its own provider, if it has one.</summary>
    public static void DestroyReplayObject(ReplayObject replayObject)
    {
        if (!replayObject.IsAlive()) return;
        if (replayObject.LifecycleProvider is { } provider) provider.DestroyReplayInstance(replayObject);
        else replayObject.Owner.Destroy();
    }

    public abstract ReplayObject? InstantiateReplayInstance(Vector3 position, Quaternion rotation);

    public abstract void DestroyReplayInstance(ReplayObject replayInstance);

    public override string ToString() => ItemName;
}
