using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;
using static Whistlemark.Match.MatchDataTransfer;

namespace Whistlemark.Tests.Match;

public sealed class MatchStateTests
{
    private static readonly MatchEventActor homeNine = new(MatchDialogueLogicalTeam.Home, "Nine", "H|FP|S|8", DialogueActorRole.FieldPlayer);

    public MatchStateTests() => Runtime.Start(seed: 1);

    [Theory]
    [InlineData(2700, MatchEventPeriod.FirstHalf, "45'")]
    [InlineData(2761, MatchEventPeriod.FirstHalf, "45+1'")]
    [InlineData(5461, MatchEventPeriod.SecondHalf, "90+1'")]
    [InlineData(5399, MatchEventPeriod.SecondHalf, "89'")]
    [InlineData(7300, MatchEventPeriod.ExtraTimeSecondHalf, "120+1'")]
    [InlineData(-5, MatchEventPeriod.FirstHalf, "0'")]
    public void Minutes_read_like_a_match_report(float seconds, MatchEventPeriod period, string expected) =>
        Assert.Equal(expected, MatchEventData.FormatMinute(seconds, period));

    [Theory]
    [InlineData(15.0, true)]
    [InlineData(15.1, false)]
    public void A_goal_finds_its_scorer_within_fifteen_seconds_of_the_kick(double seconds, bool credited)
    {
        var player = new SceneObject("homePlayer9").Add<MatchDialogueNpcRosterSlot>();
        player.Configure(MatchDialogueLogicalTeam.Home, DialogueActorRole.FieldPlayer, MatchDialogueRosterSource.Starting, 8);
        RecordAppliedKick(player);
        for (int i = 0; i < (int)Math.Round(seconds * 60); i++) Runtime.Step();

        Assert.Equal(credited ? "H|FP|S|8" : "", SnapshotGoalScorer(MatchDialogueLogicalTeam.Home, player.Owner.Scene).Identity);
        Assert.Equal("—", SnapshotGoalScorer(MatchDialogueLogicalTeam.Away, player.Owner.Scene).Name);
    }

    [Fact]
    public void A_goal_keeps_its_place_while_it_is_reviewed()
    {
        long goal = BeginPendingGoal(homeNine, 1000f);
        Assert.Equal(0, BeginPendingGoal(homeNine, 1001f));
        AppendCard(MatchEventType.YellowCard, homeNine, 1010f, MatchEventPeriod.FirstHalf, 99);
        FinalizePendingGoal(goal + 1);
        Assert.Single(MatchEvents);
        FinalizePendingGoal(goal);
        Assert.Equal([MatchEventType.Goal, MatchEventType.YellowCard], MatchEvents.Select(static logged => logged.EventType));
    }

    [Fact]
    public void A_withdrawn_card_names_the_card_it_takes_back()
    {
        foreach (var type in new[]
                 {
                     MatchEventType.YellowCard, MatchEventType.YellowCard, MatchEventType.RedCard,
                     MatchEventType.RedCardWithdrawn, MatchEventType.YellowCardWithdrawn, MatchEventType.RedCardWithdrawn,
                 }) AppendCard(type, homeNine, 60f, MatchEventPeriod.FirstHalf, 1);
        Assert.Equal([0, 0, 0, 3, 2, 0], MatchEvents.Select(static logged => logged.RelatedEventId));
    }

    [Fact]
    public void A_new_match_starts_without_what_an_abandoned_one_left()
    {
        FirstHalfData.HomeTeamGoals = 3;
        FirstHalfData.RedCards.Add("Somebody");
        FirstHalfData.HomeGoalkeeperReplacementPlayer = "Somebody";
        BeginPendingGoal(homeNine, 5f);
        BeginMatchEventSession();
        Assert.Equal(0, FirstHalfData.HomeTeamGoals);
        Assert.Empty(FirstHalfData.RedCards);
        Assert.Equal("", FirstHalfData.HomeGoalkeeperReplacementPlayer);
        Assert.Equal(0, PendingGoalDecisionId);
    }

