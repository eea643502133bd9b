using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;

namespace Whistlemark.Bench.Scenes;

/// <summary>One player runs at the goal with the ball and shoots, again and again; a trail shows what the ball did.</summary>
public static class BallDemo
{
    public static readonly SceneDefinition Definition = new("Ball", Build);

    private static void Build(Scene scene)
    {
        var (ground, _, goalB) = PitchGround.Build();
        var grass = new MeshData();
        grass.AddQuad(new(-60f, 0f, -110f), new(-60f, 0f, 40f), new(60f, 0f, 40f), new(60f, 0f, -110f), Colour.Hex("#4E8A3C"));
        var lawn = Show("Grass", grass, ground.Transform);
        lawn.CatchesShadows = true;
        lawn.SharedMaterial = new Material("Grass", ShaderProgram.Ground) { Queue = RenderQueue.Ground };
        var goal = Show("Goal", Goal.BuildFrame(), goalB.Transform);
        var net = Show("Net", Goal.BuildNet(), goal.Transform);
        net.CastsShadow = false;
        net.SharedMaterial = new Material("Net")
        {
            Faces = Faces.Both, Blending = Blending.Alpha, Queue = RenderQueue.Transparent, WritesDepth = false, Colour = Colour.White with { A = 0.25f },
        };

        var ball = MatchBall.Place(new Vector3(0f, Pitch.RestingBallHeight, -20f));
        ball.Owner.Add(new TrailRenderer
        {
            Lifetime = 3f, StartWidth = 0.03f, EndWidth = 0.06f,
            SharedMaterial = new Material("Trail", ShaderProgram.Unlit) { Blending = Blending.Alpha, Queue = RenderQueue.Transparent },
        });

        var player = new SceneObject("Player");
        player.Transform.Position = new Vector3(0f, PitchGround.Height, -22f);
        var figure = new MeshData();
        figure.AddTube(new(0f, 0f, 0f), new(0f, 1.45f, 0f), 0.2f, Colour.Hex("#E4572E"));
        figure.AddSphere(new(0f, 1.6f, 0f), 0.15f, Colour.Hex("#E8B48C"));
        figure.AddBox(new(0f, 1.6f, 0.15f), new(0.05f), Colour.Hex("#E8B48C"));
        Show("Figure", figure, player.Transform);
        player.Add(new RigidBody { IsKinematic = true });
        BodyShapes.AddPlayer(player);
        player.Add(new NavigationAgent { Speed = 6.2f, Acceleration = 24f, StoppingDistance = 0.15f, AutoBraking = false, UpdateRotation = false });
        player.Add(new DivereComponents { player = player, ballRigidbody = ball });
        DivereKick.AddTo(player);
        player.Add(new DribbleDrill { Ball = ball, Goal = goal.Transform });

        var camera = new SceneObject("Camera");
        camera.Transform.SetPose(new Vector3(13f, 4.5f, -12f), Rotations.Look(new Vector3(-13f, -3.7f, 9f)));
        camera.Add(new Camera { FieldOfView = 50f });
    }

    private static MeshRenderer Show(string name, MeshData shape, Transform parent) =>
        new SceneObject(name, parent).Add(new MeshRenderer { Mesh = new Mesh(name, shape), SharedMaterial = new Material(name),
            CastsShadow = name != "Grass" });
}
