using System.Numerics;
using Whistlemark.Art.Animation;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Players;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Tests.TeamAI;

public sealed class SetPieceTests : MatchInPlay
{
    public SetPieceTests()
    {
        Run(6);
        HasReferee = false;
    }

    [Theory]
    [InlineData(TeamSide.A)]
    [InlineData(TeamSide.B)]
    public void After_a_goal_the_others_kick_off_from_their_places(TeamSide conceded)
    {
        PutBall(Pitch.KickOffSpot);
        Teams.PrepareKickoff(conceded);
        Run(20);
        Assert.Equal(RestartPhase.KickoffWait, Teams.CurrentRestartPhase);
        var taker = Everybody.MinBy(player => Vectors.FlatDistance(player.Transform.Position, Ball.Position))!;
        Assert.Contains(taker, conceded == TeamSide.A ? Teams.teamA : Teams.teamB);
        Assert.All(Teams.teamA.Where(player => player != taker), static player => Assert.True(player.Transform.Position.Z < Pitch.KickOffSpot.Z));
        Assert.All(Teams.teamB.Where(player => player != taker), static player => Assert.True(player.Transform.Position.Z > Pitch.KickOffSpot.Z));
        Teams.StartKickoff();
        RunUntil(() => Teams.CurrentRestartPhase == RestartPhase.Live, 5);
    }

    /// <summary>Seven metres nearer to the goal is worth a man in the wall.</summary>
    [Theory]
    [InlineData(21f, 5)]
    [InlineData(21.9f, 5)]
    [InlineData(25.9f, 4)]
    [InlineData(29.9f, 3)]
    [InlineData(30.5f, 2)]
    [InlineData(36f, 1)]
    public void The_wall_grows_towards_the_goal(float fromGoal, int men)
    {
        var goal = Teams.goalTeamB!.Transform.Position;
        PutBall(goal + new Vector3(0f, 0f, -fromGoal - 9.15f));
        Ball.IsKinematic = true;
        Teams.PrepareFoul(TeamSide.A);
        Teams.SetupFreeKickWallAuto();
        Assert.Equal(RestartPhase.FreeKickWallWait, Teams.CurrentRestartPhase);
        var wall = Teams.restarts.FreeKick.Wall.Players.ToArray();
        Assert.Equal(men, wall.Length);

        Run(18);
        float line = goal.Z - fromGoal;
        Assert.All(wall, player => Assert.InRange(player.Transform.Position.Z, line - 0.5f, line + 0.5f));
        // Each may stop a step short of his place.
        Assert.Equal((men - 1) * 1.05f, wall.Max(static player => player.Transform.Position.X) - wall.Min(static player => player.Transform.Position.X),
            2f * Teams.wallValues.wallArriveDist);
        Assert.All(wall, static player => Assert.False(player.IsWallJumpLocked));
        Teams.NoteFreeKickStruck();
        Assert.All(wall, static player => Assert.True(player.IsWallJumpLocked));
        // The ball doesn't fly through them up there.
        Run(0.5f);
        Assert.All(wall, static player => Assert.InRange(player.Get<CapsuleCollider>()!.Center.Y, 1.2f, 1.5f));
        Run(1);
        Assert.All(wall, static player => Assert.Equal(0.9f, player.Get<CapsuleCollider>()!.Center.Y));
    }

    [Fact]
    public void Who_is_still_running_to_the_wall_does_not_jump()
    {
        PutBall(Teams.goalTeamB!.Transform.Position + new Vector3(0f, 0f, -31f));
        Ball.IsKinematic = true;
        Teams.PrepareFoul(TeamSide.A);
        Teams.SetupFreeKickWallAuto();
        Run(0.5f);
        Teams.NoteFreeKickStruck();
        Assert.All(Teams.restarts.FreeKick.Wall.Players, static player => Assert.False(player.IsWallJumpLocked));
    }

    /// <summary>Each made room for the other, and they ran on the spot until the kick.</summary>
    [Fact]
    public void Two_who_come_to_the_wall_from_either_side_both_get_there()
    {
        var goal = Teams.goalTeamB!.Transform.Position;
        PutBall(goal + new Vector3(0f, 0f, -39.65f));
        Ball.IsKinematic = true;
        Teams.PrepareFoul(TeamSide.A);
        Teams.SetupFreeKickWallAuto();
        var wall = Teams.restarts.FreeKick.Wall.Players;
        Assert.Equal(2, wall.Count);
        for (int i = 0; i < 2; i++) wall[i].SafeWarp(goal + new Vector3(i == 0 ? 0.9f : -0.9f, 0f, -30.5f));
        Run(5);
        Assert.All(wall, static player => Assert.Equal(AIPlayerController.AIRole.Idle, player.role));
    }

