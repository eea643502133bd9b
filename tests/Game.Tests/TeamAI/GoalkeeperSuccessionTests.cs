/*
 * Sends goalkeepers off and checks that the team finds another, both during a half and across the
 * change to the next. Within a half the tests wait for the team manager to put a field player in
 * goal. Across halves, the name of the replacement travels in FirstHalfData while the scene is
 * loaded anew, and the home team is then looked for as team B. The last test covers a player whose
 * own dismissal is cancelled while he is being called to the goal.
 */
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
        // The new keeper is taken out of the field players, so each dismissal costs teamA one man:
        // ten become nine, then eight.
        SendOff(first);
        var second = Teams.goalkeeperA!;
        Assert.DoesNotContain(Teams.teamA, player => player.Owner == second);
        Assert.Equal(9, Teams.teamA.Count);
        Assert.InRange(Vectors.FlatDistance(second.Transform.Position, home), 0f, 8f);

        SendOff(second);
        // Read before the scene is loaded again, to compare with the keeper of the second half.
        string name = FirstHalfData.HomeGoalkeeperReplacementPlayer;
        Assert.Equal(8, Teams.teamA.Count);
        Assert.NotEqual("", name);

        TeamSetup.isSecondHalf = true;
        SceneManager.Load("Divere");
        Runtime.Step();
        Run(0.5);
        // Teams still refers to the manager of the first scene, so the new one has to be looked
        // up.
        var teams = SceneManager.Find<TeamAIManager>()!;
        Assert.Equal(name, SubstitutesBench.NameOf(teams.goalkeeperB!));
        // A second active keeper component on that side would mean that somebody keeps goal beside
        // the chosen one.
        Assert.DoesNotContain(SceneManager.FindAll<AIGoalkeeperController>(), keeper => keeper.isTeamB && keeper.Owner != teams.goalkeeperB);
    }

    /// <summary>Shown as the half ends, the card leaves nobody the time to take the gloves.</summary>
    [Theory]
    [InlineData("homePlayer1")]
    [InlineData("homePlayer1", "homePlayer4")]
    public void Nor_does_a_half_begin_without_one(params string[] sentOff)
    {
        foreach (string name in sentOff)
        {
            var keeper = SceneManager.FindByName(name)!;
            // With two names, the second pass records the very player it dismisses, so the next
            // half is handed a replacement who may not play.
            FirstHalfData.HomeGoalkeeperReplacementPlayer = name == "homePlayer1" ? "" : SubstitutesBench.NameOf(keeper);
            CardBook.SendOff(keeper.Get<AIPlayerController>()!, "", CardBook.Dismissal.Red);
        }

        TeamSetup.isSecondHalf = true;
        SceneManager.Load("Divere");
        // The referee was made for the previous scene, so he is kept from acting in Run.
        HasReferee = false;
        Run(0.2);
        var team = SceneManager.Find<TeamAIManager>()!.B;
        Assert.True(team.Goalkeeper!.Get<AIGoalkeeperController>() is { IsActiveAndEnabled: true });
        // Eleven less the keeper are ten field players. One dismissal leaves nine on the pitch,
        // two leave eight.
        Assert.Equal(10 - sentOff.Length, team.Players.Count(static player => player.Owner.ActiveInHierarchy));
    }

    /// <summary>Somebody else has gone to the goal meanwhile.</summary>
    [Fact]
    public void Who_is_forgiven_a_card_on_his_way_to_the_goal_plays_on()
    {
        Run(5);
        HasReferee = false;
        Teams.NotifyGoalkeeperSendOffCompleted(Teams.goalkeeperA!.Get<AIGoalkeeperController>()!);
        // Single demands that exactly one player has been called to the goal.
        var called = Teams.teamA.Single(static player => player.IsSubstitutionControlled);
        called.BeginSendOff();
        Run(1);
        Assert.True(called.CancelSendOffAndResume(AIPlayerController.AIRole.Defender));
        // Besides succeeding, the cancellation must release him from the control that was leading
        // him to the goal.
        Assert.False(called.IsSubstitutionControlled);
    }

    /// <summary>
    /// Goes through a whole dismissal of team A's keeper: the card is booked, he reacts, and the
    /// match runs until another stands in his place. The two seconds after that let the successor
    /// settle before he is checked. It watches goalkeeperA only and so doesn't serve team B.
    /// </summary>
    private void SendOff(SceneObject keeper)
    {
        CardBook.SendOff(keeper.Get<AIPlayerController>()!, SubstitutesBench.NameOf(keeper), CardBook.Dismissal.Red);
        keeper.Get<AIGoalkeeperController>()!.ReactToRedCard(null);
        RunUntil(() => Teams.goalkeeperA != keeper, 90);
        Run(2);
        Assert.True(Teams.goalkeeperA!.Get<AIGoalkeeperController>() is { IsActiveAndEnabled: true });
    }
}
