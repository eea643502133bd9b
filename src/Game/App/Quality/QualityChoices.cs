namespace Whistlemark.App.Quality;

/// <summary>How much the pictures may cost. The numbers are kept in the player's settings.</summary>
public enum GraphicsQualityProfile
{
    Auto,
    Low,
    Medium,
    High,
    BatterySaver,
}

/// <summary>How many pictures a second the player wants.</summary>
public enum FrameRateMode
{
    FPS30,
    FPS60,
    FPS120Experimental,
}

/// <summary>What the machine's heat demands.</summary>
public enum ThermalOverrideLevel
{
    None,
    Warning,
    Severe,
}
