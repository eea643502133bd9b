using System.Reflection;

namespace Rewindle;

/// <summary>Marks a class of replay behaviours that are never part of a recording.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ReplayIgnoreAttribute : Attribute;

public sealed partial class ReplayObject
{
    private readonly List<ReplayBehaviour> runtimeComponents = [];
    private readonly List<ReplayRecordableBehaviour> observedComponents = [];

    /// <summary>All replay behaviours here and below, without those that belong to a replay object further down.</summary>
    public IReadOnlyList<ReplayBehaviour> Behaviours => runtimeComponents;

    /// <summary>Those of them whose state is recorded.</summary>
    public IReadOnlyList<ReplayRecordableBehaviour> ObservedComponents => observedComponents;

    public ReplayBehaviour? GetReplayBehaviour(ReplayIdentity identity)
    {
        foreach (var behaviour in runtimeComponents)
            if (behaviour.ReplayIdentity == identity) return behaviour;
        return null;
    }

    public bool IsComponentObserved(ReplayBehaviour behaviour) => behaviour is ReplayRecordableBehaviour recorder && observedComponents.Contains(recorder);

    /// <summary>Finds all behaviours anew, those on inactive objects included.</summary>
    public void RebuildComponentList() => UpdateRuntimeComponents(forceUpdate: true);

    /// <summary>Finds the behaviours when none are known yet, or in any case when forced to.</summary>
    public void UpdateRuntimeComponents(bool forceUpdate = false)
    {
        if (!ReplayIdentity.IsValid) identity.Keep();
        if (runtimeComponents.Count > 0 && !forceUpdate) return;
        runtimeComponents.Clear();
        observedComponents.Clear();
        foreach (var behaviour in Owner.GetAllInChildren<ReplayBehaviour>(includeInactive: true))
            if (behaviour.FindManagingObject() == this) RegisterRuntimeBehaviour(behaviour);
    }

    /// <summary>False when a recorder has gone without a word, as those do that never woke.</summary>
    public bool CheckComponentListIntegrity() => observedComponents.TrueForAll(static recorder => recorder.IsAlive());

    internal void LeaveMoment()
    {
        foreach (var recorder in observedComponents) recorder.IsInMoment = false;
    }

    internal void RegisterRuntimeBehaviour(ReplayBehaviour behaviour)
    {
        if (runtimeComponents.Contains(behaviour)) return;
        behaviour.JoinReplayObject(this);
        runtimeComponents.Add(behaviour);
        if (behaviour is ReplayRecordableBehaviour recorder && !recorder.GetType().IsDefined(typeof(ReplayIgnoreAttribute))) observedComponents.Add(recorder);
    }

    internal void UnregisterRuntimeBehaviour(ReplayBehaviour behaviour)
    {
        runtimeComponents.Remove(behaviour);
        if (behaviour is ReplayRecordableBehaviour recorder) observedComponents.Remove(recorder);
    }
}
