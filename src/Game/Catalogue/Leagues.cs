namespace Whistlemark.Catalogue;

/// <summary>The sixteen competitions by league index.</summary>
public static class Leagues
{
    public const int WorldCupIndex = 11;

    public static readonly IReadOnlyList<League> All =
    [
        new(0, "Anatolian Amateur League", "Anatolia", 1),
        new(1, "Anatolian Super League", "Anatolia", 3),
        new(2, "Royal First Division", "Royal", 1),
        new(3, "Royal Premier League", "Royal", 3),
        new(4, "Grand Clubs Arena", "Grand Clubs", 10),
        new(5, "Federal First Division", "Federal", 1),
        new(6, "Federal Premier League", "Federal", 3),
        new(7, "Matador First Division", "Matador", 1),
        new(8, "Matador Premier League", "Matador", 3),
        new(9, "Azzurro First Division", "Azzurro", 1),
        new(10, "Azzurro Super League", "Azzurro", 3),
        new(WorldCupIndex, "World Cup 2026", "World", 13),
        new(12, "Auriverde First Division", "Auriverde", 1),
        new(13, "Auriverde Super League", "Auriverde", 3),
        new(14, "Saudi First Division", "Saudi", 1),
        new(15, "Saudi Super League", "Saudi", 3),
    ];

    /// <summary>The league of an index; the first one for an index that is none, such as -1 before a choice.</summary>
    public static League Of(int index) => index > 0 && index < All.Count ? All[index] : All[0];
}
