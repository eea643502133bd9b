using System.Numerics;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Bench.Scenes;
using static Whistlemark.Tests.Match.Ball.Training;

namespace Whistlemark.Tests.Match.Ball;

/// <summary>A carrier who steers as the match's players do: to behind the ball, then through it toward the goal.</summary>
public sealed class DribblingTests
{
    private readonly RigidBody ball = Begin();
    private readonly DivereKick feet = Player("carrier", new Vector3(0f, 0f, -1.4f));
    private readonly NavigationAgent agent;

    public DribblingTests() => agent = feet.GetPossessionPivot().Get<NavigationAgent>()!;

    [Theory]
    [InlineData(4.8f, 0f)]
    [InlineData(6.2f, 0f)]
    [InlineData(6.5f, 0f)]
    [InlineData(4.8f, 90f)]
    [InlineData(6.2f, 90f)]
    [InlineData(6.5f, -90f)]
    [InlineData(4.8f, 180f)]
    [InlineData(6.2f, 180f)]
    [InlineData(6.5f, 180f)]
    public void He_keeps_the_ball_within_reach_and_gets_on(float speed, float turn)
    {
        agent.Speed = speed;
        float farthest = 0f;
        Run(1f, () => Carry(Vector3.UnitZ));
        Run(4f, () =>
        {
            Carry(Vector3.UnitZ);
            Watch();
        });
        Assert.InRange(agent.Transform.Position.Z, 3.5f * speed, 6f * speed);

        var goal = Vector3.Transform(Vector3.UnitZ, Rotations.About(Vector3.UnitY, turn));
        Run(2f, () =>
        {
            Carry(goal);
            Watch();
        });
        var turned = agent.Transform.Position;
        Run(2f, () =>
        {
            Carry(goal);
            Watch();
        });
        Assert.InRange(Vector3.Dot(agent.Transform.Position - turned, goal), 2f * speed * 0.85f, 2f * speed * 1.05f);
        Assert.InRange(farthest, 0.4f, 2.2f);

        void Watch() => farthest = MathF.Max(farthest, Vectors.FlatDistance(ball.Position, agent.Transform.Position));
    }

    /// <summary>A pass that reaches a standing player stays with him; too hard a one gets away.</summary>
    [Theory]
    [InlineData(8f, true)]
    [InlineData(14f, true)]
    [InlineData(30f, false)]
    public void He_takes_a_pass(float speed, bool kept)
    {
        ball.Position = new Vector3(0.2f, BallRadius, 12f);
        ball.Velocity = new Vector3(0f, 0f, -speed);
        Run(3f);
        Assert.Equal(kept, Vectors.FlatDistance(ball.Position, agent.Transform.Position) < 2.2f);
    }

    [Fact]
    public void A_high_pass_drops_to_the_feet_of_him_who_runs_to_meet_it()
    {
        agent.SetDestination(new Vector3(0f, 0f, 20f));
        Run(1f);
        ball.Position = agent.Transform.Position + new Vector3(0f, 1.3f, 4f);
        ball.Velocity = new Vector3(0f, 0f, -12f);
        Run(0.6f);
        Assert.InRange(ball.Position.Z - agent.Transform.Position.Z, 0f, 0.9f);
    }

    [Fact]
    public void His_own_pass_backwards_goes_through_his_legs_and_a_strangers_body_stops_it()
    {
        Run(0.3f);
        ball.Position = agent.Transform.Position + new Vector3(0f, BallRadius, 0.7f);
        Run(0.3f);
        Assert.True(feet.HasBallPossession);
        Player("stranger", agent.Transform.Position - new Vector3(0f, 0f, 4f)).carriesBall = false;
        feet.ReleaseDribbleOwnership(0.25f);
        ball.Velocity = new Vector3(0f, 0f, -10f);
        Run(0.3f);
        Assert.InRange(ball.Position.Z - agent.Transform.Position.Z, -3f, -1.5f);
        Run(1f);
        Assert.InRange(ball.Position.Z - agent.Transform.Position.Z, -3.6f, -2f);
    }

    [Fact]
    public void Who_must_not_touch_the_ball_walks_up_to_it_without_moving_it()
    {
        feet.carriesBall = false;
        agent.AutoBraking = true;
        agent.SetDestination(new Vector3(0f, 0f, -0.6f));
        Run(2f);
        Assert.Equal(Vector3.Zero, ball.Velocity);
        Assert.True(feet.HasBallPossession);
    }

    private void Carry(Vector3 goal) => DribbleDrill.Steer(agent, ball.Position, goal);
}
