/*
 * Follows a ball that goes out or into a goal through the question to the referee, the answer and
 * the restart, and also covers half-time, the end of the match and the officials' gestures. Throw
 * gives the ball a place and a speed, Wait or Until lets the game react, and Press answers by a
 * button's name. The question is read from BallDecisionReferee and the restart from TeamAIManager.
 * Growing Z leads to goal B and falling Z to goal A, while X runs across the pitch.
 */
using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Tests.Refereeing;

public sealed class DecisionTests : RefereeingTest
{
    private static readonly Vector3 nearGoalB = new(0f, 0.4f, 2f);

    /// <summary>
    /// Three numbers for the place and three for the speed. The third case rolls in with no lift at
    /// all. The last one drifts sideways near the corner as well, yet must be a corner and not a
    /// throw-in.
    /// </summary>
    [Theory]
    [InlineData(30f, 0.4f, -60f, 16f, 2f, 0f, DecisionType.ThrowIn)]
    [InlineData(0f, 0.4f, 2f, 0f, 2f, 30f, DecisionType.GoalB_Goal)]
    [InlineData(0f, 0.25f, 4f, 0f, 0f, 6f, DecisionType.GoalB_Goal)]
    [InlineData(3f, 1f, -98f, 1.5f, 1f, -28f, DecisionType.GoalA_Goal)]
    [InlineData(10f, 0.4f, 2f, 0f, 2f, 20f, DecisionType.GoalB_Corner)]
    [InlineData(33f, 0.4f, 4f, 6f, 1f, 18f, DecisionType.GoalB_Corner)]
    public void A_ball_that_leaves_the_field_is_a_question(float x, float y, float z, float right, float up, float ahead, DecisionType expected)
    {
        Play();
        ClearTheWay();
        Throw(new Vector3(x, y, z), new Vector3(right, up, ahead));
        Wait(1.2f);
        Assert.Equal(expected, Get<BallDecisionReferee>().lastDecision);
    }

    /// <summary>The whistle is his from its minute on; only much later it blows by itself.</summary>
    [Theory]
    [InlineData("--half 1", 44, 60)]
    [InlineData("--half 1 --knockout", 44, 60)]
    [InlineData("--half 3 --knockout", 105, 120)]
    public void Half_time_waits_for_the_referee(string half, int offered, int latest)
    {
        Play(half.Split(' '));
        var clock = Get<TimerController>();
        // One second short of the minute: for 44 that is 2639 seconds, and the button may not be
        // there yet.
        clock.currentTime = offered * 60f - 1f;
        Assert.False(IsShown("FirstHalfButton"));
        Wait(1f);
        Assert.Equal((true, true), (IsShown("FirstHalfButton"), clock.isMatchStarted));
        // Ten seconds before the latest minute. They must not be over after 0.2 seconds of play
        // but must be after 1.2, so the match clock runs at more than eight times the speed of the
        // game.
        clock.currentTime = latest * 60f - 10f;
        Wait(0.2f);
        Assert.True(clock.isMatchStarted);
        Wait(1f);
        Assert.Equal((false, false, false), (clock.isMatchStarted, IsShown("FirstHalfButton"), IsShown("FoulButton")));
    }

    /// <summary>A goal shortly before half-time: the break comes first.</summary>
    [Fact]
    public void Nobody_kicks_off_while_everybody_walks_off()
    {
        Play();
        Wait(2f);
        ClearTheWay();
        Throw(new Vector3(0f, 0.4f, 4f), new Vector3(0f, 1f, 22f));
        Wait(0.5f);
        Press("GoalButton");
        Wait(1f);
        // Blown one second after the goal was given, while the kick-off is still being prepared.
        Get<MatchWhistles>().UI_Match_WhistleFirstHalfFinished();
        // Looks every tenth of a second for 4.5 seconds, so that a button which only flashes up is
        // caught as well.
        for (int i = 0; i < 45; i++)
        {
            Wait(0.1f);
            Assert.False(IsShown("StartMatchButton"));
        }
    }

    [Fact]
    public void Complaints_about_a_goal_that_is_refused_end_with_the_goal_kick()
    {
        Play();
        Wait(2f);
        var teams = Get<TeamAIManager>();
        // A chance of 1 makes the protest certain, so the test doesn't hang on a draw.
        teams.reactionValues = teams.reactionValues with { protestChance = 1f };
        ClearTheWay();
        Throw(new Vector3(0f, 0.4f, 4f), new Vector3(0f, 1f, 22f));
        Wait(0.5f);
        // The goalkeeper is at home for the kick.
        SceneManager.FindByName("awayPlayer1")!.Transform.Position = new Vector3(0f, 0.14f, 0f);
        Press("NoGoalButton");
        Wait(1f);
        Assert.True(teams.IsFacingProtest);
        // The restart has to get back to live play within eight seconds, and the protest may not
        // outlast it.
        Until(() => teams.IsNormalLivePlay, 8f);
        Assert.False(teams.IsFacingProtest);
    }

