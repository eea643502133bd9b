/*
 * Plays long stretches of a match and checks rules that must hold at every step, or counts that
 * must fall within a range over the whole stretch. Most tests pass a callback to Run, which looks
 * at the players after each step and asserts or collects. Tests that need more variety call Begin
 * again with further seeds. Others take the referee or the team manager out of play, to look at a
 * single movement, header or flight undisturbed.
 */
using Whistlemark.Art.Stadium;
using Whistlemark.Bench.Matches;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Physics;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Tests.TeamAI;

public sealed class OpenPlayTests : MatchInPlay
{
    /// <summary>One has the ball, one goes for it, and nobody else leaves his work for it.</summary>
    [Fact]
    public void Nobody_swarms_round_the_ball()
    {
        int live = 0;
        Run(120, () =>
        {
            // Restarts and stoppages have other roles, so such steps are neither checked nor
            // counted.
            if (Teams.CurrentRestartPhase != TeamAIManager.RestartPhase.Live || !Teams.IsNormalLivePlay) return;
            live++;
            Assert.InRange(Everybody.Count(static player => player.role == AIRole.BallCarrier), 0, 1);
            Assert.InRange(Teams.teamA.Count(static player => player.role == AIRole.BallSeeker), 0, 1);
            Assert.InRange(Teams.teamB.Count(static player => player.role == AIRole.BallSeeker), 0, 1);
        });
        // More than 3600 steps, which is one of the two minutes, must have been live. Otherwise
        // the checks above would have proved little.
        Assert.True(live > 60 * 60, $"{live / 60} s of play");
    }

    [Fact]
    public void Beside_a_man_who_lies_on_the_grass_a_mate_goes_for_the_ball()
    {
        RunUntil(() => Teams.IsNormalLivePlay, 30);
        HasReferee = false;
        var felled = Teams.teamA[5];
        felled.falling.Fall();
        // Half a metre away, the fallen man is the nearest to the ball, which tempts the team to
        // leave it to him.
        PutBall(felled.Transform.Position + new System.Numerics.Vector3(0.5f, 0.1f, 0f));
        Run(1);
        Assert.True(felled.IsKnockedDown);
        // The "or" joins the two roles into one pattern, so the fallen man is excluded from both.
        Assert.Contains(Teams.teamA, player => player != felled && player.role is AIRole.BallCarrier or AIRole.BallSeeker);
    }

    [Fact]
    public void Teams_keep_their_lines_and_spread_out_with_the_ball()
    {
        // Holds the widths of both teams from all steps. Minimum and maximum then show how far a
        // team draws together and how far it spreads.
        var widths = new List<float>();
        Run(150, () =>
        {
            foreach (var team in (Team[])[Teams.A, Teams.B])
            {
                // A shape that isn't valid has no lines to compare and would spoil the widths.
                if (!team.Shape.IsValid) continue;
                Assert.True(team.Shape.BackLineDepth < team.Shape.MidfieldDepth && team.Shape.MidfieldDepth < team.Shape.ForwardLineDepth);
                widths.Add(team.Shape.Width);
            }
        });
        Assert.InRange(widths.Min(), 41.9f, 43f);
        Assert.InRange(widths.Max(), 56f, 58.1f);
        // Not at once: a team needs time to spread.
        Assert.Contains(widths, static width => width is > 47f and < 53f);
    }

    /// <summary>He goes on forward with his team, however long he had the ball.</summary>
    [Fact]
    public void After_a_long_run_with_the_ball_nobody_runs_back_to_where_he_got_it()
    {
        Run(5);
        HasReferee = false;
        // With the manager off, nobody but the test gives him roles and targets.
        Teams.Enabled = false;
        var player = Teams.teamA[8];
        var place = player.Transform.Position;
        var ahead = Vectors.NormalizedOrZero(Vectors.Flat(player.opponentGoal!.Transform.Position - place));
        player.SetRole(AIRole.Attacker);
        Follow(place);
        player.SetRole(AIRole.BallCarrier);
        // The warp stands for a long run with the ball: he is now 20 m beyond the target he had as
        // an attacker.
        player.SafeWarp(place + ahead * 20f);
        Run(0.2);
        player.SetRole(AIRole.Attacker);
        var from = player.Transform.Position;
        // The new target lies 10 m further on. Only the movement along the line to the goal is
        // measured, so a run back to the old place would come out negative.
        Follow(place + ahead * 30f);
        Assert.InRange(System.Numerics.Vector3.Dot(player.Transform.Position - from, ahead), 0.3f, 10f);

        void Follow(System.Numerics.Vector3 target)
        {
            player.SetDynamicTeamShapeTarget(target, target, 4f, 0.2f, 0.5f, 0f);
            Run(1);
        }
    }