    [Fact]
    public void Each_half_has_one_sponsor_break_after_a_foul()
    {
        var seen = new[] { 19, 20, 30 }.Select(static minute => TryConsumeFoulInterstitialBreakpoint(true, false, minute))
            .Concat(new[] { 69, 70, 80 }.Select(static minute => TryConsumeFoulInterstitialBreakpoint(false, true, minute)));
        Assert.Equal(
            [FoulInterstitialBreakpoint.None, FoulInterstitialBreakpoint.FirstHalf20, FoulInterstitialBreakpoint.None,
             FoulInterstitialBreakpoint.None, FoulInterstitialBreakpoint.SecondHalf70, FoulInterstitialBreakpoint.None], seen);
    }

    [Fact]
    public void The_newest_substitution_of_a_slot_counts()
    {
        RegisterCompletedSubstitution(0, 4, "homePlayer6", "benchHomePlayer1", SubstitutionTeamIdentity.Home, "Reds");
        RegisterCompletedSubstitution(1, 4, "awayPlayer6", "benchAwayPlayer1", SubstitutionTeamIdentity.Away, "Blues");
        // After half time the same club plays on the other side of the scene.
        RegisterCompletedSubstitution(1, 4, "awayPlayer6", "benchHomePlayer2", SubstitutionTeamIdentity.Home, "Reds");
        RegisterCompletedSubstitution(1, -1, "x", "y");
        Assert.Equal(["benchAwayPlayer1", "benchHomePlayer2"], CompletedSubstitutions.Select(static made => made.incomingObjectName));
    }

    [Theory]
    [InlineData(KnockoutMatchPhase.None, false, "00:00")]
    [InlineData(KnockoutMatchPhase.None, true, "45:00")]
    [InlineData(KnockoutMatchPhase.ExtraTimeFirstHalf, false, "90:00")]
    [InlineData(KnockoutMatchPhase.ExtraTimeSecondHalf, true, "105:00")]
    public void The_clock_starts_where_its_half_starts(KnockoutMatchPhase phase, bool secondHalf, string expected)
    {
        IsWorldCupKnockoutMatch = phase != KnockoutMatchPhase.None;
        CurrentKnockoutPhase = phase;
        TeamSetup.isSecondHalf = secondHalf;
        var label = new TestLabel();
        new SceneObject("Scoreboard").Add(new TimerController { totalTime = 5400, timerText = label });
        Runtime.Step();
        Assert.Equal(expected, label.Text);
    }

    [Fact]
    public void The_clock_runs_fast_unless_somebody_holds_it_at_real_speed()
    {
        var clock = new SceneObject("Scoreboard").Add(new TimerController { totalTime = 5400, isMatchStarted = true });
        clock.ApplyHalfDurationMinutes(3);
        Assert.Equal(150f, AfterTenSeconds(), 1);
        clock.RequestTemporaryNormalSpeed("VAR");
        clock.RequestTemporaryNormalSpeed("Substitution");
        clock.RequestTemporaryNormalSpeed("Substitution");
        clock.ReleaseTemporaryNormalSpeed("VAR");
        Assert.Equal(10f, AfterTenSeconds(), 1);
        clock.ReleaseTemporaryNormalSpeed("Substitution");
        clock.ApplyHalfDurationMinutes(5);
        Assert.Equal(90f, AfterTenSeconds(), 1);

        float AfterTenSeconds()
        {
            float before = clock.currentTime;
            for (int i = 0; i < 600; i++) Runtime.Step();
            return clock.currentTime - before;
        }
    }

    private sealed class TestLabel : Whistlemark.Engine.UI.ITextLabel
    {
        public string Text { get; set; } = "";
        public Whistlemark.Engine.Maths.Colour Colour { get; set; }
        public bool IsDestroyed => false;
    }
}
