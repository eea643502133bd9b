using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Maths;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Tests.Refereeing;

/// <summary>A penalty, and a red card for the keeper who should face it.</summary>
public sealed class PenaltyTests : RefereeingTest
{
    private static TeamAIManager Teams => Get<TeamAIManager>();

    /// <summary>The new keeper ran the ball into his own goal, and a forgiven one was shot at from wherever he had got to.</summary>
    [Theory]
    [InlineData("foul red", true)]
    [InlineData("red foul", true)]
    [InlineData("foul whistle red", true)]
    [InlineData("foul red whistle forgive", false)]
    public void The_ball_lies_on_the_spot_until_it_is_shot_at_a_keeper(string story, bool hasSuccessor)
    {
        Play();
        Wait(3f);
        var keeper = Teams.goalkeeperA!;
        foreach (string what in story.Split(' '))
        {
            if (what == "foul") GivePenalty();
            else if (what == "whistle") Act("key:Space");
            else if (what == "forgive") Wait(6f);
            if (what is "red" or "forgive") Aim(keeper.Name);
            if (what == "red") Get<CardDecisions>().UI_GiveRedCard();
            if (what == "forgive") Get<CardDecisions>().UI_UndoRedCard();
            Wait(0.4f);
        }

        // An impatient referee, with the button that also confirms whatever has the focus.
        var spot = Ball.Position;
        for (int presses = 0; IsShown("StartFoulPanel"); presses++)
        {
            Assert.True(presses < 100, "The whistle never comes.");
            Act("wait:0.4; pad:South");
        }

        Assert.Equal((TeamAIManager.RestartPhase.PenaltyPlay, 0f), (Teams.CurrentRestartPhase, Vectors.FlatDistance(Ball.Position, spot)));
        Until(() => Vectors.FlatDistance(Ball.Position, spot) > 0.1f, 15f);
        Assert.True(Ball.Velocity.Z < -10f);
        Assert.Equal(hasSuccessor, Teams.goalkeeperA != keeper);
        Assert.InRange(Vectors.FlatDistance(Teams.goalkeeperA!.Transform.Position, Teams.goalTeamA!.Transform.Position), 0f, 4f);
    }

    [Fact]
    public void A_penalty_that_waits_can_be_called_off_and_the_next_free_kick_waits_for_nobody()
    {
        Play();
        Wait(3f);
        GivePenalty();
        Aim(Teams.goalkeeperA!.Name);
        Get<CardDecisions>().UI_GiveRedCard();
        Act("wait:0.5; key:X; wait:0.5");
        Assert.Equal(TeamAIManager.RestartPhase.Live, Teams.CurrentRestartPhase);
        GiveFoul(Pitch.Centre);
        Act("wait:0.5; key:Space");
        Assert.False(IsShown("StartFoulPanel"));
    }

    private static void GivePenalty() => GiveFoul(new Vector3(3f, 0f, Pitch.GoalLineA + 9f));

    private static void GiveFoul(Vector3 place)
    {
        Act("key:F; wait:0.4");
        Get<FoulDecisions>().FoulPosBall!.Transform.Position = place;
        Press("FoulAwayButton");
    }
}