    /// <summary>Beside a corner flag there is no room behind the ball.</summary>
    [Fact]
    public void Who_keeps_his_distance_from_a_free_kick_stays_on_the_pitch()
    {
        PutBall(new Vector3(33f, Pitch.RestingBallHeight, Pitch.GoalLineB - 2f));
        Ball.IsKinematic = true;
        var player = Teams.teamB[4];
        player.SafeWarp(new Vector3(33.5f, player.Transform.Position.Y, Pitch.GoalLineB - 0.5f));
        Teams.PrepareFoul(TeamSide.A);
        Run(10);
        Assert.InRange(player.Transform.Position.Z, Pitch.GoalLineA, Pitch.GoalLineB);
        Assert.InRange(player.Transform.Position.X, Pitch.Left, Pitch.Right);
        Assert.True(Vectors.FlatDistance(player.Transform.Position, Ball.Position) > 8.7f);
    }

    /// <summary>Or he would kick the ball into somebody's back.</summary>
    [Fact]
    public void The_mates_of_who_takes_a_free_kick_leave_him_room()
    {
        PutBall(new Vector3(15f, Pitch.RestingBallHeight, -50f));
        Ball.IsKinematic = true;
        Teams.PrepareFoul(TeamSide.A);
        Run(12);
        // Where the ball comes to lie beside somebody who has found his place.
        var mates = Teams.teamA.Where(player => player != Teams.restarts.CurrentTaker).ToArray();
        foreach (var mate in mates)
        {
            Ball.Position = mate.Transform.Position.WithY(Pitch.RestingBallHeight) + Vector3.UnitX;
            Run(4);
            Assert.All(mates, player => Assert.True(Vectors.FlatDistance(player.Transform.Position, Ball.Position) > 3f));
        }
    }

    [Fact]
    public void A_throw_in_tells_how_it_goes()
    {
        var told = new List<string>();
        Teams.ThrowInDelayPauseChanged += paused => told.Add(paused ? "held" : "released");
        Teams.ThrowInExecutionStarted += () => told.Add("thrown");
        Teams.ThrowInEnded += () => told.Add("over");
        BeginThrowIn();
        Teams.SetThrowInDelayPaused(true);
        Run(8);
        Assert.Equal(["held"], told);
        Teams.SetThrowInDelayPaused(false);
        RunUntil(() => Teams.CurrentRestartPhase == RestartPhase.Live, 10);
        Assert.Equal(["held", "released", "thrown", "over"], told);
    }

    [Fact]
    public void Called_off_while_it_is_held_a_throw_in_is_released_first()
    {
        var told = new List<string>();
        BeginThrowIn();
        Teams.SetThrowInDelayPaused(true);
        Teams.ThrowInDelayPauseChanged += _ => told.Add("released");
        Teams.ThrowInEnded += () => told.Add("over");
        Teams.EndFoulImmediate();
        Assert.Equal(["released", "over"], told);
    }

    [Fact]
    public void Somebody_else_throws_when_the_thrower_is_sent_off()
    {
        BeginThrowIn();
        // The ball is in his hands by then.
        RunUntil(() => Ball.IsKinematic, 25);
        var thrower = Teams.restarts.ThrowIn.Taker!;
        thrower.BeginSendOff();
        RunUntil(() => Teams.CurrentRestartPhase == RestartPhase.Live, 15);
        Assert.NotSame(thrower, Teams.restarts.ThrowIn.Taker);
        Assert.InRange(Ball.Position.X, Pitch.Left - 4f, Pitch.Right + 4f);
    }

