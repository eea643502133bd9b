namespace Whistlemark.Bench.Content;

/// <summary>
/// Invents people whose names suit where they come from, fit on a shirt and are never given twice. The same
/// catalogue gives the same people every time.
/// </summary>
internal sealed class People
{
    /// <summary>A shirt has room for 14 letters; one is kept free so that nobody looks cut off.</summary>
    private const int LongestName = 13;

    private readonly Dictionary<string, Names> known = [];
    private readonly HashSet<string> taken = new(StringComparer.OrdinalIgnoreCase);

    public People(string lists)
    {
        Names? names = null;
        foreach (string line in lists.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (line[0] == '#') continue;
            string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 1) known.Add(words[0], names = new Names());
            else if (names is not null) names[words[0]] = words[1..];
        }
    }

    /// <summary>People of one team, whose names a spectator can tell apart.</summary>
    public string[] Invent(string from, int count)
    {
        var names = known[from];
        var team = new List<string>();
        var firstNames = new HashSet<string>();
        var beginnings = new HashSet<string>();
        for (int tries = 0; team.Count < count; tries++)
        {
            if (tries > 10_000) throw new InvalidOperationException($"There are too few {from} names.");
            string first = Chance.Pick(names["first"]), family = Chance.Pick(names["family"]), name = $"{first} {family}";
            if (firstNames.Contains(first) && tries < 2_000) continue;
            if (name.Length > LongestName || beginnings.Contains(family[..3]) || !taken.Add(name)) continue;
            firstNames.Add(first);
            beginnings.Add(family[..3]);
            team.Add(name);
        }

        return [.. team];
    }

    private sealed class Names : Dictionary<string, string[]>;
}
