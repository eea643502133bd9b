using Whistlemark.Catalogue;
using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Presentation;
using Whistlemark.Profile;
using Whistlemark.Refereeing;

namespace Whistlemark.Career;

/// <summary>Sets the stage for a match that the player has picked, and clears it away afterwards.</summary>
public static class MatchSelection
{
    /// <summary>A match of a league's week, or of a week of the world cup group that is being followed.</summary>
    public static void Select(MatchData match, int weekIndex, int matchIndex)
    {
        SetMatch(match.homeTeam, match.awayTeam, weekIndex, matchIndex);
        MatchDataTransfer.SelectedGroupIndex = SelectedLeague.IsWorldCup ? WorldCupData.GetCurrentGroupIndex() : -1;
        MatchDataTransfer.ClearKnockoutMatchFlow();
        BeginNewMatch(SelectedLeague.currentLeagueIndex);
    }

    public static void Select(WorldCupBracketResolver.KnockoutDisplayMatch match)
    {
        SetMatch(match.HomeTeam, match.AwayTeam, -1, match.StageMatchIndex);
        MatchDataTransfer.SelectedGroupIndex = -1;
        MatchDataTransfer.IsWorldCupKnockoutMatch = true;
        MatchDataTransfer.SelectedWorldCupStageId = match.StageId;
        MatchDataTransfer.SelectedWorldCupStageMatchIndex = match.StageMatchIndex;
        MatchDataTransfer.StartKnockoutMatchFlow();
        BeginNewMatch(Leagues.WorldCupIndex);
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
        ResetPlay();
        MatchDataTransfer.ClearKnockoutMatchFlow();
        ClearKnockoutPlace();
    }

    private static void SetMatch(string home, string away, int weekIndex, int matchIndex)
    {
        MatchDataTransfer.FriendlyScene = null;
        MatchDataTransfer.HomeTeam = home;
        MatchDataTransfer.AwayTeam = away;
        MatchDataTransfer.SelectedWeekIndex = weekIndex;
        MatchDataTransfer.SelectedMatchIndex = matchIndex;
        ClearKnockoutPlace();
    }

    private static void ClearKnockoutPlace()
    {
        MatchDataTransfer.IsWorldCupKnockoutMatch = false;
        MatchDataTransfer.SelectedWorldCupStageId = "";
        MatchDataTransfer.SelectedWorldCupStageMatchIndex = -1;
    }

    private static void BeginNewMatch(int leagueIndex)
    {
        // A match that was left before its end must not lend its score and cards to this one.
        ResetPlay();
        VarMatchData.Reset();
        MatchDataTransfer.ChosenCamera = null;
        MatchDataTransfer.BeginMatchEventSession();
        MatchDataTransfer.SelectGrassNormalForNewMatch();
        MatchDataTransfer.SelectWeatherForNewMatch(leagueIndex);
        RefereeManagementStats.BeginNewMatch();
        MatchDialogueNpcStateStore.BeginNewMatch();
        MatchDialogueEventContextStore.BeginNewMatch();
        MatchDialogueContentSelector.Recall(RefereeData.Load().heardTalks);
        MatchDataTransfer.ResetFoulInterstitialBreakpoints();
        TeamSetup.isSecondHalf = false;
    }

    private static void ResetPlay()
    {
        FirstHalfData.ResetData();
        MatchEndManager.isMatchEnded = false;
        WeatherManager.ResetWeather();
    }
}
