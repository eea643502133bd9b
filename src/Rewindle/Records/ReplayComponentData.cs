using Rewindle.Formatters;

namespace Rewindle.Records;

/// <summary>The state of one recorder within the state of its object.</summary>
public readonly record struct ReplayComponentData(
    [property: ReplayTokenSerialize("ID")] ReplayIdentity BehaviourIdentity,
    [property: ReplayTokenSerialize("Formatter ID")] int ComponentSerializerID,
    ReplayState ComponentStateData) : IReplayTokenSerialize, IDisposable
{
    public const int NoFormatter = -1;

    [Flags]
    private enum Parts : byte
    {
        FormatterId = 1,
        StateSize1 = 2,
        StateSize2 = 4,
        StateSize4 = 8,
    }

    /// <summary>What the state says, read by the formatter that wrote it; none for a recorder without one.</summary>
    [ReplayTokenSerialize("Data")]
    public ReplayFormatter? FormatterData
    {
        get
        {
            if (ReplayFormatter.GetFormatter(ComponentSerializerID) is not { } formatter) return null;
            ComponentStateData.PrepareForRead();
            formatter.OnReplayDeserialize(ComponentStateData);
            return formatter;
        }
    }

    public static ReplayComponentData Read(ReplayState state)
    {
        var parts = (Parts)state.ReadByte();
        var identity = ReplayIdentity.ReadFromState(state);
        int formatter = parts.HasFlag(Parts.FormatterId) ? state.ReadByte() : 0;
        int size = parts.HasFlag(Parts.StateSize1) ? state.ReadByte() : parts.HasFlag(Parts.StateSize2) ? state.ReadUInt16() : state.ReadInt32();
        return new ReplayComponentData(identity, formatter, state.ReadState(size));
    }

    public void OnReplaySerialize(ReplayState state)
    {
        int size = ComponentStateData.Size;
        var width = size < byte.MaxValue ? Parts.StateSize1 : size < ushort.MaxValue ? Parts.StateSize2 : Parts.StateSize4;
        bool hasFormatter = ComponentSerializerID != NoFormatter;
        state.Write((byte)(hasFormatter ? width | Parts.FormatterId : width));
        BehaviourIdentity.WriteToState(state);
        if (hasFormatter) state.Write((byte)ComponentSerializerID);
        if (width == Parts.StateSize1) state.Write((byte)size);
        else if (width == Parts.StateSize2) state.Write((ushort)size);
        else state.Write(size);
        state.Append(ComponentStateData);
    }

    public void Dispose() => ComponentStateData.Dispose();
}
