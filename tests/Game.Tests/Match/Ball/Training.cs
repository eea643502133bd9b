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
    public const float BallRadius = MatchBall.Radius;

    public static RigidBody Begin()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Training", static _ =>
        {
            new SceneObject("grass").Add(new GroundCollider { Surface = BallSurfaces.Grass });
            new SceneObject("field").Add<NavigationGround>().Walkable(-100f, -100f, 100f, 100f);
            var ball = new SceneObject("ball") { Tag = "Ball" };
            ball.Transform.Position = new Vector3(0f, BallRadius, 0f);
            ball.Add(new SphereCollider { Radius = BallRadius });
            ball.Add(new RigidBody { Mass = MatchBall.Mass });
        }));
        SceneManager.Load("Training");
        Runtime.Step();
        return SceneManager.Find<RigidBody>()!;
    }

    /// <summary>A player as the match has them; he may feel the ball from further away than they do.</summary>
    public static DivereKick Player(string name, Vector3 place, Vector3? zone = null)
    {
        var player = new SceneObject(name);
        player.Transform.Position = place;
        player.Add(new RigidBody { IsKinematic = true });
        BodyShapes.AddPlayer(player);
        player.Add(new NavigationAgent { Speed = 6.2f, Acceleration = 24f, StoppingDistance = 0.15f, AutoBraking = false, UpdateRotation = false });
        player.Add(new DivereComponents { player = player });
        var kick = DivereKick.AddTo(player);
        if (zone is { } size) kick.Get<BoxCollider>()!.Size = size;
        return kick;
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
