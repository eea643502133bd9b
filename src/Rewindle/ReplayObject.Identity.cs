using Rewindle.Lifecycle;

namespace Rewindle;

public enum IDAssignMode
{
    KeepIdentity = 0,
    NewIdentity = 1,
}

public sealed partial class ReplayObject
{
    private ReplayIdentityClaim identity;

    /// <summary>
    /// Number of the object in recordings. One that a scene sets is kept as long as it is free; without one the
    /// object draws its own, which is the same every time the scene is loaded.
    /// </summary>
    public ReplayIdentity ReplayIdentity
    {
        get => identity.Identity;
        set => identity.Assign(value);
    }

    /// <summary>The template that the object was made from, by which a replay can make it again; none for most.</summary>
    public ReplayIdentity PrefabIdentity { get; set; }

    /// <summary>What made the object and will remove it; none for most.</summary>
    public ReplayObjectLifecycleProvider? LifecycleProvider { get; set; }

    /// <summary>Whether a copy of a template has numbers of its own or those that the template gives it, together with its <see cref="PrefabIdentity"/>.</summary>
    public IDAssignMode InstantiateIdentity { get; init; } = IDAssignMode.NewIdentity;

    public bool ShouldAssignNewID => !IsPrefab || InstantiateIdentity != IDAssignMode.KeepIdentity;

    public bool IsPrefab => PrefabIdentity.IsValid;

    /// <summary>Gives one object the identities of another, so that it can play the other's part. False when they are not alike.</summary>
    public static bool CloneReplayObjectIdentity(ReplayObject from, ReplayObject to)
    {
        if (from == to || from.observedComponents.Count != to.observedComponents.Count) return false;
        to.ReplayIdentity = from.ReplayIdentity;
        for (int i = 0; i < to.observedComponents.Count; i++) to.observedComponents[i].ReplayIdentity = from.observedComponents[i].ReplayIdentity;
        return true;
    }

    /// <summary>The same for all replay objects on two scene objects and below them, pair by pair.</summary>
    public static bool CloneReplayObjectIdentity(SceneObject from, SceneObject to)
    {
        var (sources, targets) = (from.GetAllInChildren<ReplayObject>(includeInactive: true), to.GetAllInChildren<ReplayObject>(includeInactive: true));
        return sources.Count == targets.Count && sources.Zip(targets).All(static pair => CloneReplayObjectIdentity(pair.First, pair.Second));
    }

    public void ForceRegenerateIdentity() => identity.Regenerate();

    public void ForceRegenerateIdentityWithObservedComponents()
    {
        ForceRegenerateIdentity();
        foreach (var behaviour in observedComponents) behaviour.ForceRegenerateIdentity();
    }

    /// <summary>Plays the part of one who is gone.</summary>
    internal void BorrowIdentities(ReplayIdentity own, ReplayIdentity[] observed)
    {
        identity.Borrow(own);
        for (int i = 0; i < Math.Min(observedComponents.Count, observed.Length); i++) observedComponents[i].BorrowIdentity(observed[i]);
    }

    internal void ReleaseIdentities()
    {
        identity.Release();
        // Those that never woke have a number too, and will not hear of their end.
        foreach (var behaviour in runtimeComponents) behaviour.ReleaseIdentity();
    }

    /// <summary>Also for one who begins a new life: in the last one a replay may have lent him the numbers of another.</summary>
    internal void ClaimIdentities()
    {
        if (ShouldAssignNewID) identity.Keep();
        RebuildComponentList();
    }
}
