using Whistlemark.Engine.Storage;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>
/// Whether the current match is played by day or by night. Also kept in the settings, so that every half looks the
/// same even when the game was closed in between.
/// </summary>
public static class WeatherManager
{
    public const string MatchWeatherKey = "CurrentMatchWeatherType";

    public static ref WeatherType currentWeather => ref MatchMemory.Current.CurrentWeather;

    public static ref bool isWeatherSet => ref MatchMemory.Current.IsWeatherSet;

    /// <summary>The match is over: the next one draws anew.</summary>
    public static void ResetWeather()
    {
        isWeatherSet = false;
        Settings.Delete(MatchWeatherKey);
    }

    public static void SaveWeatherForCurrentMatch(WeatherType weather)
    {
        currentWeather = weather;
        isWeatherSet = true;
        Settings.Set(MatchWeatherKey, (int)weather);
    }

    public static bool TryLoadSavedWeatherForCurrentMatch(out WeatherType weather)
    {
        weather = Settings.GetNumber(MatchWeatherKey) == (int)WeatherType.Night ? WeatherType.Night : WeatherType.Day;
        return Settings.Has(MatchWeatherKey);
    }
}
