namespace Rewindle.Formatters;

/// <summary>The replay object below which something hangs, or none.</summary>
public sealed class ReplayParentChangeFormatter : ReplayFormatter
{
    [ReplayTokenSerialize("Parent ID")]
    public ReplayIdentity ParentIdentity { get; set; }

    public bool HasParent => ParentIdentity.IsValid;

    /// <summary>The nearest replay object above a transform.</summary>
    public void UpdateFromTransform(Transform from) => ParentIdentity = IdentityAbove(from);

    /// <summary>Hangs a transform below the replay object of the scene that the formatter names, unless it hangs there already.</summary>
    public void SyncTransform(Transform sync, ReplayScene scene)
    {
        if (!HasParent) sync.SetParent(null);
        else if (IdentityAbove(sync) != ParentIdentity && scene.GetReplayObject(ParentIdentity) is { } parent) sync.SetParent(parent.Transform);
    }

    public override void OnReplaySerialize(ReplayState state) => ParentIdentity.WriteToState(state);

    public override void OnReplayDeserialize(ReplayState state) => ParentIdentity = ReplayIdentity.ReadFromState(state);

    private static ReplayIdentity IdentityAbove(Transform transform) =>
        transform.Parent?.Owner.GetInParents<ReplayObject>(includeInactive: true)?.ReplayIdentity ?? ReplayIdentity.Invalid;
}
