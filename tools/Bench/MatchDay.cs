using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Match;
using Whistlemark.Presentation;

namespace Whistlemark.Bench;

/// <summary>A match out of no season, for scenes that need one: in any league, weather and light.</summary>
internal static class MatchDay
{
    public const string Help = """
        --home CLUB   --away CLUB
        --league N [--played MATCHES]
        --knockout   --half 1..4
        --weather clear|rain|snow   --time day|night   --grass 0..5
        """;

    /// <summary>Straight onto the pitch: the first half begins with a look at the kits.</summary>
    public static void PassKitCheck() => SceneManager.Find<PreMatchCanvasSwitcher>()?.OnContinuePressed();

    public static void Prepare(Arguments arguments)
    {
        bool knockout = arguments.Has("knockout");
        int league = (int)arguments.Number("league", knockout ? Leagues.WorldCupIndex : 0);
        var clubs = Clubs.Of(league).ToArray();
        SelectedLeague.currentLeagueIndex = league;
        if (arguments.Has("league") || knockout) Season.Referee.Begin(league, matches: (int)arguments.Number("played", 0));
        string home = arguments.Text("home", clubs[0].Name), away = arguments.Text("away", clubs[1].Name);
        if (knockout) MatchSelection.Select(new WorldCupBracketResolver.KnockoutDisplayMatch(1, "round_of_32", 0, home, away, ""));
        else MatchSelection.Select(new MatchData { homeTeam = home, awayTeam = away }, weekIndex: 0, matchIndex: 0);

        MatchDataTransfer.SelectedWeather = Enum.Parse<WeatherMode>(arguments.Text("weather", "clear"), ignoreCase: true);
        MatchDataTransfer.SelectedGrassNormalIndex = (int)arguments.Number("grass", 0);
        WeatherManager.SaveWeatherForCurrentMatch(Enum.Parse<WeatherType>(arguments.Text("time", "day"), ignoreCase: true));
        int half = (int)arguments.Number("half", 1);
        TeamSetup.isSecondHalf = half % 2 == 0;
        // The third and the fourth are the extra time of a cup tie.
        if (knockout) MatchDataTransfer.CurrentKnockoutPhase = (MatchDataTransfer.KnockoutMatchPhase)half;
    }
}
