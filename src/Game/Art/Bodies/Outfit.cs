using System.Numerics;
using Whistlemark.Art.Kits;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Bodies;

/// <summary>What somebody wears. Without colours of their own, arms and hands are bare.</summary>
public sealed record Outfit(string Name, Texture Picture)
{
    public Colour Shirt { get; init; }

    public Colour? Sleeves { get; init; }

    public Colour? Gloves { get; init; }

    public bool Trousers { get; init; }

    public Colour? Boots { get; init; }

    public static Outfit Referee { get; } = Official("Referee", "#F2DC2E", "#1A1D24");

    /// <summary>His best one, black with an orange band: for the first picture of the game.</summary>
    public static Outfit RefereeAtHome { get; } =
        Plain("RefereeAtHome", KitPattern.Band, "#1B1E24", "#FF7A1A", "#16181D", "#16181D", KitWear.Official) with { Boots = Colour.Hex("#16181D") };

    private static readonly Outfit[] otherReferees =
    [
        Official("RefereeBlack", "#22252C", "#F2DC2E"),
        Official("RefereeRed", "#E2352F", "#1A1D24"),
        Official("RefereeTurquoise", "#27C3B4", "#1A1D24"),
    ];

    public static Outfit FourthOfficial { get; } = LongClothed("FourthOfficial", KitWear.Tracksuit, "#1A1D24", "#F2DC2E", "#1A1D24");

    public static Outfit Coach { get; } = LongClothed("Coach", KitWear.Suit, "#26324A", "#B3202C", "#1E2536");

    public static Outfit Medic { get; } = LongClothed("Medic", KitWear.Tracksuit, "#E8EDF2", "#D7263D", "#2B3A55") with { Gloves = Colour.Hex("#7FB6E0") };

    /// <summary>The usual ones, of the home keeper and of the away keeper.</summary>
    public static Outfit GoalkeeperA { get; } = Keeper("Goalkeepersuit1", "#2FA66A", "#14532F");

    public static Outfit GoalkeeperB { get; } = Keeper("Goalkeepersuit2", "#F08A24", "#30343F");

    private static readonly Outfit[] keepers =
    [
        GoalkeeperA, GoalkeeperB, Keeper("GoalkeeperPurple", "#8A3FC4", "#2E1A47"), Keeper("GoalkeeperPink", "#F27CBB", "#30343F"),
    ];

    /// <summary>
    /// What the referee and his assistants wear so that nobody takes them for a player: the usual yellow, unless a team
    /// comes too close to it.
    /// </summary>
    public static Outfit RefereeBeside(params string?[] teams) => Beside(teams, [Referee, .. otherReferees]);

    /// <summary>What the two keepers wear so that nobody takes them for a player in the field, of either team.</summary>
    public static (Outfit Home, Outfit Away) KeepersBeside(string? home, string? away)
    {
        var first = Beside([home, away], keepers);
        return (first, Beside([home, away], keepers, except: first));
    }

    /// <summary>A club's or nation's players.</summary>
    public static Outfit Of(Club club) => new(club.Name, KitPictures.Of(club));

    /// <summary>How different two colours look from afar, black and white being 1 apart.</summary>
    internal static float Distance(Colour a, Colour b) => Vector3.Distance(Seen(a), Seen(b));

    private static Outfit Beside(string?[] teams, Outfit[] all, Outfit? except = null)
    {
        var free = Array.FindAll(all, outfit => outfit != except);
        return Array.Find(free, outfit => Nearest(outfit) > 0.32f) ?? free.MaxBy(Nearest)!;

        float Nearest(Outfit outfit) =>
            teams.Select(static team => Clubs.Find(team ?? "")).OfType<Club>().SelectMany(static club => club.Kit.MainColours)
                .Select(colour => Distance(outfit.Shirt, colour)).DefaultIfEmpty(1f).Min();
    }

    private static Outfit Official(string name, string shirt, string trim) =>
        Plain(name, KitPattern.Plain, shirt, trim, "#1A1D24", "#1A1D24", KitWear.Official) with { Boots = Colour.Hex("#16181D") };

    private static Outfit Keeper(string name, string shirt, string second) =>
        Plain(name, KitPattern.Band, shirt, second, second, shirt, KitWear.LongJersey) with { Sleeves = Colour.Hex(shirt), Gloves = Colour.Hex("#F4F4F0") };

    private static Outfit LongClothed(string name, KitWear wear, string jacket, string second, string trousers) =>
        Plain(name, KitPattern.Plain, jacket, second, trousers, trousers, wear) with
        {
            Sleeves = Colour.Hex(jacket), Trousers = true, Boots = Colour.Hex("#16181D"),
        };

    private static Outfit Plain(string name, KitPattern pattern, string shirt, string second, string shorts, string socks, KitWear wear = KitWear.Jersey) =>
        new(name, KitPictures.Of(name, new Kit(pattern, Colour.Hex(shirt), Colour.Hex(second), Colour.Hex(shorts), Colour.Hex(socks)),
            wear)) { Shirt = Colour.Hex(shirt) };

    /// <summary>Lightness, and twice what lies between red and green and between yellow and blue (Oklab): a darker green is still green.</summary>
    private static Vector3 Seen(Colour colour)
    {
        float r = Light(colour.R), g = Light(colour.G), b = Light(colour.B);
        float l = MathF.Cbrt(0.4122f * r + 0.5363f * g + 0.0515f * b);
        float m = MathF.Cbrt(0.2119f * r + 0.6807f * g + 0.1074f * b);
        float s = MathF.Cbrt(0.0883f * r + 0.2817f * g + 0.6300f * b);
        return new Vector3(0.2105f * l + 0.7936f * m - 0.0041f * s, 2f * (1.9780f * l - 2.4286f * m + 0.4506f * s), 2f * (0.0259f * l + 0.7828f * m - 0.8087f * s));

        static float Light(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);
    }
}
