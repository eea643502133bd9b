using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;
using Whistlemark.Profile;

namespace Whistlemark.Bench.Season;

/// <summary>Plays competitions to their champions, prints their tables and checks that the sums agree.</summary>
internal static class SeasonVerb
{
    public static int Run(Arguments arguments)
    {
        string wanted = arguments[0] ?? "all";
        League[] leagues = [.. Leagues.All.Where(league => Matches(league, wanted)).OrderBy(static league => league.RequiredLevel)];
        if (leagues.Length == 0)
        {
            Console.WriteLine($"There is no '{wanted}'. Name a league, its index, 'worldcup' or 'all'.");
            return 2;
        }

        using var folder = new CareerFolder();
        Runtime.Start((ulong)arguments.Number("seed", 1));
        var referee = new Referee();
        int wrong = 0;
        foreach (var league in leagues)
        {
            ReachLevel(league.RequiredLevel);
            if (!LeagueProgressTracker.TryChooseLeague(league.Index)) return 1;
            while (referee.PlayNextMatch())
            {
            }

            wrong += Report.Print(league);
            // The button would be pressed again, too.
            while (!SafeFile.Try(static () => LeagueProgressTracker.LeaveLeague())) Thread.Sleep(50);
        }

        var profile = RefereeData.Load();
        Console.WriteLine($"\n{profile.refereeName}: {profile.matchesPlayed} matches, rating {profile.GetAverageRating():F1}, level {profile.level}, {profile.cash} coins");
        if (wrong > 0) Console.WriteLine($"{wrong} sums don't agree.");
        return wrong > 0 ? 1 : 0;
    }

    private static bool Matches(League league, string wanted) =>
        wanted == "all" || wanted == $"{league.Index}"
        || (!int.TryParse(wanted, out _) && league.FileBase.Contains(wanted.Replace(" ", ""), StringComparison.OrdinalIgnoreCase));

    /// <summary>A league played on its own may need more than a beginner's level.</summary>
    private static void ReachLevel(int level)
    {
        var profile = RefereeData.Load();
        if (profile.level >= level) return;
        profile.level = level;
        profile.xpToNextLevel = RefereeData.GetXpRequiredForLevel(level);
        profile.Save();
    }
}
