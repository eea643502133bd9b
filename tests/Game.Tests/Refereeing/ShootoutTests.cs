/*
 * Tests how a knockout tie is decided by penalties, from the bare arithmetic of the score to whole
 * shootouts played through the referee's buttons. Tests in the scene mostly begin with
 * StartShootout, which ends a goalless fourth half and leaves the shootout active. A kick then
 * goes in a fixed order: wait for the whistle button, press it, wait for the verdict buttons, and
 * answer goal, no goal or retake. Results are read from the components and from static data such
 * as FirstHalfData and MatchDataTransfer. Some tests cover the neighbouring cases: extra time, a
 * tie already decided, and the scoring rate of penalties.
 */
using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Bench;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Profile;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;

namespace Whistlemark.Tests.Refereeing;

public sealed class ShootoutTests : RefereeingTest
{
    /// <summary>
    /// Penalty mark in front of the goal on side B, at the height of a resting ball. The tests
    /// measure both the ball and the keeper's distance from here, so they count on the kicks being
    /// taken at that end.
    /// </summary>
    private static readonly Vector3 spot = new(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Pitch.PenaltyMarkDistance);

    /// <summary>One letter for each kick, the home team first: G for a goal.</summary>
    [Theory]
    [InlineData("G-G-G", "")]
    [InlineData("G-G-G-", "home")]
    [InlineData("G-GGG-G", "home")]
    [InlineData("-G-G-", "")]
    [InlineData("-G-G-G", "away")]
    [InlineData("GGGGGGGGGG", "")]
    [InlineData("GGGGGGGGGGG", "")]
    [InlineData("GGGGGGGGGGG-", "home")]
    [InlineData("GGGGGGGGGG-G", "away")]
    [InlineData("GGGGGGGGGGGG", "")]
    public void The_winner_is_known_as_soon_as_nobody_can_catch_up(string kicks, string winner)
    {
        // For "G-GGG-G" the home team has four goals from four kicks and the away team one from
        // three. Two more away goals would make only three, so the seventh kick decides it. After
        // "G-G-G" the away team can still reach three, so there is no winner yet.
        var score = new ShootoutScore();
        string found = "";
        for (int i = 0; i < kicks.Length; i++)
        {
            // A winner found before the last letter fails here, so each string also proves that
            // the decision does not come too early.
            Assert.Empty(found);
            score.Add(i % 2 == 0, kicks[i] == 'G');
            if (score.TryResolveWinner(out bool homeWon)) found = homeWon ? "home" : "away";
        }

        Assert.Equal(winner, found);
    }

    /// <summary>Once it is decided nobody waits for another pair.</summary>
    [Theory]
    [InlineData("GGGGGGGG", 0)]
    [InlineData("GGGGGGGGGG", 1)]
    [InlineData("GGGGGGGGG-", 0)]
    [InlineData("GGGGGGGGGGG-", 1)]
    public void The_board_has_room_for_the_next_kicks_as_long_as_there_are_any(string kicks, int first)
    {
        // After ten goals it stands 5:5 and a sixth pair is needed, so the board moves on by one.
        // With "GGGGGGGGG-" it is 5:4 and over, so it stays at 0. Twelve kicks ending in a miss
        // make 6:5, which needs no seventh column and stays at 1.
        var score = new ShootoutScore();
        for (int i = 0; i < kicks.Length; i++) score.Add(i % 2 == 0, kicks[i] == 'G');
        Assert.Equal(first, score.FirstShown(ShootoutScore.Regular));
    }

