/*
 * Writes results into the world cup's schedule, makes the group tables from them and tells how far
 * the tournament has come. ApplyGroupStageWeekResult and RecalculateStandings change only the
 * objects handed to them, so after a matchday the caller applies the result, recalculates and then
 * saves both files. Reset differs: it loads and saves by itself.
 */
namespace Whistlemark.Career;

public static partial class WorldCupData
{
    /// <summary>
    /// Stores a played group match and gives every other open match of the same matchday, in all groups, a score
    /// of its own. False, and nothing written, when there is no such match.
    /// </summary>
    public static bool ApplyGroupStageWeekResult(
        ScheduleFile schedule, int groupIndex, int weekIndex, int matchIndex, string score, Func<string> randomScore)
    {
        // The group index wraps round, so 12 means group A, but a week or match index out of range
        // gives null and ends in false.
        var week = GetScheduleGroup(schedule, groupIndex)?.weeks.ElementAtOrDefault(weekIndex);
        var played = week?.matches.ElementAtOrDefault(matchIndex);
        if (week is null || played is null) return false;

        // The score goes in unparsed, and before the loop, which passes over matches that already
        // count as played.
        played.score = score;
        foreach (var group in schedule.groupStage.groups)
        {
            // Weeks are paired by number, not by position; a group without that number is passed
            // over.
            var sameDay = Array.Find(group.weeks, other => other.weekNumber == week.weekNumber);
            foreach (var match in sameDay?.matches ?? [])
            {
                if (!match.IsPlayed) match.score = randomScore();
            }
        }

        return true;
    }

    /// <summary>Makes every group's table anew from the scores.</summary>
    public static void RecalculateStandings(ScheduleFile schedule, TeamsFile teams)
    {
        // Clearing comes first, so that a repeated call doesn't count a match twice.
        foreach (var team in GetAllTeams(teams)) team.ResetStandings();
        for (int i = 0; i < teams.groups.Length; i++)
        {
            var group = teams.groups[i];
            foreach (var match in schedule.groupStage.groups.ElementAtOrDefault(i)?.weeks.SelectMany(static week => week.matches) ?? [])
            {
                // Teams are found by exact name within their own group; a match with an unknown
                // name or without goals to read adds nothing to the table.
                var home = Array.Find(group.teams, team => team.name == match.homeTeam);
                var away = Array.Find(group.teams, team => team.name == match.awayTeam);
                if (home is not null && away is not null && match.TryGetGoals(out int homeGoals, out int awayGoals))
                    Team.Book(home, away, homeGoals, awayGoals);
            }

            group.teams = StandingsRanker.Sort(group.teams);
        }
    }

    public static bool IsGroupStageFinished(ScheduleFile? schedule) =>
        schedule is not null && GroupMatches(schedule).All(static match => match.IsPlayed);

    /// <summary>
    /// A null schedule already fails the first check, so the second never sees it.
    /// </summary>
    public static bool IsTournamentFinished(ScheduleFile? schedule) =>
        IsGroupStageFinished(schedule) && KnockoutMatches(schedule!).All(static match => match.IsPlayed);

    /// <summary>Takes every result back.</summary>
    internal static void Reset()
    {
        // Each file is written only if it holds something to take back, the teams independently of
        // the schedule.
        if (LoadSchedule() is { } schedule && GroupMatches(schedule).Concat(KnockoutMatches(schedule)).Any(static match => match.IsPlayed))
        {
            foreach (var match in GroupMatches(schedule).Concat(KnockoutMatches(schedule))) match.score = "";
            SaveSchedule(schedule);
        }

        if (LoadTeams() is { } teams && GetAllTeams(teams).Any(static team => team.played > 0))
        {
            foreach (var team in GetAllTeams(teams)) team.ResetStandings();
            SaveTeams(teams);
        }
    }

    private static IEnumerable<MatchData> GroupMatches(ScheduleFile schedule) =>
        schedule.groupStage.groups.SelectMany(static group => group.weeks).SelectMany(static week => week.matches);

    private static IEnumerable<MatchData> KnockoutMatches(ScheduleFile schedule) =>
        schedule.knockoutStages.SelectMany(static stage => stage.matches);
}
