namespace Rewindle.Formatters;

/// <summary>The replay object below which something hangs, or none.</summary>
public sealed class ReplayParentChangeFormatter : ReplayFormatter
{
    [ReplayTokenSerialize("Parent ID")]
    public ReplayIdentity ParentIdentity { get; set; }

    public bool HasParent => ParentIdentity.IsValid;

    public override void OnReplaySerialize(ReplayState state) => ParentIdentity.WriteToState(state);

    public override void OnReplayDeserialize(ReplayState state) => ParentIdentity = ReplayIdentity.ReadFromState(state);
}
