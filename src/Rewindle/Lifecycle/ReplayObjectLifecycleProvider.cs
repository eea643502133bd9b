namespace Rewindle.Lifecycle;

/// <summary>
/// Makes the objects of one template, so that a replay can show what has gone since, and removes what was not there
/// yet.
/// </summary>
public abstract class ReplayObjectLifecycleProvider
{
    /// <summary>Whether there is a template to make objects from.</summary>
    public abstract bool IsAssigned { get; }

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

    /// <summary>An object where its template puts it, or where it was left when it was last used; none without a template.</summary>
    public abstract ReplayObject? InstantiateReplayInstance();

    public ReplayObject? InstantiateReplayInstance(Vector3 position, Quaternion rotation)
    {
        var instance = InstantiateReplayInstance();
        instance?.Transform.SetPose(position, rotation);
        return instance;
    }

    public abstract void DestroyReplayInstance(ReplayObject replayInstance);

    public override string ToString() => ItemName;
}
