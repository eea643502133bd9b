/*
 * Draws up a double round robin: Make shuffles the clubs, has Round pair them for each week of the
 * first half, and repeats those weeks with home and away swapped. Pairing everybody takes an even
 * number of clubs.
 */
using Whistlemark.Career;
using Whistlemark.Catalogue;

namespace Whistlemark.Bench.Content;

/// <summary>Draws up a league's season: everybody meets everybody at home and away.</summary>
internal static class Calendar
{
    public static MatchScheduleData Make(League league, IReadOnlyList<Club> clubs)
    {
        // Depends on the league alone, so the same clubs in the same order get the same season
        // again.
        Chance.Seed(2026UL + (ulong)league.Index);
        string[] teams = [.. clubs.Select(static club => club.Name).OrderBy(static _ => Chance.Value)];
        var firstHalf = Enumerable.Range(0, teams.Length - 1).Select(round => Round(teams, round)).ToArray();
        var secondHalf = firstHalf.Select(static round => Array.ConvertAll(round, static match => (match.Away, match.Home)));
        return new MatchScheduleData
        {
            weeks = [.. firstHalf.Concat(secondHalf).Select(static (round, i) => Week(i + 1, round))],
        };
    }

    public static WeekData Week(int number, params (string Home, string Away)[] matches) => new()
    {
        weekNumber = number,
        matches = Array.ConvertAll(matches, static match => new MatchData { homeTeam = match.Home, awayTeam = match.Away }),
    };

    /// <summary>The first team stays, the others move round a table one seat a week; home and away take turns.</summary>
    private static (string Home, string Away)[] Round(string[] teams, int round)
    {
        int others = teams.Length - 1;
        var matches = new (string, string)[teams.Length / 2];
        matches[0] = round % 2 == 0 ? (teams[0], At(0)) : (At(0), teams[0]);
        // Pairs seats at equal distance on either side of seat 0: with four teams in round 0, team
        // 0 meets team 1 and team 2 meets team 3.
        for (int i = 1; i < matches.Length; i++) matches[i] = i % 2 == 1 ? (At(i), At(-i)) : (At(-i), At(i));
        return matches;

        // Adding the number of others keeps the remainder from going below zero: seat -1 of three
        // becomes 2.
        string At(int seat) => teams[1 + (round + seat + others) % others];
    }
}
