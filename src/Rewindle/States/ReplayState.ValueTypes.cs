/*
 * Chooses, for a type known at run time, the pair of methods that writes it to a state and reads
 * it back. Both lookups ask in the same order: enumerations, then the table, then types that
 * implement IReplaySerialize. That order has to stay the same in both, or a value would be read in
 * another form than it was written. The data doesn't name the type, so the reader must know it.
 */
namespace Rewindle.States;

public sealed partial class ReplayState
{
    /// <summary>How values are written whose type is only known at run time: recorded variables and arguments of calls.</summary>
    private static readonly Dictionary<Type, (Action<ReplayState, object> Write, Func<ReplayState, object> Read)> valueTypes = new()
    {
        [typeof(byte)] = Codec(static (state, value) => state.Write(value), static state => state.ReadByte()),
        [typeof(sbyte)] = Codec(static (state, value) => state.Write(value), static state => state.ReadSByte()),
        [typeof(bool)] = Codec(static (state, value) => state.Write(value), static state => state.ReadBool()),
        [typeof(short)] = Codec(static (state, value) => state.Write(value), static state => state.ReadInt16()),
        [typeof(ushort)] = Codec(static (state, value) => state.Write(value), static state => state.ReadUInt16()),
        [typeof(int)] = Codec(static (state, value) => state.Write(value), static state => state.ReadInt32()),
        [typeof(uint)] = Codec(static (state, value) => state.Write(value), static state => state.ReadUInt32()),
        [typeof(long)] = Codec(static (state, value) => state.Write(value), static state => state.ReadInt64()),
        [typeof(ulong)] = Codec(static (state, value) => state.Write(value), static state => state.ReadUInt64()),
        [typeof(float)] = Codec(static (state, value) => state.Write(value), static state => state.ReadSingle()),
        [typeof(double)] = Codec(static (state, value) => state.Write(value), static state => state.ReadDouble()),
        [typeof(string)] = Codec(static (state, value) => state.Write(value), static state => state.ReadString()),
        [typeof(Vector2)] = Codec(static (state, value) => state.Write(value), static state => state.ReadVector2()),
        [typeof(Vector3)] = Codec(static (state, value) => state.Write(value), static state => state.ReadVector3()),
        [typeof(Vector4)] = Codec(static (state, value) => state.Write(value), static state => state.ReadVector4()),
        [typeof(Quaternion)] = Codec(static (state, value) => state.Write(value), static state => state.ReadQuaternion()),
        [typeof(Colour)] = Codec(static (state, value) => state.Write(value), static state => state.ReadColor()),
        [typeof(Colour32)] = Codec(static (state, value) => state.Write(value), static state => state.ReadColor32()),
        [typeof(ReplayIdentity)] = Codec(static (state, value) => value.WriteToState(state), ReplayIdentity.ReadFromState),
        [typeof(ReplayState)] = Codec<ReplayState>(static (state, value) => state.Write(value), static state => state.ReadState()),
    };

    public static bool IsTypeSerializable(Type type) => GetSerializeMethod(type) is not null;

    /// <summary>None for a type that a state can't hold. An enumeration travels as its number.</summary>
    public static Action<ReplayState, object>? GetSerializeMethod(Type type)
    {
        // The table has a codec for each number type that a C# enumeration can rest on, so this
        // lookup finds one.
        if (type.IsEnum)
        {
            var number = type.GetEnumUnderlyingType();
            var write = valueTypes[number].Write;
            // The codec unboxes to its own type, so the value is turned into that number first. A
            // member worth 3 in an enumeration over byte is written as the single byte 3.
            return (state, value) => write(state, Convert.ChangeType(value, number));
        }

        // The table goes first: a type listed there uses its codec even if it could write itself.
        if (valueTypes.TryGetValue(type, out var codec)) return codec.Write;
        return ReadsItself(type) ? static (state, value) => state.Write((IReplaySerialize)value) : null;
    }

    public static Func<ReplayState, object>? GetDeserializeMethod(Type type)
    {
        if (type.IsEnum)
        {
            var read = valueTypes[type.GetEnumUnderlyingType()].Read;
            // ToObject gives back a boxed enumeration, also for a number that no member names.
            return state => Enum.ToObject(type, read(state));
        }

        if (valueTypes.TryGetValue(type, out var codec)) return codec.Read;
        // Null for the same types that GetSerializeMethod refuses.
        if (!ReadsItself(type)) return null;
        return state =>
        {
            // For a struct this is the box itself. It is filled through the interface and then
            // returned, so what was read isn't lost in a copy.
            var value = (IReplaySerialize)Activator.CreateInstance(type)!;
            state.ReadSerializable(value);
            return value;
        };
    }

    /// <summary>
    /// Asked for writing too, though only reading has to create a value: so nothing is accepted
    /// that couldn't be made again. Interfaces count as abstract. A class needs a public
    /// constructor without parameters, while a struct can be created without declaring one.
    /// </summary>
    private static bool ReadsItself(Type type) =>
        type.IsAssignableTo(typeof(IReplaySerialize)) && !type.IsAbstract && (type.IsValueType || type.GetConstructor([]) is not null);

    /// <summary>
    /// Wraps typed methods so that they take and give objects. In the table T mostly follows from
    /// what the read method returns, and that in turn picks the overload of Write. The cast wants
    /// the exact type: a boxed int given to the codec for long throws.
    /// </summary>
    private static (Action<ReplayState, object>, Func<ReplayState, object>) Codec<T>(Action<ReplayState, T> write, Func<ReplayState, T> read)
        where T : notnull =>
        ((state, value) => write(state, (T)value), state => read(state));
}
