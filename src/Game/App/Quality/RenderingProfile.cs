using Whistlemark.Engine.Rendering;

namespace Whistlemark.App.Quality;

/// <summary>What each profile means for the drawing of any scene.</summary>
internal static class RenderingProfile
{
    public static void Apply(GraphicsQualityProfile profile)
    {
        bool cheap = profile is GraphicsQualityProfile.Low or GraphicsQualityProfile.BatterySaver;
        RenderQuality.Smoothing = cheap ? Smoothing.None : profile == GraphicsQualityProfile.High ? Smoothing.WhileDrawing : RenderQuality.UsualSmoothing;
        RenderQuality.CoarseTextures = cheap;
        RenderQuality.Anisotropy = cheap ? 1 : 4;
        RenderQuality.Shadows = profile != GraphicsQualityProfile.BatterySaver;
        (RenderQuality.ShadowDistance, RenderQuality.DetailedBodies) = profile switch
        {
            GraphicsQualityProfile.Low => (90f, 2),
            GraphicsQualityProfile.BatterySaver => (0f, 1),
            GraphicsQualityProfile.High => (200f, 12),
            _ => (150f, 6),
        };
    }
}
