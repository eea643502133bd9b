using Whistlemark.Engine.Rendering;

namespace Whistlemark.App.Quality;

/// <summary>
/// What a scene can spare on a weak machine: rain, snow and the like thin out, and floodlights lose their halos.
/// Everything is worked out from how the scene was built, so the best profile always brings that back.
/// </summary>
[RunOrder(-15000)]
public sealed class MobileQualitySceneBindings : Component, IQualityBindings
{
    public IReadOnlyList<ParticleEmitter> cosmeticParticles = [];
    public IReadOnlyList<MeshRenderer> stadiumLightQuads = [];
    public float stadiumHaloSizeMultiplier = 8f;
    public float stadiumHaloOpacity = 0.42f;

    private (float OverTime, float OverDistance, int Most)[] baseline = [];
    private StadiumLightHaloSet? stadiumHalos;
    private bool stadiumHalosRequested;

    public void ApplyProfile(GraphicsQualityProfile profile)
    {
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

        stadiumHalosRequested = profile != GraphicsQualityProfile.BatterySaver;
        if (stadiumHalosRequested && stadiumHalos is null && stadiumLightQuads.Count > 0)
            stadiumHalos = new StadiumLightHaloSet(stadiumLightQuads, stadiumHaloSizeMultiplier, stadiumHaloOpacity);
    }

    protected override void OnCreate()
    {
        baseline = [.. cosmeticParticles.Select(static particles => (particles.RateOverTime, particles.RateOverDistance, particles.MaxParticles))];
        MobileQualityManager.Instance.RegisterSceneBindings(this);
    }

    protected override void OnAfterFrame() => stadiumHalos?.Refresh(stadiumHalosRequested);

    protected override void OnDisable() => stadiumHalos?.Refresh(false);

    protected override void OnDestroy() => MobileQualityManager.ExistingInstance?.UnregisterSceneBindings(this);
}
