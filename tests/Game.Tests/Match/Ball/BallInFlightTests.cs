using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;
using static Whistlemark.Tests.Match.Ball.Training;

namespace Whistlemark.Tests.Match.Ball;

/// <summary>What the flying ball does by itself: corners that bend, nets that hold.</summary>
public sealed class BallInFlightTests
{
    private readonly RigidBody ball = Begin();

    [Fact]
    public void A_corner_bends_with_a_push_that_swells_and_fades()
    {
        var corner = ball.Owner.Add<Corner>();
        ball.UseGravity = false;
        ball.Position = new Vector3(0f, 3f, 0f);
        var curve = Bend(corner, delay: 0.1f, duration: 1f);
        var speeds = new List<float>();
        Run(1.3f, () => speeds.Add(ball.Velocity.X));

        Assert.Equal(0f, speeds[4], 0.01f);
        // The whole push: the area under a half sine, 10 m/s2 high and a second long.
        Assert.Equal(10f * 2f / MathF.PI, speeds[^1], 0.1f);
        Assert.Equal(speeds[^1] / 2f, speeds[35], 0.2f);
        Assert.False(curve.IsActive);
    }

    [Theory]
    [InlineData("nothing", true)]
    [InlineData("the grass at the corner", true)]
    [InlineData("the grass further on", false)]
    [InlineData("the kicker's foot at once", true)]
    [InlineData("the kicker later on", false)]
    [InlineData("somebody's head", false)]
    [InlineData("the corner being over", false)]
    [InlineData("somebody winning the ball", false)]
    [InlineData("being taken in hand", false)]
    [InlineData("a direction straight up", false)]
    public void A_bending_corner_survives(string what, bool survives)
    {
        var corner = ball.Owner.Add<Corner>();
        bool grass = what.StartsWith("the grass");
        ball.Position = new Vector3(0f, grass ? 0.3f : 1.5f, 0f);
        ball.UseGravity = grass;
        ball.Velocity = new Vector3(0f, 0f, what == "the grass at the corner" ? 0.5f : 10f);
        var curve = Bend(corner, way: what.StartsWith("a direction") ? Vector3.UnitY : Vector3.UnitX);
        float obstacle = what switch { "the kicker's foot at once" => 0.2f, "the kicker later on" => 6f, "somebody's head" => 2f, _ => -9f };
        var body = what.StartsWith("the kicker") ? corner.Kicker : new SceneObject("head");
        // By then the ball has bent a metre to the side.
        body.Transform.Position = new Vector3(obstacle > 3f ? 0.95f : 0.35f, 1.5f, obstacle);
        new SceneObject("limb", body.Transform).Add(new SphereCollider { Radius = 0.25f });
        corner.GoesOn = what != "the corner being over";
        corner.InFlight = what != "somebody winning the ball";
        if (what == "being taken in hand") ball.IsKinematic = true;
        Run(what == "the grass at the corner" ? 0.3f : 0.8f);
        Assert.Equal(survives, curve.IsActive);
    }

    [Theory]
    [InlineData(20f, 3f)]
    [InlineData(2f, 2f)]
    public void The_net_holds_the_ball(float speed, float atMost)
    {
        MatchLayers.Define();
        var net = new SceneObject("net") { Layer = MatchLayers.Nets };
        net.Transform.Position = new Vector3(0f, 1f, 3f);
        net.Add(new BoxCollider { Size = new Vector3(4f, 2f, 0.1f), Surface = new Surface(0.9f, 0f) });
        ball.Owner.Add<BallCollisionHandler>();
        ball.UseGravity = false;
        ball.Position = new Vector3(0f, 1f, 0f);
        ball.Velocity = new Vector3(0f, 0f, speed);
        while (ball.Velocity.Z > 0f) Runtime.Step();
        Assert.InRange(ball.Velocity.Length(), atMost * 0.89f, atMost);
    }

    private CornerBallCurveForce Bend(Corner corner, Vector3? way = null, float delay = 0f, float duration = 1f)
    {
        var curve = ball.Owner.Add<CornerBallCurveForce>();
        curve.BeginCornerFlight(corner, 7, corner.Kicker, ball.Position, way ?? new Vector3(3f, 5f, 0f), 10f, duration, delay, 0.05f);
        return curve;
    }

    private sealed class Corner : Component, ICornerCurveOwner
    {
        public SceneObject Kicker { get; } = new("kicker");

        public bool GoesOn { get; set; } = true;

        public bool InFlight { get; set; } = true;

        public bool IsCornerCurveContextActive(int token) => GoesOn && token == 7;

        public bool IsCornerCurveSessionActive(int token) => GoesOn && InFlight;
    }
}
