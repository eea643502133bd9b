/*
 * Builds the scene that the physics tests share and moves it on frame by frame. The constructor
 * starts the runtime, loads grass and ball together with what the caller adds, and runs one step.
 * After that a test sets the ball going with Shoot, or writes to Ball, and lets time pass with
 * Run.
 */
using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Physics;

/// <summary>Open grass with a ball on it, run in steps of game logic.</summary>
internal sealed class Pitch
{
    public const float BallRadius = 0.11f;

    public Pitch(Action<Pitch>? alsoBuild = null)
    {
        // The same seed for each Pitch, so tests that draw from Chance can be repeated.
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Pitch", _ =>
        {
            new SceneObject("grass").Add(new GroundCollider { Surface = new Surface(0.65f, 0.45f) });
            var ball = new SceneObject("ball") { Tag = "Ball" };
            ball.Transform.Position = new Vector3(0f, BallRadius, 0f);
            ball.Add(new SphereCollider { Radius = BallRadius });
            Ball = ball.Add(new RigidBody { Mass = 0.43f });
            // Runs after Ball is set, so a callback may use it. The caller's own variable isn't
            // assigned yet, which is why this object is passed in.
            alsoBuild?.Invoke(this);
        }));
        SceneManager.Load("Pitch");
        Runtime.Step();
    }

    public RigidBody Ball { get; private set; } = null!;

    /// <summary>Height of the ball's lowest point.</summary>
    public float BallHeight => Ball.Position.Y - BallRadius;

    /// <summary>
    /// The foot is the point on the ground: the centre is raised by half the height, 1.28 m for the
    /// usual post.
    /// </summary>
    public static CapsuleCollider Post(Vector3 foot, float height = 2.56f) => Put("post", foot).Add(new CapsuleCollider
    {
        Center = new Vector3(0f, height / 2f, 0f),
        Height = height,
        Radius = 0.06f,
        Surface = new Surface(0.7f, 0.3f),
    });

    public static BoxCollider Box(string name, Vector3 center, Vector3 size, Surface surface = default, bool trigger = false) =>
        Put(name, center).Add(new BoxCollider { Size = size, Surface = surface, IsTrigger = trigger });

    public static SceneObject Put(string name, Vector3 place)
    {
        var target = new SceneObject(name);
        target.Transform.Position = place;
        return target;
    }

    public void Shoot(Vector3 from, Vector3 velocity)
    {
        Ball.Position = from;
        Ball.Velocity = velocity;
        // Spin left from an earlier shot would otherwise carry over into this one.
        Ball.AngularVelocity = Vector3.Zero;
    }

    /// <summary>Runs on for some seconds, with a look at every frame.</summary>
    public void Run(float seconds, Action? each = null)
    {
        // Rounded to whole frames, so that a float error in the product doesn't add one. Less than
        // half a frame runs nothing.
        for (int i = 0; i < MathF.Round(seconds * 60f); i++)
        {
            Runtime.Step();
            each?.Invoke();
        }
    }
}
