using System.Text.Json.Serialization;

namespace Rewindle.Preparation;

/// <summary>A type as a settings file names it. A name that nothing has stands for a type that nothing is.</summary>
[method: JsonConstructor]
public sealed class SerializableType(string assemblyQualifiedTypeName)
{
    public SerializableType(Type type) : this(type.AssemblyQualifiedName!) => SystemType = type;

    public string AssemblyQualifiedTypeName { get; } = assemblyQualifiedTypeName;

    [JsonIgnore]
    public Type SystemType => field ??= Type.GetType(AssemblyQualifiedTypeName) ?? typeof(SerializableTypeError);

    private sealed class SerializableTypeError;
}