    [Fact]
    public void At_half_time_the_keepers_walk_off_as_well()
    {
        Play();
        Wait(2f);
        // Positions are values, so the dictionary keeps where the keepers stood at the whistle
        // while they walk on.
        var before = SceneManager.FindAll<AIGoalkeeperController>().ToDictionary(static keeper => keeper, static keeper => keeper.Transform.Position);
        Get<MatchWhistles>().UI_Match_WhistleFirstHalfFinished();
        Wait(4f);
        // Assert.All also passes on an empty collection, so the number is checked first.
        Assert.Equal(2, before.Count);
        // Ten to twenty metres in four seconds: he neither stayed at his goal nor jumped to the
        // exit.
        Assert.All(before, static left => Assert.InRange(Vector3.Distance(left.Key.Transform.Position, left.Value), 10f, 20f));
    }

    [Fact]
    public void Behind_the_report_nobody_plays_on()
    {
        Play("--half", "2");
        Wait(2f);
        Get<MatchEndManager>().EndMatch();
        double ended = GameTime.Now;
        Wait(12f);
        // Hidden players are searched too, since a kick from one of them would also have come
        // after the end.
        Assert.DoesNotContain(SceneManager.FindAll<AIDivereKick>(includeInactive: true), kick => kick.LastKickTime > ended);
    }

    [Fact]
    public void Whoever_keeps_quiet_for_ten_real_seconds_gives_the_likeliest_answer()
    {
        Play();
        ClearTheWay();
        Throw(nearGoalB, new Vector3(0f, 1f, 20f));
        Wait(0.5f);
        double asked = GameTime.RealNow;
        // Slows the game so that the two clocks part: ten real seconds are now only six of the
        // game. A limit counted in game time would take nearly 17 real seconds and miss the range.
        GameTime.Scale = 0.6f;
        while (FirstHalfData.HomeTeamGoals == 0 && GameTime.RealNow < asked + 20) Runtime.Step();
        // The lower bound is 9.5 because the question may have come up during the half second
        // before the time was noted.
        Assert.InRange(GameTime.RealNow - asked, 9.5, 10.1);
        Assert.Equal(RestartPhase.KickoffWait, Get<TeamAIManager>().CurrentRestartPhase);
    }

    /// <summary>Both goals in both halves: the clubs change ends, the goals don't.</summary>
    [Theory]
    [InlineData("1", 4f, 20f, 1, 0)]
    [InlineData("1", -100f, -20f, 0, 1)]
    [InlineData("2", 4f, 20f, 0, 1)]
    [InlineData("2", -100f, -20f, 1, 0)]
    public void A_goal_counts_for_the_club_that_attacks_there(string half, float z, float speed, int home, int away)
    {
        // In the second half the same throw counts for the other club, which the expected scores
        // show by changing places.
        Play("--half", half);
        ClearTheWay();
        Throw(new Vector3(0f, 0.4f, z), new Vector3(0f, 1f, speed));
        Wait(0.5f);
        Press("GoalButton");
        Assert.Equal((home, away), (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals));
        // No Wait in between: the ball must be on the spot as soon as the answer is given.
        Assert.Equal(Whistlemark.Art.Stadium.Pitch.KickOffSpot, Ball.Position);
    }

    [Fact]
    public void A_throw_that_never_comes_in_is_a_new_question()
    {
        Play();
        Throw(new Vector3(34f, 0.4f, -60f), new Vector3(8f, 1f, 0f));
        Wait(0.5f);
        Press("AwayThrowButton");
        var referee = Get<BallDecisionReferee>();
        // The answer has closed the first question, which leaves room for another.
        Assert.False(referee.decisionKey);
        var teams = Get<TeamAIManager>();
        // Gives the throw up to 30 seconds to be taken. The ball is then laid down beyond the
        // sideline without any speed.
        for (int i = 0; i < 1800 && teams.CurrentRestartPhase == RestartPhase.ThrowPlay; i++) Runtime.Step();
        Throw(new Vector3(35.5f, 0.25f, -55f), Vector3.Zero);
        Wait(2f);
        Assert.Equal(DecisionType.ThrowIn, referee.lastDecision);
    }

    [Fact]
    public void Who_is_called_away_from_a_throw_takes_his_arms_down()
    {
        Play();
        Throw(new Vector3(34f, 0.4f, -60f), new Vector3(8f, 1f, 0f));
        Wait(0.5f);
        Press("AwayThrowButton");
        var teams = Get<TeamAIManager>();
        // While there is no taker the comparison with true is false, so this waits both for the
        // man and for his throwing pose.
        Until(() => teams.restarts.CurrentTaker?.animator!.CurrentState().Is("Throw In") == true, 30f);
        // Held on to here, because the foul ends the throw and the restart may then have another
        // taker or none.
        var thrower = teams.restarts.CurrentTaker!;
        Press("FoulButton");
        Press("FoulHomeButton");
        Wait(0.3f);
        Assert.True(thrower.animator!.CurrentState().Is(AIPlayerController.LocomotionState));
    }

