/*
 * Puts the ball out of play, in the net or at a foul, answers as the referee or stays silent, and
 * checks that the right side restarts and the ball moves again. Send places the ball, RunUntil
 * waits for the referee's question, Press answers it, and a further wait sees the kick or throw.
 * Clubs and sides of the scene differ: the home club plays as the home side in the first half and
 * as the away side in the second. The home side attacks the high goal in both.
 */
using System.Numerics;
using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Presentation;
using Whistlemark.Veterans;

namespace Whistlemark.Tests.Veterans;

/// <summary>However the ball goes out and whatever the referee says, play goes on.</summary>
public sealed class OldRestartTests : OldMatchTest
{
    /// <summary>
    /// Points in front of the middle of each goal, 4 units inside its line. The tests shift them
    /// along X to miss the goal or to pass the keeper.
    /// </summary>
    private static readonly Vector3 high = new(OldGround.Centre.X, 0.3f, OldGround.HighLine - 4f), low = new(OldGround.Centre.X, 0.3f, OldGround.LowLine + 4f);

    /// <summary>A club's button is the club's in both halves, whichever side of the scene it plays on.</summary>
    [Theory]
    [InlineData(1, "HomeThrowButton", -1f, true)]
    [InlineData(1, "AwayThrowButton", 1f, false)]
    [InlineData(2, "HomeThrowButton", 1f, false)]
    [InlineData(2, "AwayThrowButton", -1f, true)]
    [InlineData(1, "", 1f, true)]
    [InlineData(2, "", -1f, true)]
    public void The_side_that_was_given_the_ball_throws_it_in(int half, string answer, float side, bool homeSideThrows)
    {
        // Half 2 turns the buttons round: HomeThrowButton then gives the ball to the away side of
        // the scene. With no answer at all a thrower must still be chosen, within 4 s of the
        // question.
        Begin(half);
        Send(OldGround.Centre + new Vector3(side * 31f, 1f, 10f), new Vector3(side * 15f, 2f, 0f));
        RunUntil(static () => IsOffered("HomeThrowButton"), 3);
        if (answer.Length > 0) Press(answer);
        RunUntil(static () => SoccerPlayer.All.Any(static player => player.isThrowInForHomeTeam || player.isThrowInForAwayTeam), 4);
        var thrower = SoccerPlayer.All.First(static player => player.isThrowInForHomeTeam || player.isThrowInForAwayTeam);
        Assert.Equal(homeSideThrows, thrower.isHomeTeamPlayer);
        // A kick's time equals the present only in the step in which it happens. RunUntil looks
        // after every step and so stops at that very one.
        RunUntil(() => thrower.LastKickTime == GameTime.Now, 20);
        // Once thrown, the ball must be moved by physics again, or it could never come back over
        // the line.
        Assert.False(Ball.IsKinematic);
        RunUntil(() => OldGround.Holds(Ball.Position), 2);
    }

