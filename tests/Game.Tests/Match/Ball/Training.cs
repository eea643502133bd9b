using System.Numerics;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;

namespace Whistlemark.Tests.Match.Ball;

/// <summary>A training ground: grass, a ball, and players who can touch it but have no will of their own.</summary>
internal static class Training
{
    public const float BallRadius = 0.11f;

    public static RigidBody Begin()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Training", static _ =>
        {
            new SceneObject("grass").Add(new GroundCollider { Surface = new Surface(0.65f, 0.45f) });
            new SceneObject("field").Add<NavigationGround>().Walkable(-100f, -100f, 100f, 100f);
            var ball = new SceneObject("ball") { Tag = "Ball" };
            ball.Transform.Position = new Vector3(0f, BallRadius, 0f);
            ball.Add(new SphereCollider { Radius = BallRadius });
            ball.Add(new RigidBody { Mass = 0.43f });
        }));
        SceneManager.Load("Training");
        Runtime.Step();
        return SceneManager.Find<RigidBody>()!;
    }

    /// <summary>A player as the match has them, with the zone before his feet as large as asked for.</summary>
    public static DivereKick Player(string name, Vector3 place, Vector3? zone = null)
    {
        var player = new SceneObject(name);
        player.Transform.Position = place;
        player.Add(new RigidBody { IsKinematic = true });
        player.Add(new CapsuleCollider { Center = new Vector3(0f, 0.9f, 0f), Height = 1.8f, Radius = 0.3f, Surface = new Surface(0.2f, 0.3f) });
        player.Add(new NavigationAgent { Speed = 6.2f, Acceleration = 24f, StoppingDistance = 0.15f, AutoBraking = false, UpdateRotation = false });
        player.Add(new DivereComponents { player = player });
        var feet = new SceneObject("Divere Kick", player.Transform);
        feet.Transform.LocalPosition = new Vector3(0f, -0.3f, 1.5f);
        feet.Transform.LocalScale = new Vector3(0.8f, 0.533333f, 1f);
        feet.Add(new BoxCollider { IsTrigger = true, Center = new Vector3(0f, 0f, -0.666296f), Size = zone ?? new Vector3(3f, 3f, 1.667408f) });
        return feet.Add<DivereKick>();
    }

    public static void Run(float seconds, Action? each = null)
    {
        for (int i = 0; i < MathF.Round(seconds * 60f); i++)
        {
            Runtime.Step();
            each?.Invoke();
        }
    }
}
