using System.Collections.Concurrent;
using SkiaSharp;

namespace Whistlemark.Engine.Text;

/// <summary>The system's faces by family and weight. A family that isn't installed would write nothing at all.</summary>
public static class SystemFaces
{
    /// <summary>What the game is drawn for, then what Windows and macOS bring along.</summary>
    private static readonly string[] families = ["Noto Sans", "Segoe UI", "Avenir Next"];

    // The system hands out the same face again, so nobody may dispose of one.
    private static readonly ConcurrentDictionary<(int Weight, SKFontStyleSlant Slant, string? Family), SKTypeface> found = [];

    /// <param name="weight">400 is usual, 700 bold, 900 black.</param>
    /// <param name="family">Comes first, if it is installed.</param>
    public static SKTypeface Find(int weight, SKFontStyleSlant slant = SKFontStyleSlant.Upright, string? family = null) =>
        found.GetOrAdd((weight, slant, family), static wanted =>
        {
            var style = new SKFontStyle(wanted.Weight, (int)SKFontStyleWidth.SemiCondensed, wanted.Slant);
            foreach (string? name in (ReadOnlySpan<string?>)[wanted.Family, .. families])
                if (name is not null && SKFontManager.Default.MatchFamily(name, style) is { } face) return face;
            if (SKFontManager.Default.FontFamilyCount == 0) throw new InvalidOperationException("No font is installed: the game writes with Noto Sans.");
            return SKFontManager.Default.MatchCharacter(null, style, null, 'A') ?? SKTypeface.Default;
        });
}
