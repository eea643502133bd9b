using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Tests.TeamAI;

public sealed class GoalkeeperSuccessionTests : MatchInPlay
{
    /// <summary>No team plays without a keeper: not after one red card, not after a second, and not in the next half.</summary>
    [Fact]
    public void Somebody_always_keeps_the_goal()
    {
        Run(5);
        HasReferee = false;
        var first = Teams.goalkeeperA!;
        var home = first.Get<AIGoalkeeperController>()!.HomePosition;
        SendOff(first);
        var second = Teams.goalkeeperA!;
        Assert.DoesNotContain(Teams.teamA, player => player.Owner == second);
        Assert.Equal(9, Teams.teamA.Count);
        Assert.InRange(Vectors.FlatDistance(second.Transform.Position, home), 0f, 8f);

        SendOff(second);
        string name = FirstHalfData.HomeGoalkeeperReplacementPlayer;
        Assert.Equal(8, Teams.teamA.Count);
        Assert.NotEqual("", name);

        TeamSetup.isSecondHalf = true;
        SceneManager.Load("Divere");
        Runtime.Step();
        Run(0.5);
        var teams = SceneManager.Find<TeamAIManager>()!;
        Assert.Equal(name, SubstitutesBench.NameOf(teams.goalkeeperB!));
        Assert.DoesNotContain(SceneManager.FindAll<AIGoalkeeperController>(), keeper => keeper.isTeamB && keeper.Owner != teams.goalkeeperB);
    }

    [Fact]
    public void Nor_does_a_half_begin_without_one_who_was_sent_off_at_the_end_of_the_last()
    {
        Run(5);
        CardBook.SendOff(Teams.goalkeeperA!.Get<AIPlayerController>()!, "", CardBook.Dismissal.Red);
        TeamSetup.isSecondHalf = true;
        SceneManager.Load("Divere");
        Runtime.Step();
        var teams = SceneManager.Find<TeamAIManager>()!;
        var sentOff = teams.goalkeeperB;
        RunUntil(() => teams.goalkeeperB != sentOff, 30);
        Assert.False(sentOff!.ActiveInHierarchy);
    }

    private void SendOff(SceneObject keeper)
    {
        keeper.Get<AIGoalkeeperController>()!.ReactToRedCard(null);
        RunUntil(() => Teams.goalkeeperA != keeper, 90);
        Run(2);
        Assert.True(Teams.goalkeeperA!.Get<AIGoalkeeperController>() is { IsActiveAndEnabled: true });
    }
}
