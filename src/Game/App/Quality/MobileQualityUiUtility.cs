namespace Whistlemark.App.Quality;

/// <summary>What a settings panel offers for quality, and the keys of its texts.</summary>
public static class MobileQualityUiUtility
{
    public static readonly IReadOnlyList<FrameRateMode> StandardFrameRates = [FrameRateMode.FPS30, FrameRateMode.FPS60];

    public static readonly IReadOnlyList<FrameRateMode> HighRefreshFrameRates =
        [FrameRateMode.FPS30, FrameRateMode.FPS60, FrameRateMode.FPS120Experimental];

    /// <summary>What the player may choose from now; a choice that the display no longer allows stays visible.</summary>
    public static List<FrameRateMode> OfferedFrameRates(MobileQualityManager manager) =>
        [.. manager.CanSelect120Fps || manager.SelectedFrameRateMode == FrameRateMode.FPS120Experimental ? HighRefreshFrameRates : StandardFrameRates];

    public static bool IsPerformanceProtectionActive(MobileQualityManager? manager) =>
        manager.IsAlive() && (manager.IsSafeModeActive || manager.IsThermalOverrideActive);

    public static string GetGraphicsQualityKey(GraphicsQualityProfile profile) => profile switch
    {
        GraphicsQualityProfile.Low => "graphics_quality_low",
        GraphicsQualityProfile.Medium => "graphics_quality_medium",
        GraphicsQualityProfile.High => "graphics_quality_high",
        GraphicsQualityProfile.BatterySaver => "graphics_quality_battery",
        _ => "graphics_quality_auto",
    };

    public static string GetFrameRateKey(FrameRateMode mode) => mode switch
    {
        FrameRateMode.FPS60 => "frame_rate_60",
        FrameRateMode.FPS120Experimental => "frame_rate_120_experimental",
        _ => "frame_rate_30",
    };
}
