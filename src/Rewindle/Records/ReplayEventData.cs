namespace Rewindle.Records;

/// <summary>Something that a recorder noted for the moment it happened, to be told of it again in the replay.</summary>
public readonly record struct ReplayEventData(
    [property: ReplayTokenSerialize("ID")] ReplayIdentity BehaviourIdentity,
    [property: ReplayTokenSerialize("Event ID")] ushort EventID,
    [property: ReplayTokenSerialize("Data")] ReplayState? EventState = null) : IReplayTokenSerialize
{
    public bool HasEventState => EventState is not null;

    public static ReplayEventData Read(ReplayState state) =>
        new(ReplayIdentity.ReadFromState(state), state.ReadUInt16(), state.ReadBool() ? state.ReadState() : null);

    public void OnReplaySerialize(ReplayState state)
    {
        BehaviourIdentity.WriteToState(state);
        state.Write(EventID);
        state.Write(HasEventState);
        if (EventState is not null) state.Write(EventState);
    }
}
