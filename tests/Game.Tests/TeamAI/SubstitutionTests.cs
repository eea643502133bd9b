using System.Numerics;
using Whistlemark.Aiming;
using Whistlemark.Benches;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using Whistlemark.Widgets;

namespace Whistlemark.Tests.TeamAI;

public sealed class SubstitutionTests : MatchInPlay
{
    [Fact]
    public void Coaches_plan_within_the_rules()
    {
        var counts = new HashSet<int>();
        for (ulong seed = 1; seed <= 25; seed++)
        {
            Begin(seed, half: "2");
            // Sent off before: he is taken away once everybody has his name.
            SceneManager.FindByName("homePlayer6")!.SetActive(false);
            TimerController.Instance!.isMatchStarted = true;
            Run(0.1);
            foreach (var team in Teams.substitutions.Plans.GroupBy(static plan => plan.Team))
            {
                counts.Add(team.Count());
                Assert.InRange(team.Count(), 1, 5);
                Assert.InRange(team.Select(static plan => plan.Occasion).Distinct().Count(), 1, 3);
                Assert.All(team, static plan => Assert.InRange(plan.Minute, 50, 90));
                Assert.Distinct(team.Select(static plan => plan.Outgoing));
                Assert.All(team, static plan => Assert.True(plan.Outgoing.Owner.ActiveInHierarchy));
                Assert.Distinct(team.Select(static plan => plan.Bench));
            }
        }

        Assert.Equal(5, counts.Count);
    }

    /// <summary>He waits for the referee, takes the other's place, plays, and is still on in the next half.</summary>
    [Fact]
    public void A_substitute_takes_the_place_of_the_other()
    {
        var plan = BeginWithChange();
        HasReferee = false;
        RunUntil(() => Teams.HasPendingSubstitutionApproval, 60);
        Run(10);
        Assert.Contains(plan.Outgoing, plan.Team.Players);

        int index = plan.Team.Players.IndexOf(plan.Outgoing);
        float before = TimerController.Instance!.currentTime;
        Teams.ExecutePendingSubstitutions();
        Run(1);
        Assert.Equal(1f, TimerController.Instance.currentTime - before, 0.1f);
        RunUntil(() => plan.State == SubstitutionState.Completed, 40);
        var substitute = plan.Team.Players[index];
        Assert.Same(plan.Incoming, substitute);
        // Forgiven a card on his way off, he doesn't come back as a twelfth man.
        plan.Outgoing.BeginSendOff();
        Assert.True(plan.Outgoing.CancelSendOffAndResume(AIPlayerController.AIRole.Defender));
        Assert.True(plan.Outgoing.IsSubstitutionControlled);
        Assert.Equal(plan.Outgoing.CurrentFootballLineGroup, substitute.CurrentFootballLineGroup);
        Assert.Same(substitute, SceneManager.Find<RefereeTargetSelector>()!.Targets.Single(target => target.RootObject == substitute.Owner).AIPlayer);
        Run(0.5);
        before = TimerController.Instance.currentTime;
        Run(1);
        Assert.True(TimerController.Instance.currentTime - before > 5f, "the clock still runs at real speed");

        string name = substitute.Name;
        SceneManager.Load("Divere");
        Runtime.Step();
        var teams = SceneManager.Find<TeamAIManager>()!;
        Assert.Equal(name, teams.TeamOf(plan.Team.Side).Players[index].Name);
    }

    /// <summary>He would slide off his seat with bent knees.</summary>
    [Fact]
    public void A_substitute_gets_up_before_he_runs()
    {
        var plan = BeginWithChange(seed: 2);
        var place = plan.Bench.Transform.Position;
        var bench = plan.Bench.Get<BenchPlayerExit>()!;
        Assert.True(bench.IsSeated);
        HasReferee = false;
        RunUntil(() => plan.State == SubstitutionState.CalledToLine, 1);
        RunUntil(() => !bench.IsSeated, 1);
        Assert.InRange(Vector3.Distance(plan.Bench.Transform.Position, place), 0f, 0.1f);
        RunUntil(() => Teams.HasPendingSubstitutionApproval, 30);
    }

    [Fact]
    public void Who_sits_hurt_gets_up_before_he_makes_way()
    {
        var plan = BeginWithChange();
        HasReferee = false;
        RunUntil(() => Teams.HasPendingSubstitutionApproval, 60);
        plan.Outgoing.injury.Begin();
        RunUntil(() => plan.Outgoing.IsSittingInjured, 20);
        var place = plan.Outgoing.Transform.Position;
        Teams.ExecutePendingSubstitutions();
        Run(1);
        Assert.Equal((true, SubstitutionState.InProgress), (Vector3.Distance(plan.Outgoing.Transform.Position, place) < 0.1f, plan.State));
        RunUntil(() => plan.State == SubstitutionState.Completed, 40);
    }

    [Fact]
    public void Who_waits_to_come_on_when_the_half_ends_stays_off()
    {
        BeginWithChange();
        HasReferee = false;
        RunUntil(static () => SceneManager.FindByName("FourthOfficialBenchPanel") is not null, 60);
        SceneManager.Find<MatchWhistles>()!.LeavePitch();
        Run(0.5);
        Assert.Null(SceneManager.FindByName("FourthOfficialBenchPanel"));
    }

