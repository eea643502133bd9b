using System.Globalization;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Catalogue;

/// <summary>Every club and nation of the game, read from the resource "clubs".</summary>
public static class Clubs
{
    private static readonly Lazy<IReadOnlyList<Club>> all = new(static () => Read(Resources.Text("clubs") ?? ""));
    private static readonly Lazy<Dictionary<string, Club>> byName = new(static () => all.Value.ToDictionary(static club => club.Name));

    /// <summary>In the order of the catalogue, league by league.</summary>
    public static IReadOnlyList<Club> All => all.Value;

    public static Club? Find(string name) => byName.Value.GetValueOrDefault(name);

    /// <summary>
    /// What a screen calls a team: a nation as the player's language does, a club as its own people do. Files, kits and
    /// everything that looks a team up go by the name itself.
    /// </summary>
    public static string Shown(string? name) => Find(name ?? "") is { IsNation: true } nation ? Texts.Get("Nations", nation.Name) : name ?? "";

    /// <summary>The same for titles.</summary>
    public static string InCapitals(string? name) => Find(name ?? "") switch
    {
        { IsNation: true } => Texts.Selected.Upper(Shown(name)),
        { } club => club.NameInCapitals,
        _ => (name ?? "").ToUpperInvariant(),
    };

    public static IEnumerable<Club> Of(int leagueIndex) => All.Where(club => club.LeagueIndex == leagueIndex);

    /// <summary>Reads a catalogue; a line that makes no sense raises a <see cref="FormatException"/> that names it.</summary>
    internal static IReadOnlyList<Club> Read(string catalogue)
    {
        var clubs = new List<Club>();
        var colours = new Dictionary<string, Colour>();
        int league = -1, group = -1;

        foreach (string line in catalogue.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line[0] == '#') continue;
            try
            {
                string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                if (line.Contains('|')) clubs.Add(ReadClub(line, colours, league, group));
                else if (words[0] == "colour") colours.Add(words[1], Colour.Hex(words[2]));
                else if (words[0] == "league") (league, group) = (int.Parse(words[1], CultureInfo.InvariantCulture), -1);
                else if (words[0] == "group") group = words[1][0] - 'A';
                else throw new FormatException("neither a colour, a league, a group nor a club");
            }
            catch (Exception error) when (error is FormatException or ArgumentException or KeyNotFoundException or IndexOutOfRangeException)
            {
                throw new FormatException($"The catalogue of clubs can't be read at '{line}': {error.Message}", error);
            }
        }

        return clubs;
    }

    private static Club ReadClub(string line, Dictionary<string, Colour> colours, int league, int group)
    {
        string[] parts = line.Split('|', StringSplitOptions.TrimEntries);
        string[] wear = parts[2].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var kit = new Kit(Enum.Parse<KitPattern>(wear[0], ignoreCase: true), colours[wear[1]], colours[wear[2]], colours[wear[3]], colours[wear[4]]);
        int palette = parts.Length > 3 ? int.Parse(parts[3], CultureInfo.InvariantCulture) : -1;
        return new Club(parts[0], league, parts[1], kit, palette, parts.Length > 4 ? parts[4] : "", group);
    }
}
