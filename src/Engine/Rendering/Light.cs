using System.Numerics;

namespace Whistlemark.Engine.Rendering;

public enum LightKind
{
    /// <summary>Shines along the object's forward, everywhere alike.</summary>
    Sun,

    /// <summary>A lamp on a mast. Several light a ground together, and up to four give people a faint shadow each.</summary>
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

    /// <summary>All lights of the scene as the shaders want them: one direction, one colour and where the lamps stand.</summary>
    internal static SceneLight Gather()
    {
        Light? sun = null;
        int lamps = 0;
        Matrix4x4 places = default;
        Vector3 lampLight = default;
        foreach (var light in enabled)
        {
            if (light.Kind == LightKind.Sun)
            {
                sun ??= light;
                continue;
            }

            if (lamps < 4) places[lamps] = new Vector4(light.Transform.Position, 1f);
            lamps++;
            lampLight += light.Colour;
        }

        if (sun is not null) return new SceneLight(-sun.Transform.Forward, sun.Colour);

        // Lamps all around add up to light from above.
        if (lamps > 0) return new SceneLight(Vector3.UnitY, lampLight) { Lamps = places, Spread = LampSpread };
        return new SceneLight(new Vector3(-0.42f, 0.80f, 0.42f).NormalizedOrZero(), new Vector3(1.75f, 1.58f, 1.28f));
    }
}

/// <param name="Direction">Towards the light.</param>
/// <param name="Colour">How bright it is, beyond 1 by day.</param>
internal readonly record struct SceneLight(Vector3 Direction, Vector3 Colour)
{
    /// <summary>The places of up to four lamps, one to a row that ends in 1.</summary>
    public Matrix4x4 Lamps { get; init; }

    /// <summary>Metres over which the light ends at the edge of its opening; 0 for a sun, which has sharp shadows.</summary>
    public float Spread { get; init; }
}
