using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Bodies;
using Whistlemark.Engine.Rendering;
using Whistlemark.Presentation;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Scenes;

/// <summary>All kits of the game on a lawn. The camera walks to and fro before the rows by itself.</summary>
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
        private const float Speed = 3f, Left = 3.5f, Right = 17.5f, FirstRow = -3.5f, LastRow = -80f;

        /// <summary>Metres that it comes further back with every turn: what it saw last is still in the picture.</summary>
        private const float FurtherBack = 4f;

        protected override void OnUpdate()
        {
            // Steeply from above: more than two dozen kits at a time don't fit on the sheet that people are painted from.
            float turns = Speed * (float)GameTime.Now / (Right - Left), row = MathF.Max(LastRow, FirstRow - FurtherBack * turns);
            Transform.SetPose(new Vector3(Scalars.Blend(Right, Left, MathF.Abs(turns % 2f - 1f)), 9f, row + 8.1f), Rotations.Euler(48f, 180f, 0f));
        }
    }
}
