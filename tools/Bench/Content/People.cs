using Whistlemark.Engine.Running;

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

    /// <summary>People of one team: no two of them share a first or a family name.</summary>
    public string[] Invent(string from, int count)
    {
        var names = known[from];
        var team = new List<string>();
        var used = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        for (int tries = 0; team.Count < count; tries++)
        {
            string first = Chance.Pick(names["first"]), begin = Chance.Pick(names["begin"]), end = Chance.Pick(names["end"]);
            string family = begin + end, name = $"{first} {family}";
            if (name.Length > LongestName || used.Contains(family) || taken.Contains(name)) continue;

            // A short list of first names may run dry within a team; then they may repeat.
            if (tries < 500 && used.Contains(first)) continue;
            if (tries > 10_000) throw new InvalidOperationException($"There are too few {from} names.");
            used.Add(first);
            used.Add(family);
            taken.Add(name);
            team.Add(name);
        }

        return [.. team];
    }

    private sealed class Names : Dictionary<string, string[]>;
}
