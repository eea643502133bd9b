using System.Numerics;
using Whistlemark.Engine.Maths;
using Whistlemark.TeamAI;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Tests.Players;

public sealed class RoleTests : Drill
{
    /// <summary>Whatever has hold of him, he keeps his role until it lets him go.</summary>
    [Theory]
    [InlineData("fall", AIRole.Defender, false)]
    [InlineData("fall", AIRole.FoulVictim, true)]
    [InlineData("red card", AIRole.FoulVictim, false)]
    [InlineData("half time", AIRole.Defender, false)]
    [InlineData("substitution", AIRole.Defender, false)]
    [InlineData("nothing", AIRole.Defender, true)]
    public void Who_is_held_refuses_roles(string hold, AIRole wanted, bool takes)
    {
        switch (hold)
        {
            case "fall": Home.falling.Fall(); break;
            case "red card": Home.BeginSendOff(); break;
            case "half time": Home.StartHalfTimeExit(); break;
            case "substitution": Home.BeginSubstitutionControl(stopAgent: true); break;
        }

        Home.SetRole(wanted);
        Assert.Equal(takes, Home.role == wanted);
    }

    [Fact]
    public void A_substitute_plays_on_when_the_team_lets_him_go()
    {
        Home.BeginSubstitutionControl(stopAgent: true);
        Run(0.5);
        Home.EndSubstitutionControl(AIRole.BallSeeker);
        Run(5);
        Assert.InRange(Vector3.Distance(Home.Transform.Position, Ball.Position), 0f, 3f);
    }

    [Fact]
    public void Who_runs_to_a_place_slows_down_before_it()
    {
        var place = Home.Transform.Position + new Vector3(0f, 0f, 15f);
        Home.BeginFoulProtest(place, Away.Owner);
        float hardest = 0f;
        var before = Home.agent!.Velocity;
        Run(5, () =>
        {
            var now = Home.agent.Velocity;
            hardest = MathF.Max(hardest, Vector3.Distance(now, before));
            before = now;
        });
        Assert.InRange(hardest, 0f, 0.5f);
        Assert.InRange(Vector3.Distance(Home.Transform.Position, place), 0f, 0.65f);
        Assert.Equal(Vector3.Zero, before);
    }

    [Theory]
    [InlineData(15f, true)]
    [InlineData(20f, false)]
    public void A_talk_with_the_referee_leads_him_there_only_if_it_is_near(float maximum, bool goes)
    {
        var place = Home.Transform.Position + new Vector3(0f, 0f, 17f - (goes ? 4f : 0f));
        if (!goes) maximum = 10f;
        Assert.True(Home.BeginDialogueInteraction(Ball.Owner, place, maximum));
        Assert.Equal(!goes, Home.IsDialogueInteractionPrepared);
        Run(4);
        Assert.True(Home.IsDialogueInteractionPrepared);
        Assert.Equal(goes, Vector3.Distance(Home.Transform.Position, place) < 1f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_who_run_at_each_other_pass_side_by_side(bool oneLies)
    {
        var room = new Elbowroom();
        Vector3 here = new(0f, 0.14f, -60f), there = here + new Vector3(0f, 0f, 8f);
        Place(Home, here, Vector3.UnitZ);
        Place(Away, oneLies ? (here + there) / 2f : there, -Vector3.UnitZ);
        foreach (var player in new[] { Home, Away }) player.SetRole(AIRole.KickoffReturn);
        if (oneLies) Away.falling.Fall();
        float nearest = float.MaxValue;
        Run(2.5, () =>
        {
            Home.Walk(there);
            if (!oneLies) Away.Walk(here);
            room.Tick([Home], [Away]);
            nearest = MathF.Min(nearest, Vectors.FlatDistance(Home.Transform.Position, Away.Transform.Position));
        });
        Assert.InRange(nearest, 0.45f, 0.9f);
        Assert.InRange(Vectors.FlatDistance(Home.Transform.Position, there), 0f, 0.5f);
    }
}
