using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Tests.Players;

public sealed class TakerTests : Drill
{
    public TakerTests() => Away.Owner.SetActive(false);

    /// <summary>In a shoot-out he is told to kick for as long as the ball is in flight.</summary>
    [Fact]
    public void A_penalty_is_struck_once()
    {
        PutBall(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Pitch.PenaltyMarkDistance));
        Home.SetRole(AIRole.PenaltyWait);
        Run(10);
        double last = Home.aiDivereKick!.LastKickTime;
        int strikes = 0;
        Run(8, () =>
        {
            if (Home.role != AIRole.PenaltyKicker) Home.SetRole(AIRole.PenaltyKicker);
            if (Home.aiDivereKick.LastKickTime == last) return;
            last = Home.aiDivereKick.LastKickTime;
            strikes++;
            // Neither a goal nor a save is to end this.
            PutBall(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Pitch.PenaltyMarkDistance));
        });
        Assert.Equal(1, strikes);
        Home.SetRole(AIRole.PenaltyWait);
        PutBall(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Pitch.PenaltyMarkDistance));
        Run(10);
        Home.SetRole(AIRole.PenaltyKicker);
        Run(4);
        Assert.NotEqual(last, Home.aiDivereKick.LastKickTime);
    }

    [Fact]
    public void Pushed_away_in_the_last_moment_he_comes_again()
    {
        var spot = new Vector3(4f, Pitch.RestingBallHeight, Pitch.GoalLineB - 20f);
        PutBall(spot);
        Home.SetRole(AIRole.FoulWait);
        Run(12);
        Home.SetRole(AIRole.FoulKicker);
        RunUntil(() => Home.agent!.Velocity.Length() > 1f, 5);
        Home.SafeWarp(spot - new Vector3(6f, 0f, 6f));
        Run(1);
        Assert.Equal(spot, Ball.Position);
        RunUntil(() => Vector3.Distance(spot, Ball.Position) > 3f, 6);
    }

    [Theory]
    [InlineData(-3f, -2f)]
    [InlineData(0f, 4f)]
    [InlineData(5f, 0.5f)]
    public void He_comes_to_his_place_from_anywhere_without_touching_the_ball(float x, float z)
    {
        foreach (var role in new[] { AIRole.KickoffWait, AIRole.FoulWait, AIRole.PenaltyWait, AIRole.CornerWait })
        {
            PutBall(Pitch.KickOffSpot);
            Place(Home, Pitch.KickOffSpot.WithY(0.14f) + new Vector3(x, 0f, z), Vector3.UnitZ);
            Home.SetRole(role);
            Run(8);
            Assert.Equal(Pitch.KickOffSpot, Ball.Position);
            Assert.True(Home.agent!.IsStopped, $"{role} still walks");
            Assert.InRange(Vectors.FlatDistance(Home.Transform.Position, Ball.Position), 0.6f, 5.5f);
        }
    }

    [Fact]
    public void A_throw_in_is_picked_up_and_leaves_the_hands_towards_the_pitch()
    {
        PutBall(new Vector3(Pitch.Right - 0.4f, Pitch.RestingBallHeight, -40f));
        Place(Home, new Vector3(30f, 0.14f, -38f), Vector3.UnitX);
        Home.aiDivereKick!.teammates = [Away.Owner];
        Home.SetRole(AIRole.ThrowKicker);
        var before = Ball.Position;
        RunUntil(() => Ball.IsKinematic, 5);
        double taken = GameTime.Now;
        Run(1.4, () =>
        {
            Assert.InRange(Vector3.Distance(before, Ball.Position), 0f, 0.3f);
            Assert.InRange(Ball.Position.Y, GameTime.Now < taken + 0.5 ? 0.2f : 0.5f, 2.8f);
            before = Ball.Position;
        });
        RunUntil(() => !Ball.IsKinematic, 0.3);
        Assert.True(Home.HasCompletedThrowIn);
        Run(0.5);
        Assert.InRange(Vectors.FlatDistance(Ball.Position, Home.Transform.Position), 3f, 9f);
        Assert.InRange(Ball.Position.X, 20f, Pitch.Right);
    }

    [Fact]
    public void Called_away_he_lets_go_of_the_ball()
    {
        PutBall(new Vector3(Pitch.Right - 0.4f, Pitch.RestingBallHeight, -40f));
        Place(Home, new Vector3(33f, 0.14f, -40f), Vector3.UnitX);
        int layer = Ball.Owner.Layer;
        Home.SetRole(AIRole.ThrowKicker);
        RunUntil(() => Ball.IsKinematic, 5);
        Run(0.5);
        Home.SetRole(AIRole.Support);
        Assert.False(Ball.IsKinematic);
        Assert.Null(Ball.Transform.Parent);
        Assert.Equal(layer, Ball.Owner.Layer);
    }
}
