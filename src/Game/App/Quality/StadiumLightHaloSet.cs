using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.App.Quality;

/// <summary>A soft halo before each floodlight, as damp night air gives them. It follows the lamp's own brightness.</summary>
internal sealed class StadiumLightHaloSet
{
    private const float LeastLight = 0.1f;

    /// <summary>Metres that a halo stands before its lamp: there the roof on which the lamp hangs doesn't cut through it.</summary>
    private const float Ahead = 14f;

    private static readonly Mesh quad = BuildQuad();
    private static readonly Material glare = new(Lamps.Halo) { Queue = Lamps.GlareQueue };

    private readonly List<(MeshRenderer Lamp, MeshRenderer Halo)> entries = [];
    private readonly float size, opacity;

    /// <param name="lamps">The floodlights' own panels; one that is listed twice gets one halo.</param>
    /// <param name="size">Width of a halo against its lamp.</param>
    /// <param name="opacity">Strength before a lamp that is fully lit.</param>
    public StadiumLightHaloSet(IEnumerable<MeshRenderer> lamps, float size, float opacity)
    {
        (this.size, this.opacity) = (size, opacity);
        foreach (var lamp in lamps.Distinct())
        {
            var halo = new SceneObject("Stadium Light Halo", lamp.Transform) { Layer = lamp.Owner.Layer };
            entries.Add((lamp, halo.Add(new MeshRenderer { Mesh = quad, SharedMaterial = glare })));
        }
    }

    /// <summary>Turns the halos to the camera and lights them like their lamps.</summary>
    public void Refresh(bool enabled)
    {
        var eye = Camera.Main?.Transform.Position ?? default;
        Material? glowing = null;
        var light = Colour.Clear;
        foreach (var (lamp, halo) in entries)
        {
            if (!lamp.IsAlive() || !halo.IsAlive()) continue;
            if (!enabled || !lamp.Enabled || lamp.ForcedOff)
            {
                halo.Enabled = false;
                continue;
            }

            // Lamps that are lit together share one.
            if (lamp.SharedMaterial != glowing) light = lamp.SharedMaterial?.GetColour("_EmissionColor") ?? Colour.Clear;
            glowing = lamp.SharedMaterial;
            float strongest = MathF.Max(light.R, MathF.Max(light.G, light.B));
            halo.Enabled = strongest > LeastLight;
            if (!halo.Enabled) continue;
            halo.Overrides.SetColour("_Color", new Colour(light.R / strongest, light.G / strongest, light.B / strongest, opacity * Scalars.Clamp01(strongest)));
            var way = eye - lamp.Transform.Position;
            // As large as it would look round the lamp itself.
            float nearer = MathF.Min(Ahead / way.Length(), 0.5f);
            halo.Transform.SetPose(lamp.Transform.Position + way * nearer, Rotations.Look(way));
            halo.Transform.LocalScale = new Vector3(size * (1f - nearer));
        }
    }

    private static Mesh BuildQuad()
    {
        var shape = new MeshData();
        shape.AddQuad(new(-0.5f, -0.5f, 0f), new(0.5f, -0.5f, 0f), new(0.5f, 0.5f, 0f), new(-0.5f, 0.5f, 0f), Colour.White, Vector2.Zero, Vector2.One);
        return new Mesh("Stadium halo shared quad", shape);
    }
}
