using Whistlemark.Catalogue;

namespace Whistlemark.Art.Kits;

internal enum KitCollar
{
    Round,
    Pointed,
    Deep,
}

internal enum KitSides
{
    Plain,
    Stripes,
    Panels,
}

/// <summary>What kind of clothes a kit's picture shows.</summary>
internal enum KitWear
{
    Jersey,

    /// <summary>A jersey with long sleeves, as keepers wear it.</summary>
    LongJersey,

    /// <summary>A referee's: pockets for the cards, and on the back what he is.</summary>
    Official,
    Tracksuit,
    Suit,
}

/// <summary>
/// The details that make a kit one team's own beyond its colours. They follow from the team's name, so that they are
/// the same in every match.
/// </summary>
internal sealed record KitCut(KitCollar Collar, KitSides Sides, string Sponsor, Colour Trim, Colour Ink, KitWear Wear)
{
    private static readonly string[] sponsors =
    [
        "NORDLYS AIR", "KORVO", "BRIGHTWELL", "TIDEPOST", "MERIDIO", "OAKEN BANK", "SOLVANE", "PIXELROAD", "GRANVERO", "HALOTEL",
        "FERNWAY", "ORVANTI", "LUMERA", "QUILLON", "VESTRA", "ZEPHYRO",
    ];

    public static KitCut For(string team, Kit kit, KitWear wear = KitWear.Jersey)
    {
        uint dice = NameDice.Of(team);
        var trim = kit.Second == kit.Shirt ? kit.Shorts : kit.Second;
        return new KitCut((KitCollar)(dice % 3), (KitSides)(dice / 3 % 3), sponsors[dice / 9 % sponsors.Length], trim, InkOn(kit), wear);
    }

    /// <summary>White or nearly black, whichever can be read better where names and numbers are printed.</summary>
    public static Colour InkOn(Kit kit) => Brightness(kit.Shirt) > 0.5f ? Colour.Hex("#141A24") : Colour.White;

    public static float Brightness(Colour colour) => 0.3f * colour.R + 0.59f * colour.G + 0.11f * colour.B;
}