    [Fact]
    public void Somebody_sent_off_is_not_replaced()
    {
        var plan = BeginWithChange();
        var place = plan.Bench.Transform.Position;
        HasReferee = false;
        RunUntil(() => Teams.HasPendingSubstitutionApproval, 60);
        Run(0.1);
        Assert.Matches(@"^▲\d+ ▼\d+$", SceneManager.Find<TeamRequests>()!.LetOn.Get<ButtonFace>()!.Detail);
        plan.Outgoing.BeginSendOff();
        Run(0.2);
        Assert.Equal(SubstitutionState.Completed, plan.State);
        Assert.DoesNotContain(plan.Incoming, plan.Team.Players);
        Assert.False(plan.Incoming!.Enabled);
        RunUntil(() => Vector3.Distance(plan.Bench.Transform.Position, place) < 0.1f, 30);
    }

    /// <summary>As a player he would walk off as well, and be gone even if he were forgiven.</summary>
    [Fact]
    public void Who_is_sent_off_as_he_comes_on_leaves_from_the_bench()
    {
        var plan = BeginWithChange();
        HasReferee = false;
        RunUntil(() => Teams.HasPendingSubstitutionApproval, 60);
        Teams.ExecutePendingSubstitutions();
        RunUntil(() => plan.State == SubstitutionState.InProgress, 10);
        plan.Incoming!.soccerNameLabel!.Colour = AIPlayerController.RedCard;
        Run(0.5);
        Assert.False(plan.Incoming.IsSendOffLocked);
        Assert.True(plan.Bench.Get<BenchPlayerExit>()!.IsExiting);
    }

    /// <summary>In extra time everybody stands where he began, also the one who has taken the gloves since.</summary>
    [Fact]
    public void A_new_keeper_doesnt_confuse_who_was_replaced()
    {
        var plan = BeginWithChange();
        HasReferee = false;
        var team = plan.Team;
        var (index, keeper) = (team.Players.IndexOf(plan.Outgoing), team.Goalkeeper!);
        Teams.NotifyGoalkeeperSendOffCompleted(keeper.Get<AIGoalkeeperController>()!);
        RunUntil(() => team.Goalkeeper != keeper, 30);
        Assert.Equal(index - 1, team.Players.IndexOf(plan.Outgoing));
        RunUntil(() => Teams.HasPendingSubstitutionApproval, 60);
        Teams.ExecutePendingSubstitutions();
        RunUntil(() => plan.State == SubstitutionState.Completed, 40);

        TeamSetup.isSecondHalf = false;
        SceneManager.Load("Divere");
        Runtime.Step();
        Assert.Equal(plan.Incoming!.Name, SceneManager.Find<TeamAIManager>()!.TeamOf(TeamLabels.SideOf(plan.Club)).Players[index].Name);
    }

    [Fact]
    public void Who_has_come_on_warms_up_no_more()
    {
        MatchDataTransfer.RegisterCompletedSubstitution((int)TeamAIManager.TeamSide.A, 5, "homePlayer6", "benchHomePlayer4");
        SceneManager.Load("Divere");
        Runtime.Step();
        var substitute = SceneManager.FindByName("benchHomePlayer4")!;
        Assert.Contains(substitute, SceneManager.Find<TeamAIManager>()!.teamA.Select(static player => player.Owner));
        // Who isn't on the pitch any more keeps his name all the same.
        var left = SceneManager.FindByName("homePlayer6", includeInactive: true)!;
        Assert.Equal(PlayerDataLoader.Teams.First(static team => team.teamName == MatchDataTransfer.HomeTeam).startingPlayers[5],
            left.Get<AIPlayerController>()!.soccerNameLabel!.Text);
        var place = substitute.Transform.Position;
        HasReferee = false;
        Run(3);
        Assert.InRange(Vector3.Distance(place, substitute.Transform.Position), 0f, 0.1f);
    }

    [Fact]
    public void Who_has_come_on_and_was_sent_off_is_missing_in_the_next_half()
    {
        MatchDataTransfer.RegisterCompletedSubstitution((int)TeamAIManager.TeamSide.A, 5, "homePlayer6", "benchHomePlayer4");
        CardBook.SendOff(SceneManager.FindByName("benchHomePlayer4")!.Get<BenchPlayerExit>()!, "", CardBook.Dismissal.Red);
        SceneManager.Load("Divere");
        HasReferee = false;
        Run(0.2);
        Assert.Equal(9, SceneManager.Find<TeamAIManager>()!.teamA.Count(static player => player.Owner.ActiveInHierarchy));
    }

    private SubstitutionPlan BeginWithChange(ulong seed = 3)
    {
        Begin(seed, half: "2");
        Run(4);
        var plan = Teams.substitutions.Plans[0];
        TimerController.Instance!.currentTime = plan.Minute * 60f;
        return plan;
    }
}
