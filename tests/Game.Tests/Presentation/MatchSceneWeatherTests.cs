/*
 * Checks what MatchSceneWeather does to the grass in rain and snow, and how long a drawn time of
 * day lasts. Show puts a new weather object in the place of the old one, as a newly loaded match
 * would, and the grass renderer from the constructor stays the same throughout. Effects are read
 * from the renderer's overrides, and its material is compared by reference to tell whether it was
 * exchanged.
 */
using Whistlemark.Art.Stadium;
using Whistlemark.Career;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;
using Whistlemark.Presentation;
using Whistlemark.Tests.Career;

namespace Whistlemark.Tests.Presentation;

public sealed class MatchSceneWeatherTests : CareerTest
{
    private readonly Renderer grass;
    private readonly Material lawn = new("Grass", StadiumShaders.Grass);

    public MatchSceneWeatherTests()
    {
        Runtime.Start(seed: 1);
        grass = new SceneObject("Grass").Add(new MeshRenderer { SharedMaterial = lawn });
    }

    [Fact]
    public void Rain_darkens_the_grass_and_makes_it_shine()
    {
        Show(WeatherMode.Rain);
        Assert.Equal(0.865f, grass.Overrides.GetColour("_Color").R, 3);
        // Three quarters of the way from 0.2 to 0.85, which is 0.6875.
        Assert.Equal(0.2f + (0.85f - 0.2f) * 0.75f, grass.Overrides.GetFloat("_Glossiness"), 3);
        Assert.Same(lawn, grass.SharedMaterial);
    }

    [Fact]
    public void Snow_grows_for_three_minutes_and_goes_with_the_weather()
    {
        var weather = Show(WeatherMode.Snow);
        Assert.Equal(0.3f, weather.snowCoverageStrength, 2);
        for (int i = 0; i < 90 * 60; i++) Runtime.Step();
        // Coverage grows evenly from 0.3 to 0.7 in 180 seconds. After 90 seconds, at 60 steps
        // each, half of the 0.4 is added: 0.5.
        Assert.Equal(0.5f, grass.Overrides.GetFloat("_SnowCoverage"), 2);
        for (int i = 0; i < 120 * 60; i++) Runtime.Step();
        // By now 210 seconds have passed, so this also shows that growth stops at 0.7.
        Assert.Equal(0.7f, grass.Overrides.GetFloat("_SnowCoverage"), 3);

        weather.weatherMode = WeatherMode.Clear;
        Runtime.Step();
        Assert.Same(lawn, grass.SharedMaterial);
        Assert.Equal(0f, grass.Overrides.GetFloat("_SnowCoverage"));
    }

    [Fact]
    public void A_match_keeps_its_time_of_day_until_its_result_is_saved()
    {
        var drawn = new HashSet<WeatherType>();
        for (int match = 0; match < 12; match++)
        {
            Show(WeatherMode.Clear);
            var first = WeatherManager.currentWeather;
            drawn.Add(first);

            // The game is closed at half time: only the settings remember.
            (WeatherManager.isWeatherSet, WeatherManager.currentWeather) = (false, 1 - first);
            TeamSetup.isSecondHalf = true;
            Show(WeatherMode.Clear);
            // The static value was switched to the other one, so it can only be right again if the
            // new scene restored it.
            Assert.Equal(first, WeatherManager.currentWeather);
            // Ends the match, so that the next round draws again.
            MatchSelection.Clear();
        }

        Assert.Equal(2, drawn.Count);
    }

    [Fact]
    public void After_a_match_that_was_left_it_is_still_day_or_still_night()
    {
        Show(WeatherMode.Clear);
        var first = WeatherManager.currentWeather;
        for (int match = 0; match < 12; match++)
        {
            MatchSelection.Select(new MatchData { homeTeam = "Kadıköy SK", awayTeam = "Kartallar SK" }, weekIndex: 0, matchIndex: 0);
            Show(WeatherMode.Clear);
            Assert.Equal(first, WeatherManager.currentWeather);
        }
    }

    private MatchSceneWeather Show(WeatherMode mode)
    {
        SceneManager.FindByName("Weather")?.Destroy();
        // Lets a step pass before the successor starts on the same renderer.
        Runtime.Step();
        var weather = new SceneObject("Weather").Add(new MatchSceneWeather
        {
            useManualWeatherOverride = true, weatherMode = mode, grassRenderer = grass,
            grassSnowMaterial = new Material("GrassSnow", StadiumShaders.SnowyGrass),
        });
        Runtime.Step();
        return weather;
    }
}
