using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// The light that comes from everywhere, and the haze. The last one enabled in the scene counts; without any it is a
/// clear day.
/// </summary>
public sealed class Atmosphere : Component
{
    private static readonly List<Atmosphere> enabled = [];
    private static readonly Atmosphere clearDay = new();

    public static Atmosphere Current => enabled.Count > 0 ? enabled[^1] : clearDay;

    /// <summary>Light from above and from the ground. Values above 1 are meant: pictures are exposed for the sun.</summary>
    public Vector3 SkyLight { get; set; } = new(0.50f, 0.62f, 0.80f);

    public Vector3 GroundLight { get; set; } = new(0.20f, 0.25f, 0.13f);

    public bool Fog { get; set; } = true;

    public Vector3 FogColour { get; set; } = new(0.56f, 0.70f, 0.86f);

    /// <summary>Metres from the camera at which the haze begins, and at which nothing else is left.</summary>
    public float FogStart { get; set; } = 40f;

    public float FogEnd { get; set; } = 950f;

    /// <summary>The hole in a roof that lets the sun in; without one it shines everywhere.</summary>
    public RoofOpening? Roof { get; set; }

    protected internal override void OnEnable() => enabled.Add(this);

    protected internal override void OnDisable() => enabled.Remove(this);
}

/// <summary>A rounded rectangle at a height, seen from above: centre, half sizes to the edge and corner radius.</summary>
public readonly record struct RoofOpening(Vector2 Centre, Vector2 HalfSize, float Radius, float Height)
{
    /// <summary>Metres from full sun to full shade.</summary>
    public float Softness { get; init; } = 1f;
}
