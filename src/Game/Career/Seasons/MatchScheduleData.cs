using System.Globalization;
using System.Text.Json.Serialization;

namespace Whistlemark.Career;

/// <summary>A league's season: its weeks in the order of play.</summary>
public sealed class MatchScheduleData : ISeasonFile
{
    public WeekData[] weeks = [];

    public bool IsWhole => WeekData.AreWhole(weeks);

    [JsonIgnore]
    public IEnumerable<MatchData> Matches => weeks.SelectMany(static week => week.matches);
}

public sealed class WeekData
{
    /// <summary>The number that the player sees. Weeks of different world cup groups with the same number belong together.</summary>
    public int weekNumber;

    public MatchData[] matches = [];

    public static bool AreWhole(WeekData[] weeks) => weeks.Length > 0 && Array.TrueForAll(weeks, static week => week.matches.Length > 0);
}

public sealed class MatchData
{
    public string homeTeam = "";
    public string awayTeam = "";

    /// <summary>Such as "2-1"; empty until the match is played.</summary>
    public string score = "";

    public bool IsPlayed => !string.IsNullOrEmpty(score);

    public bool TryGetGoals(out int home, out int away) => TryParseScore(score, out home, out away);

    public static string ScoreOf(int home, int away) => string.Create(CultureInfo.InvariantCulture, $"{home}-{away}");

    public static bool TryParseScore(string? score, out int home, out int away)
    {
        home = away = 0;
        string[] parts = (score ?? "").Split('-');
        if (parts.Length == 2 && Read(parts[0], out home) && Read(parts[1], out away)) return true;
        home = away = 0;
        return false;

        static bool Read(string part, out int goals) => int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out goals);
    }
}
