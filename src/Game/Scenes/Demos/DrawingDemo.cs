using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Scenes.Demos;

/// <summary>Every kind of thing that the renderer can show, on one lawn.</summary>
public static class DrawingDemo
{
    public static readonly SceneDefinition Definition = new("Drawing", Build);

    private static void Build(Scene scene)
    {
        var camera = new SceneObject("Camera");
        camera.Transform.SetPose(new Vector3(0f, 3f, -9f), Rotations.Euler(12f, 0f, 0f));
        camera.Add(new Camera { FieldOfView = 50f });

        var grass = new MeshData();
        grass.AddQuad(new(-40f, 0f, -40f), new(-40f, 0f, 40f), new(40f, 0f, 40f), new(40f, 0f, -40f), Colour.White);
        new SceneObject("Lawn").Add(new MeshRenderer
        {
            Mesh = new Mesh("Lawn", grass), CatchesShadows = true,
            SharedMaterial = new Material("Lawn", ShaderProgram.Ground) { Queue = RenderQueue.Ground },
        });

        var shape = new MeshData();
        shape.AddBox(new(0f, 0.5f, 0f), new(1f, 1f, 1f), Colour.Hex("#E4572E"));
        shape.AddSphere(new(0f, 1.5f, 0f), 0.5f, Colour.White);
        shape.AddTube(new(0f, 0f, 0f), new(1.2f, 2f, 0f), 0.08f, Colour.Hex("#1B3B8B"));
        var mesh = new Mesh("Figure", shape);
        var paint = new Material("Paint");
        for (int i = 0; i < 7; i++)
        {
            var figure = new SceneObject($"Figure {i}");
            figure.Transform.SetPose(new Vector3(i * 2f - 6f, 0f, i % 2), Rotations.Euler(0f, i * 20f, 0f));
            figure.Add(new MeshRenderer { Mesh = mesh, SharedMaterial = paint, CastsShadow = true });
        }
    }
}
