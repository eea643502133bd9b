using Whistlemark.Engine.Storage;

namespace Whistlemark.Match;

/// <summary>How often it rains or snows in each league.</summary>
public sealed class LeagueWeatherSettings
{
    public const string ResourcePath = "LeagueWeatherSettings";

    public Chances defaultProfile = new(40, 40, 20);
    public LeagueProfile?[] leagueProfiles = [];

    /// <summary>The settings as shipped; none when the resource is missing.</summary>
    public static LeagueWeatherSettings? Load() =>
        Resources.Text(ResourcePath) is { } text ? Json.Read<LeagueWeatherSettings>(text) : null;

    /// <summary>The weather for a draw of 0..1. A league whose weights are all zero has the common weather.</summary>
    public WeatherMode Evaluate(int leagueIndex, float unitValue)
    {
        var own = leagueIndex < 0 ? null : Array.Find(leagueProfiles, profile => profile?.leagueIndex == leagueIndex);
        return (own is { chances.Total: > 0 } ? own.chances : defaultProfile).Evaluate(unitValue);
    }

    /// <summary>Weights, not percentages; a negative one counts as 0.</summary>
    public struct Chances(int clear, int rain, int snow)
    {
        public int clearChance = clear;
        public int rainChance = rain;
        public int snowChance = snow;

        public readonly double Total => (double)Math.Max(0, clearChance) + Math.Max(0, rainChance) + Math.Max(0, snowChance);

        public readonly WeatherMode Evaluate(float unitValue)
        {
            double total = Total;
            if (total <= 0) return WeatherMode.Clear;
            double draw = total * (float.IsNaN(unitValue) ? 0f : Math.Clamp(unitValue, 0f, 1f));
            double clear = Math.Max(0, clearChance);
            if (draw < clear) return WeatherMode.Clear;
            if (draw < clear + Math.Max(0, rainChance)) return WeatherMode.Rain;
            return snowChance > 0 ? WeatherMode.Snow : rainChance > 0 ? WeatherMode.Rain : WeatherMode.Clear;
        }
    }

    public sealed class LeagueProfile
    {
        public string label = "";
        public int leagueIndex;
        public Chances chances = new(40, 40, 20);
    }
}
