using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;
using static Whistlemark.Tests.Match.Ball.Training;

namespace Whistlemark.Tests.Match.Ball;

/// <summary>The real pitch, with its goals and the match's own ball.</summary>
public sealed class PitchTests
{
    private readonly RigidBody ball;

    public PitchTests()
    {
        Runtime.Start(seed: 3);
        SceneManager.Register(new SceneDefinition("Pitch", static _ =>
        {
            PitchGround.Build();
            MatchBall.Place(new Vector3(0f, Pitch.RestingBallHeight, -48.4f));
        }));
        SceneManager.Load("Pitch");
        Run(0.5f);
        ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
    }

    [Fact]
    public void The_ball_rests_where_the_rules_expect_it_and_players_stand_below() =>
        Assert.Equal((Pitch.RestingBallHeight, true, PitchGround.Height),
            (ball.Position.Y, NavigationWorld.TryNearest(ball.Position, 1f, out var stand), stand.Y));

    [Theory]
    [InlineData(Pitch.GoalLineA, -1f)]
    [InlineData(Pitch.GoalLineB, 1f)]
    public void A_goal_keeps_every_ball_that_goes_in(float line, float outward)
    {
        for (int shot = 0; shot < 200; shot++)
        {
            var from = new Vector3(Chance.Range(-12f, 12f), Pitch.RestingBallHeight, line - outward * 14f);
            var target = new Vector3(Pitch.Centre.X + Chance.Range(-3.4f, 3.4f), PitchGround.Height + Chance.Range(0.2f, 2.2f), line);
            float time = Vector3.Distance(from, target) / Chance.Range(12f, 35f);
            ball.Position = from;
            ball.Velocity = (target - from) / time - PhysicsWorld.Gravity * (time / 2f);
            Run(5f);
            Assert.InRange((ball.Position.Z - line) * outward, 0.1f, 2.2f);
            Assert.InRange(ball.Position.X - Pitch.Centre.X, -3.8f, 3.8f);
            Assert.Equal(Pitch.RestingBallHeight, ball.Position.Y, 0.01f);
        }
    }

    [Fact]
    public void A_keepers_limbs_stop_the_ball_and_the_gap_beside_them_does_not()
    {
        var keeper = new SceneObject("keeper");
        keeper.Transform.Position = new Vector3(0f, PitchGround.Height, 0f);
        keeper.Transform.EulerAngles = new Vector3(0f, 180f, 0f);
        BodyShapes.AddKeeper(keeper, keeper.Add<Animator>());
        Run(0.1f);
        Assert.True(IsStopped(0f, 1.3f));
        Assert.True(IsStopped(0.1f, 0.5f));
        Assert.False(IsStopped(0.8f, 1.3f));

        keeper.Transform.Position += new Vector3(0.8f, 0f, 0f);
        Assert.True(IsStopped(0.8f, 1.3f));

        bool IsStopped(float x, float height)
        {
            ball.Position = new Vector3(x, PitchGround.Height + height, -3f);
            ball.Velocity = new Vector3(0f, 0.5f, 25f);
            Run(0.3f);
            return ball.Position.Z < 0f;
        }
    }

    [Fact]
    public void Twenty_two_players_around_the_ball_cost_no_memory()
    {
        for (int i = 0; i < 22; i++) Player($"player {i}", new Vector3(i % 5 - 2f, PitchGround.Height, -48.4f - i / 5));
        Run(1f);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 60; i++) Runtime.Step();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