    /// <summary>Hasty as everybody is at first, the ball would be out at once.</summary>
    [Fact]
    public void A_kick_off_is_a_pass_that_somebody_can_take()
    {
        Begin();
        RunUntil(static () => SoccerPlayer.All.Any(static player => player.LastKickTime == GameTime.Now), 3);
        // Only the speed along the ground counts. The lower bound rules out a mere touch, the
        // upper one a shot over the touchline.
        Assert.InRange(Ball.Velocity.Flat().Length(), 5f, 24f);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void Beside_the_goal_it_is_a_corner_or_the_keepers_ball(bool isHigh, bool isCorner)
    {
        Begin();
        float outwards = isHigh ? 1f : -1f;
        // Twelve units beside the middle the ball misses the goal. At 18 units a second it needs
        // little more than 0.2 s for the 4 units to the line.
        Send((isHigh ? high : low) + Vector3.UnitX * 12f, new Vector3(0f, 2f, 18f * outwards));
        RunUntil(static () => IsOffered("CornerButton"), 3);
        Press(isCorner ? "CornerButton" : "GoalKickButton");
        // No step lies between the press and this check, so the answer itself has to open the
        // corner.
        Assert.Equal(isCorner, CornerManager.IsCornerActive);
        if (isCorner) RunUntil(static () => !CornerManager.IsCornerActive, 30);
        else RunUntil(() => Ball.IsKinematic, 8);
        // The keeper's ball is kinematic while he has it, so it must be let go as well as fast
        // before it counts as kicked.
        RunUntil(() => !Ball.IsKinematic && Ball.Velocity.Length() > 8f, 8);
        Assert.Equal("", CornerManager.currentCornerTrigger);
    }

    /// <summary>The ball came back into play while he thought.</summary>
    [Fact]
    public void A_corner_is_a_corner_though_the_keeper_has_the_ball()
    {
        Begin();
        Send(high + Vector3.UnitX * 12f, new Vector3(0f, 2f, 18f));
        RunUntil(static () => IsOffered("CornerButton"), 3);
        // The question is still open when the ball is put back in front of the goal, where the
        // keeper picks it up and it becomes his child.
        Send(high, Vector3.Zero);
        RunUntil(() => Ball.Transform.Parent is not null, 3);
        Press("CornerButton");
        // Read straight after the press, which must already have taken the ball from the keeper
        // and laid it at the corner.
        var corner = Ball.Position;
        RunUntil(static () => SoccerPlayer.currentCornerKickTaker is not null, 5);
        var taker = SoccerPlayer.currentCornerKickTaker!;
        // Stops at the kick or at the first movement of the ball, whichever comes first. If the
        // ball stirs before the kick, the taker's kick time isn't the present one and the next
        // line fails.
        RunUntil(() => taker.LastKickTime == GameTime.Now || Ball.Position != corner, 30);
        Assert.Equal(GameTime.Now, taker.LastKickTime);
    }

    /// <summary>The referee stumbles over it.</summary>
    [Theory]
    [InlineData(1f, 0f)]
    [InlineData(0f, 1f)]
    public void A_corner_is_taken_though_the_ball_rolls_away(float aside, float behind)
    {
        Begin();
        Send(high + Vector3.UnitX * 12f, new Vector3(0f, 2f, 18f));
        RunUntil(static () => IsOffered("CornerButton"), 3);
        Press("CornerButton");
        Run(1);
        // The sign turns the sideways push towards the nearer touchline, so the ball is moved
        // outwards whichever corner it lies at. The other case pushes it one unit back behind the
        // high goal line.
        Send(Ball.Position + new Vector3(aside * MathF.Sign(Ball.Position.X - OldGround.Centre.X), 0f, behind), Vector3.Zero);
        while (CornerManager.IsCornerActive)
        {
            // A ball that has strayed over a line during a corner must not raise a new question.
            Assert.False(IsOffered("CornerButton") || IsOffered("HomeThrowButton"));
            Run(0.1);
            // Bounds the loop, which would otherwise run for ever if the corner were never taken.
            Assert.InRange(GameTime.Now, 0, 60);
        }
    }

    [Theory]
    [InlineData(1, true, 1, 0)]
    [InlineData(1, false, 0, 1)]
    [InlineData(2, true, 0, 1)]
    [InlineData(2, false, 1, 0)]
    public void A_goal_is_the_clubs_that_attacks_there(int half, bool isHigh, int home, int away)
    {
        Begin(half);
        // The question is open from here on and nobody answers it: within 6 s the goal has to
        // count by itself.
        ShootAt(isHigh);
        // Another ball in the net changes nothing while he thinks, nor does his silence.
        Send(Ball.Position, Vector3.Zero);
        RunUntil(static () => Score != (0, 0), 6);
        Assert.Equal((home, away), Score);
        // Checked in the same step in which the score changed, so goal and return to the centre
        // spot belong together.
        Assert.Equal(OldGround.CentreSpot, Ball.Position);
        Run(0.1);
        // The crowd is the home club's: it cheers that club's goal in either half and boos the
        // other's.
        Assert.Same(home > 0 ? GameSounds.Cheer : GameSounds.Boo, SceneManager.Find<TeamAudioManager>()?.audioSource?.Clip);
        RunUntil(static () => IsOffered("StartMatchButton"), 34);
        Press("StartMatchButton");
        RunUntil(() => Vector3.Distance(Ball.Position, OldGround.CentreSpot) > 5f, 8);
        // Asked again after the new kick-off, as one goal must not be counted twice.
        Assert.Equal((home, away), Score);
    }

    [Fact]
    public void A_refused_goal_is_played_on_by_the_keeper()
    {
        Begin();
        ShootAt(isHigh: true);
        Press("NoGoalButton");
        // The ball is laid down for the goal kick by the press itself, before another step. The
        // keeper then takes it, which makes it kinematic, and kicks it out.
        Assert.Equal(OldGround.HighGoalKick, Ball.Position);
        RunUntil(() => Ball.IsKinematic, 8);
        RunUntil(() => Ball.Velocity.Length() > 8f, 8);
        Assert.Equal((0, 0), Score);
    }

    [Fact]
    public void The_whistle_ends_all_questions_and_only_a_ball_that_was_in_counts()
    {
        Begin();
        ShootAt(isHigh: true);
        // The half ends while the goal is still in question. The ball was in before the whistle,
        // so the goal counts at once and without an answer.
        Referee.FirstHalfMatch();
        Assert.Equal((1, 0), Score);
        Send(low + new Vector3(3f, 1.2f, 0f), new Vector3(0f, 1.5f, -25f));
        // Six seconds are as long as an unanswered goal may take to count, so a late one would
        // show by now.
        Run(6);
        Assert.Equal((1, 0), Score);
        Send(OldGround.Centre + new Vector3(31f, 1f, 10f), new Vector3(15f, 2f, 0f));
        Run(1);
        Assert.False(IsOffered("HomeThrowButton"));
    }

    /// <summary>The club that was fouled kicks, in its own direction; in the area it is a penalty.</summary>
    [Theory]
    [InlineData(1, "FoulHomeButton", true, true)]
    [InlineData(1, "FoulHomeButton", false, false)]
    [InlineData(1, "FoulAwayButton", false, true)]
    [InlineData(2, "FoulHomeButton", false, true)]
    [InlineData(2, "FoulAwayButton", true, true)]
    public void A_foul_is_a_free_kick_or_a_penalty(int half, string answer, bool isHigh, bool isPenalty)
    {
        Begin(half);
        // The ball rests 10 units from the goal line and 10 from the middle, inside the area at
        // either end. Whether that means a penalty depends on which goal the fouled club attacks.
        Send((isHigh ? high : low) + new Vector3(10f, 0f, isHigh ? -6f : 6f), Vector3.Zero);
        // Noted before the press, since a free kick must be taken from where the ball lay, only
        // set to its resting height.
        var spot = Ball.Position.WithY(OldGround.BallHeight);
        Press("FoulButton");
        Press(answer);
        // Reads as: the home club's button if and only if it is the first half. FoulAwayButton in
        // half 2 gives false == false, so the home side of the scene kicks.
        bool homeSideKicks = answer == "FoulHomeButton" == (half == 1);
        Assert.Equal(homeSideKicks, SoccerPlayer.currentFreeKickTaker!.isHomeTeamPlayer);
        if (isPenalty) Assert.Equal(isHigh ? 188.22f : 105.777f, Ball.Position.Z);
        else Assert.Equal(spot, Ball.Position);
        var taker = SoccerPlayer.currentFreeKickTaker;
        RunUntil(() => taker.LastKickTime == GameTime.Now, 20);
        // The taker shoots a penalty but passes a free kick.
        Assert.Equal(isPenalty, taker.LastKickWasShot);
        Assert.False(SoccerPlayer.IsFreeKickActive);
    }

    [Fact]
    public void A_free_kick_is_taken_though_the_referee_stands_in_the_way()
    {
        Begin();
        Press("FoulButton");
        Press("FoulHomeButton");
        var goal = SoccerPlayer.currentFreeKickTaker!.GoalTransform.Position;
        // A point 0.75 behind the ball, seen from the goal the taker aims at. The referee is put
        // 0.3 beside it at his own height, so he blocks the run-up and not the ball.
        var behindBall = Ball.Position - (goal - Ball.Position).Flat().NormalizedOrZero() * 0.75f;
        Referee.Transform.Position = (behindBall + Vector3.UnitX * 0.3f).WithY(Referee.Transform.Position.Y);
        RunUntil(static () => !SoccerPlayer.IsFreeKickActive, 20);
    }

    [Fact]
    public void Nobody_waits_for_a_taker_who_was_sent_off()
    {
        Begin();
        Press("FoulButton");
        Press("FoulHomeButton");
        var taker = SoccerPlayer.currentFreeKickTaker!;
        // The red name alone marks him as sent off, so the test needs no card and can catch him
        // while he is still on the pitch.
        taker.NameLabel!.Colour = SoccerPlayer.RedName;
        Run(0.1);
        Assert.NotEqual(taker, SoccerPlayer.currentFreeKickTaker);
        RunUntil(static () => !SoccerPlayer.IsFreeKickActive, 20);
        Send(OldGround.Centre + new Vector3(31f, 1f, 10f), new Vector3(15f, 2f, 0f));
        RunUntil(static () => IsOffered("HomeThrowButton"), 3);
        Press("HomeThrowButton");
        // Found without a step in between: the press has already chosen the thrower.
        var thrower = SoccerPlayer.All.First(static player => player.isThrowInForHomeTeam);
        RunUntil(() => Ball.Transform.Parent is not null, 15);
        // He disappears with the ball in his hands. The throw-in must end with him at once, and
        // the ball must not vanish or hang in the air.
        thrower.Owner.SetActive(false);
        Assert.DoesNotContain(SoccerPlayer.All, static player => player.isThrowInActive);
        // It falls on one side of the line or the other: somebody plays it, or the referee is asked once more.
        RunUntil(static () => IsOffered("HomeThrowButton") || SoccerPlayer.All.Any(static player => player.LastKickTime == GameTime.Now), 15);
    }

    /// <summary>
    /// Leaves the ball in the chosen goal with the question open. The 4 units to the line take
    /// about 0.16 s at this speed, so 2 s are ample.
    /// </summary>
    private void ShootAt(bool isHigh)
    {
        // Out of the keeper's reach.
        Send((isHigh ? high : low) + new Vector3(3f, 1.2f, 0f), new Vector3(0f, 1.5f, isHigh ? 25f : -25f));
        RunUntil(static () => IsOffered("GoalButton"), 2);
    }
}
