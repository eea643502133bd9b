using System.Numerics;
using Whistlemark.Engine.Running;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Tests.Players;

public sealed class FoulTests : Drill
{
    /// <summary>Many tackles end in every way there is, and each leaves both players able to play on.</summary>
    [Fact]
    public void Tackles_end_in_all_ways_and_are_always_over()
    {
        Teams.Enabled = true;
        var outcomes = new HashSet<DefensiveOutcome>();
        int falls = 0;
        for (int i = 0; i < 80; i++)
        {
            Stage(side: i % 3 - 1, ballAhead: 0.4f + 0.25f * (i % 5));
            RunUntil(() => !Home.IsTackling && Home.role != AIRole.FoulMaker, 6);
            if (Home.LastTackle is { } tackle) outcomes.Add(tackle.Outcome);
            if (Away.IsKnockedDown) falls++;
            RunUntil(() => !Away.IsKnockedDown && !Away.IsInjuryControlled, 27, () => Away.RequestGetUp());
        }

        Assert.Superset(new HashSet<DefensiveOutcome> { DefensiveOutcome.PlayerContact, DefensiveOutcome.Miss }, outcomes);
        Assert.True(outcomes.Count >= 4, string.Join(", ", outcomes));
        Assert.InRange(falls, 4, 70);
    }

    [Fact]
    public void The_statistics_account_for_every_tackle_while_somebody_asks_for_them()
    {
        Teams.Enabled = true;
        var statistics = Teams.tackleStatistics;
        for (int i = 0; i < 100 && statistics.AttemptsResolved < 22; i++)
        {
            statistics.showDefensiveTackleOverlay = i > 10;
            if (i <= 10) Assert.Equal(0, statistics.AttemptsStarted);
            Stage(side: i % 3 - 1, ballAhead: 0.4f + 0.25f * (i % 5));
            RunUntil(() => !Home.IsTackling && Home.role != AIRole.FoulMaker, 6);
            RunUntil(() => !Away.IsKnockedDown && !Away.IsInjuryControlled, 27, () => Away.RequestGetUp());
        }

        int cancelled = statistics.CancelledBeforeStateEntry + statistics.CancelledBeforeContact + statistics.CompletedWithoutResolution;
        Assert.Equal(statistics.AttemptsStarted, statistics.AttemptsResolved + cancelled);
        Assert.Equal(statistics.AttemptsResolved, Enum.GetValues<DefensiveOutcome>().Sum(statistics.CountOf));
        Assert.Equal((20, true, true), (statistics.ResultCount, statistics.ResultAt(19) is not null, statistics.ResultAt(20) is null));
        Assert.True(statistics.ResultAt(0)!.Time > statistics.ResultAt(19)!.Time);
    }

    [Fact]
    public void While_the_referee_decides_nobody_tackles_and_the_felled_stand_up()
    {
        Teams.Enabled = true;
        Stage(side: 0, ballAhead: 0.5f);
        Away.falling.Fall();
        SetDecisionFreezeActive(true);
        Assert.False(Home.role == AIRole.FoulMaker || Away.IsKnockedDown);
        Assert.False(FoulDirector.Current.TryBegin(Home, Away));
        SetDecisionFreezeActive(false);
    }

    [Fact]
    public void Who_talks_with_the_referee_is_sent_after_nobody_until_they_are_done()
    {
        Stage(side: 0, ballAhead: 0.5f);
        FoulDirector.Current.Reset();
        Assert.True(Home.BeginDialogueInteraction(Ball.Owner, Home.Transform.Position, 0f));
        Assert.False(FoulDirector.Current.TryBegin(Home, Away));
        Home.EndDialogueInteraction();
        Assert.True(FoulDirector.Current.TryBegin(Home, Away));
    }

    [Fact]
    public void Who_has_won_the_ball_already_fouls_nobody_for_it()
    {
        Stage(side: 0, ballAhead: 3.5f);
        Place(Home, Ball.Position - Vector3.UnitZ * 0.5f, Vector3.UnitZ);
        Run(0.2);
        Assert.True(Home.HasBall);
        Assert.Equal((AIRole.Defender, null), (Home.role, Home.LastTackle));
    }

    [Theory]
    [InlineData(1, ConfirmedFoulIdentitySnapshotStatus.Confirmed)]
    [InlineData(31, ConfirmedFoulIdentitySnapshotStatus.Expired)]
    public void The_referee_learns_once_and_in_time_who_it_was(double seconds, ConfirmedFoulIdentitySnapshotStatus expected)
    {
        Assert.Equal(ConfirmedFoulIdentitySnapshotStatus.Missing, ConsumeLatestConfirmedFoulIdentitySnapshot(out _, out _));
        FoulDirector.Current.Report.Take(Home, Away);
        Run(seconds);
        Assert.Equal(expected, ConsumeLatestConfirmedFoulIdentitySnapshot(out var offender, out var victim));
        Assert.Equal(expected == ConfirmedFoulIdentitySnapshotStatus.Confirmed, offender.IsValid && victim.IsValid && offender != victim);
        Assert.Equal(ConfirmedFoulIdentitySnapshotStatus.Missing, ConsumeLatestConfirmedFoulIdentitySnapshot(out _, out _));
    }

    /// <summary>The carrier stands over the ball; the other comes running from ahead or from one side.</summary>
    private void Stage(int side, float ballAhead)
    {
        var place = new Vector3(0f, 0.14f, -48f);
        Teams.Enabled = false;
        PutBall(place + new Vector3(0f, 0.11f, -ballAhead));
        Place(Away, place, -Vector3.UnitZ);
        var from = new Vector3(side, 0f, -1f) * 5f;
        Place(Home, place + from, -from);
        Away.SetRole(AIRole.Support);
        Home.SetRole(AIRole.Defender);
        Home.agent!.Velocity = Vector3.Normalize(-from) * 6f;
        Assert.True(FoulDirector.Current.TryBegin(Home, Away));
    }

    private void RunUntil(Func<bool> condition, double atMost, Action each)
    {
        double latest = GameTime.Now + atMost;
        while (!condition() && GameTime.Now < latest) Run(1 / 60.0, each);
        Assert.True(condition(), "still down");
    }
}
