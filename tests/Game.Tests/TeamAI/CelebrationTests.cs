/*
 * Sets off a goal celebration in a running match and watches the animation states of team A until
 * it is over. The first test lets it run its course and checks facing, staggered starts, clapping
 * and the return to play. The second breaks it off during the dance and checks that no clapping
 * follows. Both switch the referee off, so that he does not act while the celebration runs.
 */
using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Running;
using Whistlemark.Players;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Tests.TeamAI;

public sealed class CelebrationTests : MatchInPlay
{
    [Fact]
    public void Scorers_dance_as_soon_as_they_arrive_and_not_in_step_then_clap_and_go_back_in_the_end()
    {
        Run(6);
        HasReferee = false;
        PutBall(Pitch.KickOffSpot);
        // Equal minimum and maximum fix the number of dancers, which the count below relies on.
        Teams.reactionValues = Teams.reactionValues with { goalCelebrationMinPlayers = 3, goalCelebrationMaxPlayers = 3 };
        Teams.TriggerTeamCelebration(TeamSide.A);
        Teams.PrepareKickoff(TeamSide.B);

        var begun = new Dictionary<AIPlayerController, double>();
        int mostClap = 0;
        Run(20, () =>
        {
            mostClap = Math.Max(mostClap, Teams.teamA.Count(IsClapping));
            // TryAdd succeeds only at the first sight of a dancer, so his starting time is kept
            // and his direction is checked just then. A dot product of 0.9 allows about 26 degrees
            // away from the ball.
            foreach (var player in Teams.teamA.Where(IsDancing))
                if (begun.TryAdd(player, GameTime.Now)) Assert.True(Vector3.Dot(player.Forward, Vector3.Normalize(Ball.Position - player.Transform.Position)) > 0.9f, "he shows his back");
        });
        Assert.Equal(3, begun.Count);
        var times = begun.Values.Order().ToArray();
        // Sorted starting times are compared with their neighbours: 4.0, 4.5 and 5.0 would pass,
        // 4.0 and 4.2 would not.
        Assert.All(times.Zip(times.Skip(1)), static pair => Assert.True(pair.Second - pair.First > 0.3));

        RunUntil(() => !Teams.teamA.Any(player => IsDancing(player) || Teams.IsBusyElsewhere(player)), 20);
        // This is the largest number seen clapping in the same step, not the number who clapped at
        // some time.
        Assert.True(mostClap >= 2);
        Assert.DoesNotContain(Teams.teamA, IsClapping);
    }

    /// <summary>They clapped until the next goal, whatever they played meanwhile.</summary>
    [Fact]
    public void Whom_the_kick_off_calls_away_from_the_dance_does_not_begin_to_clap()
    {
        Run(6);
        HasReferee = false;
        PutBall(Pitch.KickOffSpot);
        Teams.reactionValues = Teams.reactionValues with { goalCelebrationMinPlayers = 2, goalCelebrationMaxPlayers = 2 };
        Teams.TriggerTeamCelebration(TeamSide.A);
        RunUntil(() => Teams.teamA.Count(IsDancing) == 2, 20);
        Run(0.2);
        // By now both are dancing, so the stop falls between the dance and the clapping that would
        // follow it.
        Teams.StopReactions();
        Run(3);
        Assert.DoesNotContain(Teams.teamA, IsClapping);
    }

    private static bool IsClapping(AIPlayerController player)
    {
        var animator = player.animator!;
        int arms = animator.LayerIndex("Protest Upper Body");
        // The state alone isn't enough: a layer without weight does not show on the body.
        return animator.GetLayerWeight(arms) > 0f && animator.CurrentState(arms).Is("Clapping Upper Body");
    }

    private bool IsDancing(AIPlayerController player) => Teams.reactionValues.celebrationStateNames.Any(player.animator!.CurrentState().Is);
}
