using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>
/// Reads the knockout: who plays whom by now, which round is on, who has won. Nothing of it is stored; every
/// question is answered anew from the scores.
/// </summary>
public static partial class WorldCupBracketResolver
{
    public const string RoundOf32StageId = "round_of_32";
    public const string RoundOf16StageId = "round_of_16";
    public const string QuarterFinalsStageId = "quarter_finals";
    public const string SemiFinalsStageId = "semi_finals";
    public const string BronzeFinalStageId = "bronze_final";
    public const string FinalStageId = "final";

    private static readonly string[] stagesBeforeTheFinals = [RoundOf32StageId, RoundOf16StageId, QuarterFinalsStageId, SemiFinalsStageId];

    private static readonly Dictionary<string, string> stageNames = new()
    {
        [RoundOf32StageId] = "worldCupRoundOf32",
        [RoundOf16StageId] = "worldCupRoundOf16",
        [QuarterFinalsStageId] = "worldCupQuarterFinals",
        [SemiFinalsStageId] = "worldCupSemiFinals",
        [BronzeFinalStageId] = "worldCupThirdPlaceMatch",
        [FinalStageId] = "worldCupFinal",
    };

    /// <summary>A round's name in the player's language; the one from the schedule for a round that nobody has named.</summary>
    public static string GetStageName(string stageId) =>
        stageNames.TryGetValue(stageId, out string? key) ? Texts.Get("UITexts", key)
        : WorldCupData.LoadSchedule() is { } schedule ? BuildStageDisplayName(schedule, [stageId]) : stageId;

    public static bool IsGroupStageFinished() => WorldCupData.IsGroupStageFinished(WorldCupData.LoadSchedule());

    /// <summary>Every round, for browsing. The error says in words why there is none.</summary>
    public static bool TryGetKnockoutStagesForNavigation(out List<ActiveKnockoutStage> stages, out string error)
    {
        stages = [];
        if (!TryRead(out var bracket, out error)) return false;
        var active = GetActiveStageIds(bracket.Schedule);
        foreach (var stage in bracket.Schedule.knockoutStages)
        {
            if (stage.stageId.Length == 0 || stage.matches.Length == 0) continue;
            stages.Add(new ActiveKnockoutStage(
                stage.stageId, BuildStageDisplayName(bracket.Schedule, [stage.stageId]), active.Contains(stage.stageId), bracket.MatchesOf(stage.stageId)));
        }

        if (stages.Count == 0) error = "Knockout turu verisi bulunamadı.";
        return stages.Count > 0;
    }

    /// <summary>The round being played; the final and the match for third place count as one.</summary>
    public static bool TryGetActiveKnockoutStage(out ActiveKnockoutStage? stage, out string error)
    {
        stage = null;
        if (!TryRead(out var bracket, out error)) return false;
        var ids = GetActiveStageIds(bracket.Schedule);
        if (ids.Count == 0)
        {
            error = "Aktif knockout turu bulunamadı.";
            return false;
        }

        stage = new ActiveKnockoutStage(ids[0], BuildStageDisplayName(bracket.Schedule, ids), true, [.. ids.SelectMany(bracket.MatchesOf)]);
        return true;
    }

    /// <summary>The pairings of the first round, with the places in the groups that they come from.</summary>
    public static bool TryResolveRoundOf32(out IReadOnlyList<ResolvedMatch> matches, out string error)
    {
        matches = [];
        if (!TryRead(out var bracket, out error)) return false;
        matches =
        [
            .. bracket.MatchesOf(RoundOf32StageId).Zip(FindKnockoutStage(bracket.Schedule, RoundOf32StageId)?.matches ?? [],
                static (match, places) => new ResolvedMatch(match.MatchNumber, places.homeTeam, places.awayTeam, match.HomeTeam, match.AwayTeam)),
        ];
        if (matches.Count == 0) error = "Round of 32 verisi bulunamadı.";
        return matches.Count > 0;
    }

    public static bool TryGetChampionTeam(out string name)
    {
        name = Bracket.TryBuild(WorldCupData.LoadSchedule(), WorldCupData.LoadTeams(), out var bracket, out _) ? bracket.WinnerOf(FinalStageId, 0) : "";
        return name.Length > 0;
    }

    /// <summary>The rounds in which a match may be played now: one, or both finals, or none.</summary>
    public static IReadOnlyList<string> GetActiveStageIds(WorldCupData.ScheduleFile schedule)
    {
        string? current = Array.Find(stagesBeforeTheFinals, HasOpenMatch);
        return current is not null ? [current] : [.. new[] { FinalStageId, BronzeFinalStageId }.Where(HasOpenMatch)];

        bool HasOpenMatch(string id) => FindKnockoutStage(schedule, id)?.matches.Any(static match => !match.IsPlayed) ?? false;
    }

    private static WorldCupData.KnockoutStageEntry? FindKnockoutStage(WorldCupData.ScheduleFile schedule, string id) =>
        Array.Find(schedule.knockoutStages, stage => stage.stageId == id);

    private static string BuildStageDisplayName(WorldCupData.ScheduleFile schedule, IReadOnlyList<string> ids) =>
        string.Join(" / ", ids.Select(id => FindKnockoutStage(schedule, id) is { stageName.Length: > 0 } stage ? stage.stageName : id));

    private static bool TryRead([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Bracket? bracket, out string error)
    {
        bracket = null;
        SelectedLeague.currentLeagueIndex = RefereeData.Load().currentLeagueIndex;
        if (!SelectedLeague.IsWorldCup)
        {
            error = "Bu panel yalnızca Dünya Kupası için kullanılabilir.";
            return false;
        }

        var schedule = WorldCupData.LoadSchedule();
        if (schedule is not null && !WorldCupData.IsGroupStageFinished(schedule))
        {
            error = "Knockout turuna geçmek için önce grup aşamasındaki 3 hafta tamamlanmalı.";
            return false;
        }

        return Bracket.TryBuild(schedule, WorldCupData.LoadTeams(), out bracket, out error);
    }

    /// <summary>A match of the first round: "A1" or "Best 3rd (A/B/C)", and who that has become.</summary>
    public sealed record ResolvedMatch(int MatchNumber, string HomeSource, string AwaySource, string HomeTeam, string AwayTeam);

    /// <summary>A round as the screens show it.</summary>
    public sealed record ActiveKnockoutStage(
        string PrimaryStageId, string DisplayName, bool IsCurrentlyPlayable, IReadOnlyList<KnockoutDisplayMatch> Matches);

    /// <summary>
    /// A match of a round; a team that isn't known yet is an empty text. The last two are the matches that send the
    /// teams here; 0 where they come from the groups.
    /// </summary>
    public sealed record KnockoutDisplayMatch(
        int MatchNumber, string StageId, int StageMatchIndex, string HomeTeam, string AwayTeam, string Score, int HomeFrom = 0, int AwayFrom = 0);
}
