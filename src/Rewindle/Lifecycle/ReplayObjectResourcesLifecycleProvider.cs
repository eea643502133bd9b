namespace Rewindle.Lifecycle;

/// <summary>Makes the objects of a template that the game offers under a path. It is looked for once.</summary>
public sealed class ReplayObjectResourcesLifecycleProvider : ReplayObjectLifecycleProvider
{
    private readonly Lazy<ReplayObjectDefaultLifecycleProvider> loaded;

    /// <param name="resourcesPath">Under which the template is offered with <see cref="ReplayPrefab.Offer"/>.</param>
    /// <param name="allowPooling">Objects are switched off and used again instead of being destroyed.</param>
    /// <param name="asyncLoadOnStartup">The template is loaded at once on another thread, instead of when it is first needed.</param>
    public ReplayObjectResourcesLifecycleProvider(string resourcesPath = "MyReplayPrefab", bool allowPooling = true, bool asyncLoadOnStartup = true)
    {
        (ResourcesPath, AllowPooling, AsyncLoadOnStartup) = (resourcesPath, allowPooling, asyncLoadOnStartup);
        loaded = new(() => new ReplayObjectDefaultLifecycleProvider(ReplayPrefab.Load(ResourcesPath), AllowPooling));
        if (AsyncLoadOnStartup) Task.Run(() => loaded.Value);
    }

    public string ResourcesPath { get; }

    public bool AllowPooling { get; }

    public bool AsyncLoadOnStartup { get; }

    public override bool IsAssigned => ResourcesPath != "";

    public override string ItemName => ResourcesPath;

    public override ReplayIdentity ItemPrefabIdentity => loaded.Value.ItemPrefabIdentity;

    public override ReplayObject? InstantiateReplayInstance() => loaded.Value.InstantiateReplayInstance();

    public override void DestroyReplayInstance(ReplayObject replayInstance) => loaded.Value.DestroyReplayInstance(replayInstance);
}
