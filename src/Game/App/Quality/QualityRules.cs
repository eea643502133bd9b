namespace Whistlemark.App.Quality;

/// <summary>What follows from the player's choices, the display and the machine's state. Plain sums, no state.</summary>
public static class QualityRules
{
    private const int SmallestShortEdge = 720;

    /// <summary>The profile in force, never <see cref="GraphicsQualityProfile.Auto"/>. Memory is in megabytes, 0 when unknown.</summary>
    public static GraphicsQualityProfile Resolve(GraphicsQualityProfile selected, bool safeMode, ThermalOverrideLevel heat, bool isMobile, long memory)
    {
        if (selected == GraphicsQualityProfile.BatterySaver) return selected;
        if (safeMode || heat == ThermalOverrideLevel.Severe) return GraphicsQualityProfile.Low;
        if (selected != GraphicsQualityProfile.Auto) return selected;
        return isMobile && memory is >= 1 and <= 4096 ? GraphicsQualityProfile.Low : GraphicsQualityProfile.Medium;
    }

    /// <summary>Pictures a second: what was asked for, held down by saving and heat, then fitted to the display.</summary>
    public static int ResolveFrameRate(FrameRateMode selected, GraphicsQualityProfile profile, bool safeMode, ThermalOverrideLevel heat, double refreshRate)
    {
        int asked = selected switch
        {
            FrameRateMode.FPS60 => 60,
            FrameRateMode.FPS120Experimental => refreshRate >= 119 ? 120 : 60,
            _ => 30,
        };
        if (profile == GraphicsQualityProfile.BatterySaver || safeMode || heat == ThermalOverrideLevel.Severe) asked = 30;
        else if (heat == ThermalOverrideLevel.Warning) asked = Math.Min(asked, 60);
        return FitToDisplay(asked, refreshRate);
    }

    /// <summary>
    /// A whole part of the display's own rate, so that every picture stays for the same time: 60 on a display of 144 becomes 48.
    /// </summary>
    public static int FitToDisplay(int asked, double refreshRate)
    {
        int display = Math.Max(1, (int)Math.Round(refreshRate));
        int divisor = (int)MathF.Ceiling(display / (float)Math.Clamp(asked, 1, display));
        return Math.Max(1, (int)MathF.Round(display / (float)divisor));
    }

    /// <summary>Size of the scene's picture against a small device's screen, whose short edge keeps at least 720 pixels.</summary>
    public static float ResolutionScale(GraphicsQualityProfile profile, int shortEdge)
    {
        float wanted = profile switch
        {
            GraphicsQualityProfile.Low => 0.85f,
            GraphicsQualityProfile.Medium => 0.95f,
            GraphicsQualityProfile.BatterySaver => 0.75f,
            _ => 1f,
        };
        return shortEdge < 1 ? 1f : MathF.Min(1f, MathF.Max(wanted, SmallestShortEdge / (float)shortEdge));
    }
}
