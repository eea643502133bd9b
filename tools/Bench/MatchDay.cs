using Whistlemark.Career;
using Whistlemark.Match;
using Whistlemark.Presentation;

namespace Whistlemark.Bench;

/// <summary>A match out of no season, for scenes that need one: in any league, weather and light.</summary>
internal static class MatchDay
{
    public const string Help = "[--league N] [--home CLUB] [--away CLUB] [--weather clear|rain|snow] [--time day|night] [--grass 0..5] [--half 1|2]";

    public static void Prepare(Arguments arguments)
    {
        int league = (int)arguments.Number("league", 0);
        var clubs = Clubs.Of(league).ToArray();
        SelectedLeague.currentLeagueIndex = league;
        if (arguments.Has("league")) new RefereeData { currentLeagueIndex = league }.Save();
        var match = new MatchData { homeTeam = arguments.Text("home", clubs[0].Name), awayTeam = arguments.Text("away", clubs[1].Name) };
        MatchSelection.Select(match, weekIndex: 0, matchIndex: 0);

        MatchDataTransfer.SelectedWeather = Enum.Parse<WeatherMode>(arguments.Text("weather", "clear"), ignoreCase: true);
        MatchDataTransfer.SelectedGrassNormalIndex = (int)arguments.Number("grass", 0);
        WeatherManager.SaveWeatherForCurrentMatch(Enum.Parse<WeatherType>(arguments.Text("time", "day"), ignoreCase: true));
        TeamSetup.isSecondHalf = arguments.Text("half", "1") == "2";
    }
}