    /// <summary>
    /// Plays a shootout to its end with the away team denied every goal, then checks what the match
    /// has recorded and what it has left alone.
    /// </summary>
    [Fact]
    public void A_level_cup_tie_ends_after_kicks_by_ever_new_kickers()
    {
        StartShootout();
        Assert.False(IsShown("FoulButton"));
        // Who gets ready is told before anybody can whistle.
        string first = Get<TeamAIManager>().restarts.CurrentTaker!.soccerNameLabel!.Text.Trim();
        Assert.Contains(first, SceneManager.FindByName("ShootoutPanel")!.Child("Title")!.Get<Label>()!.Text);
        Assert.Equal((true, false), (Get<ShootoutBoard>().IsHomeKick, IsShown("ShootoutWhistleButton")));
        // Kept for the end: the match clock must not move during the kicks.
        float clock = Get<TimerController>().currentTime;
        var teams = Get<TeamAIManager>();
        List<string> kickers = [];
        int home = 0;
        for (int kick = 0; !Get<PenaltyShootoutController>().Score.TryResolveWinner(out _); kick++)
        {
            // Bounds the loop, because a shootout in which the home team never scores would stay
            // level at 0:0 and go on.
            Assert.True(kick < 24);
            bool isHome = kick % 2 == 0;
            Until(static () => IsShown("ShootoutWhistleButton"), 31f);
            // The home team has side B in this half, so side A's keeper is in goal for its kicks.
            var guard = isHome ? teams.goalkeeperA! : teams.goalkeeperB!;
            Assert.True(Vector3.Distance(guard.Transform.Position, spot) < 12f);
            // Noted before the whistle, while the taker of this kick is still the current one.
            kickers.Add(teams.restarts.CurrentTaker!.Name);
            Press("ShootoutWhistleButton");
            Until(static () => IsShown("ShootoutNoGoalButton"), 40f);
            // Press tells whether the goal button took it, so a home kick that missed falls
            // through to the no-goal button. For away kicks the condition stops at isHome, and
            // they count as missed whatever the ball did.
            if (isHome && Find("ShootoutGoalButton").Press()) home++;
            else Press("ShootoutNoGoalButton");
        }

        // The winners have their moment, in which there is nothing to press and nothing more to score.
        Wait(2f);
        Assert.False(Get<MatchEndManager>().resultCanvas!.Owner.ActiveInHierarchy);
        Assert.False(IsShown("ShootoutPanel"));
        Assert.Contains(teams.A.Players.Concat(teams.B.Players), player => player.animator!.CurrentState().Is("Disappointed")
            || player.animator.CurrentState().Is("Sad Walk") || player.animator.CurrentState().Is("Wiping Sweat"));
        Wait(1.5f);
        Assert.False(MatchDataTransfer.IsPenaltyShootoutActive);
        // Equal only if no name occurs twice, so nobody has shot a second time.
        Assert.Equal(kickers.Distinct(), kickers);
        Assert.Equal(clock, Get<TimerController>().currentTime);
        Assert.True(home > 0);
        // Goals from the kicks are added to the ordinary goal fields, but they leave no match
        // events behind.
        Assert.Equal((home, 0), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
        Assert.Empty(MatchDataTransfer.MatchEvents);
        // The end of the shootout must book the match once, not once for each kick or for each
        // phase.
        Assert.Equal(1, RefereeData.Load().matchesPlayed);
        Assert.True(Get<MatchEndManager>().resultCanvas!.Owner.ActiveInHierarchy);
        Assert.Null(teams.forcedPenaltyTargetGoal);
        Assert.Contains($"{home}:0", SceneManager.FindByName("Occasion")!.Get<Label>()!.Text);
    }

    /// <summary>Also with a card that will send him off once it is decided.</summary>
    [Fact]
    public void However_soon_the_next_kick_is_whistled_the_keeper_jumps_for_it()
    {
        StartShootout();
        var keeper = Get<TeamAIManager>().goalkeeperA!.Get<AIGoalkeeperController>()!;
        // Every kick is retaken, so the home team stays on turn and the same keeper faces all six.
        for (int kick = 0; kick < 6; kick++)
        {
            Until(static () => IsShown("ShootoutWhistleButton"), 31f);
            Assert.False(IsJumping());
            Press("ShootoutWhistleButton");
            bool jumped = false;
            // The dive may be over before the verdict buttons come, so jumped holds on to a single
            // sighting. The buttons end the wait too, in case he never dives.
            Until(() => (jumped |= IsJumping()) || IsShown("ShootoutNoGoalButton"), 40f);
            Until(static () => IsShown("ShootoutNoGoalButton"), 15f);
            // A kick without a dive is accepted only if it was no goal; the kick's number is in
            // the message to find the round.
            Assert.True(jumped || !IsShown("ShootoutGoalButton"), $"kick {kick}");
            // Shown the card after the first kick, he still has to defend the other five.
            if (kick == 0) keeper.ReactToRedCard(SceneManager.FindByTag("Referee"));
            Press("ShootoutRetakeButton");
        }

        bool IsJumping() => Array.Exists(["Left Dive", "Right Dive", "Upper Dive", "Block Shot"], state => keeper.animator!.CurrentState().Is(state));
    }

    /// <summary>He protests still, is on his way off, or is gone while somebody runs to take his gloves.</summary>
    [Theory]
    [InlineData("protests")]
    [InlineData("leaves")]
    [InlineData("is gone")]
    public void Nobody_shoots_at_the_empty_goal_of_a_keeper_who_was_just_sent_off(string what)
    {
        SceneObject? sentOff = null;
        // The callback runs in open play, before the clock is moved on, so the sending-off is
        // already under way when the final whistle comes.
        StartShootout(() =>
        {
            sentOff = Get<TeamAIManager>().goalkeeperA!;
            CardBook.SendOff(sentOff.Get<AIPlayerController>()!, "", CardBook.Dismissal.Red);
            sentOff.Get<AIGoalkeeperController>()!.ReactToRedCard(null);
            var player = sentOff.Get<AIPlayerController>()!;
            // Meanwhile the ball may go out, and nobody is to be asked about it when time is up.
            var decisions = Get<BallDecisionReferee>();
            decisions.Enabled = false;
            // Picks how far he has got: "protests" goes on at once, "leaves" waits until he is
            // locked for the way off, and any other text waits until his object is inactive.
            Until(() => what switch { "protests" => true, "leaves" => player.IsSendOffLocked, _ => !sentOff.ActiveInHierarchy }, 60f);
            Wait(1f);
            // The ball is put back at rest on the pitch before the decisions are switched on
            // again, or they could find it out of play.
            Throw(Pitch.KickOffSpot, Vector3.Zero);
            decisions.Enabled = true;
        });
        var teams = Get<TeamAIManager>();
        Assert.False(sentOff!.ActiveInHierarchy);
        Until(static () => IsShown("ShootoutWhistleButton"), 15f);
        // goalkeeperA is read anew here, since the man sent off is inactive: whoever has replaced
        // him must already be near the goal.
        Assert.True(Vector3.Distance(teams.goalkeeperA!.Transform.Position, spot) < 12f);
        // A player still steered by the substitution would not be free for the shootout.
        Assert.DoesNotContain(teams.teamA, static player => player.IsSubstitutionControlled);
    }

    /// <summary>
    /// Goes to the monitor while the verdict is still open, so there is a finished kick to look at.
    /// </summary>
    [Fact]
    public void A_look_between_two_kicks_shows_the_last_one_and_sends_nobody_after_the_ball()
    {
        StartShootout();
        Until(static () => IsShown("ShootoutWhistleButton"), 31f);
        Press("ShootoutWhistleButton");
        Until(static () => IsShown("ShootoutNoGoalButton"), 40f);
        GoToTheMonitor();
        Get<RewindleBridge>().Replay.Position = 0.2f;
        Wait(0.1f);
        // Early in the replay the ball has to lie on the mark again, which shows that the
        // recording starts with this kick.
        Assert.True(Vector3.Distance(Ball.Position, spot) < 1f);
        Press("btnExitVAR");
        Wait(1f);
        var players = Get<TeamAIManager>().teamA;
        // Positions are compared after a pause, so a player who ran for the ball after the replay
        // would be more than 1 away from his old place.
        var before = players.ConvertAll(static player => player.Transform.Position);
        Wait(1f);
        Assert.All(players.Zip(before), static pair => Assert.True(Vector3.Distance(pair.First.Transform.Position, pair.Second) < 1f));
    }

    /// <summary>He whistles on his way to the monitor: the ball in the replay is another one.</summary>
    [Fact]
    public void A_kick_goes_on_after_a_replay_and_counts_for_what_it_was()
    {
        StartShootout();
        Until(static () => IsShown("ShootoutWhistleButton"), 31f);
        Press("ShootoutWhistleButton");
        // Speed above 5 means that the kick has been struck, so the review interrupts a ball in
        // flight.
        Until(static () => Ball.Velocity.Length() > 5f, 10f);
        GoToTheMonitor();
        Wait(8f);
        // However long he stays at the monitor, no verdict may be asked for; the kick is finished
        // only after he leaves.
        Assert.False(IsShown("ShootoutNoGoalButton"));
        Press("btnExitVAR");
        Until(static () => IsShown("ShootoutNoGoalButton"), 5f);
        // The expected answer comes from where the real ball ended: behind the goal line and less
        // than 3.7 from the middle. A ball moved by the replay would make the two disagree.
        Assert.Equal(Ball.Position.Z > Pitch.GoalLineB && MathF.Abs(Ball.Position.X) < 3.7f, IsShown("ShootoutGoalButton"));
    }

    [Fact]
    public void Who_steps_in_for_a_kicker_has_had_his_turn()
    {
        StartShootout();
        Until(static () => IsShown("ShootoutWhistleButton"), 31f);
        Press("ShootoutWhistleButton");
        var restarts = Get<TeamAIManager>().restarts;
        // Sent off after the whistle and before the shot, so a team-mate has to take over this
        // kick.
        restarts.CurrentTaker!.BeginSendOff();
        Until(static () => IsShown("ShootoutNoGoalButton"), 40f);
        var stoodIn = restarts.CurrentTaker;
        // Denies this kick and then plays the away team's kick, which brings the home team's next
        // taker forward. He must not be the one who stood in.
        foreach (string answer in (string[])["ShootoutNoGoalButton", "ShootoutWhistleButton", "ShootoutNoGoalButton"])
        {
            Until(() => IsShown(answer), 40f);
            Press(answer);
        }

        Assert.NotSame(stoodIn, restarts.CurrentTaker);
    }

    [Fact]
    public void A_team_of_which_nobody_is_left_to_shoot_has_lost()
    {
        StartShootout();
        Until(static () => IsShown("ShootoutWhistleButton"), 31f);
        Press("ShootoutWhistleButton");
        Until(static () => IsShown("ShootoutNoGoalButton"), 40f);
        Press("ShootoutNoGoalButton");
        var teams = Get<TeamAIManager>();
        // With the whole away team leaving, it cannot answer the home team's miss.
        foreach (var player in teams.TeamOf(TeamLabels.AwaySide).Players) player.BeginSendOff();
        Until(static () => MatchEndManager.isMatchEnded, 90f);
        // Nobody has scored, so the 3:0 is awarded and not the sum of the kicks.
        Assert.Equal((3, 0), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
        Assert.Contains("Abandoned", SceneManager.FindByName("Occasion")!.Get<Label>()!.Text);
    }

    /// <summary>It showed the end of extra time, and after the last kick the report came first.</summary>
    [Fact]
    public void Who_asks_for_a_look_at_the_last_kick_gets_it()
    {
        StartShootout();
        double began = GameTime.Now;
        // Three misses against three goals make 0:3, out of reach with two home kicks left. Since
        // they are added straight to the score, the match goes on until the next verdict, which
        // ends it.
        for (int i = 0; i < 6; i++) Get<PenaltyShootoutController>().Score.Add(i % 2 == 0, scored: i % 2 != 0);
        // The goal fields are separate from the kick score, so they have to be set to match it.
        FirstHalfData.AwayTeamGoals = 3;
        Until(static () => IsShown("ShootoutWhistleButton"), 31f);
        Press("ShootoutWhistleButton");
        Until(static () => IsShown("ShootoutNoGoalButton"), 40f);
        Press("ShootoutNoGoalButton");
        // The recording must reach back to the start of the shootout and hardly further, so a look
        // shows the kicks and not extra time.
        Assert.InRange(Get<VARFlowManager>().replay.Replay.Duration, GameTime.Now - began, GameTime.Now - began + 1);
        Get<VARFlowManager>().StartForcedVARReviewRequest();
        Until(static () => IsShown("ReviewCall"), 15f);
        // The request holds the end of the match back until it is answered; ignoring it lets the
        // end go ahead.
        Assert.False(MatchEndManager.isMatchEnded);
        Press("ReviewIgnoreButton");
        Wait(0.1f);
        Assert.True(MatchEndManager.isMatchEnded);
    }

    /// <summary>
    /// Checks the break in two steps: shortly after the whistle the pitch is still the active
    /// scene, and only later does the room load with extra time pending.
    /// </summary>
    [Fact]
    public void Everybody_walks_off_before_extra_time()
    {
        Play("--knockout", "--half", "2");
        Get<TimerController>().currentTime = 91f * 60f;
        Wait(0.1f);
        Press("AddedTimeConfirmButton");
        Wait(0.1f);
        Press("FinishMatchButton");
        Wait(3f);
        Assert.Equal(("Divere", false), (SceneManager.Active.Name, IsShown("FinishMatchButton")));
        Wait(2.5f);
        Assert.Equal(("HalftimeRoom", MatchDataTransfer.KnockoutMatchPhase.ExtraTimeFirstHalf), (SceneManager.Active.Name, MatchDataTransfer.PendingKnockoutPhase));
        // That break can wait like any other.
        Press("PauseButton");
        Assert.True(IsShown("PausePage"));
    }

    [Fact]
    public void A_goal_that_is_still_asked_about_spares_a_tie_its_extra_time()
    {
        Play("--knockout", "--half", "2");
        ClearTheWay();
        Throw(new Vector3(0f, 0.4f, 4f), new Vector3(0f, 1f, 20f));
        Wait(0.5f);
        Assert.True(IsShown("GoalButton"));
        // Time runs out with the goal button still unanswered. The goal is then counted, 0:1, and
        // the tie is decided, so the report can be signed.
        Get<TimerController>().currentTime = 107f * 60f;
        Wait(0.2f);
        Assert.Equal((0, 1), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
        Assert.True(IsShown("SignButton"));
    }

    /// <summary>Through the whole net between two frames, into the keeper's arms, over the bar.</summary>
    [Theory]
    [InlineData(2f, 1f, 400f, true)]
    [InlineData(-3.4f, 0.4f, 25f, true)]
    [InlineData(0f, 9f, 30f, false)]
    [InlineData(9f, 0f, 20f, false)]
    [InlineData(0f, 0f, 3f, false)]
    public void The_referee_is_offered_what_the_ball_allows(float right, float up, float ahead, bool goal)
    {
        StartShootout();
        Until(static () => IsShown("ShootoutWhistleButton"), 31f);
        Press("ShootoutWhistleButton");
        ClearTheWay();
        foreach (string keeper in (string[])["homePlayer1", "awayPlayer1"]) SceneManager.FindByName(keeper)!.SetActive(false);
        // The direction is right and up for every 11 forward, and ahead is the speed. With 9 to
        // the right the ball drifts far past the post, while a speed of 3 along the ground is too
        // slow to score.
        Throw(spot, Vector3.Normalize(new Vector3(right, up, 11f)) * ahead);
        Until(static () => IsShown("ShootoutNoGoalButton"), 15f);
        Assert.Equal(goal, IsShown("ShootoutGoalButton"));
        string kicker = Get<TeamAIManager>().restarts.CurrentTaker!.Name;
        // A retake has to undo the kick completely: same kicker, ball on the mark, no kick in the
        // score and no goal.
        Press("ShootoutRetakeButton");
        Assert.Equal(kicker, Get<TeamAIManager>().restarts.CurrentTaker!.Name);
        Assert.Equal(spot, Ball.Position);
        Assert.Empty(Get<PenaltyShootoutController>().Score.KicksOf(true));
        Assert.Equal(0, FirstHalfData.HomeTeamGoals);
    }

    [Theory]
    [InlineData("4", 1, 0)]
    [InlineData("2", 1, 1)]
    public void Nobody_shoots_where_nothing_is_to_be_decided(string half, int home, int away)
    {
        // At 1:0 the fourth half has a winner. At 1:1 the second half is level, but extra time is
        // still to come.
        Play("--knockout", "--half", half);
        (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals) = (home, away);
        Assert.False(Get<PenaltyShootoutController>().TryStartFromMatchEnd());
        Assert.False(MatchDataTransfer.IsPenaltyShootoutActive);
    }

    [Fact]
    public void A_tie_won_in_extra_time_is_reported_so()
    {
        Play("--knockout", "--half", "4");
        FirstHalfData.HomeTeamGoals = 1;
        Get<MatchEndManager>().EndMatch();
        Assert.StartsWith("After extra time", SceneManager.FindByName("Occasion")!.Get<Label>()!.Text);
    }

    [Fact]
    public void Most_penalties_go_in_wherever_they_are_aimed_at()
    {
        Play("--knockout", "--half", "4");
        var (taken, scored) = PenaltyTraining.Take(150, tuning: "", static _ => { });
        // Between 63 and 83 percent of the 150 kicks must go in.
        Assert.InRange(scored.Sum(), 95, 125);
        // The cast avoids whole-number division. A zone nobody aimed at would give 0/0, which is
        // outside the range and fails as well.
        for (int zone = 0; zone < taken.Length; zone++) Assert.InRange(scored[zone] / (float)taken[zone], 0.5f, 0.95f);
    }

    /// <summary>
    /// Takes the referee into the review during a shootout. The checking time is set to zero and he
    /// is placed at the monitor directly, so neither the delay nor the walk uses up the test's
    /// time.
    /// </summary>
    private static void GoToTheMonitor()
    {
        var review = Get<VARFlowManager>();
        (review.minCheck, review.maxCheck) = (0f, 0f);
        Assert.True(review.StartForcedVARReviewRequest());
        Until(() => review.state == VARFlowManager.State.Choice, 1f);
        review.OnGoVar();
        SceneManager.FindByTag("Referee")!.Transform.Position = SceneManager.FindByName("Monitor point")!.Transform.Position;
        Until(() => review.state == VARFlowManager.State.AtMonitor, 1f);
    }

    /// <summary>
    /// Plays the fourth half up to the shootout. The score has to be level when before returns, or
    /// the final assertion fails. The whistle button may not be there yet, so callers wait for it.
    /// </summary>
    private static void StartShootout(Action? before = null)
    {
        Play("--knockout", "--half", "4");
        before?.Invoke();
        // 7260 is 121 minutes, just past the 120 at which extra time ends.
        Get<TimerController>().currentTime = 7260f;
        Wait(0.1f);
        Press("AddedTimeConfirmButton");
        Wait(0.4f);
        Press("FinishMatchButton");
        Wait(0.5f);
        Assert.True(MatchDataTransfer.IsPenaltyShootoutActive);
    }
}