    [Fact]
    public void The_ball_waits_on_the_spot_of_a_free_kick_for_the_whistle()
    {
        Play();
        Wait(3f);
        Press("FoulButton");
        Wait(0.2f);
        Press("FoulAwayButton");
        var spot = Ball.Position;
        // Pushes the ball a metre off the spot. It has to be put back, and not just be left alone.
        Ball.Position += Vector3.UnitX;
        Wait(4f);
        Assert.True(Vector3.Distance(spot, Ball.Position) < 0.001f);
        Assert.False(IsShown("FoulButton"));

        Press("StartFoulPanelCallOff");
        Wait(0.1f);
        Assert.True(IsShown("FoulButton"));
        // Calling the free kick off leads straight back to live play, without a kick.
        Assert.Equal(RestartPhase.Live, Get<TeamAIManager>().CurrentRestartPhase);
    }

    /// <summary>Held up for as long as the referee likes, then played at once.</summary>
    [Theory]
    [InlineData(34f, -60f, 8f, 0f, "AwayThrowButton", "ThrowDelayButton")]
    [InlineData(20f, 4f, 0f, 8f, "GoalKickButton", "GoalKickDelayButton")]
    public void A_restart_waits_for_the_referee(float x, float z, float right, float ahead, string answer, string delay)
    {
        Play();
        Throw(new Vector3(x, 0.4f, z), new Vector3(right, 1f, ahead));
        Wait(1f);
        Press(answer);
        Wait(0.2f);
        // The first press holds the restart up and the second one below lets it go.
        Press(delay);
        Wait(40f);
        Assert.True(IsShown(delay));
        Press(delay);
        // A speed above 5 tells that the ball was really played and didn't just roll.
        Until(static () => Ball.Velocity.Length() > 5f, 15f);
        Assert.False(IsShown(delay));
    }

    /// <summary>Or his save would be taken for a goal kick.</summary>
    [Fact]
    public void A_keeper_who_only_parries_touched_the_ball_last()
    {
        Play();
        var teams = Get<TeamAIManager>();
        // One team has to have the ball first, so that the keeper of the other is the one whose
        // touch changes something.
        Until(() => teams.teamA.Concat(teams.teamB).Any(static player => player.HasBall), 20f);
        bool isOfA = teams.teamA.Exists(static player => player.HasBall);
        var keeper = (isOfA ? teams.goalkeeperB : teams.goalkeeperA)!.Transform;
        string theirs = TeamLabels.TeamSideToHomeAway(isOfA ? TeamAIManager.TeamSide.B : TeamAIManager.TeamSide.A);
        // Makes sure that the keeper's team isn't already down as the last to touch, or the final
        // check would prove nothing.
        Assert.NotEqual(theirs, Get<BallDecisionReferee>().Logger.GetLastTouchTeam(false));
        // Nine metres before the keeper and flying at him with a speed of 20: it arrives after
        // about 0.45 seconds, within the wait below.
        Throw(keeper.Position + keeper.Forward * 9f + Vector3.UnitY, keeper.Forward * -20f + Vector3.UnitY * 2f);
        Wait(0.7f);
        Assert.Equal(theirs, Get<BallDecisionReferee>().Logger.GetLastTouchTeam(false));
    }

    /// <summary>He runs as long as the last defender does, and that turns his shoulders.</summary>
    [Theory]
    [InlineData(TeamSide.A, 1f)]
    [InlineData(TeamSide.B, -1f)]
    public void An_assistants_flag_points_the_way_that_the_team_attacks(TeamSide attacking, float way)
    {
        Play();
        var assistant = Get<AssistantRefereeController>();
        foreach (float from in (float[])[-102f, 0f])
        {
            // Moves him along the line only and keeps his X and Y, so that the flag is tried from
            // both ends of his run.
            assistant.agent!.Warp(assistant.Transform.Position with { Z = from });
            Wait(1f);
            assistant.PointTowards(attacking);
            Wait(1f);
            var body = assistant.animator!;
            var hand = body.Transform.ToWorldPoint(body.BoneMatrices[(int)Bone.RightHand].Translation);
            // Multiplying by the direction lets one comparison serve both teams: the hand has to
            // be more than 0.2 ahead of him on the side of the attack.
            Assert.True((hand.Z - assistant.Transform.Position.Z) * way > 0.2f);
        }
    }

    /// <summary>Whichever way he looks himself.</summary>
    [Theory]
    [InlineData("FoulHomeButton", Bone.LeftHand, 1f)]
    [InlineData("FoulAwayButton", Bone.RightHand, -1f)]
    public void The_referee_points_the_way_of_a_free_kick(string award, Bone hand, float way)
    {
        Play();
        // The arm is still up from the first whistle.
        Wait(2f);
        var referee = SceneManager.FindByTag("Referee")!;
        // Turned to look across the pitch, so that an arm which merely follows his own gaze would
        // point the wrong way.
        referee.Transform.Rotation = Rotations.Look(Vector3.UnitX);
        Press("FoulButton");
        Press(award);
        Wait(1f);
        var body = referee.GetInChildren<Animator>()!;
        // Bone matrices are relative to the body, so the hand is brought into world space before
        // its Z is compared with the referee's.
        Assert.True((body.Transform.ToWorldPoint(body.BoneMatrices[(int)hand].Translation).Z - referee.Transform.Position.Z) * way > 0.4f);
    }
}