    /// <summary>The referee may ask for a look at any moment, also when somebody has the ball in his hands.</summary>
    [Fact]
    public void A_throw_in_is_taken_after_a_look_at_the_monitor()
    {
        var review = SceneManager.Find<RewindleBridge>()!;
        BeginThrowIn();
        RunUntil(() => Ball.Transform.Parent is not null, 25);
        Run(0.2);
        // During a review nobody asks whose ball the recorded one is.
        SceneManager.Find<BallDecisionReferee>()!.Enabled = false;
        review.StartPlaybackLoopFromLastSeconds(review.Replay.Duration);
        for (int i = 0; i < 8; i++)
        {
            Assert.InRange(Ball.Transform.Position.Y, 0f, 5f);
            Run(1);
        }

        review.StopVARPlaybackAndRestore();
        RunUntil(() => Teams.CurrentRestartPhase == RestartPhase.Live && Ball.Transform.Parent is null && Ball.Velocity.Length() > 3f, 10);
    }

    [Theory]
    [InlineData(TeamSide.A, true)]
    [InlineData(TeamSide.A, false)]
    [InlineData(TeamSide.B, true)]
    [InlineData(TeamSide.B, false)]
    public void A_corner_comes_into_the_box_from_each_side(TeamSide attacking, bool onTheRight)
    {
        var defending = attacking.Opposite();
        var spot = new RestartSpots().Corner(defending, onTheRight);
        // To a low one they dive from further away.
        Teams.cornerValues = Teams.cornerValues with { LowCrossChance = 0f };
        PutBall(spot);
        Teams.PrepareCorner(attacking);
        Run(16);
        Ball.Velocity = new Vector3(3f, 0f, 3f);
        Run(0.5);
        Assert.InRange(Vector3.Distance(Ball.Position, spot), 0f, 0.05f);
        int there = Everybody.Count(static player => player.HasSetPieceSlot
            && Vectors.FlatDistance(player.Transform.Position, player.CurrentSetPieceSlot.anchorPosition) < 2f);
        Assert.InRange(there, 17, 19);

        var target = Teams.CurrentCornerContext!.kickPlan.targetPoint;
        Teams.StartRestartFromUI();
        RunUntil(() => Teams.CurrentRestartPhase == RestartPhase.Live, 8);
        float apex = 0f;
        Run(1.6, () => apex = MathF.Max(apex, Ball.Position.Y));
        Assert.InRange(apex, 4.8f, 5.8f);
        Assert.InRange(Vectors.FlatDistance(Ball.Position, target), 0f, 8f);
        // While it is in the air it bends, and nobody forgets his man or his run.
        Assert.NotNull(Teams.CurrentCornerContext);
        var attackers = attacking == TeamSide.A ? Teams.teamA : Teams.teamB;
        Assert.Contains(attackers, player => Vectors.FlatDistance(player.Transform.Position, Ball.Position + Ball.Velocity * 0.25f) < 1f);
        RunUntil(() => Teams.CurrentCornerContext is null, 8);
        Run(0.1);
        Assert.DoesNotContain(Everybody, static player => player.role == AIPlayerController.AIRole.SetPiecePosition);
    }

    /// <summary>Nobody can jump for it, but one man dives, and his head gets to it.</summary>
    [Fact]
    public void A_low_corner_is_headed_in_a_dive()
    {
        Teams.cornerValues = Teams.cornerValues with { LowCrossChance = 1f };
        PutBall(new RestartSpots().Corner(TeamSide.B, onTheRight: true));
        Teams.PrepareCorner(TeamSide.A);
        Run(16);
        Teams.StartRestartFromUI();
        AIPlayerController? diver = null;
        RunUntil(() => (diver = Everybody.FirstOrDefault(static player => player.animator!.NextState().Is("3D_diving_header"))) is not null, 8);
        RunUntil(() => diver!.aiDivereKick!.LastKickTime == GameTime.Now, 0.6);
        Assert.InRange(Ball.Position.Y, 0.4f, 1.3f);
    }

    [Fact]
    public void A_decision_in_the_middle_of_a_corner_leaves_nothing_behind()
    {
        PutBall(new RestartSpots().Corner(TeamSide.B, onTheRight: true));
        Teams.PrepareCorner(TeamSide.A);
        Run(5);
        Teams.SetDecisionFreeze(true);
        Assert.Null(Teams.CurrentCornerContext);
        Assert.False(Ball.IsKinematic);
        Assert.DoesNotContain(Everybody, static player => player.HasSetPieceSlot);
        Teams.SetDecisionFreeze(false);
        Run(1);
        // The corner that was given is still to be taken.
        Teams.StartRestartFromUI();
        RunUntil(() => Teams.CurrentRestartPhase == RestartPhase.Live, 20);
    }

