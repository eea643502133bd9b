using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>Where the referee stands: which competition he may begin, how far it has come and how he leaves it.</summary>
public static class LeagueProgressTracker
{
    /// <summary>
    /// Begins a competition. False while the referee's level is too low for it, or when it isn't part of this game yet.
    /// </summary>
    public static bool TryChooseLeague(int leagueIndex)
    {
        var profile = RefereeData.Load();
        var league = Leagues.Of(leagueIndex);
        if (profile.level < league.RequiredLevel) return false;
        if (Resources.Text(league.TeamsResource) is null || Resources.Text(league.ScheduleResource) is null)
        {
            Log.Warn($"League content is not available yet: {league.Name}");
            return false;
        }

        SelectedLeague.currentLeagueIndex = profile.currentLeagueIndex = leagueIndex;
        // Whoever left it last may have been cut off before its results were taken back.
        StandingsUpdater.ResetLeagueData();
        if (SelectedLeague.IsWorldCup) profile.currentWorldCupGroupIndex = 0;
        profile.Save();
        return true;
    }

    /// <summary>Whether every match has a result. A competition that was never begun isn't finished.</summary>
    public static bool IsLeagueFinished() => SelectedLeague.IsWorldCup
        ? WorldCupData.IsTournamentFinished(WorldCupData.LoadSchedule())
        : CareerFile.Exists(SelectedLeague.Current.ScheduleResource)
            && CareerFile.Load<MatchScheduleData>(SelectedLeague.Current.ScheduleResource) is { } schedule
            && schedule.Matches.All(static match => match.IsPlayed);

    /// <summary>First of the table, or the winner of the final; "Unknown" while there is none.</summary>
    public static string FindChampionTeam()
    {
        const string Unknown = "Unknown";
        if (SelectedLeague.IsWorldCup) return WorldCupBracketResolver.TryGetChampionTeam(out string winner) ? winner : Unknown;
        var league = SelectedLeague.Current;
        if (!CareerFile.Exists(league.TeamsResource)) return Unknown;
        return StandingsRanker.Sort(CareerFile.Load<TeamsFile>(league.TeamsResource)?.teams).FirstOrDefault()?.name ?? Unknown;
    }

    /// <summary>
    /// Leaves the current competition: its results are taken back, the referee keeps all that he has earned and
    /// is free to choose again. To leave before the end may have its price.
    /// </summary>
    public static void LeaveLeague(int price = 0)
    {
        // A result that waited for room on the disk would else turn up in the next season.
        PendingResult.Finish();
        var profile = RefereeData.Load();
        profile.cash -= price;
        profile.currentLeagueIndex = -1;
        profile.currentWorldCupGroupIndex = 0;
        profile.activeBribes.Clear();
        profile.Save();
        SafeFile.Try(StandingsUpdater.ResetLeagueData);
    }
}
