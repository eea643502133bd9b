using System.Numerics;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Players;

namespace Whistlemark.Tests.Goalkeepers;

/// <summary>A keeper whose home is the origin, looking along z, with a ball that lies somewhere.</summary>
public sealed class PlacingTests
{
    private readonly AIGoalkeeperController keeper;
    private readonly SceneObject ball;

    public PlacingTests()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Box", static _ =>
        {
            new SceneObject("field").Add<NavigationGround>().Walkable(-100f, -100f, 100f, 100f);
            var ball = new SceneObject("ball");
            ball.Transform.Position = new Vector3(0f, 0f, 50f);
            var keeper = new SceneObject("keeper");
            keeper.Add(new NavigationAgent { Speed = 4.5f });
            keeper.Add(new AIGoalkeeperController { ball = ball });
        }));
        SceneManager.Load("Box");
        Runtime.Step();
        keeper = SceneManager.Find<AIGoalkeeperController>()!;
        ball = keeper.ball!;
    }

    /// <summary>The nearer the ball, the nearer he keeps to his line.</summary>
    [Theory]
    [InlineData(2f, 5f, 1.24f, 0f)]
    [InlineData(10f, 20f, 2.81f, 2.24f)]
    [InlineData(-30f, 60f, -3.6f, 5f)]
    [InlineData(0f, 0f, 0f, 0f)]
    public void He_goes_along_with_the_ball(float x, float z, float expectedX, float expectedZ)
    {
        ball.Transform.Position = new Vector3(x, 0f, z);
        var target = new GoalCoverage(keeper).GetNormalPositioningTarget();
        Assert.Equal(expectedX, target.X, 0.01f);
        Assert.Equal(expectedZ, target.Z, 0.01f);
    }
}