    /// <summary>They touch and bump, but where one man stands there is no other. Only a tackle goes into somebody.</summary>
    [Fact]
    public void Nobody_stands_in_anybody()
    {
        const int Halves = 3;
        int inside = 0;
        for (ulong seed = 1; seed <= Halves; seed++)
        {
            Begin(seed);
            Run(175, () =>
            {
                // Keepers are added because Everybody leaves them out. Teams is read at each step,
                // as Begin replaces it for every seed.
                var standing = Everybody.Where(static player => player is { IsActiveAndEnabled: true, IsTackling: false, IsKnockedDown: false })
                    .Select(static player => player.Owner).Append(Teams.goalkeeperA!).Append(Teams.goalkeeperB!).ToArray();
                for (int i = 0; i < standing.Length; i++)
                    for (int j = i + 1; j < standing.Length; j++)
                        if (Vectors.FlatDistance(standing[i].Transform.Position, standing[j].Transform.Position) < 0.3f) inside++;
            });
        }

        // Steps become seconds, averaged over the halves: 135 counted overlaps give 135 / 60 / 3 =
        // 0.75 s, the most that is allowed.
        Assert.InRange(inside / 60f / Halves, 0f, 0.75f);
    }

    [Fact]
    public void The_foot_is_at_the_ball_in_nine_of_ten_kicks()
    {
        var eye = new KickEye();
        eye.Enter();
        Run(175, () => eye.Look(tell: null));
        // A share means little when few kicks were seen, so their number is checked first.
        Assert.InRange(eye.Count, 20, 120);
        Assert.InRange(eye.ShareAtBall, 0.9f, 1f);
    }

    /// <summary>Every kind of run occurs, one at a time, and somebody always stays behind the ball.</summary>
    [Fact]
    public void Players_make_all_kinds_of_runs()
    {
        var seen = new HashSet<FootballMovementIntent>();
        // Remembers each player's latest assignment by its number, so that one lasting many steps
        // counts as begun only once.
        var last = new Dictionary<AIPlayerController, int>();
        for (ulong seed = 1; seed <= 3; seed++)
        {
            Begin(seed);
            Run(175, () =>
            {
                foreach (var team in (Team[])[Teams.A, Teams.B])
                {
                    int begun = 0;
                    foreach (var player in team.Players)
                    {
                        if (!player.HasActiveTacticalAssignment) continue;
                        var run = player.CurrentTacticalAssignment;
                        seen.Add(run.intent);
                        if (last.GetValueOrDefault(player) == run.assignmentId) continue;
                        last[player] = run.assignmentId;
                        // The passer's offer comes with his pass and not with the team's turn.
                        if (run.intent != FootballMovementIntent.OfferPassingLane) begun++;
                    }

                    // Counted for each team in each step: two runs that begin together fail, even
                    // if both are of different kinds.
                    Assert.InRange(begun, 0, 1);
                    Assert.InRange(team.Players.Count(static player => IsAdvancedAttackingIntent(player.CurrentFootballMovementIntent)), 0, 3);
                }
            });
        }

        // The set holds each kind once, so five means that five different kinds in this range of
        // the enumeration have occurred.
        Assert.Equal(5, seen.Count(static run => run is >= FootballMovementIntent.SupportBall and <= FootballMovementIntent.DiagonalRun));
        Assert.InRange(seen.Count(IsAdvancedAttackingIntent), 4, 6);
    }

    [Fact]
    public void The_same_seed_gives_the_same_match()
    {
        Assert.Equal(PlayMinute(7), PlayMinute(7));
        // Without this, a match that ignored its seed would pass the line above.
        Assert.NotEqual(PlayMinute(7), PlayMinute(8));

        string PlayMinute(ulong seed)
        {
            Begin(seed);
            Run(60);
            // The places of all field players after a minute, as text: one small difference along
            // the way is likely to have grown by then.
            return string.Join(" ", Everybody.Select(static player => player.Transform.Position));
        }
    }

    [Fact]
    public void While_the_referee_thinks_everybody_holds_his_place()
    {
        // Somebody must have the ball first, or the freeze would have nothing to take away.
        RunUntil(() => Teams.CurrentRestartPhase == TeamAIManager.RestartPhase.Live && Teams.possessingTeam != 0, 30);
        Teams.SetDecisionFreeze(true);
        Run(1, () =>
        {
            Assert.Equal(0, Teams.possessingTeam);
            Assert.All(Everybody, static player => Assert.False(player.HasActiveTacticalAssignment));
        });
        Teams.SetDecisionFreeze(false);
        // After the freeze is lifted, play must recover by itself: a team has to win the ball
        // within ten seconds.
        RunUntil(() => Teams.possessingTeam != 0, 10);
    }

