using Whistlemark.Engine.Rendering;

namespace Whistlemark.Presentation;

/// <summary>
/// Grey copies of textures: seats keep their pattern and brightness, and take their colour from the match. Kept for
/// as long as the game runs.
/// </summary>
internal static class NeutralTextures
{
    private static readonly Dictionary<Texture, Texture> copies = [];

    /// <summary>The grey copy; none of a picture that is drawn anew all the time.</summary>
    public static Texture? Of(Texture source)
    {
        if (source is RenderTexture) return null;
        if (copies.TryGetValue(source, out var known) && known.IsAlive()) return known;
        return copies[source] = new Texture(source.Name + "_Neutralized", source.Width, source.Height, Grey(source.Pixels))
        {
            Smooth = source.Smooth, Repeats = source.Repeats, HasMipmaps = source.HasMipmaps, Anisotropic = source.Anisotropic,
        };
    }

    private static byte[] Grey(byte[] rgba)
    {
        byte[] grey = [.. rgba];
        for (int at = 0; at < grey.Length; at += 4)
            grey[at] = grey[at + 1] = grey[at + 2] = Math.Max(grey[at], Math.Max(grey[at + 1], grey[at + 2]));
        return grey;
    }
}
