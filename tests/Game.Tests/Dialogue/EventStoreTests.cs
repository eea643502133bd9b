/*
 * Checks the store of match events together with the router that picks one of them for a person.
 * Events go in with RecordEvent, time goes by with Pass, and Route then tells what the person
 * would talk about and how he is concerned. The store is static, so all of this rests on the fresh
 * start that each test makes.
 */
using Whistlemark.Dialogue;
using Whistlemark.Engine.Running;
using Whistlemark.Match;
using static Whistlemark.Dialogue.MatchDialogueEventType;
using static Whistlemark.Match.MatchDialogueLogicalTeam;
using Store = Whistlemark.Dialogue.MatchDialogueEventContextStore;

namespace Whistlemark.Tests.Dialogue;

/// <summary>What is remembered of a match, for how long, and what people think of first.</summary>
public sealed class EventStoreTests
{
    private static readonly MatchDialogueNpcIdentity defender = new(Away, DialogueActorRole.FieldPlayer, MatchDialogueRosterSource.Starting, 4);

    /// <summary>
    /// xUnit makes a new object for each case, so each begins with a newly started runtime and the
    /// same seed.
    /// </summary>
    public EventStoreTests() => Runtime.Start(seed: 1);

    [Theory]
    [InlineData(FoulAwarded, 25f)]
    [InlineData(YellowCardGiven, 35f)]
    [InlineData(PenaltyAwarded, 45f)]
    [InlineData(VarGoalAllowed, 50f)]
    public void Everything_is_forgotten_in_time(MatchDialogueEventType happened, float seconds)
    {
        Store.RecordEvent(happened, Home, Away);
        // For a foul, with 25 seconds: still known after 24, gone after 26, and out of the store
        // too.
        Pass(seconds - 1f);
        Assert.True(MatchDialogueContextRouter.Route(defender).HasEventContext);
        Pass(2f);
        Assert.False(MatchDialogueContextRouter.Route(defender).HasEventContext);
        Assert.Equal(0, Store.Count);
    }

    [Fact]
    public void A_call_counts_once_and_a_verdict_replaces_the_goal()
    {
        var goal = Store.RecordEvent(GoalAllowed, Home, Away);
        Assert.Same(goal, Store.RecordEvent(GoalAllowed, Home, Away));
        // Another main actor makes it another event, even at the same moment.
        Assert.NotSame(goal, Store.RecordEvent(GoalAllowed, Home, Away, primaryActor: defender));
        Pass(0.2f);
        Assert.True(Store.TryMarkActorEventReactionStarted(goal.SequenceId, defender, 2));
        // The verdict takes the goal out, along with the count of those who had reacted to it.
        Store.RecordEvent(VarGoalDisallowed, Away, Home, supersededSequenceId: goal.SequenceId);
        Assert.DoesNotContain(goal, Store.RecentEvents);
        Assert.Equal(0, Store.GetStartedEventReactionCount(goal.SequenceId));
        // Nine fouls in 1.8 seconds: none is old enough to be forgotten, so only the limit of five
        // can keep the count down.
        for (int i = 0; i < 9; i++)
        {
            Store.RecordEvent(FoulAwarded, Home, Away);
            Pass(0.2f);
        }

        Assert.Equal(5, Store.Count);
    }

    [Fact]
    public void What_play_waits_for_comes_before_what_weighs_more()
    {
        Store.RecordEvent(GoalAllowed, Home, Away);
        Store.MarkRestartCompleted();
        Store.RecordEvent(FoulAwarded, Home, Away);
        Assert.Equal(FoulAwarded, MatchDialogueContextRouter.Route(defender).Event?.EventType);
        // Now neither event holds up play, and the goal wins although the foul is newer.
        Store.MarkRestartCompleted();
        Assert.Equal(GoalAllowed, MatchDialogueContextRouter.Route(defender).Event?.EventType);
    }

    [Fact]
    public void A_wall_is_talked_about_until_a_while_after_it_has_gone()
    {
        var wall = Store.RecordOrRefreshFreeKickWall(Home, Away, default, [defender, default, defender]);
        Assert.Same(wall, Store.RecordOrRefreshFreeKickWall(Home, Away, default, [defender]));
        // Neither the empty identity nor the repeated one is left.
        Assert.Equal([defender], wall.ParticipantActors);
        Pass(100f);
        Assert.Equal(MatchDialogueEventRelation.WallDefender, MatchDialogueContextRouter.Route(defender).EventRelation);
        // Only from here does time count against the wall: after 14 seconds it still matters,
        // after 16 no more.
        Store.MarkWallInactive();
        Pass(14f);
        Assert.True(wall.IsRelevant((float)GameTime.RealNow));
        Pass(2f);
        Assert.False(wall.IsRelevant((float)GameTime.RealNow));
    }

    [Fact]
    public void A_coach_and_his_card_are_no_affair_of_the_players()
    {
        var coach = new MatchDialogueNpcIdentity(Away, DialogueActorRole.HeadCoach, MatchDialogueRosterSource.None, -1);
        // The defender's own team is concerned, yet he gets nothing; only the coach himself is
        // asked about the card.
        Store.RecordEvent(YellowCardGiven, Home, Away, primaryActor: coach);
        Assert.False(MatchDialogueContextRouter.Route(defender).HasEventContext);
        Assert.Equal(MatchDialogueEventRelation.CardedPlayer, MatchDialogueContextRouter.Route(coach).EventRelation);
    }

    /// <summary>
    /// Sixty steps make a second, so 24 seconds are 1440 steps.
    /// </summary>
    private static void Pass(float seconds)
    {
        for (int i = 0; i < seconds * 60f; i++) Runtime.Step();
    }
}