    [Fact]
    public void A_penalty_is_taken_with_everybody_else_behind_the_ball()
    {
        PutBall(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Pitch.PenaltyMarkDistance));
        Teams.PreparePenalty(TeamSide.A, keepExistingKicker: false);
        Run(18);
        var taker = Teams.restarts.Penalty.Taker!;
        Assert.All(Everybody.Where(player => player != taker), player => Assert.InRange(Ball.Position.Z - player.Transform.Position.Z, 10f, 13f));
        Teams.StartRestartFromUI();
        RunUntil(() => Teams.CurrentRestartPhase == RestartPhase.Live, 6);
    }

    [Fact]
    public void A_keeper_dives_for_a_penalty_instead_of_gliding_to_it()
    {
        for (ulong seed = 1; seed <= 6; seed++)
        {
            Begin(seed);
            Run(6);
            PutBall(new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Pitch.PenaltyMarkDistance));
            Teams.PreparePenalty(TeamSide.A, keepExistingKicker: false);
            Run(15);
            Teams.StartRestartFromUI();
            RunUntil(() => Teams.CurrentRestartPhase == RestartPhase.Live, 6);
            var keeper = Teams.goalkeeperB!;
            var animator = keeper.GetInChildren<Animator>()!;
            var last = keeper.Transform.Position;
            Run(0.7, () =>
            {
                float speed = Vectors.FlatDistance(keeper.Transform.Position, last) / GameTime.Delta;
                last = keeper.Transform.Position;
                if (animator.CurrentState().Is(Dive.Block)) Assert.InRange(speed, 0f, 2f);
            });
        }
    }

    public static TheoryData<RestartPhase, string, double> LostTakers()
    {
        var cases = new TheoryData<RestartPhase, string, double>();
        foreach (var phase in (RestartPhase[])[RestartPhase.KickoffWait, RestartPhase.FreeKickWait, RestartPhase.CornerWait, RestartPhase.PenaltyWait])
            foreach (string why in (string[])["sent off", "changed", "hurt"])
                foreach (double after in (double[])[-1, 0.6])
                    cases.Add(phase, why, after);
        return cases;
    }

    /// <summary>Before the whistle, or so many seconds after it, in the middle of his run-up.</summary>
    [Theory]
    [MemberData(nameof(LostTakers))]
    public void Somebody_else_steps_in_when_the_taker_is_lost(RestartPhase phase, string why, double after)
    {
        var goal = new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB);
        PutBall(phase switch
        {
            RestartPhase.KickoffWait => Pitch.KickOffSpot,
            RestartPhase.CornerWait => new RestartSpots().Corner(TeamSide.B, onTheRight: true),
            _ => goal - Vector3.UnitZ * (phase == RestartPhase.PenaltyWait ? Pitch.PenaltyMarkDistance : 25f),
        });
        if (phase == RestartPhase.KickoffWait) Teams.PrepareKickoff(TeamSide.A);
        else if (phase == RestartPhase.FreeKickWait) Teams.PrepareFoul(TeamSide.A);
        else if (phase == RestartPhase.CornerWait) Teams.PrepareCorner(TeamSide.A);
        else Teams.PreparePenalty(TeamSide.A, keepExistingKicker: false);
        Run(12);
        var taker = Teams.restarts.CurrentTaker!;
        if (after < 0) Lose();
        if (phase == RestartPhase.KickoffWait) Teams.StartKickoff();
        else Teams.StartRestartFromUI();
        if (after >= 0)
        {
            Run(after);
            if (Teams.CurrentRestartPhase == RestartPhase.Live) return;
            Lose();
        }

        Run(0.1);
        Assert.NotSame(taker, Teams.restarts.CurrentTaker);
        RunUntil(() => Teams.CurrentRestartPhase == RestartPhase.Live, 20);

        void Lose()
        {
            if (why == "sent off") taker.BeginSendOff();
            else if (why == "changed") taker.BeginSubstitutionControl(stopAgent: false);
            else taker.injury.Begin();
        }
    }

    private void BeginThrowIn()
    {
        var spot = new RestartSpots().ThrowIn(new Vector3(30f, 0f, -40f));
        PutBall(spot);
        Teams.BeginThrowIn(TeamSide.A, spot, forceRestart: false);
    }
}
