using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Maths;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using Whistlemark.Tests.TeamAI;

namespace Whistlemark.Tests.Goalkeepers;

/// <summary>What a keeper does with the ball once it is his, in a match that is on.</summary>
public sealed class BallPlayTests : MatchInPlay
{
    private static readonly Vector3 goalKickSpot = new(-5.8f, Pitch.RestingBallHeight, -97.3f);

    private readonly AIGoalkeeperController keeper;

    public BallPlayTests()
    {
        Teams.StartKickoff();
        Run(6);
        keeper = Teams.goalkeeperA!.Get<AIGoalkeeperController>()!;
        // Or a ball might be put down where he stands.
        keeper.agent!.Warp(keeper.HomePosition);
    }

    private float FromKeeper => Vectors.FlatDistance(Ball.Position, keeper.Transform.Position);

    /// <summary>Wherever it comes to rest near him, and however it got there.</summary>
    [Theory]
    [InlineData(0f, 2.5f)]
    [InlineData(-3f, 3f)]
    [InlineData(4.5f, 1f)]
    [InlineData(-5f, 0.6f)]
    [InlineData(1f, 0.5f)]
    public void No_loose_ball_stays_with_him(float x, float fromLine)
    {
        PutBall(new Vector3(x, Pitch.RestingBallHeight, Pitch.GoalLineA + fromLine));
        RunUntil(() => FromKeeper > 8f && Ball.Position.Z > Pitch.GoalLineA + 8f, 12);
    }

    /// <summary>Behind the ball there is only the net's side; he must not wait there for ever.</summary>
    [Theory]
    [InlineData(4.02f)]
    [InlineData(-4.02f)]
    public void The_post_never_stays_between_him_and_the_ball(float x)
    {
        PutBall(new Vector3(x - MathF.Sign(x) * 0.58f, Pitch.RestingBallHeight, Pitch.GoalLineA + 0.52f));
        // A ball that was put somewhere he leaves alone for a moment.
        Run(keeper.values.Possession.postPassHomeDuration);
        keeper.agent!.Warp(new Vector3(x, keeper.Transform.Position.Y, Pitch.GoalLineA - 0.37f));
        RunUntil(() => FromKeeper > 8f && Ball.Position.Z > Pitch.GoalLineA + 8f, 12);
    }

    [Fact]
    public void A_throw_is_held_high_and_comes_to_a_mate()
    {
        keeper.values = keeper.values with { Possession = new KeeperPossessionValues { handDistributionChance = 1f } };
        PutBall(new Vector3(1f, Pitch.RestingBallHeight, Pitch.GoalLineA + 3.5f));
        RunUntil(() => Ball.IsKinematic, 12);
        double held = 0;
        while (Ball.IsKinematic)
        {
            Run(1 / 60.0);
            held += 1 / 60.0;
        }

        Assert.InRange(held, 0.7, 1.3);
        RunUntil(() => Ball.Velocity.Length() > 15f, 0.5);
        // A mate meets it in the air, or it comes down near him.
        RunUntil(() => FromMate() < 0.8f || Ball.Position.Y < Pitch.RestingBallHeight + 0.05f, 3);
        Assert.InRange(FromKeeper, 12f, 50f);
        Assert.InRange(FromMate(), 0f, 9f);
        Run(1);
        Assert.InRange(FromMate(), 0f, 3f);
        // He doesn't go after it.
        Run(2, () => Assert.False(Ball.IsKinematic));

        float FromMate() => Teams.teamA.Min(mate => Vectors.FlatDistance(mate.Transform.Position, Ball.Position));
    }

    /// <summary>Towards him, away from him or past him: he stops it before he bends down.</summary>
    [Theory]
    [InlineData(0f, -4f)]
    [InlineData(0f, 4f)]
    [InlineData(3f, -1f)]
    public void A_rolling_ball_does_not_get_away_from_his_hands(float aside, float ahead)
    {
        keeper.values = keeper.values with { Possession = new KeeperPossessionValues { handDistributionChance = 1f } };
        PutBall(new Vector3(1f, Pitch.RestingBallHeight, Pitch.GoalLineA + 3.5f));
        RunUntil(() => keeper.aiDivereKick!.IsPlayingFromGoal, 12);
        Ball.Velocity = new Vector3(aside, 0f, ahead);
        RunUntil(() => Ball.IsKinematic, 2.3);
        // It lay where his hands were, and goes up with them.
        Assert.InRange(FromKeeper, 0.5f, 1.1f);
        Assert.InRange(Ball.Position.Y, Pitch.RestingBallHeight - 0.05f, Pitch.RestingBallHeight + 0.3f);
    }

