/*
 * Sets up a static scene with a camera, a lawn, seven copies of one figure, a text label, a curved
 * line, snow and a monitor. Nothing here runs after Build: it makes the objects once and leaves
 * the rest to their components. The monitor is fed by a second camera, which draws into a texture
 * that the monitor's material then shows.
 */
using System.Numerics;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Bench.Scenes;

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

        // Box, sphere and tube go into one mesh with their colours in the corners, so a single
        // material serves all three.
        var shape = new MeshData();
        shape.AddBox(new(0f, 0.5f, 0f), new(1f, 1f, 1f), Colour.Hex("#E4572E"));
        shape.AddSphere(new(0f, 1.5f, 0f), 0.5f, Colour.White);
        shape.AddTube(new(0f, 0f, 0f), new(1.2f, 2f, 0f), 0.08f, Colour.Hex("#1B3B8B"));
        var mesh = new Mesh("Figure", shape);
        var paint = new Material("Paint");
        // The seven figures share one mesh and one material. They stand from x = -6 to x = 6,
        // alternate between z = 0 and z = 1, and turn 20 degrees further each time, up to 120.
        for (int i = 0; i < 7; i++)
        {
            var figure = new SceneObject($"Figure {i}");
            figure.Transform.SetPose(new Vector3(i * 2f - 6f, 0f, i % 2), Rotations.Euler(0f, i * 20f, 0f));
            figure.Add(new MeshRenderer { Mesh = mesh, SharedMaterial = paint, CastsShadow = true });
        }

        var label = new SceneObject("Label");
        label.Transform.Position = new Vector3(0f, 2.3f, 0f);
        label.Add(new WorldLabel { Text = "İlker Žužić Ødegård", Colour = Colour.Hex("#FFD23F") });

        var line = new LineRenderer { StartColour = Colour.White, EndColour = Colour.Hex("#FFFFFF20"), StartWidth = 0.15f, EndWidth = 0.05f };
        // The product i * (13 - i) is zero at both ends and largest in the middle, which makes an
        // arch: height 0.1 at i = 0 and i = 13, and 0.1 + 42 * 0.06 = 2.62 at i = 6 and i = 7.
        for (int i = 0; i < 14; i++) line.Points.Add(new Vector3(-4f + i * 0.6f, 0.1f + i * (13 - i) * 0.06f, -1.5f));
        new SceneObject("Flight").Add(line);

        // 300 flakes a second that live 8 seconds come to 2400 at a time, which is just what
        // MaxParticles allows. Raise the rate or the lifetime and the limit must go up too.
        new SceneObject("Snow").Add(new ParticleEmitter
        {
            SurroundsCamera = true, Volume = new(20f, 12f, 20f), RateOverTime = 300f, Lifetime = 8f, Velocity = new(0.4f, -1.5f, 0f),
            Sway = 0.3f, Size = new(0.06f, 0.06f), MaxParticles = 2400,
        });

        // A monitor that shows the lawn from the other side.
        var screen = new RenderTexture("Monitor", 320, 180);
        var eye = new SceneObject("Monitor camera");
        eye.Transform.SetPose(new Vector3(5f, 3f, 8f), Rotations.Look(new Vector3(-5f, -2f, -8f)));
        eye.Add(new Camera { Target = screen, FieldOfView = 50f });
        var picture = new MeshData();
        // The quad is 3.2 by 1.8, the same 16:9 as the 320 by 180 texture, so the picture isn't
        // stretched.
        picture.AddQuad(new(3.2f, 0f, 0f), new(0f, 0f, 0f), new(0f, 1.8f, 0f), new(3.2f, 1.8f, 0f), Colour.White, new(1f, 1f), new(0f, 0f));
        var monitor = new SceneObject("Monitor");
        monitor.Transform.Position = new Vector3(-6f, 0.3f, -3.5f);
        monitor.Add(new MeshRenderer { Mesh = new Mesh("Monitor", picture),
            SharedMaterial = new Material("Monitor", ShaderProgram.Unlit) { MainTexture = screen, Faces = Faces.Both } });
    }
}
