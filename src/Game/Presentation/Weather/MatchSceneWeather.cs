/*
 * Keeps the rain and snow objects and the rain sound in step with the current weather mode, and
 * has grass and outside snow follow. Enabling applies all of it once; each update advances the
 * snow coverage, compares the mode with the one last applied, and rewrites the surfaces only when
 * something differs. Disabling stops the sound and restores the surfaces.
 */
using Whistlemark.Engine.Audio;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>
/// Shows the match's weather and its time of day: rain with wet grass, snow that grows on it as the half goes on,
/// sun or floodlights.
/// </summary>
public sealed partial class MatchSceneWeather : Component
{
    public SceneObject? rainFX, snowFX;

    /// <summary>Shows <see cref="weatherMode"/> whatever was drawn for the match.</summary>
    public bool useManualWeatherOverride;

    public WeatherMode weatherMode;
    public WeatherMode appliedWeatherMode;
    public AudioSource? rainAmbience;

    public WeatherMode CurrentWeatherMode => useManualWeatherOverride ? weatherMode : MatchDataTransfer.SelectedWeather;

    protected override void OnEnable()
    {
        snowCoverageStrength = Scalars.Clamp01(snowStartingCoverage);
        ApplyWeatherFX();
        ApplyGrassWeather();
        ApplyOutsideSnow();
    }

    protected override void OnFirstFrame()
    {
        ChooseDayOrNight();
        ApplyWeather(WeatherManager.currentWeather);
    }

    protected override void OnUpdate()
    {
        bool changed = AdvanceSnowCoverage(GameTime.Delta);
        if (CurrentWeatherMode != appliedWeatherMode)
        {
            ApplyWeatherFX();
            ApplyWeather(WeatherManager.currentWeather);
            changed = true;
        }

        // The grass renderer can be replaced while mode and coverage stand still, so it is
        // compared as well.
        if (!changed && grassRenderer == boundGrassRenderer) return;
        ApplyGrassWeather();
        ApplyOutsideSnow();
    }

    protected override void OnDisable()
    {
        rainAmbience.OrNone()?.Stop();
        RestoreGrass();
        stadiumGroundSnow.Restore();
        stadiumGround2Snow.Restore();
    }

    private void ApplyWeatherFX()
    {
        var mode = CurrentWeatherMode;
        rainFX.OrNone()?.SetActive(mode == WeatherMode.Rain);
        snowFX.OrNone()?.SetActive(mode == WeatherMode.Snow);
        // OnUpdate compares against this, so a change through the override or the match data shows
        // at the next update.
        appliedWeatherMode = mode;
        ApplyRainAmbience();
    }

    private void ApplyRainAmbience()
    {
        if (!rainAmbience.IsAlive()) return;
        // Play is called only on a silent source, so repeated calls don't begin the sound again.
        if (CurrentWeatherMode != WeatherMode.Rain || !IsActiveAndEnabled) rainAmbience.Stop();
        else if (!rainAmbience.IsPlaying) rainAmbience.Play();
    }
}
