using Whistlemark.App.Quality;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Scenes.Divere;

/// <summary>Hands the scene's luxuries to the quality settings. Built last, when all of them are there.</summary>
internal static class QualityPart
{
    public static void Build() => new SceneObject("Quality").Add(new MobileQualitySceneBindings
    {
        glowComponents = SceneManager.FindAll<Glow>(includeInactive: true),
        cosmeticParticles = SceneManager.FindAll<ParticleEmitter>(includeInactive: true),
        stadiumLightQuads = [.. SceneManager.FindAll<MeshRenderer>(includeInactive: true).Where(static renderer => renderer.SharedMaterial == Lamps.Lit)],
    });
}
