namespace Whistlemark.Catalogue;

/// <summary>
/// A club, or a nation of the world cup, as the catalogue knows it. <paramref name="People"/> names the part of
/// the world its players come from, <paramref name="Palette"/> the colours of its ground (-1 when any will do)
/// and <paramref name="Group"/> its place in the world cup's draw (-1 for a club).
/// </summary>
public sealed record Club(string Name, int LeagueIndex, string People, Kit Kit, int Palette, string Town, int Group)
{
    /// <summary>Its name differs from language to language; a club's doesn't.</summary>
    public bool IsNation => Group >= 0;

    public string NameInCapitals => InCapitals(Name);

    /// <summary>A name as its own people write it: a Turkish i keeps its dot.</summary>
    public string InCapitals(string name) => (People == "turkish" ? name.Replace('i', 'İ').Replace('ı', 'I') : name).ToUpperInvariant();
}
