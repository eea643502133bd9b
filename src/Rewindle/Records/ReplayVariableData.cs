/*
 * Carries one field's value from a live behaviour into a recording and back. Of fills a pooled
 * state from the variable, OnReplaySerialize and Read move the record through another state, and
 * ResolveAndDeserializeVariable finds the field again by behaviour identity and offset. The record
 * owns its state until Dispose, and copies of the struct share that one state.
 */
namespace Rewindle.Records;

/// <summary>The value that a marked field had.</summary>
public readonly record struct ReplayVariableData(
    [property: ReplayTokenSerialize("ID")] ReplayIdentity BehaviourIdentity,
    [property: ReplayTokenSerialize("Offset", isOptional: true)] int VariableFieldOffset,
    [property: ReplayTokenSerialize("Data")] ReplayState VariableStateData) : IReplayTokenSerialize, IDisposable
{
    public static ReplayVariableData Of(ReplayIdentity identity, ReplayVariable variable)
    {
        var value = ReplayState.Pool.GetReusable();
        variable.OnReplaySerialize(value);
        value.CheckStorable();
        return new ReplayVariableData(identity, variable.FieldOffset, value);
    }

    /// <summary>
    /// Arguments are evaluated from left to right, so this reads identity, offset and value in the
    /// order in which OnReplaySerialize writes them. Change both together.
    /// </summary>
    public static ReplayVariableData Read(ReplayState state) =>
        new(ReplayIdentity.ReadFromState(state), state.ReadInt32(), state.ReadState());

    public void OnReplaySerialize(ReplayState state)
    {
        BehaviourIdentity.WriteToState(state);
        state.Write(VariableFieldOffset);
        state.Write(VariableStateData);
    }

    public bool IsMatchedToVariable(ReplayVariable variable) =>
        variable.Behaviour.ReplayIdentity == BehaviourIdentity && variable.FieldOffset == VariableFieldOffset;

    /// <summary>Gives the value back to the field it came from; false when the object no longer has it.</summary>
    public bool ResolveAndDeserializeVariable(ReplayObject replayObject)
    {
        if (replayObject.GetReplayBehaviour(BehaviourIdentity)?.GetReplayVariable(VariableFieldOffset) is not { } variable) return false;
        VariableStateData.PrepareForRead();
        variable.OnReplayDeserialize(VariableStateData);
        return true;
    }

    public void Dispose() => VariableStateData.Dispose();
}
