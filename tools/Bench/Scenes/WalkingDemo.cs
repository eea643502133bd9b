using System.Numerics;
using Whistlemark.Art.Bodies;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Rendering;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Scenes;

/// <summary>Thirty people who cross a yard full of crates, each with his way drawn on the ground.</summary>
public static class WalkingDemo
{
    private const int People = 30;
    private const float Reach = 14f;

    public static readonly SceneDefinition Definition = new("Walking", static _ => Build());

    private static void Build()
    {
        var floor = new MeshData();
        floor.AddQuad(new(-60f, 0f, -60f), new(-60f, 0f, 60f), new(60f, 0f, 60f), new(60f, 0f, -60f), Colour.White);
        var yard = new SceneObject("Yard");
        yard.Show(new Mesh("Yard", floor), new Material("Yard", ShaderProgram.Ground) { Queue = RenderQueue.Ground }).CatchesShadows = true;
        yard.Add<NavigationGround>().Walkable(-Reach, -Reach, Reach, Reach);

        var box = new MeshData();
        box.AddBox(new(0f, 0.6f, 0f), new(4f, 1.2f, 2f), Colour.Hex("#E4572E"));
        var (crate, paint) = (new Mesh("Crate", box), new Material("Crate"));
        foreach (var place in (ReadOnlySpan<Vector3>)[new(-7f, 0f, -5f), new(4f, 0f, -7f), new(0f, 0f, 1f), new(8f, 0f, 4f), new(-6f, 0f, 7f)])
        {
            var obstacle = new SceneObject("Crate").At(place);
            obstacle.Show(crate, paint).CastsShadow = true;
            obstacle.Add(new NavigationObstacle { Size = new(4f, 1.2f, 2f) });
        }

        var (home, away) = PlayersPart.DefaultClubs();
        for (int i = 0; i < People; i++)
        {
            bool isHome = i % 2 == 0;
            float side = isHome ? -Reach : Reach;
            var walker = new SceneObject($"Walker {i + 1}").At(new Vector3(side, 0f, (i / 2 - 7) * 1.9f), isHome ? 90f : -90f);
            var body = Footballer.AddTo(walker, Person.Named(walker.Name), isHome ? home : away);
            body.Animator.Controller = Art.Animation.People.Player;
            walker.Add(new NavigationAgent { Speed = 2f + i % 5, Acceleration = 12f, AngularSpeed = 540f, Radius = 0.35f, Avoidance = Avoidance.Good,
                AvoidancePriority = i });
            walker.Add(new LineRenderer { StartWidth = 0.05f, EndWidth = 0.05f, StartColour = Colour.White, EndColour = Colour.Hex("#FFD23F") });
            walker.Add(new Crossing { Animator = body.Animator });
        }

        var camera = new SceneObject("Camera");
        camera.Transform.SetPose(new Vector3(0f, 19f, -23f), Rotations.Look(new Vector3(0f, -19f, 21f)));
        camera.Add(new Camera { FieldOfView = 48f });
    }

    /// <summary>Goes to the other side and back, and asks for his way in every frame.</summary>
    private sealed class Crossing : Component
    {
        private NavigationAgent agent = null!;
        private Vector3 target;

        public required Animator Animator { get; init; }

        protected override void OnCreate()
        {
            agent = Get<NavigationAgent>()!;
            TurnBack();
        }

        protected override void OnUpdate()
        {
            agent.SetDestination(target);
            if (agent.RemainingDistance < 0.5f) TurnBack();
            Animator.SetFloat("x", agent.Velocity.Length());

            var way = Get<LineRenderer>()!.Points;
            way.Clear();
            foreach (var corner in agent.Path.Corners) way.Add(corner + Vector3.UnitY * 0.05f);
        }

        private void TurnBack() => target = new Vector3(Transform.Position.X < 0f ? Reach : -Reach, 0f, Chance.Range(-Reach, Reach));
    }
}
