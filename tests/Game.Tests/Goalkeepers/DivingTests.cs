using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Players;
using Whistlemark.Bench.Scenes;

namespace Whistlemark.Tests.Goalkeepers;

public sealed class DivingTests
{
    private readonly AIGoalkeeperController keeper;
    private readonly RigidBody ball;
    private string dive = "";

    public DivingTests()
    {
        Runtime.Start(seed: 4);
        DemoScenes.Register();
        SceneManager.Load("KeeperDrill");
        Runtime.Step();
        keeper = SceneManager.Find<AIGoalkeeperController>()!;
        ball = SceneManager.FindByTag("Ball")!.Get<RigidBody>()!;
    }

    /// <summary>Weak shots are his, good ones into the corner mostly are not.</summary>
    [Theory]
    [InlineData(9f, 0f, 3.4f, 85, 100)]
    [InlineData(18f, 0f, 1f, 65, 100)]
    [InlineData(18f, 1f, 2.4f, 35, 85)]
    [InlineData(20f, 2.6f, 3.4f, 10, 60)]
    public void He_saves_what_a_keeper_should(float speed, float fromAside, float toAside, int atLeast, int atMost)
    {
        const int Shots = 50;
        int saved = 0, rightSide = 0;
        for (int i = 0; i < Shots; i++)
        {
            float aside = Chance.Range(fromAside, toAside) * (i % 2 == 0 ? 1f : -1f);
            Prepare();
            KeeperDrill.Shoot(ball, aside, Chance.Range(0.15f, 1.9f), speed);
            if (!EndsInGoal()) saved++;
            // His left is where x is high. What comes to him once he has stepped aside he stops on his feet.
            if (dive == "Block Shot" || dive == (aside > 0f ? "Left Dive" : "Right Dive") || MathF.Abs(aside) < 0.5f && dive.Length > 0) rightSide++;
        }

        Assert.InRange(saved * 100 / Shots, atLeast, atMost);
        Assert.InRange(rightSide, Shots * 9 / 10, Shots);
    }

    /// <summary>A keeper who throws himself at every pass is no help to anybody.</summary>
    [Theory]
    [InlineData(-8f, 0f, 14f, 0f)]
    [InlineData(0f, -6f, 3f, -12f)]
    [InlineData(6f, -10f, 4f, 14f)]
    public void What_is_not_for_the_goal_he_lets_go(float x, float z, float speedX, float speedZ)
    {
        Prepare();
        ball.Position = new Vector3(x, Pitch.RestingBallHeight, z);
        Step(60);
        ball.Velocity = new Vector3(speedX, 0f, speedZ);
        Step(90);
        Assert.Equal("", dive);
    }

    /// <summary>After a goal the ball lies on its spot before he is up, and for a goal kick too.</summary>
    [Fact]
    public void Nothing_drags_him_over_the_grass_while_he_lies()
    {
        Prepare();
        KeeperDrill.Shoot(ball, 3.4f, 0.5f, 20f);
        Step(60);
        Assert.Equal("Left Dive", dive);
        var place = keeper.Transform.Position;
        // He is no longer where he would stand for this one.
        ball.Position = new Vector3(Pitch.Left, Pitch.RestingBallHeight, Pitch.GoalLineB - 5f);
        ball.Sleep();
        Step(45);
        Assert.Equal(place, keeper.Transform.Position);
        Step(120);
        Assert.NotEqual(place, keeper.Transform.Position);
    }

    private void Prepare()
    {
        ball.Position = new Vector3(Pitch.Centre.X, Pitch.RestingBallHeight, Pitch.GoalLineB - KeeperDrill.Distance);
        ball.Sleep();
        Step(60 * 5);
        dive = "";
    }

    private bool EndsInGoal()
    {
        for (int i = 0; i < 200; i++)
        {
            Step(1);
            if (ball.Position.Z > Pitch.GoalLineB + 0.11f && MathF.Abs(ball.Position.X - Pitch.Centre.X) < Pitch.GoalWidth / 2f) return true;
        }

        return false;
    }

    private void Step(int steps)
    {
        for (int i = 0; i < steps; i++)
        {
            Runtime.Step();
            string state = keeper.animator!.CurrentState().Name;
            if (state == "Block Shot" || state.EndsWith("Dive", StringComparison.Ordinal)) dive = state;
        }
    }
}
