using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>Day and night: field, floodlights, sky, haze and the light that the sky gives.</summary>
public sealed partial class MatchSceneWeather
{
    public Material? dayMaterial, nightMaterial;
    public Material? daySkybox, nightSkybox;
    public Renderer? fieldRenderer;

    /// <summary>The floodlight, on only at night; others may hang below it.</summary>
    public Light? fieldLight;

    public bool enableFog = true;
    public Colour dayFogColor = Colour.FromBytes(143, 163, 181);
    public float dayFogStart = 70f, dayFogEnd = 300f;
    public Colour nightFogColor = Colour.FromBytes(14, 26, 42);
    public float nightFogStart = 120f, nightFogEnd = 420f;

    /// <summary>The sun by day; rain and snow clouds dim it.</summary>
    public Light? sun;

    /// <summary>What shows the sky.</summary>
    public Renderer? skyRenderer;

    /// <summary>The air whose haze and light follow the time of day.</summary>
    public Atmosphere? air;

    /// <summary>What shines over its edges: by night the lamps do, by day hardly anything.</summary>
    public Glow? glow;

    public float dayGlow = 0.5f, nightGlow = 9f;

    /// <summary>The lamps' own look, lit and unlit.</summary>
    public Material? lampMaterial;

    /// <summary>A half that goes on with a match keeps its time of day; a new match draws one.</summary>
    private static void ChooseDayOrNight()
    {
        if (StadiumSelector.ShouldReuseExistingMatchPalette() && WeatherManager.TryLoadSavedWeatherForCurrentMatch(out var saved))
        {
            WeatherManager.currentWeather = saved;
            WeatherManager.isWeatherSet = true;
            return;
        }

        WeatherManager.SaveWeatherForCurrentMatch(WeatherManager.isWeatherSet ? WeatherManager.currentWeather : (WeatherType)Chance.Range(0, 2));
    }

    private void ApplyWeather(WeatherType weather)
    {
        bool night = weather == WeatherType.Night;
        if (fieldRenderer.IsAlive() && (night ? nightMaterial : dayMaterial) is { } field) fieldRenderer.SharedMaterial = field;
        fieldLight.OrNone()?.Owner.SetActive(night);
        sun.OrNone()?.Owner.SetActive(!night);
        if (skyRenderer.IsAlive() && (night ? nightSkybox : daySkybox) is { } sky) skyRenderer.SharedMaterial = sky;
        if (glow.IsAlive()) glow.Strength = night ? nightGlow : dayGlow;
        lampMaterial.OrNone()?.SetColour("_EmissionColor", night ? new Colour(1f, 0.97f, 0.90f) : new Colour(0.05f, 0.05f, 0.05f));

        if (!air.IsAlive()) return;
        air.Fog = enableFog;
        var haze = night ? nightFogColor : dayFogColor;
        air.FogColour = new Vector3(haze.R, haze.G, haze.B);
        (air.FogStart, air.FogEnd) = night ? (nightFogStart, nightFogEnd) : (dayFogStart, dayFogEnd);
        ApplySkyLight(night, overcast: CurrentWeatherMode != WeatherMode.Clear);
    }

    /// <summary>Clouds take the sun's warmth and edge away and hang low over the ground.</summary>
    private void ApplySkyLight(bool night, bool overcast)
    {
        var light = night ? SkyLight.Night : overcast ? SkyLight.Overcast : SkyLight.ClearDay;
        air!.SkyLight = light.FromAbove;
        air.GroundLight = light.FromBelow;
        if (sun.IsAlive()) sun.Colour = light.Sun;
        if (!skyRenderer.IsAlive()) return;
        if (overcast) skyRenderer.Overrides.SetColour("_Clouds", night ? new Colour(0.05f, 0.055f, 0.08f, 0.9f) : new Colour(0.62f, 0.66f, 0.72f, 1f));
        else skyRenderer.Overrides.Clear();
    }

    private readonly record struct SkyLight(Vector3 FromAbove, Vector3 FromBelow, Vector3 Sun)
    {
        public static readonly SkyLight ClearDay = new(new(0.46f, 0.56f, 0.78f), new(0.20f, 0.24f, 0.12f), new(2.75f, 2.16f, 1.44f));
        public static readonly SkyLight Overcast = new(new(0.86f, 0.91f, 0.98f), new(0.26f, 0.30f, 0.24f), new(0.62f, 0.62f, 0.62f));
        public static readonly SkyLight Night = new(new(0.17f, 0.22f, 0.36f), new(0.09f, 0.12f, 0.11f), default);
    }
}
