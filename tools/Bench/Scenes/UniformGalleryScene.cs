using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Engine.Rendering;
using Whistlemark.Presentation;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Scenes;

/// <summary>All kits of the game on a lawn. The camera walks along the rows by itself.</summary>
public static class UniformGalleryScene
{
    public static readonly SceneDefinition Definition = new("UniformGallery", static _ => Build());

    private static void Build()
    {
        var lawn = new MeshData();
        lawn.AddQuad(new(-60f, 0f, -200f), new(-60f, 0f, 40f), new(80f, 0f, 40f), new(80f, 0f, -200f), Colour.White);
        new SceneObject("Lawn").Add(new MeshRenderer
        {
            Mesh = new Mesh("Lawn", lawn), CatchesShadows = true,
            SharedMaterial = new Material("Lawn", ShaderProgram.Ground) { Queue = RenderQueue.Ground, Colour = Colour.Hex("#4C7F33") },
        });

        var template = new SceneObject("Player");
        Footballer.AddTo(template, Person.Named("Model"), Outfit.Referee).Animator.Controller = People.Player;
        template.AddNameLabel();
        template.SetActive(false);
        new SceneObject("Gallery").Add(new UniformGalleryBuilder { playerTemplate = template });

        var camera = new SceneObject("Camera");
        camera.Add(new Camera { FieldOfView = 30f });
        camera.Add<Walk>();
    }

    private sealed class Walk : Component
    {
        private const float Speed = 0.8f, FirstRow = -8f, LastRow = -76f;

        protected override void OnUpdate()
        {
            // Steeply from above: more than sixty kits at a time don't fit on the sheet that people are painted from.
            float row = MathF.Max(LastRow, FirstRow - Speed * (float)GameTime.Now);
            Transform.SetPose(new Vector3(10.5f, 21f, row + 19f), Rotations.Euler(48f, 180f, 0f));
        }
    }
}
