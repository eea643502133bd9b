using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Scenes.Demos;

/// <summary>A goalkeeper in training: shot after shot from sixteen metres, anywhere into his goal.</summary>
public static class KeeperDrill
{
    public const float Distance = 16f;

    public static readonly SceneDefinition Definition = new("KeeperDrill", static _ => Build());

    /// <summary>Strikes the ball so that it comes into the goal at a place, in metres aside from the middle and above the ground.</summary>
    public static void Shoot(RigidBody ball, float aside, float height, float speed)
    {
        var from = new Vector3(Pitch.Centre.X, Pitch.RestingBallHeight, Pitch.GoalLineB - Distance);
        var target = new Vector3(Pitch.Centre.X + aside, Pitch.GroundHeight + height, Pitch.GoalLineB);
        float time = Vector3.Distance(from, target) / speed;
        ball.Position = from;
        ball.Velocity = (target - from) / time - PhysicsWorld.Gravity * (time / 2f);
    }

    private static void Build()
    {
        GroundPart.Build();
        var ball = MatchBall.Place(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Distance));
        PlayersPart.BuildPlayer("awayPlayer1", new Vector3(0f, Pitch.GroundHeight, 4.68f), 180f, Art.Bodies.Outfit.GoalkeeperB, ball, isKeeper: true);
        KeepersPart.Add(ball, "awayPlayer1", isTeamA: false);
    }
}
