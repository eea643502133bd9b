using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>Wet grass, and snow on the ground.</summary>
public sealed partial class MatchSceneWeather
{
    private readonly OutsideSnowSurface stadiumGroundSnow = new(), stadiumGround2Snow = new();
    private Renderer? boundGrassRenderer;
    private Material? originalGrassMaterial;
    private Colour originalGrassColor;
    private float originalGrassGlossiness, originalGrassGlossMapScale;

    public Renderer? grassRenderer;
    public Material? grassSnowMaterial;
    public float rainWetnessStrength = 0.75f;
    public float rainDarkeningAmount = 0.18f;
    public float rainSmoothness = 0.85f;

    /// <summary>Share of the grass under snow when a half begins, and at most.</summary>
    public float snowStartingCoverage = 0.3f;

    public float snowMaximumCoverage = 0.7f;

    /// <summary>Seconds from the one to the other.</summary>
    public float snowCoverageIncreaseDuration = 180f;

    public float snowCoverageStrength;
    public float snowNoiseScale = 0.0125f;
    public float snowNoiseContrast = 3.5f;
    public Colour snowTint = new(0.93f, 0.96f, 1f);
    public Renderer? stadiumGroundRenderer, stadiumGround2Renderer;
    public Material? stadiumGroundSnowMaterial, stadiumGround2SnowMaterial;

    /// <summary>Outside the pitch it is trodden away: there is never more than this.</summary>
    public float outsideSnowCoverage = 0.25f;

    private SnowLook SnowLook => new(snowNoiseScale, snowNoiseContrast, snowTint);

    /// <summary>Lets it snow for a while; true when the ground looks different afterwards.</summary>
    internal bool AdvanceSnowCoverage(float deltaTime)
    {
        if (CurrentWeatherMode != WeatherMode.Snow) return false;
        float start = Scalars.Clamp01(snowStartingCoverage), top = MathF.Max(start, Scalars.Clamp01(snowMaximumCoverage)), target = start;
        if (appliedWeatherMode == WeatherMode.Snow)
        {
            target = snowCoverageIncreaseDuration <= 0f
                ? top
                : Scalars.MoveTowards(Math.Clamp(snowCoverageStrength, start, top), top,
                    MathF.Max(0f, deltaTime) * (top - start) / snowCoverageIncreaseDuration);
        }

        if (Scalars.Approximately(target, snowCoverageStrength)) return false;
        snowCoverageStrength = target;
        return true;
    }

    private void ApplyGrassWeather()
    {
        if (grassRenderer != boundGrassRenderer)
        {
            RestoreGrass();
            if (!BindGrass()) return;
        }

        if (!boundGrassRenderer.IsAlive() || !originalGrassMaterial.IsAlive()) return;

        bool snows = CurrentWeatherMode == WeatherMode.Snow && snowCoverageStrength > 0f;
        bool canSnow = grassSnowMaterial.IsAlive() && grassSnowMaterial.Has("_SnowCoverage") && grassSnowMaterial.Has("_SnowTint");
        if (snows && !canSnow) Log.Warn("[MatchSceneWeather] Assign the GrassSnow material for snow coverage.", this);
        var material = snows && canSnow ? grassSnowMaterial! : originalGrassMaterial;
        if (boundGrassRenderer.SharedMaterial != material) boundGrassRenderer.SharedMaterial = material;

        float wet = CurrentWeatherMode == WeatherMode.Rain ? Scalars.Clamp01(rainWetnessStrength) : 0f;
        float light = 1f - wet * Scalars.Clamp01(rainDarkeningAmount);
        var properties = boundGrassRenderer.Overrides;
        properties.SetColour("_Color",
            new Colour(originalGrassColor.R * light, originalGrassColor.G * light, originalGrassColor.B * light, originalGrassColor.A));
        properties.SetFloat("_Glossiness", Wet(originalGrassGlossiness, wet));
        properties.SetFloat("_GlossMapScale", Wet(originalGrassGlossMapScale, wet));
        SnowLook.WriteTo(properties, snows && canSnow ? snowCoverageStrength : 0f);
    }

    private float Wet(float dry, float wet) => dry + (MathF.Max(dry, rainSmoothness) - dry) * wet;

    /// <summary>Takes note of how the grass looks by itself; false when it can't show any weather.</summary>
    private bool BindGrass()
    {
        boundGrassRenderer = grassRenderer;
        if (!boundGrassRenderer.IsAlive()) return true;
        var material = boundGrassRenderer.SharedMaterial;
        if (!material.IsAlive() || !material.Has("_Color") || !material.Has("_Glossiness") || !material.Has("_GlossMapScale"))
        {
            Log.Warn("[MatchSceneWeather] Grass requires a Standard-compatible material.", this);
            return false;
        }

        originalGrassMaterial = material;
        var own = boundGrassRenderer.Overrides;
        originalGrassColor = own.Has("_Color") ? own.GetColour("_Color") : material.Colour;
        originalGrassGlossiness = own.Has("_Glossiness") ? own.GetFloat("_Glossiness") : material.GetFloat("_Glossiness");
        originalGrassGlossMapScale = own.Has("_GlossMapScale") ? own.GetFloat("_GlossMapScale") : material.GetFloat("_GlossMapScale");
        return true;
    }

    private void RestoreGrass()
    {
        if (boundGrassRenderer.IsAlive() && originalGrassMaterial.IsAlive())
        {
            boundGrassRenderer.SharedMaterial = originalGrassMaterial;
            var properties = boundGrassRenderer.Overrides;
            properties.SetColour("_Color", originalGrassColor);
            properties.SetFloat("_Glossiness", originalGrassGlossiness);
            properties.SetFloat("_GlossMapScale", originalGrassGlossMapScale);
            properties.SetFloat("_SnowCoverage", 0f);
        }

        boundGrassRenderer = null;
        originalGrassMaterial = null;
    }

    private void ApplyOutsideSnow()
    {
        float coverage = CurrentWeatherMode == WeatherMode.Snow
            ? MathF.Min(Scalars.Clamp01(outsideSnowCoverage), 0.6f * Scalars.Clamp01(snowCoverageStrength))
            : 0f;
        var first = stadiumGroundRenderer == grassRenderer ? null : stadiumGroundRenderer;
        var second = stadiumGround2Renderer == grassRenderer || stadiumGround2Renderer == first ? null : stadiumGround2Renderer;
        stadiumGroundSnow.Apply(first, stadiumGroundSnowMaterial, coverage, SnowLook);
        stadiumGround2Snow.Apply(second, stadiumGround2SnowMaterial, coverage, SnowLook);
    }
}
