using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>How finely the glow is spread: how many copies of the picture, each half as large as the last, take part.</summary>
public enum GlowQuality
{
    VeryLow = 2,
    Low = 3,
    Medium = 4,
    High = 6,
    Ultra = 7,
}

/// <summary>What the first copy of the picture is made for: its size is a half, a quarter or an eighth.</summary>
public enum GlowPriority
{
    Quality = 2,
    Balanced = 4,
    Performance = 8,
}

/// <summary>
/// Lets what is brightest in the picture shine over its edges, as lamps do in damp air. The last one enabled in the scene
/// counts; without any nothing glows.
/// </summary>
public sealed class Glow : Component
{
    private static readonly List<Glow> enabled = [];

    public GlowQuality Quality { get; set; } = GlowQuality.High;

    public GlowPriority Priority { get; set; } = GlowPriority.Quality;

    /// <summary>How far it spreads; each whole number doubles the way.</summary>
    public float Scattering { get; set; } = 6f;

    /// <summary>The light at which things begin to glow, and from which on they glow fully. White cloth in the sun has about 10, a lamp 50.</summary>
    public Vector2 Threshold { get; set; } = new(14f, 45f);

    public float Strength { get; set; } = 1f;

    internal static Glow? Current => enabled.Count > 0 ? enabled[^1] : null;

    protected internal override void OnEnable() => enabled.Add(this);

    protected internal override void OnDisable() => enabled.Remove(this);
}
