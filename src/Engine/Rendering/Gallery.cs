namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Textures and materials by path, made when somebody first asks for them. "Missing" is a normal answer. Whoever
/// paints them offers them here; they belong to the gallery and are never destroyed.
/// </summary>
public static class Gallery
{
    private static readonly Dictionary<string, Func<string, object?>> offers = [];
    private static readonly Dictionary<string, object?> made = [];

    /// <summary>Offers one picture or material, or with a path that ends in a slash a whole folder of them.</summary>
    public static void Offer(string path, Func<string, object?> make)
    {
        offers[path] = make;
        foreach (string old in made.Keys.Where(old => old.StartsWith(path, StringComparison.Ordinal)).ToArray()) made.Remove(old);
    }

    public static Texture? Texture(string path) => Find(path) as Texture;

    public static Material? Material(string path) => Find(path) as Material;

    private static object? Find(string path)
    {
        if (made.TryGetValue(path, out object? known)) return known;
        string folder = path[..(path.LastIndexOf('/') + 1)];
        var make = offers.GetValueOrDefault(path) ?? offers.GetValueOrDefault(folder);
        return made[path] = make?.Invoke(path[folder.Length..]);
    }
}