    [Fact]
    public void A_goal_kick_waits_for_the_referee()
    {
        int runUps = 0, ends = 0;
        Action countRunUp = () => runUps++, countEnd = () => ends++;
        AIGoalkeeperController.GoalKickRunUpStarted += countRunUp;
        AIGoalkeeperController.GoalKickEnded += countEnd;
        HasReferee = false;
        PutBall(goalKickSpot);
        AIGoalkeeperController.SetGoalKickDelayPaused(true);
        Run(30);
        Assert.Equal((0, 0, goalKickSpot), (runUps, ends, Ball.Position));

        AIGoalkeeperController.SetGoalKickDelayPaused(false);
        RunUntil(() => Ball.Position.Z > Pitch.GoalLineA + 16.5f, 5);
        Run(1);
        AIGoalkeeperController.GoalKickRunUpStarted -= countRunUp;
        AIGoalkeeperController.GoalKickEnded -= countEnd;
        Assert.Equal((1, 1, false), (runUps, ends, AIGoalkeeperController.IsGoalKickDelayPaused));
    }

    /// <summary>His way home leads over the ball.</summary>
    [Fact]
    public void Nobody_kicks_a_goal_kick_away_on_his_way_home()
    {
        HasReferee = false;
        AIGoalkeeperController.SetGoalKickDelayPaused(true);
        PutBall(goalKickSpot);
        var player = Teams.teamA[2];
        Run(12);
        player.SafeWarp(goalKickSpot - Vector3.Normalize((player.Transform.Position - goalKickSpot).WithY(0f)) * 3f);
        float nearest = float.MaxValue;
        Run(3, () => nearest = MathF.Min(nearest, Vectors.FlatDistance(player.Transform.Position, Ball.Position)));
        AIGoalkeeperController.SetGoalKickDelayPaused(false);
        Assert.InRange(nearest, 0f, 0.3f);
        Assert.Equal(goalKickSpot, Ball.Position);
    }

    /// <summary>Somebody runs into the ball; the referee puts it back.</summary>
    [Fact]
    public void A_goal_kick_that_was_broken_off_is_taken_again()
    {
        AIGoalkeeperController.SetGoalKickDelayPaused(true);
        PutBall(goalKickSpot);
        Run(4);
        PutBall(goalKickSpot + new Vector3(0f, 0f, 2f));
        Run(0.2);
        Assert.False(AIGoalkeeperController.IsGoalKickDelayPaused);
        PutBall(goalKickSpot);
        RunUntil(() => Ball.Position.Z > Pitch.GoalLineA + 16.5f, 10);
    }

    [Fact]
    public void His_way_leads_round_the_goal()
    {
        PutBall(Pitch.KickOffSpot);
        Teams.Enabled = false;
        keeper.Enabled = false;
        keeper.agent!.Warp(new Vector3(5f, 0f, Pitch.GoalLineA - 1.2f));
        var beyond = new Vector3(-5f, 0f, Pitch.GoalLineA - 1f);
        keeper.SetKeeperDestination(beyond);
        Run(6, () => Assert.False(MathF.Abs(keeper.Transform.Position.X) < 3.6f
            && keeper.Transform.Position.Z is < Pitch.GoalLineA - 0.1f and > Pitch.GoalLineA - 2f));
        Assert.InRange(Vectors.FlatDistance(keeper.Transform.Position, beyond), 0f, 0.5f);
    }

    /// <summary>Not even on the spot of a goal kick.</summary>
    [Theory]
    [InlineData(1f, Pitch.GoalLineA + 3.5f)]
    [InlineData(-5.8f, -97.3f)]
    public void A_free_kick_before_his_nose_is_not_his(float x, float z)
    {
        PutBall(new Vector3(x, Pitch.RestingBallHeight, z));
        Teams.PrepareFoul(TeamAIManager.TeamSide.B);
        var spot = Ball.Position;
        HasReferee = false;
        Run(8);
        Assert.Equal(spot, Ball.Position);
    }
}