    [Fact]
    public void A_high_cross_is_for_who_can_be_there_to_jump()
    {
        int planned = 0;
        // In some halves nobody gets as far as that.
        for (ulong seed = 1; seed <= 4; seed++)
        {
            Begin(seed);
            // High ones are wanted, and from anywhere.
            Teams.crossValues = Teams.crossValues with
            {
                crossFinalThirdThreshold = 0.6f, crossWideThreshold = 0f, crossRequiredAdvantageOverExistingPlan = -1f, maximumCrossLaneRisk = -1f,
            };
            Run(120, Check);
        }

        Assert.True(planned > 5, $"{planned} planned");

        void Check()
        {
            // Any mate will do as the one proposed; the check below uses the receiver named in the
            // plan.
            if (Teams.currentPossessor is not { } passer || Teams.TeamOf(passer)!.Players.Find(mate => mate != passer) is not { } mate) return;
            if (!Teams.TryBuildOpenPlayCrossPlan(passer, mate, default, false, default, false, Ball.Position, out var plan)) return;
            if (plan.mode != TeamAIManager.OpenPlayCrossMode.LoftedCross) return;
            planned++;
            float runs = Vectors.FlatDistance(plan.receiver!.Position, plan.targetPoint) / plan.receiver.sprintSpeed;
            // He must reach the target at least 0.35 s before the ball, to have time to jump. For
            // a flight of 1.5 s he may run 1.15 s, which is about 8 m at 7 m/s.
            Assert.InRange(runs, 0f, plan.travelTime - 0.35f);
        }
    }

    [Fact]
    public void Some_headers_are_on_target_and_most_are_not()
    {
        var (player, goal) = (Teams.teamA[^1], Teams.opponentGoalA!.Transform.Position);
        int onTarget = 0;
        for (int i = 0; i < 200; i++)
        {
            PutBall(new System.Numerics.Vector3(goal.X + 2f, 2.2f, goal.Z - 7f));
            player.aiDivereKick!.PerformHeader(forGoal: true);
            // No steps are run: the flight is worked out from the velocity after the header. Seven
            // metres at 14 m/s take 0.5 s, in which gravity of 9.81 pulls the ball down by about
            // 1.2 m.
            float seconds = (goal.Z - Ball.Position.Z) / Ball.Velocity.Z;
            var arrives = Ball.Position + Ball.Velocity * seconds + PhysicsWorld.Gravity * (seconds * seconds / 2f);
            if (MathF.Abs(arrives.X - goal.X) < Pitch.GoalWidth / 2f && arrives.Y < Pitch.GoalHeight) onTarget++;
        }

        // Between 10 and 40 per cent of the 200 headers.
        Assert.InRange(onTarget, 20, 80);
    }

    /// <summary>On flat ground and untouched, a planned long ball comes down where and when the team expects it.</summary>
    [Theory]
    [InlineData(20f, 2.5f)]
    [InlineData(32f, 4.5f)]
    [InlineData(45f, 6.5f)]
    public void A_long_ball_comes_down_where_it_was_meant_to(float distance, float height)
    {
        HasReferee = false;
        Teams.Enabled = false;
        // Nobody may touch the ball on its way, so all field players are taken off the pitch.
        foreach (var player in Everybody) player.Owner.SetActive(false);
        PutBall(Pitch.KickOffSpot with { X = -22f });
        var from = Ball.Position;
        // Normalising makes the distance exact whatever the direction: 45 m become about 42 m
        // along X and 17 m along Z.
        var target = from + System.Numerics.Vector3.Normalize(new(1f, 0f, 0.4f)) * distance;
        Assert.True(BallFlight.TryTo(from, target, height, new FlightLimits(2.5f, 7f, 1f, 2.4f, 30f), out var flight));
        Ball.Velocity = flight.Velocity;
        float apex = 0f;
        // The match runs just as long as the planned flight, so a ball that is early or late is
        // not yet, or no longer, at the target.
        Run(flight.Time, () => apex = MathF.Max(apex, Ball.Position.Y - from.Y));
        Assert.InRange(Vectors.FlatDistance(Ball.Position, target), 0f, 1f);
        // The highest point is measured from the start: a planned 2.5 m may turn out between 2 and
        // 2.75 m.
        Assert.InRange(apex, 0.8f * height, 1.1f * height);
    }
}
