namespace Whistlemark.App.Quality;

/// <summary>The steps and texts that every settings panel shares.</summary>
public static class MobileQualityUiUtility
{
    public static readonly IReadOnlyList<FrameRateMode> StandardFrameRates = [FrameRateMode.FPS30, FrameRateMode.FPS60];

    public static readonly IReadOnlyList<FrameRateMode> HighRefreshFrameRates =
        [FrameRateMode.FPS30, FrameRateMode.FPS60, FrameRateMode.FPS120Experimental];

    /// <summary>The next (or last) profile, round and round.</summary>
    public static void StepGraphicsQuality(MobileQualityManager? manager, int direction)
    {
        if (direction == 0 || !manager.IsAlive()) return;
        manager.SetSelectedGraphicsQuality((GraphicsQualityProfile)(((int)manager.SelectedGraphicsQuality + Math.Sign(direction) + 5) % 5));
    }

    public static void StepFrameRate(MobileQualityManager? manager, int direction)
    {
        if (direction == 0 || !manager.IsAlive()) return;
        var rates = OfferedFrameRates(manager);
        int place = Math.Max(0, rates.IndexOf(manager.SelectedFrameRateMode));
        manager.SetSelectedFrameRateMode(rates[(place + Math.Sign(direction) + rates.Count) % rates.Count]);
    }

    public static List<FrameRateMode> OfferedFrameRates(MobileQualityManager manager) =>
        [.. manager.CanSelect120Fps ? HighRefreshFrameRates : StandardFrameRates];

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
