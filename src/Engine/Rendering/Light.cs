using System.Numerics;

namespace Whistlemark.Engine.Rendering;

public enum LightKind
{
    /// <summary>Shines along the object's forward, everywhere alike.</summary>
    Sun,

    /// <summary>A lamp on a mast. Several light a ground together, and each casts a soft shadow of its own.</summary>
    Floodlight,
}

/// <summary>A lamp or the sun. While a sun shines, floodlights only look lit.</summary>
public sealed class Light : Component
{
    /// <summary>Metres over which the light of many lamps fades out below the edge of a roof.</summary>
    private const float LampSpread = 14f;

    private static readonly List<Light> enabled = [];

    public LightKind Kind { get; set; }

    /// <summary>Values above 1 are meant.</summary>
    public Vector3 Colour { get; set; } = new(1.75f, 1.58f, 1.28f);

    protected internal override void OnEnable() => enabled.Add(this);

    protected internal override void OnDisable() => enabled.Remove(this);

    /// <summary>All lights of the scene as the shaders want them: one direction, one colour and where shadows come from.</summary>
    internal static SceneLight Gather(Span<Vector4> shadowSources)
    {
        Light? sun = null;
        int lamps = 0;
        Vector3 middle = default, lampLight = default;
        foreach (var light in enabled)
        {
            if (light.Kind == LightKind.Sun)
            {
                sun ??= light;
                continue;
            }

            if (lamps < shadowSources.Length) shadowSources[lamps] = new Vector4(light.Transform.Position, 1f);
            lamps++;
            middle += light.Transform.Position;
            lampLight += light.Colour;
        }

        if (sun is not null)
        {
            var towards = -sun.Transform.Forward;
            shadowSources[0] = new Vector4(towards, 0f);
            return new SceneLight(towards, sun.Colour, 1, 0.06f);
        }

        // Lamps all around add up to light from above.
        if (lamps > 0)
        {
            int shadows = Math.Min(lamps, Math.Min(RenderQuality.LampShadows, shadowSources.Length));
            return new SceneLight(Vector3.UnitY, lampLight, shadows, 0.50f) { Spread = LampSpread };
        }

        var noon = new Vector3(-0.42f, 0.80f, 0.42f).NormalizedOrZero();
        shadowSources[0] = new Vector4(noon, 0f);
        return new SceneLight(noon, new Vector3(1.75f, 1.58f, 1.28f), 1, 0.06f);
    }
}

/// <param name="Direction">Towards the light.</param>
/// <param name="Colour">How bright it is, beyond 1 by day.</param>
/// <param name="ShadowCount">From how many places shadows fall.</param>
/// <param name="LeftInShadow">The share of the light that still reaches a shadow.</param>
internal readonly record struct SceneLight(Vector3 Direction, Vector3 Colour, int ShadowCount, float LeftInShadow)
{
    /// <summary>Metres over which the light ends at the edge of its opening; 0 for a sun, which has sharp shadows.</summary>
    public float Spread { get; init; }
}
