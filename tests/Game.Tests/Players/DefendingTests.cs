using System.Numerics;
using Whistlemark.Engine.Maths;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Tests.Players;

/// <summary>The away player runs at the home player's goal, in the direction of falling z.</summary>
public sealed class DefendingTests : Drill
{
    private static readonly Vector3 start = new(5f, 0.14f, -30f);

    public DefendingTests() => PutBall(new Vector3(-30f, 0.25f, 0f));

    [Theory]
    [InlineData(0f, 1.2f, 2.2f)]
    [InlineData(6f, 0.2f, 4.5f)]
    public void He_keeps_between_the_man_and_the_goal(float speed, float nearest, float farthest)
    {
        Place(Away, start, -Vector3.UnitZ);
        Place(Home, start - Vector3.UnitZ * 8f, Vector3.UnitZ);
        Order(DefensiveAssignment.Primary);
        Run(1.5, () => RunOn(speed));
        Run(1.5, () =>
        {
            RunOn(speed);
            Assert.True(Home.Transform.Position.Z < Away.Transform.Position.Z, "beaten");
            Assert.InRange(Vectors.FlatDistance(Home.Transform.Position, Away.Transform.Position), nearest, farthest);
        });
    }

    [Fact]
    public void Beaten_he_runs_faster_once_and_not_for_ever()
    {
        Place(Away, start, -Vector3.UnitZ);
        Place(Home, start + Vector3.UnitZ * 3f, -Vector3.UnitZ);
        Order(DefensiveAssignment.Primary);
        int boosted = 0, spells = 0;
        bool was = false;
        Run(4, () =>
        {
            RunOn(7f);
            bool boosts = Home.agent!.Speed > Home.sprintSpeed + 0.1f;
            if (boosts) boosted++;
            if (boosts && !was) spells++;
            was = boosts;
        });
        Assert.Equal(1, spells);
        Assert.InRange(boosted / 60f, 1f, 1.5f);
    }

    [Fact]
    public void He_covers_behind_his_mate()
    {
        Place(Away, start, -Vector3.UnitZ);
        var mate = Teams.teamA[3];
        mate.Owner.SetActive(true);
        Place(mate, start - Vector3.UnitZ * 2f, Vector3.UnitZ);
        mate.SetRole(AIRole.Idle);
        Place(Home, start + new Vector3(6f, 0f, 4f), Vector3.UnitZ);
        Home.SetRole(AIRole.Defender);
        Home.SetDefensiveAssignment(DefensiveAssignment.Cover, Away, mate, 4f, 1.75f);
        Run(4);
        Assert.InRange(mate.Transform.Position.Z - Home.Transform.Position.Z, 3f, 5f);
        Assert.InRange(MathF.Abs(mate.Transform.Position.X - Home.Transform.Position.X), 1f, 2.8f);
    }

    private void Order(DefensiveAssignment order)
    {
        Home.SetRole(AIRole.BallSeeker);
        Home.SetDefensiveAssignment(order, Away, null, 0f, -1f);
    }

    private void RunOn(float speed)
    {
        Away.SetRole(AIRole.KickoffReturn);
        if (speed <= 0f) return;
        Away.agent!.Speed = speed;
        Away.agent.SetDestination(Away.Transform.Position - Vector3.UnitZ * 10f);
    }
}
