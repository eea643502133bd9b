using Whistlemark.Career;
using Whistlemark.Catalogue;

namespace Whistlemark.Bench.Season;

/// <summary>Prints a finished competition and counts what doesn't add up.</summary>
internal static class Report
{
    public static int Print(League league)
    {
        Console.WriteLine($"\n{league.Name}: {LeagueProgressTracker.FindChampionTeam()}");
        if (league.Index == Leagues.WorldCupIndex) return PrintWorldCup();

        var table = StandingsUpdater.LoadTable();
        PrintTable(table);
        return CountFaults(table, Fixtures.Load().Weeks.Count);
    }

    /// <summary>What every finished table must show: all weeks played, a loss for each win, a goal against for each goal.</summary>
    public static int CountFaults(IReadOnlyCollection<Team> table, int weeks)
    {
        int faults = table.Count(team => team.played != weeks || team.points != 3 * team.wins + team.draws);
        if (table.Sum(static team => team.wins) != table.Sum(static team => team.losses)) faults++;
        if (table.Sum(static team => team.goalsFor) != table.Sum(static team => team.goalsAgainst)) faults++;
        return faults;
    }

    private static int PrintWorldCup()
    {
        int faults = 0, scores = 0;
        foreach (var group in WorldCupData.LoadTeams()!.groups)
        {
            Console.WriteLine(group.groupName);
            PrintTable(group.teams);
            faults += CountFaults(group.teams, 3);
            scores += group.teams.Sum(static team => team.played) / 2;
        }

        if (!WorldCupBracketResolver.TryGetKnockoutStagesForNavigation(out var stages, out string error)) throw new InvalidOperationException(error);
        foreach (var stage in stages)
        {
            Console.WriteLine(stage.DisplayName);
            foreach (var match in stage.Matches) Console.WriteLine($"  {match.MatchNumber,3}  {match.HomeTeam,14} {match.Score} {match.AwayTeam}");
            scores += stage.Matches.Count(static match => match.Score.Length > 0);
        }

        Console.WriteLine($"{scores} matches");
        return faults + (scores == 104 ? 0 : 1);
    }

    private static void PrintTable(IReadOnlyList<Team> table)
    {
        for (int i = 0; i < table.Count; i++)
        {
            var team = table[i];
            Console.WriteLine($"  {i + 1,2} {team.name,-18} {team.played,2} {team.wins,2} {team.draws,2} {team.losses,2}  {team.goalsFor,3}:{team.goalsAgainst,-3} {team.goalDifference,4:+0;-0;0} {team.points,3}");
        }
    }
}
