namespace Whistlemark.Career;

public static partial class WorldCupBracketResolver
{
    /// <summary>
    /// Stores a played knockout match and decides every other open match of the round. Nothing is written when
    /// the match can't be played now or the score can't be read; the error says why.
    /// </summary>
    public static bool TryApplyKnockoutStageResult(
        WorldCupData.ScheduleFile? schedule, string stageId, int stageMatchIndex, string score, Func<string> randomScore, out string error)
    {
        error = "";
        if (schedule is null)
        {
            error = "Dünya Kupası fikstürü okunamadı.";
            return false;
        }

        var ids = GetActiveStageIds(schedule);
        var played = FindKnockoutStage(schedule, stageId)?.matches.ElementAtOrDefault(stageMatchIndex);
        if (ids.Count == 0) error = "Aktif knockout turu bulunamadı.";
        else if (!ids.Contains(stageId)) error = "Seçilen maç şu anda aktif turda değil.";
        else if (played is null) error = "Seçilen knockout maçı bulunamadı.";
        else if (!MatchData.TryParseScore(score, out _, out _)) error = $"'{score}' okunabilir bir skor değil.";
        if (error.Length > 0) return false;

        MatchData.TryParseScore(score, out int home, out int away);
        played!.score = MatchData.ScoreOf(home, away);
        foreach (var match in ids.SelectMany(id => FindKnockoutStage(schedule, id)!.matches))
        {
            if (!match.IsPlayed) match.score = DrawDecidedScore(randomScore);
        }

        return true;
    }

    /// <summary>A random score in which a draw is broken by one more goal, for one side or the other.</summary>
    private static string DrawDecidedScore(Func<string> randomScore)
    {
        for (int attempt = 0; attempt < 10; attempt++)
        {
            if (!MatchData.TryParseScore(randomScore(), out int home, out int away)) continue;
            bool isDraw = home == away, homeBreaksIt = attempt % 2 == 0;
            if (isDraw && homeBreaksIt) home++;
            else if (isDraw) away++;
            return MatchData.ScoreOf(home, away);
        }

        return "1-0";
    }
}
