using System.Numerics;
using SkiaSharp;
using Whistlemark.Catalogue;

namespace Whistlemark.Art.Kits;

public enum JerseyTextureSize
{
    Size256 = 256,
    Size512 = 512,
    Size1024 = 1024,
}

/// <summary>How a place on a kit is meant: on its picture (0..1), beside the picture's middle (-0.5..0.5), or whichever fits.</summary>
public enum JerseyTextPositionMode
{
    Auto,
    NormalizedUv,
    PlaneLocal,
}

/// <summary>Colours of the letters on one team's kit, so that a light kit can carry dark ones.</summary>
public sealed record TeamJerseyTextColor(string TeamName)
{
    public Colour NameColor { get; init; } = Colour.White;

    public Colour NumberColor { get; init; } = Colour.White;
}

/// <summary>How a player's name and numbers are printed on his kit. Sizes are shares of the picture's edge.</summary>
public sealed record JerseyTextStyle
{
    /// <summary>Family of the letters; none for the kit's usual ones.</summary>
    public string? FontAsset { get; set; }

    public SKTextAlign TextAlignment { get; set; } = SKTextAlign.Center;

    public JerseyTextPositionMode PositionMode { get; set; }

    public Colour NameColor { get; set; } = Colour.White;

    public Colour NumberColor { get; set; } = Colour.White;

    public Colour OutlineColor { get; set; } = Colour.Black;

    public float OutlineWidth { get; set; } = 0.08f;

    public List<TeamJerseyTextColor> TeamTextColors { get; set; } = [];

    public float NameFontSize { get; set; } = 0.08f;

    public Vector2 NamePosition { get; set; } = new(0.5f, 0.72f);

    /// <summary>Letters of the longest name; 0 for no limit.</summary>
    public int MaxNameLength { get; set; } = 14;

    public bool Uppercase { get; set; } = true;

    public float NumberFontSize { get; set; } = 0.24f;

    public Vector2 NumberPosition { get; set; } = new(0.5f, 0.52f);

    public bool EnableShortsNumber { get; set; } = true;

    public float ShortsNumberFontSize { get; set; } = 0.8f;

    public Vector2 ShortsNumberPosition { get; set; } = new(-0.4f, -0.247f);

    public float ShortsNumberRotationZ { get; set; } = -14f;

    public JerseyTextureSize TextureSize { get; set; } = JerseyTextureSize.Size512;

    public int GetTextureSize() => Math.Clamp((int)TextureSize, 256, 1024);

    /// <summary>The letters on the shirt; a Turkish club's i keeps its dot.</summary>
    public string FormatPlayerName(string? playerName, string? teamName = null)
    {
        string name = string.IsNullOrWhiteSpace(playerName) ? "PLAYER" : playerName.Trim();
        // The dotless i has no capital outside Turkish and would stand small among the others.
        if (Uppercase) name = (Clubs.Find(teamName ?? "")?.InCapitals(name) ?? name.ToUpperInvariant()).Replace('ı', 'I');
        return MaxNameLength > 0 && name.Length > MaxNameLength ? name[..MaxNameLength] : name;
    }

    public Colour GetNameColor(string? teamName) => FindTeamColor(teamName)?.NameColor ?? NameColor;

    public Colour GetNumberColor(string? teamName) => FindTeamColor(teamName)?.NumberColor ?? NumberColor;

    public TeamJerseyTextColor? FindTeamColor(string? teamName) => string.IsNullOrWhiteSpace(teamName)
        ? null
        : TeamTextColors.Find(entry => string.Equals(entry?.TeamName, teamName, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// A number that changes whenever something changes that shows on the kit, the same in every run. Sizes count to a
    /// thousandth, colours to a 255th.
    /// </summary>
    public int GetStableHash(string? teamName) => Combine(
        FontAsset is null ? 0 : (int)NameDice.Of(FontAsset), (int)TextAlignment, (int)PositionMode,
        HashOf(GetNameColor(teamName)), HashOf(GetNumberColor(teamName)), HashOf(OutlineColor), Thousandths(OutlineWidth),
        Thousandths(NameFontSize), HashOf(NamePosition), MaxNameLength, Uppercase ? 1 : 0,
        Thousandths(NumberFontSize), HashOf(NumberPosition), EnableShortsNumber ? 1 : 0,
        Thousandths(ShortsNumberFontSize), HashOf(ShortsNumberPosition), Thousandths(ShortsNumberRotationZ), GetTextureSize());

    private static int Combine(params ReadOnlySpan<int> terms)
    {
        int hash = 17;
        foreach (int term in terms) hash = unchecked(hash * 31 + term);
        return hash;
    }

    private static int Thousandths(float value) => (int)MathF.Round(value * 1000f);

    private static int HashOf(Vector2 place) => Combine(Thousandths(place.X), Thousandths(place.Y));

    private static int HashOf(Colour colour) => Combine(
        (int)MathF.Round(colour.R * 255f), (int)MathF.Round(colour.G * 255f), (int)MathF.Round(colour.B * 255f), (int)MathF.Round(colour.A * 255f));
}
