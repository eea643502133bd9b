namespace Rewindle.Lifecycle;

/// <summary>Makes the objects of a template that it holds itself.</summary>
/// <param name="replayPrefab">The template.</param>
/// <param name="allowPooling">Objects are switched off and used again instead of being destroyed.</param>
public sealed class ReplayObjectDefaultLifecycleProvider(ReplayPrefab? replayPrefab, bool allowPooling = true) : ReplayObjectLifecycleProvider
{
    private readonly ReplayObjectPool? pool = allowPooling && replayPrefab is not null ? new(replayPrefab.Build) : null;

    public override bool IsAssigned => replayPrefab is not null;

    public override string ItemName => replayPrefab?.Name ?? "";

    public override ReplayIdentity ItemPrefabIdentity => replayPrefab?.PrefabIdentity ?? ReplayIdentity.Invalid;

    public override ReplayObject? InstantiateReplayInstance()
    {
        if (replayPrefab is null) return null;
        var instance = pool?.Get() ?? replayPrefab.Build();
        instance.PrefabIdentity = replayPrefab.PrefabIdentity;
        instance.LifecycleProvider = this;
        instance.ClaimIdentities();
        return instance;
    }

    public override void DestroyReplayInstance(ReplayObject replayInstance)
    {
        replayInstance.ReleaseIdentities();
        if (pool is not null) pool.Release(replayInstance);
        else replayInstance.Owner.Destroy();
    }
}
