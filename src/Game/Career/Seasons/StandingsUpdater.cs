/*
 * Makes, repairs, loads and clears the table of the competition that SelectedLeague points to. An
 * update starts from empty rows, books each readable score and saves the sorted result, so running
 * it twice counts nothing double. LoadTable first lets EnsureCurrentStandingsSchema repair the
 * player's file and then reads it. The world cup takes its own path through WorldCupData in each
 * of these jobs. SelectedLeague must be set before any call, since no public method takes a
 * league.
 */
using System.Text.Json;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Career;

/// <summary>
/// Keeps the table of the current competition. It is never changed by a single result: all scores of the schedule
/// are added up anew, so that the table can always be made again from them.
/// </summary>
public static class StandingsUpdater
{
    /// <summary>
    /// Searched for as text, quotes included, because a column missing from the file would look
    /// like a plain zero once it is read into a Team.
    /// </summary>
    private static readonly string[] requiredStandingFields = ["\"goalsFor\"", "\"played\"", "\"goalsAgainst\"", "\"goalDifference\""];

    public static void UpdateStandingsFromMatches()
    {
        if (SelectedLeague.IsWorldCup) UpdateWorldCupStandings();
        else UpdateLeagueStandings(SelectedLeague.Current);
    }

    /// <summary>The current competition's table, or that of the group being followed, best first.</summary>
    public static Team[] LoadTable()
    {
        // A repair that can't be written shouldn't keep the table from being shown.
        SafeFile.Try(EnsureCurrentStandingsSchema);
        if (SelectedLeague.IsWorldCup)
            return StandingsRanker.Sort(WorldCupData.GetTeamsGroup(WorldCupData.LoadTeams(), WorldCupData.GetCurrentGroupIndex())?.teams);
        if (CareerFile.Load<TeamsFile>(SelectedLeague.Current.TeamsResource) is { } file) return StandingsRanker.Sort(file.teams);
        Log.Error($"JSON bulunamadı: {SelectedLeague.Current.TeamsResource}.json");
        return [];
    }

    /// <summary>Makes a table anew that can't be read or comes from a version that knew fewer columns.</summary>
    public static void EnsureCurrentStandingsSchema()
    {
        var league = SelectedLeague.Current;
        string path = CareerFile.PathOf(league.TeamsResource);
        // Without an own file there is nothing to repair: loading falls back on the shipped one.
        if (!File.Exists(path) || IsSound(File.ReadAllText(path))) return;
        // The scores are the better source, as they give every column. Only without an own
        // schedule are the gaps filled from what the table itself holds.
        if (CareerFile.Exists(league.ScheduleResource)) UpdateStandingsFromMatches();
        else if (SelectedLeague.IsWorldCup) FillMissingFields(WorldCupData.LoadTeams(), WorldCupData.GetAllTeams, WorldCupData.SaveTeams);
        else FillMissingFields(CareerFile.Load<TeamsFile>(league.TeamsResource), static file => file?.teams ?? [],
            file => CareerFile.Save(league.TeamsResource, file));
    }

    /// <summary>Takes every result of the current competition back: a new season. Where there is none it writes nothing.</summary>
    public static void ResetLeagueData()
    {
        if (SelectedLeague.IsWorldCup)
        {
            WorldCupData.Reset();
            return;
        }

        var league = SelectedLeague.Current;
        // Schedule and table are checked separately. If a run is cut off after the first save, the
        // next one finds no played match but still a row with played above 0, and finishes the
        // job.
        if (CareerFile.Load<MatchScheduleData>(league.ScheduleResource) is { } schedule && schedule.Matches.Any(static match => match.IsPlayed))
        {
            foreach (var match in schedule.Matches) match.score = "";
            CareerFile.Save(league.ScheduleResource, schedule);
            Log.Debug($"Fixture sıfırlandı: {CareerFile.PathOf(league.ScheduleResource)}");
        }

        if (CareerFile.Load<TeamsFile>(league.TeamsResource) is { } file && file.teams.Any(static team => team.played > 0))
        {
            foreach (var team in file.teams) team.ResetStandings();
            CareerFile.Save(league.TeamsResource, file);
            Log.Debug($"Takım puan tablosu sıfırlandı: {CareerFile.PathOf(league.TeamsResource)}");
        }
    }

    private static void UpdateLeagueStandings(League league)
    {
        if (CareerFile.Open<MatchScheduleData>(league.ScheduleResource) is not { } schedule)
        {
            Log.Error($"Maç programı bulunamadı: {league.ScheduleResource}.json");
            return;
        }

        var rows = new Dictionary<string, Team>();
        // Only the names are taken over, so old totals can't slip in and a team without a match
        // still gets its row. A team that only the schedule names gets one when its first result
        // is booked.
        foreach (var team in CareerFile.Load<TeamsFile>(league.TeamsResource)?.teams ?? []) RowOf(team.name);
        foreach (var match in schedule.Matches)
        {
            if (!match.IsPlayed) continue;
            if (match.TryGetGoals(out int home, out int away)) Team.Book(RowOf(match.homeTeam), RowOf(match.awayTeam), home, away);
            else Log.Warn($"{match.homeTeam} v {match.awayTeam}: '{match.score}' is no score and doesn't count.");
        }

        CareerFile.Save(league.TeamsResource, new TeamsFile { teams = StandingsRanker.Sort(rows.Values) });
        Log.Debug($"Puan tablosu güncellendi: {CareerFile.PathOf(league.TeamsResource)}");

        Team RowOf(string name) => rows.TryGetValue(name, out var row) ? row : rows[name] = new Team { name = name };
    }

    private static void UpdateWorldCupStandings()
    {
        // Both files are needed; if either is missing, the saved table stays as it was.
        if (WorldCupData.LoadSchedule() is not { } schedule || WorldCupData.LoadTeams() is not { } teams)
        {
            Log.Error("World Cup verileri okunamadı.");
            return;
        }

        WorldCupData.RecalculateStandings(schedule, teams);
        WorldCupData.SaveTeams(teams);
        Log.Debug("World Cup grup puan tablosu güncellendi.");
    }

    private static bool IsSound(string json)
    {
        // One occurrence of each name anywhere in the text is enough here; whether the file can be
        // read is tested next.
        if (!Array.TrueForAll(requiredStandingFields, field => json.Contains(field, StringComparison.Ordinal))) return false;
        try
        {
            return Json.ReadWhole<TeamsFile>(json) is not null;
        }
        catch (JsonException)
        {
            return false;
        }
    }

    private static void FillMissingFields<T>(T file, Func<T, IReadOnlyList<Team>> teamsOf, Action<T> save)
    {
        // The rows are changed in place, so teamsOf must hand out the file's own objects, or save
        // would write the old values.
        foreach (var team in teamsOf(file))
        {
            // Three wins, two draws and a loss give 6 played. A count that is already there is
            // kept, while the goal difference is always worked out anew.
            if (team.played == 0) team.played = team.wins + team.draws + team.losses;
            team.goalDifference = team.goalsFor - team.goalsAgainst;
        }

        save(file);
    }
}
