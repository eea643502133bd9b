using Whistlemark.Engine.Storage;

namespace Whistlemark.Presentation;

public enum WeatherType
{
    Day = 0,
    Night = 1,
}

/// <summary>
/// Whether the current match is played by day or by night. Also kept in the settings, so that every half looks the
/// same even when the game was closed in between.
/// </summary>
public static class WeatherManager
{
    public const string MatchWeatherKey = "CurrentMatchWeatherType";

    public static WeatherType currentWeather;

    /// <summary>Somebody chose in this run of the game, and no result has ended that match yet.</summary>
    public static bool isWeatherSet;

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
