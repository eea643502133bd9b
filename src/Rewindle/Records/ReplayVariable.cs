using System.Reflection;

namespace Rewindle.Records;

/// <summary>Marks a field of a replay behaviour whose value is part of the recording.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ReplayVarAttribute(bool interpolate = true) : Attribute
{
    /// <summary>The value may pass through what lies between two recorded ones.</summary>
    public bool Interpolate { get; } = interpolate;
}

/// <summary>A marked field of one behaviour.</summary>
public sealed class ReplayVariable : IReplaySerialize
{
    private readonly FieldInfo markedField;
    private readonly Action<ReplayState, object> serializeMethod;
    private readonly Func<ReplayState, object> deserializeMethod;
    private object? last;
    private object? next;

    private ReplayVariable(ReplayBehaviour owner, FieldInfo markedField, int fieldOffset, ReplayVarAttribute attribute)
    {
        Behaviour = owner;
        this.markedField = markedField;
        FieldOffset = fieldOffset;
        Attribute = attribute;
        serializeMethod = ReplayState.GetSerializeMethod(markedField.FieldType) ?? throw NotSerializable();
        deserializeMethod = ReplayState.GetDeserializeMethod(markedField.FieldType) ?? throw NotSerializable();

        static NotSupportedException NotSerializable() =>
            new("The replay variable references a field which has a type that cannot be serialized");
    }

    public ReplayBehaviour Behaviour { get; }

    public ReplayVarAttribute Attribute { get; }

    public string Name => markedField.Name;

    /// <summary>Place among all fields of the behaviour, by which a recording knows the variable.</summary>
    public int FieldOffset { get; }

    public bool IsInterpolated => Attribute.Interpolate;

    public bool IsInterpolationSupported => ReplayInterpolation.CanInterpolate(markedField.FieldType);

    public object? Value
    {
        get => markedField.GetValue(Behaviour);
        set => markedField.SetValue(Behaviour, value);
    }

    /// <summary>All marked fields of a behaviour, those of the classes it derives from included.</summary>
    public static List<ReplayVariable> FindAll(ReplayBehaviour owner)
    {
        var found = new List<ReplayVariable>();
        int offset = 0;
        for (var type = owner.GetType(); type != typeof(ReplayBehaviour); type = type.BaseType!)
        {
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (field.GetCustomAttribute<ReplayVarAttribute>() is { } mark) found.Add(new ReplayVariable(owner, field, offset, mark));
                offset++;
            }
        }

        return found;
    }

    /// <summary>A field that holds nothing writes nothing.</summary>
    public void OnReplaySerialize(ReplayState state)
    {
        if (Value is { } value) serializeMethod(state, value);
    }

    public void OnReplayDeserialize(ReplayState state)
    {
        last = Value;
        Value = state.CanRead ? deserializeMethod(state) : null;
    }

    public void UpdateValueRange(object? last, object? next)
    {
        this.last = last;
        this.next = next;
    }

    /// <summary>Sets the field to a value on the way between the ends of its range, if it has both.</summary>
    public void Interpolate(float factor)
    {
        if (!IsInterpolated || last is null || next is null) return;
        if (ReplayInterpolation.InterpolateValue(last, next, factor) is { } value) Value = value;
    }
}
