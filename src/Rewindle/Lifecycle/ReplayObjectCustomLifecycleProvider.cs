/*
 * Forwards each call to whatever CustomProvider holds at that moment, so a provider swapped in
 * later takes effect at once, and gives neutral answers while there is none.
 */
namespace Rewindle.Lifecycle;

/// <summary>Leaves everything to another provider, which may change or still be missing.</summary>
public sealed class ReplayObjectCustomLifecycleProvider(ReplayObjectLifecycleProvider? customProvider = null) : ReplayObjectLifecycleProvider
{
    public ReplayObjectLifecycleProvider? CustomProvider { get; set; } = customProvider;

    public override bool IsAssigned => CustomProvider is { IsAssigned: true };

    public override string ItemName => CustomProvider?.ItemName ?? "None";

    public override ReplayIdentity ItemPrefabIdentity => CustomProvider?.ItemPrefabIdentity ?? ReplayIdentity.Invalid;

    public override ReplayObject? InstantiateReplayInstance() => CustomProvider?.InstantiateReplayInstance();

    /// <summary>
    /// Without a provider this does nothing, and the object stays as it is.
    /// </summary>
    public override void DestroyReplayInstance(ReplayObject replayInstance) => CustomProvider?.DestroyReplayInstance(replayInstance);
}
