using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Scenes.Divere;

/// <summary>Sun, floodlights and the sky over the ground.</summary>
internal static class SkyPart
{
    public static SceneObject Build()
    {
        var sky = new SceneObject("Sky");
        var dome = new MeshData();
        dome.AddSphere(Vector3.Zero, 300f, Colour.White, around: 24, down: 16);
        var renderer = sky.Show(new Mesh("Sky", dome), Skies.Day);
        renderer.LocalBounds = Bounds.Around(Vector3.Zero, new Vector3(5000f));

        var sun = new SceneObject("Sun", sky.Transform);
        sun.Transform.Rotation = Rotations.Look(new Vector3(0.42f, -0.80f, -0.42f));
        sun.Add(new Light { Kind = LightKind.Sun });
        return sky;
    }
}
