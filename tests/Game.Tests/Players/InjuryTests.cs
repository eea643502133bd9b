using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Tests.Players;

public sealed class InjuryTests : Drill
{
    public InjuryTests()
    {
        Home.injuryValues = new InjuryValues { injuryChance = 1f };
        Home.falling.Fall();
        Home.injury.Roll();
        RunUntil(() => Home.IsSittingInjured, 20);
    }

    [Fact]
    public void Told_to_get_up_he_limps_and_plays_on_slower()
    {
        float before = Home.agent!.Speed;
        Home.RequestGetUp();
        Assert.False(Home.CanCallMedicalTeam);
        RunUntil(() => !Home.IsInjured, 12);
        Home.SetRole(AIRole.Support);
        Assert.Equal(0.5f * Home.jogSpeed, Home.agent.Speed, 0.01f);
        Assert.NotEqual(0.5f * Home.jogSpeed, before);
    }

    [Fact]
    public void Treated_he_waits_at_the_line_until_he_may_come_back()
    {
        Assert.True(Home.RequestMedicalTeamTreatment());
        Assert.False(Home.RequestMedicalTeamTreatment());
        Home.CancelMedicalTeamTreatmentRequest();
        Assert.True(Home.RequestMedicalTeamTreatment());
        Home.BeginMedicalTreatment();
        AIPlayerController? arrived = null;
        Home.CompleteMedicalTreatmentAndLeaveField(Ball.Owner, player => arrived = player);
        RunUntil(() => Home.InjuryState == PlayerInjuryState.LeavingFieldInjured, 5);
        Run(2);
        Assert.True(Vector3.Dot(Home.Facing.Forward, Home.Locomotion) > 1f, "he limps sideways");
        RunUntil(() => arrived == Home, 40);
        Assert.InRange(MathF.Abs(Home.Transform.Position.X), 35f, 37f);
        Run(3);
        Assert.True(Home.CanAllowInjuredReentry);
        Home.AllowInjuredPlayerReentry();
        Run(0.2);
        Assert.False(Home.IsInjured);
    }

    [Fact]
    public void A_replay_stops_his_pain_and_not_his_treatment()
    {
        Home.RequestGetUp();
        Run(0.5);
        Home.SetReplayPaused(true);
        Run(20);
        Assert.Equal(PlayerInjuryState.GettingUp, Home.InjuryState);
        Home.SetReplayPaused(false);
        RunUntil(() => !Home.IsInjured, 12);
    }

    [Fact]
    public void Sent_off_while_he_sits_he_gets_up_and_leaves()
    {
        Home.BeginSendOff();
        // Which stops everybody else.
        Home.SetReplayPaused(true);
        RunUntil(() => !Home.Owner.ActiveInHierarchy, 30);
    }
}
