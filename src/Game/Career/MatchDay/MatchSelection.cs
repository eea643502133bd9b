using Whistlemark.Catalogue;
using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Presentation;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>Sets the stage for a match that the player has picked, and clears it away afterwards.</summary>
public static class MatchSelection
{
    /// <summary>A match of a league's week, or of a week of the world cup group that is being followed.</summary>
    public static void Select(MatchData match, int weekIndex, int matchIndex)
    {
        Begin(match.homeTeam, match.awayTeam, weekIndex, matchIndex, SelectedLeague.currentLeagueIndex);
        if (SelectedLeague.IsWorldCup) MatchDataTransfer.SelectedGroupIndex = WorldCupData.GetCurrentGroupIndex();
    }

    public static void Select(WorldCupBracketResolver.KnockoutDisplayMatch match)
    {
        Begin(match.HomeTeam, match.AwayTeam, -1, match.StageMatchIndex, Leagues.WorldCupIndex);
        MatchDataTransfer.IsWorldCupKnockoutMatch = true;
        MatchDataTransfer.SelectedWorldCupStageId = match.StageId;
        MatchDataTransfer.SelectedWorldCupStageMatchIndex = match.StageMatchIndex;
        MatchDataTransfer.StartKnockoutMatchFlow();
    }

    /// <summary>A match of any two clubs in a scene of its own, unless one was selected already or a half of it was played.</summary>
    public static void SelectFriendly(string scene)
    {
        if (MatchDataTransfer.HomeTeam is null)
        {
            var clubs = Clubs.Of(0).ToList();
            var home = Chance.Pick(clubs);
            clubs.Remove(home);
            Select(new MatchData { homeTeam = home.Name, awayTeam = Chance.Pick(clubs).Name }, weekIndex: 0, matchIndex: 0);
        }

        MatchDataTransfer.FriendlyScene = scene;
    }

    /// <summary>Forgets the match once its result is stored.</summary>
    public static void Clear()
    {
        MatchMemory.Begin();
        WeatherManager.ResetWeather();
    }

    private static void Begin(string home, string away, int weekIndex, int matchIndex, int leagueIndex)
    {
        // Whoever has left a match in the middle referees the next one at the same time of day.
        var (isSet, timeOfDay) = (WeatherManager.isWeatherSet, WeatherManager.currentWeather);
        MatchDataTransfer.BeginMatchEventSession();
        (WeatherManager.isWeatherSet, WeatherManager.currentWeather) = (isSet, timeOfDay);
        MatchDataTransfer.HomeTeam = home;
        MatchDataTransfer.AwayTeam = away;
        MatchDataTransfer.SelectedWeekIndex = weekIndex;
        MatchDataTransfer.SelectedMatchIndex = matchIndex;
        MatchDataTransfer.SelectGrassNormalForNewMatch();
        MatchDataTransfer.SelectWeatherForNewMatch(leagueIndex);
        MatchDialogueContentSelector.Recall(RefereeData.Load().heardTalks);
    }
}
