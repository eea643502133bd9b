using Whistlemark.Catalogue;

namespace Whistlemark.Menus.LeaguePicker;

/// <summary>A country of the career with its flag of three bands, and the leagues that are played there.</summary>
public sealed record CountryLeagues(string Name, CountryFlag Flag)
{
    public IReadOnlyList<League> Leagues { get; } = [.. Catalogue.Leagues.All.Where(league => league.Country == Name)];

    /// <summary>In the order in which the player steps through them.</summary>
    public static readonly IReadOnlyList<CountryLeagues> All =
    [
        new("Anatolia", new(false, "#C8432B", "#F4F4EF", "#C8432B")),
        new("Royal", new(true, "#1D4391", "#F4F4EF", "#1D4391")),
        new("Grand Clubs", new(false, "#23262B", "#E8A012", "#23262B")),
        new("Federal", new(false, "#DDA63A", "#B3222F", "#23262B")),
        new("Matador", new(false, "#BC2430", "#F2C230", "#BC2430")),
        new("Azzurro", new(true, "#2C86D3", "#F4F4EF", "#2C86D3")),
        new("World", new(false, "#0F7B67", "#5CC6EF", "#0F7B67")),
        new("Auriverde", new(true, "#2A8C45", "#F2D230", "#2A8C45")),
        new("Saudi", new(false, "#136A3A", "#F4F4EF", "#136A3A")),
    ];
}

/// <summary>Three bands of colour, upright or level.</summary>
public sealed record CountryFlag(bool IsUpright, Colour First, Colour Second, Colour Third)
{
    public CountryFlag(bool isUpright, string first, string second, string third)
        : this(isUpright, Colour.Hex(first), Colour.Hex(second), Colour.Hex(third))
    {
    }
}
