/*
 * Holds the bytes one recorder wrote, with the recorder's identity and the ID of the formatter
 * that can read them. OnReplaySerialize writes a byte of flags, the identity, the formatter ID if
 * there is one, the size in as few bytes as the flags say, and then the state; Read takes them
 * back in the same order. Both must be changed together. FormatterData goes a step further and
 * turns the bytes into a formatter's values, or a formatter's values into bytes.
 */
using Rewindle.Formatters;

namespace Rewindle.Records;

/// <summary>The state of one recorder within the state of its object.</summary>
public readonly record struct ReplayComponentData(
    [property: ReplayTokenSerialize("ID")] ReplayIdentity BehaviourIdentity,
    [property: ReplayTokenSerialize("Formatter ID")] int ComponentSerializerID,
    ReplayState ComponentStateData) : IReplayTokenSerialize, IDisposable
{
    /// <summary>
    /// Stands for a recorder without a formatter; its ID is then left out of the written data.
    /// </summary>
    public const int NoFormatter = -1;

    /// <summary>
    /// Exactly one of the size flags is written, and it tells Read how many bytes the size takes.
    /// </summary>
    [Flags]
    private enum Parts : byte
    {
        FormatterId = 1,
        StateSize1 = 2,
        StateSize2 = 4,
        StateSize4 = 8,
    }

    /// <summary>
    /// What the state says, read by the formatter that wrote it; none for a recorder without one. A formatter of the same
    /// kind can be written over it.
    /// </summary>
    [ReplayTokenSerialize("Data")]
    public ReplayFormatter? FormatterData
    {
        // Reads the state again on each access, so keep the result instead of asking repeatedly.
        get => GetFormatter() is { } formatter && DeserializeComponent(formatter) ? formatter : null;
        init
        {
            ArgumentNullException.ThrowIfNull(value);
            // Checked before the state is cleared, so a formatter of another kind leaves the old
            // bytes in place.
            if (value.FormatterId != ComponentSerializerID) throw new InvalidOperationException("Formatter must match serialized formatter ID");
            ComponentStateData.Clear();
            value.OnReplaySerialize(ComponentStateData);
        }
    }

    public static ReplayComponentData Read(ReplayState state)
    {
        var parts = (Parts)state.ReadByte();
        var identity = ReplayIdentity.ReadFromState(state);
        int formatter = parts.HasFlag(Parts.FormatterId) ? state.ReadByte() : 0;
        // The size must be known before the state is read, since it alone tells where this
        // component ends and the next data begins.
        int size = parts.HasFlag(Parts.StateSize1) ? state.ReadByte() : parts.HasFlag(Parts.StateSize2) ? state.ReadUInt16() : state.ReadInt32();
        return new ReplayComponentData(identity, formatter, state.ReadState(size));
    }

    public Type? ResolveFormatterType() => ReplayFormatter.GetFormatterType(ComponentSerializerID);

    public ReplayFormatter? GetFormatter() => ReplayFormatter.GetFormatter(ComponentSerializerID);

    public T? GetFormatter<T>() where T : ReplayFormatter => ReplayFormatter.GetFormatter<T>(ComponentSerializerID);

    public ReplayFormatter? CreateFormatter() => ReplayFormatter.CreateFormatter(ComponentSerializerID);

    public T? CreateFormatter<T>() where T : ReplayFormatter => ReplayFormatter.CreateFormatter<T>(ComponentSerializerID);

    /// <summary>Lets a formatter read the state; false when it is of another kind than the one that wrote it.</summary>
    public bool DeserializeComponent(ReplayFormatter componentSerializer)
    {
        ArgumentNullException.ThrowIfNull(componentSerializer);
        // The types must be exactly the same, so a derived formatter is refused too. An ID without
        // a known type also ends here with false.
        if (ResolveFormatterType() != componentSerializer.GetType()) return false;
        ComponentStateData.PrepareForRead();
        componentSerializer.OnReplayDeserialize(ComponentStateData);
        return true;
    }

    public void OnReplaySerialize(ReplayState state)
    {
        int size = ComponentStateData.Size;
        // The limits themselves go to the next width: 254 takes one byte, 255 two, 65534 two and
        // 65535 four.
        var width = size < byte.MaxValue ? Parts.StateSize1 : size < ushort.MaxValue ? Parts.StateSize2 : Parts.StateSize4;
        bool hasFormatter = ComponentSerializerID != NoFormatter;
        state.Write((byte)(hasFormatter ? width | Parts.FormatterId : width));
        BehaviourIdentity.WriteToState(state);
        // One byte is all the ID gets, so formatter IDs have to lie between 0 and 255.
        if (hasFormatter) state.Write((byte)ComponentSerializerID);
        if (width == Parts.StateSize1) state.Write((byte)size);
        else if (width == Parts.StateSize2) state.Write((ushort)size);
        else state.Write(size);
        state.Append(ComponentStateData);
    }

    /// <summary>
    /// Copies of this struct share the one state, so disposing of one copy ends it for the others.
    /// </summary>
    public void Dispose() => ComponentStateData.Dispose();
}
