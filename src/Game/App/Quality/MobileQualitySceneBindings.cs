using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.App.Quality;

/// <summary>
/// What a scene can spare on a weak machine: rain, snow and the like thin out, lamps glow less.
/// Everything is worked out from how the scene was built, so the best profile always brings that back.
/// </summary>
[RunOrder(-15000)]
public sealed class MobileQualitySceneBindings : Component, IQualityBindings
{
    public IReadOnlyList<Glow> glowComponents = [];
    public IReadOnlyList<ParticleEmitter> cosmeticParticles = [];
    public IReadOnlyList<MeshRenderer> stadiumLightQuads = [];
    public float stadiumHaloSizeMultiplier = 8f;
    public float stadiumHaloOpacity = 0.42f;

    private (bool Enabled, GlowQuality Quality, GlowPriority Priority, float Scattering, Vector2 Threshold)[] glowBaseline = [];
    private (float OverTime, float OverDistance, int Most)[] baseline = [];
    private StadiumLightHaloSet? stadiumHalos;
    private bool stadiumHalosRequested;

    public void ApplyProfile(GraphicsQualityProfile profile)
    {
        ApplyGlow(profile);
        float share = profile switch
        {
            GraphicsQualityProfile.High => 1f,
            GraphicsQualityProfile.Medium => 0.75f,
            GraphicsQualityProfile.BatterySaver => 0.25f,
            _ => 0.5f,
        };
        for (int i = 0; i < cosmeticParticles.Count; i++)
        {
            if (!cosmeticParticles[i].IsAlive()) continue;
            var (overTime, overDistance, most) = baseline[i];
            cosmeticParticles[i].RateOverTime = overTime * share;
            cosmeticParticles[i].RateOverDistance = overDistance * share;
            cosmeticParticles[i].MaxParticles = Math.Max(1, (int)MathF.Round(most * share));
        }

        // The best profile has real glow instead.
        stadiumHalosRequested = profile is GraphicsQualityProfile.Low or GraphicsQualityProfile.Medium;
        if (stadiumHalosRequested && stadiumHalos is null && stadiumLightQuads.Count > 0)
            stadiumHalos = new StadiumLightHaloSet(stadiumLightQuads, stadiumHaloSizeMultiplier, stadiumHaloOpacity);
    }

    protected override void OnCreate()
    {
        glowBaseline = [.. glowComponents.Select(static glow => (glow.Enabled, glow.Quality, glow.Priority, glow.Scattering, glow.Threshold))];
        baseline = [.. cosmeticParticles.Select(static particles => (particles.RateOverTime, particles.RateOverDistance, particles.MaxParticles))];
        MobileQualityManager.Instance.RegisterSceneBindings(this);
    }

    /// <summary>As it was built on the best profile, a lighter one in the middle, none below.</summary>
    private void ApplyGlow(GraphicsQualityProfile profile)
    {
        bool lighter = profile == GraphicsQualityProfile.Medium;
        for (int i = 0; i < glowComponents.Count; i++)
        {
            var glow = glowComponents[i];
            if (!glow.IsAlive()) continue;
            var built = glowBaseline[i];
            glow.Quality = lighter && built.Quality > GlowQuality.Medium ? GlowQuality.Medium : built.Quality;
            glow.Priority = lighter ? GlowPriority.Balanced : built.Priority;
            glow.Scattering = lighter ? MathF.Min(built.Scattering, 5f) : built.Scattering;
            glow.Threshold = lighter ? built.Threshold with { X = built.Threshold.X * 0.9f } : built.Threshold;
            glow.Enabled = built.Enabled && (lighter || profile == GraphicsQualityProfile.High);
        }
    }

    protected override void OnAfterFrame() => stadiumHalos?.Refresh(stadiumHalosRequested);

    protected override void OnDisable() => stadiumHalos?.Refresh(false);

    protected override void OnDestroy() => MobileQualityManager.ExistingInstance?.UnregisterSceneBindings(this);
}
