namespace Whistlemark.Engine.Rendering;

/// <summary>What the pictures may cost. Whoever owns the player's choice of quality sets these.</summary>
public static class RenderQuality
{
    /// <summary>Without one, the processor draws.</summary>
    public static bool HasGraphicsCard { get; } = !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") || File.Exists("/dev/nvidiactl");

    /// <summary>What suits this machine: without a graphics card fine drawing costs twice as much as all the rest.</summary>
    public static Smoothing UsualSmoothing { get; } = HasGraphicsCard ? Smoothing.WhileDrawing : Smoothing.Afterwards;

    public static Smoothing Smoothing { get; set; } = UsualSmoothing;

    /// <summary>Sharpness of slanted textures, 1 for none; counts for textures that are first drawn afterwards.</summary>
    public static int Anisotropy { get; set; } = 4;

    /// <summary>Clothes at half their size, and textures that step from one size to the next instead of blending the two.</summary>
    public static bool CoarseTextures { get; set; }

    /// <summary>Size of the scene's picture against the window, 0.5..1. What lies flat on the window stays sharp.</summary>
    public static float Scale { get; set; } = 1f;

    public static bool Shadows { get; set; } = true;

    /// <summary>Metres from the camera within which things cast shadows.</summary>
    public static float ShadowDistance { get; set; } = 150f;

    /// <summary>How many of the nearest people are drawn in full detail.</summary>
    public static int DetailedBodies { get; set; } = 6;
}
