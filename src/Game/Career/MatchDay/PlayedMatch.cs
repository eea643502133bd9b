using Whistlemark.Catalogue;
using Whistlemark.Match;

namespace Whistlemark.Career;

/// <summary>A match with its score and its place in the season.</summary>
public sealed class PlayedMatch
{
    private static readonly int[] usualGoals = [0, 0, 0, 1, 1, 1, 2, 2, 3, 4, 5, 6];

    public int leagueIndex;
    public string homeTeam = "";
    public string awayTeam = "";
    public string score = "";

    /// <summary>Group of a world cup match; -1 elsewhere.</summary>
    public int groupIndex = -1;

    public int weekIndex;
    public int matchIndex;

    /// <summary>Round of a knockout match; empty elsewhere.</summary>
    public string stageId = "";

    /// <summary>The match that was just played.</summary>
    public static PlayedMatch Current(int leagueIndex) => new()
    {
        leagueIndex = leagueIndex,
        homeTeam = MatchDataTransfer.HomeTeam ?? "",
        awayTeam = MatchDataTransfer.AwayTeam ?? "",
        score = MatchData.ScoreOf(FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals),
        groupIndex = MatchDataTransfer.SelectedGroupIndex,
        weekIndex = MatchDataTransfer.SelectedWeekIndex,
        matchIndex = MatchDataTransfer.IsWorldCupKnockoutMatch ? MatchDataTransfer.SelectedWorldCupStageMatchIndex : MatchDataTransfer.SelectedMatchIndex,
        stageId = MatchDataTransfer.IsWorldCupKnockoutMatch ? MatchDataTransfer.SelectedWorldCupStageId : "",
    };

    /// <summary>The score of a match that nobody watched.</summary>
    public static string GenerateRandomScore() => MatchData.ScoreOf(Chance.Pick(usualGoals), Chance.Pick(usualGoals));

    /// <summary>
    /// Writes the result into the schedule and completes its week or round with scores of their own. A result that
    /// doesn't belong where it says changes nothing; the log says so.
    /// </summary>
    public bool Store()
    {
        string error = leagueIndex == Leagues.WorldCupIndex ? StoreInWorldCup() : StoreInLeague();
        if (error.Length > 0) Log.Error(error);
        return error.Length == 0;
    }

    private string StoreInLeague()
    {
        string name = Leagues.Of(leagueIndex).ScheduleResource;
        if (CareerFile.Open<MatchScheduleData>(name) is not { } schedule) return $"JSON dosyası bulunamadı: {CareerFile.PathOf(name)}";
        var week = schedule.weeks.ElementAtOrDefault(weekIndex);
        var own = week?.matches.ElementAtOrDefault(matchIndex);
        if (IsStored(own)) return "";
        if (!IsOpen(own)) return NotOpen();

        week!.matches[matchIndex].score = score;
        foreach (var match in week.matches)
        {
            if (!match.IsPlayed) match.score = GenerateRandomScore();
        }

        CareerFile.Save(name, schedule);
        return "";
    }

    private string StoreInWorldCup()
    {
        if (WorldCupData.LoadSchedule() is not { } schedule) return "World Cup fixture verisi bulunamadı.";
        if (stageId.Length > 0)
        {
            var tie = Array.Find(schedule.knockoutStages, stage => stage.stageId == stageId)?.matches.ElementAtOrDefault(matchIndex);
            if (tie?.score == score) return "";
            if (!WorldCupBracketResolver.TryApplyKnockoutStageResult(schedule, stageId, matchIndex, score, GenerateRandomScore, out string error))
                return $"Knockout sonucu işlenemedi: {error}";
        }
        else
        {
            int group = groupIndex >= 0 ? groupIndex : WorldCupData.GetCurrentGroupIndex();
            var match = WorldCupData.GetScheduleGroup(schedule, group)?.weeks.ElementAtOrDefault(weekIndex)?.matches.ElementAtOrDefault(matchIndex);
            if (IsStored(match)) return "";
            if (!IsOpen(match)) return NotOpen();
            WorldCupData.ApplyGroupStageWeekResult(schedule, group, weekIndex, matchIndex, score, GenerateRandomScore);
        }

        WorldCupData.SaveSchedule(schedule);
        return "";
    }

    private bool IsOpen(MatchData? match) => IsOurs(match) && !match!.IsPlayed;

    /// <summary>The game was closed right after this result had reached the schedule.</summary>
    private bool IsStored(MatchData? match) => IsOurs(match) && match!.score == score;

    private bool IsOurs(MatchData? match) => match is not null && match.homeTeam == homeTeam && match.awayTeam == awayTeam;

    private string NotOpen() => $"{homeTeam} v {awayTeam} isn't waiting for a result in week {weekIndex + 1}, match {matchIndex + 1}.";
}
