using Whistlemark.Engine.Rendering;

namespace Rewindle.Formatters;

/// <summary>A renderer's own copies of materials that others use too, known by their names.</summary>
internal static class OwnMaterials
{
    public const string Mark = " (Instance)";

    /// <summary>The renderer's own copy of a material: the one that it shows already, or else a new one.</summary>
    public static Material Of(Material original, Material? shown)
    {
        if (original.Name.EndsWith(Mark, StringComparison.Ordinal)) return original;
        string name = original.Name + Mark;
        return shown?.Name == name ? shown : new Material(original) { Name = name };
    }
}
