using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Scenes;

/// <summary>A goalkeeper in training: shot after shot from sixteen metres, anywhere into his goal.</summary>
public static class KeeperDrill
{
    public const float Distance = 16f;

    public static readonly SceneDefinition Definition = new("KeeperDrill", static _ => Build());

    /// <summary>
    /// Strikes the ball at a place in the goal, in metres aside from the middle and above the ground. One that is too weak
    /// to fly there bounces.
    /// </summary>
    public static void Shoot(RigidBody ball, float aside, float height, float speed)
    {
        var from = new Vector3(Pitch.Centre.X, Pitch.RestingBallHeight, Pitch.GoalLineB - Distance);
        var target = new Vector3(Pitch.Centre.X + aside, 0f, Pitch.GoalLineB);
        float way = Vectors.FlatDistance(from, target), rise = Pitch.GroundHeight + height - from.Y;
        float gravity = -PhysicsWorld.Gravity.Y, square = speed * speed;
        float room = square * square - gravity * (gravity * way * way + 2f * rise * square);
        float angle = room < 0f ? 0.15f : MathF.Atan((square - MathF.Sqrt(room)) / (gravity * way));
        ball.Position = from;
        ball.Velocity = (target - from).Flat().NormalizedOrZero() * (speed * MathF.Cos(angle)) + Vector3.UnitY * (speed * MathF.Sin(angle));
    }

    private static void Build()
    {
        var ground = GroundPart.Build();
        var ball = MatchBall.Place(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Distance));
        var place = new Vector3(0f, Pitch.GroundHeight, 4.68f);
        var keeper = PlayersPart.BuildPlayer("awayPlayer1", place, 180f, Art.Bodies.Outfit.GoalkeeperB, ball, isKeeper: true);
        KeepersPart.Add(ball, keeper, ground.Marks, isTeamA: false);

        var camera = new SceneObject("Camera");
        camera.Transform.SetPose(new Vector3(2f, 2.4f, Pitch.GoalLineB - Distance - 7f), Rotations.Look(new Vector3(-2f, -1.4f, Distance + 7f)));
        camera.Add(new Camera { FieldOfView = 38f });
    }
}
