using System.Reflection;

namespace Rewindle.Tokens;

/// <summary>A named member of a record: what a replay looks like when it is read as names and values.</summary>
public readonly struct ReplayToken
{
    public static readonly ReplayToken Invalid;

    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly Dictionary<Type, ReplayToken[]> known = [];

    private readonly FieldInfo? markedField;
    private readonly PropertyInfo? markedProperty;

    private ReplayToken(string identifier, FieldInfo? markedField, PropertyInfo? markedProperty, bool isOptional)
    {
        Identifier = identifier;
        this.markedField = markedField;
        this.markedProperty = markedProperty;
        IsOptional = isOptional;
    }

    public string? Identifier { get; }

    public bool IsOptional { get; }

    public bool IsValid => !string.IsNullOrEmpty(Identifier) && (markedField is not null || markedProperty is not null);

    public Type? ValueType => markedField?.FieldType ?? markedProperty?.PropertyType;

    public static IReadOnlyList<ReplayToken> Tokenize(object instance)
    {
        ArgumentNullException.ThrowIfNull(instance);
        return Tokenize(instance.GetType());
    }

    /// <summary>The marked members of a record type, fields first, each kind in the order of declaration.</summary>
    public static IReadOnlyList<ReplayToken> Tokenize(Type type)
    {
        lock (known)
        {
            if (known.TryGetValue(type, out var tokens)) return tokens;
            var members = type.GetFields(Members).Cast<MemberInfo>().Concat(type.GetProperties(Members));
            return known[type] =
            [
                .. from member in members
                   let mark = member.GetCustomAttribute<ReplayTokenSerializeAttribute>()
                   where mark is not null
                   select Create(member, mark.IsOptional),
            ];
        }
    }

    /// <summary>A token for any field or property, marked or not; the invalid one when there is no such member.</summary>
    public static ReplayToken Create(string fieldOrPropertyName, Type declaringType, bool isOptional = false)
    {
        if (string.IsNullOrEmpty(fieldOrPropertyName)) throw new ArgumentException("fieldOrPropertyName cannot be null or empty");
        ArgumentNullException.ThrowIfNull(declaringType);
        return Create((MemberInfo?)declaringType.GetField(fieldOrPropertyName, Members) ?? declaringType.GetProperty(fieldOrPropertyName, Members), isOptional);
    }

    /// <summary>The invalid token for no member.</summary>
    public static ReplayToken Create(MemberInfo? member, bool isOptional = false) => member is null
        ? Invalid
        : new ReplayToken(member.GetCustomAttribute<ReplayTokenSerializeAttribute>()?.GetSerializeName(member.Name) ?? member.Name,
            member as FieldInfo, member as PropertyInfo, isOptional);

    public object? FetchValue(object instance)
    {
        ArgumentNullException.ThrowIfNull(instance);
        return markedField is not null ? markedField.GetValue(instance) : markedProperty?.GetValue(instance);
    }

    public void StoreValue(object instance, object? value)
    {
        ArgumentNullException.ThrowIfNull(instance);
        markedField?.SetValue(instance, value);
        markedProperty?.SetValue(instance, value);
    }

    public override string ToString() => Identifier ?? "";
}
