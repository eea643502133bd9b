using System.Numerics;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Tests.Players;

public sealed class CarrierTests : Drill
{
    private static readonly Vector3 middle = new(0f, 0.14f, -48f);

    public CarrierTests() => Away.Owner.SetActive(false);

    [Fact]
    public void He_takes_the_ball_along()
    {
        Place(Home, middle - Vector3.UnitZ, Vector3.UnitZ);
        Home.SetRole(AIRole.BallCarrier);
        float farthest = 0f;
        Run(1);
        float start = Home.Transform.Position.Z;
        Run(2, () => farthest = MathF.Max(farthest, Vectors.FlatDistance(Ball.Position, Home.Transform.Position)));
        Assert.InRange(Home.Transform.Position.Z - start, 9f, 14f);
        Assert.InRange(farthest, 0.3f, 2.2f);
    }

    /// <summary>He turns into a pass once, and looks after the ball before he looks for the goal again.</summary>
    [Theory]
    [InlineData(60f)]
    [InlineData(-60f)]
    public void His_eyes_stay_with_the_ball_that_he_passes(float degrees)
    {
        Place(Home, middle - Vector3.UnitZ, Vector3.UnitZ);
        Home.SetRole(AIRole.BallCarrier);
        Run(0.3);
        var way = Vector3.Transform(Vector3.UnitZ, Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * MathF.PI / 180f));
        Away.Owner.SetActive(true);
        Place(Away, Home.Transform.Position + way * 12f, -way);
        (Away.opponentGoal, Away.ourGoal) = (Home.opponentGoal, Home.ourGoal);
        var kick = Home.aiDivereKick!;
        kick.teammates = [Away.Owner];
        double before = kick.LastKickTime;
        Assert.True(kick.PerformPass());
        RunUntil(() => kick.LastKickTime > before, 2);
        var ball = Vectors.Flat(Ball.Velocity);
        float off = Vectors.Angle(Vectors.Flat(Home.Transform.Forward), ball), most = off;
        Run(0.28, () => most = MathF.Max(most, Vectors.Angle(Vectors.Flat(Home.Transform.Forward), ball)));
        Assert.InRange(most, 0f, off + 3f);
    }

    /// <summary>Of many shots some go in and some don't, and none comes from too far away.</summary>
    [Theory]
    [InlineData(16f, true)]
    [InlineData(36f, false)]
    public void He_shoots_when_the_goal_is_near(float distance, bool shoots)
    {
        var goal = Home.opponentGoal!.Transform.Position;
        int shots = 0, goals = 0;
        for (int i = 0; i < 12; i++)
        {
            PutBall(goal with { Y = 0.25f, Z = goal.Z - distance });
            Place(Home, goal with { Y = 0.14f, Z = goal.Z - distance - 0.8f }, Vector3.UnitZ);
            Home.SetRole(AIRole.Idle);
            Home.SetRole(AIRole.BallCarrier);
            double before = Home.aiDivereKick!.LastKickTime;
            for (int step = 0; step < 60 && Home.aiDivereKick.LastKickTime == before; step++) Run(1 / 60.0);
            if (Home.aiDivereKick.LastKickTime == before) continue;
            shots++;
            bool isIn = false;
            Home.SetRole(AIRole.Idle);
            Run(1.2, () => isIn |= Ball.Position.Z > goal.Z - 0.5f && MathF.Abs(Ball.Position.X - goal.X) < 3.66f && Ball.Position.Y < 2.6f);
            if (isIn) goals++;
            Run(2);
        }

        if (!shoots) Assert.Equal(0, shots);
        else Assert.InRange(goals, 1, shots - 1);
    }

    /// <summary>The grass slows the ball down, but it is there when the team wants it there.</summary>
    [Theory]
    [InlineData(6f, 8f)]
    [InlineData(15f, 12f)]
    [InlineData(25f, 16f)]
    public void A_pass_keeps_its_pace(float distance, float speed)
    {
        Place(Home, middle - Vector3.UnitZ, Vector3.UnitZ);
        Run(0.2);
        Away.Owner.SetActive(true);
        Place(Away, middle + new Vector3(0f, 0f, distance), -Vector3.UnitZ);
        (Away.opponentGoal, Away.ourGoal) = (Home.opponentGoal, Home.ourGoal);
        var kick = Home.aiDivereKick!;
        kick.teammates = [Away.Owner];
        kick.passSpeed = speed;
        Assert.True(kick.PerformPass());
        double start = GameTime.Now;
        RunUntil(() => Vectors.FlatDistance(Ball.Position, Away.Transform.Position) < 1f, 5);
        Assert.InRange(GameTime.Now - start, 0.8 * (distance - 1) / speed, 1.15 * distance / speed);
    }
}
