/*
 * Gathers all that is recorded of one replay object and writes it as a flags byte followed by the
 * parts that the flags name. The parts follow in a fixed order: template, variables, events,
 * methods, components. Writer and reader must keep the same order, as nothing but the flags tells
 * what comes next. UpdateFromObject or OnReplayDeserialize fills the lists, and both first call
 * Clear, which disposes of the states held until then. The formatter thus owns the component,
 * variable and event states in its lists, and they are usable only until the next fill.
 */
using Rewindle.Records;

namespace Rewindle.Formatters;

/// <summary>Lays out the whole state of a replay object: what was called and happened, and the state of each recorder.</summary>
public sealed class ReplayObjectFormatter : ReplayFormatter
{
    [Flags]
    public enum ReplayObjectSerializeFlags : byte
    {
        None = 0,
        Prefab = 2,
        Components = 4,
        Variables = 8,
        Events = 16,
        Methods = 32,
    }

    [ReplayTokenSerialize("Flags")]
    public ReplayObjectSerializeFlags SerializeFlags { get; private set; }

    /// <summary>The template that the object was made from.</summary>
    [ReplayTokenSerialize("Prefab ID")]
    public ReplayIdentity PrefabIdentity
    {
        get;
        set
        {
            // Keeps the Prefab bit in step with the value, so that an invalid identity is not
            // written. With flags of 6 (Prefab and Components), setting an invalid identity leaves
            // 4.
            field = value;
            SerializeFlags = value.IsValid ? SerializeFlags | ReplayObjectSerializeFlags.Prefab : SerializeFlags & ~ReplayObjectSerializeFlags.Prefab;
        }
    }

    [ReplayTokenSerialize("Components")]
    public List<ReplayComponentData> ComponentStates { get; } = new(4);

    [ReplayTokenSerialize("Variables")]
    public List<ReplayVariableData> VariableStates { get; } = [];

    [ReplayTokenSerialize("Events")]
    public List<ReplayEventData> EventStates { get; } = [];

    [ReplayTokenSerialize("Methods")]
    public List<ReplayMethodData> MethodStates { get; } = [];

    /// <summary>The template named in an object's state, without reading the rest.</summary>
    public static ReplayIdentity ReadPrefabIdentity(ReplayState state) =>
        ((ReplayObjectSerializeFlags)state.ReadByte() & ReplayObjectSerializeFlags.Prefab) != 0 ? ReplayIdentity.ReadFromState(state) : ReplayIdentity.Invalid;

    /// <summary>
    /// True when at least one of the given bits is set, so a combination asks for any of them, not
    /// for all.
    /// </summary>
    public bool Has(ReplayObjectSerializeFlags part) => (SerializeFlags & part) != 0;

    /// <summary>Takes over what an object has gathered; a recorder that had nothing to say is left out.</summary>
    public void UpdateFromObject(ReplayIdentity prefabIdentity, List<ReplayComponentData> components, List<ReplayVariableData> variables,
        List<ReplayEventData> events, List<ReplayMethodData> methods, ReplayObjectSerializeFlags flags)
    {
        // Comes before the lists are copied, so the lists passed in must not be the formatter's
        // own: they would be empty by then.
        Clear();
        SerializeFlags = flags;
        // Must follow the line above, because the setter corrects the Prefab bit in the flags just
        // taken over; the other bits stay as the caller gave them.
        PrefabIdentity = prefabIdentity;
        foreach (var component in components)
        {
            // Either way the caller gives the component up: one with data is disposed of by a
            // later Clear, an empty one right here.
            if (component.ComponentStateData.Size > 0) ComponentStates.Add(component);
            else component.Dispose();
        }

        VariableStates.AddRange(variables);
        EventStates.AddRange(events);
        MethodStates.AddRange(methods);
    }

    public override void OnReplaySerialize(ReplayState state)
    {
        // The byte is written even when nothing else follows; ReadPrefabIdentity depends on it and
        // on the template coming directly after it.
        state.Write((byte)SerializeFlags);
        if (Has(ReplayObjectSerializeFlags.Prefab)) PrefabIdentity.WriteToState(state);
        if (Has(ReplayObjectSerializeFlags.Variables))
        {
            // Each count takes 16 bits, so a list may hold at most 65,535 entries.
            state.Write((ushort)VariableStates.Count);
            foreach (var variable in VariableStates) variable.OnReplaySerialize(state);
        }

        if (Has(ReplayObjectSerializeFlags.Events))
        {
            state.Write((ushort)EventStates.Count);
            foreach (var happened in EventStates) happened.OnReplaySerialize(state);
        }

        if (Has(ReplayObjectSerializeFlags.Methods))
        {
            state.Write((ushort)MethodStates.Count);
            foreach (var call in MethodStates) call.OnReplaySerialize(state);
        }

        if (Has(ReplayObjectSerializeFlags.Components))
        {
            state.Write((ushort)ComponentStates.Count);
            foreach (var component in ComponentStates) component.OnReplaySerialize(state);
        }
    }

    public override void OnReplayDeserialize(ReplayState state) => OnReplayDeserialize(state, simulate: false);

    /// <param name="state">What was written.</param>
    /// <param name="simulate">Only what happened is of interest, not how things stood: recorders are left unread.</param>
    public void OnReplayDeserialize(ReplayState state, bool simulate)
    {
        Clear();
        var flags = (ReplayObjectSerializeFlags)state.ReadByte();
        if ((flags & ReplayObjectSerializeFlags.Prefab) != 0) PrefabIdentity = ReplayIdentity.ReadFromState(state);
        // Set only after the identity, whose setter changes the Prefab bit: this way the flags end
        // up exactly as read. The Has calls below need them in place.
        SerializeFlags = flags;
        if (Has(ReplayObjectSerializeFlags.Variables))
            for (int left = state.ReadUInt16(); left > 0; left--) VariableStates.Add(ReplayVariableData.Read(state));
        if (Has(ReplayObjectSerializeFlags.Events))
            for (int left = state.ReadUInt16(); left > 0; left--) EventStates.Add(ReplayEventData.Read(state));
        if (Has(ReplayObjectSerializeFlags.Methods))
            for (int left = state.ReadUInt16(); left > 0; left--) MethodStates.Add(ReplayMethodData.Read(state));
        // Components can be skipped without reading over them because they come last. When
        // simulating, the state is left standing before their count, and ComponentStates stays
        // empty although the Components bit is set.
        if (Has(ReplayObjectSerializeFlags.Components) && !simulate)
            for (int left = state.ReadUInt16(); left > 0; left--) ComponentStates.Add(ReplayComponentData.Read(state));
    }

    /// <summary>Empties the lists and gives the states in them back to their pool.</summary>
    public void Clear()
    {
        // The states go back before the lists are emptied, as the lists are what leads to them. An
        // event may have no state.
        foreach (var component in ComponentStates) component.Dispose();
        foreach (var variable in VariableStates) variable.Dispose();
        foreach (var happened in EventStates) happened.EventState?.Dispose();
        ComponentStates.Clear();
        VariableStates.Clear();
        EventStates.Clear();
        MethodStates.Clear();
    }
}
