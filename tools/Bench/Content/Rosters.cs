using Whistlemark.Catalogue;

namespace Whistlemark.Bench.Content;

/// <summary>Gives every club its coach, eleven starters and five substitutes with their numbers.</summary>
internal static class Rosters
{
    private const int Starters = 11, Substitutes = 5;

    /// <summary>What a substitute or a latecomer wears; the first eleven numbers go with the positions.</summary>
    private static readonly int[] squadNumbers = [12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30, 33, 34, 44, 77, 88];

    public static TeamData[] Make(IEnumerable<Club> clubs, People people) => [.. clubs.Select(club => Make(club, people))];

    private static TeamData Make(Club club, People people)
    {
        // Each club draws from a seed of its own, so that a new club leaves the others' people alone.
        Chance.Seed(club.Name.Aggregate(2026UL, static (sum, letter) => sum * 31 + letter));
        string[] names = people.Invent(club.People, Starters + Substitutes + 1);
        var free = new List<int>(squadNumbers);

        int[] starting = [.. Enumerable.Range(1, Starters)];
        for (int i = 1; i < Starters; i++)
        {
            if (Chance.Happens(0.3f)) starting[i] = TakeNumber(free);
        }

        int[] bench = new int[Substitutes];
        for (int i = 0; i < Substitutes; i++) bench[i] = TakeNumber(free);
        Array.Sort(bench);

        return new TeamData
        {
            teamName = club.Name,
            coach = names[^1],
            startingPlayers = names[..Starters],
            benchPlayers = names[Starters..^1],
            startingNumbers = starting,
            benchNumbers = bench,
        };
    }

    /// <summary>Low numbers are the more usual ones.</summary>
    private static int TakeNumber(List<int> free)
    {
        int place = Math.Min(Chance.Range(0, free.Count), Chance.Range(0, free.Count));
        int number = free[place];
        free.RemoveAt(place);
        return number;
    }
}
