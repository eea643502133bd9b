using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Values for a shader by their names: numbers, colours and textures. A material is one; a renderer has another
/// whose values win over those of its material.
/// </summary>
public class PropertySet
{
    private readonly List<Property> properties = [];

    public bool IsEmpty => properties.Count == 0;

    internal List<Property> Properties => properties;

    /// <summary>Sets a number, a colour, a vector or a texture, for lists of initial values.</summary>
    public object this[string name]
    {
        set
        {
            if (value is float number) SetFloat(name, number);
            else if (value is Colour colour) SetColour(name, colour);
            else if (value is Vector4 vector) SetVector(name, vector);
            else if (value is Texture texture) SetTexture(name, texture);
            else throw new ArgumentException($"{name}: a shader has no use for a {value.GetType().Name}.");
        }
    }

    public bool Has(string name) => Find(name) is not null;

    public float GetFloat(string name, float otherwise = 0f) => Find(name)?.Number.X ?? otherwise;

    public Colour GetColour(string name) => Find(name) is { } property
        ? new Colour(property.Number.X, property.Number.Y, property.Number.Z, property.Number.W)
        : Colour.White;

    public Vector4 GetVector(string name) => Find(name)?.Number ?? Vector4.Zero;

    /// <summary>None also when the texture has been destroyed since.</summary>
    public Texture? GetTexture(string name) => Find(name)?.Texture.OrNone();

    public void SetFloat(string name, float value) => Set(name, new Vector4(value, 0f, 0f, 0f), PropertyKind.Number);

    public void SetColour(string name, Colour value) => SetVector(name, new Vector4(value.R, value.G, value.B, value.A));

    public void SetVector(string name, Vector4 value) => Set(name, value, PropertyKind.Vector);

    public void SetTexture(string name, Texture? value) => Set(name, default, PropertyKind.Texture, value);

    public void Clear() => properties.Clear();

    /// <summary>Takes over every value of another set and keeps what only this one has.</summary>
    public void Take(PropertySet other)
    {
        foreach (var property in other.properties) Set(property);
    }

    /// <summary>Whether it has a value of its own.</summary>
    internal bool Holds(int id) => IndexOf(id) >= 0;

    /// <summary>What holds for a name that has no value here.</summary>
    private protected virtual PropertySet? Fallback => null;

    private Property? Find(string name)
    {
        int index = IndexOf(PropertyNames.IdOf(name));
        return index >= 0 ? properties[index] : Fallback?.Find(name);
    }

    private void Set(string name, Vector4 number, PropertyKind kind, Texture? texture = null) =>
        Set(new Property(PropertyNames.IdOf(name), kind, number, texture));

    private void Set(Property property)
    {
        int index = IndexOf(property.Id);
        if (index < 0) properties.Add(property);
        else properties[index] = property;
    }

    private int IndexOf(int id)
    {
        for (int i = 0; i < properties.Count; i++)
            if (properties[i].Id == id) return i;
        return -1;
    }
}

internal enum PropertyKind : byte
{
    Number,
    Vector,
    Texture,
}

internal readonly record struct Property(int Id, PropertyKind Kind, Vector4 Number, Texture? Texture);

/// <summary>Gives each property name a small number, so that drawing compares no texts.</summary>
internal static class PropertyNames
{
    private static readonly Dictionary<string, int> ids = [];
    private static readonly List<string> names = [];

    public static int IdOf(string name)
    {
        if (ids.TryGetValue(name, out int id)) return id;
        ids[name] = id = names.Count;
        names.Add(name);
        return id;
    }

    public static string NameOf(int id) => names[id];
}
