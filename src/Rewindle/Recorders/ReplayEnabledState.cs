/*
 * Two recorders store an on-or-off state, one for the owning object and one for a chosen
 * component, and apply it as soon as a snapshot is read, with no blending in OnReplayUpdate. Each
 * class has a static formatter that its instances share, so it is filled and used within the same
 * call.
 */
using Rewindle.Formatters;

namespace Rewindle.Recorders;

/// <summary>Records whether its object is switched on, so that someone sent off is there again in the replay.</summary>
public sealed class ReplayEnabledState : ReplayRecordableBehaviour
{
    private static readonly ReplayEnabledStateFormatter formatter = new();

    public override ReplayFormatter Formatter => formatter;

    public override void OnReplaySerialize(ReplayState state)
    {
        formatter.UpdateFromGameObject(Owner);
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        formatter.OnReplayDeserialize(state);
        formatter.SyncGameObject(Owner);
    }
}

/// <summary>Records whether a component is enabled.</summary>
public sealed class ReplayComponentEnabledState : ReplayRecordableBehaviour
{
    private static readonly ReplayEnabledStateFormatter formatter = new();

    /// <summary>
    /// Has to be assigned: the owner is not searched for one instead.
    /// </summary>
    public Component? ObservedComponent { get; set; }

    public override ReplayFormatter Formatter => formatter;

    public override void OnReplaySerialize(ReplayState state)
    {
        // Without a live component nothing is written, not even a disabled state.
        if (!ObservedComponent.IsAlive()) return;
        formatter.UpdateFromBehaviour(ObservedComponent);
        formatter.OnReplaySerialize(state);
    }

    public override void OnReplayDeserialize(ReplayState state)
    {
        // Returns before reading, so the state's data stays unread.
        if (!ObservedComponent.IsAlive()) return;
        formatter.OnReplayDeserialize(state);
        formatter.SyncBehaviour(ObservedComponent);
    }

    protected override void OnFirstFrame()
    {
        if (!ObservedComponent.IsAlive())
            Log.Warn($"Replay component enabled state '{this}' will not record or replay because the observed component has not been assigned", this);
    }
}
