using Rewindle.Formatters;

namespace Rewindle.Recorders;

/// <summary>Records which replay object its object hangs below, such as the player who carries the ball.</summary>
public sealed class ReplayParentChange : ReplayRecordableBehaviour
{
    private static readonly ReplayParentChangeFormatter formatter = new();

    public override ReplayFormatter Formatter => formatter;

    private ReplayObject? Parent => Transform.Parent?.Owner.Get<ReplayObject>();

    public override void OnReplaySerialize(ReplayState state)
    {
        formatter.ParentIdentity = Parent?.ReplayIdentity ?? ReplayIdentity.Invalid;
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        formatter.OnReplayDeserialize(state);
        var recorded = formatter.ParentIdentity;
        if (recorded == (Parent?.ReplayIdentity ?? ReplayIdentity.Invalid)) return;

        if (!recorded.IsValid) Transform.SetParent(null);
        else if (ReplayObject?.PlaybackOperation?.Scene.GetReplayObject(recorded) is { } parent)
        {
            // The two may have changed places, and the other is still to come.
            if (parent.Transform.IsBelow(Transform)) parent.Transform.SetParent(null);
            Transform.SetParent(parent.Transform);
        }
        else Log.Warn($"Could not find replay object parent with ID: {recorded}", this);
    }
}
