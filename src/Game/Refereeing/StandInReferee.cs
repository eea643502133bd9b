/*
 * Keeps play moving by the ball's place and the teams' restart phase. Each frame notes a change of
 * phase and who has the ball, then takes one way: a pending goal kick, a due kick-off, a look at a
 * live ball, or help for a taker who waits too long. Judge asks the teams for throw-ins and
 * kick-offs, but keeps a goal kick in goalKick for later frames to take. Its delays share one
 * clock, waitingSince, which starts anew with a new phase or goal kick.
 */
using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>
/// Keeps a match going as long as nobody else decides on balls that leave the field. He asks the teams for the same
/// restarts as a referee with buttons does, and is always right.
/// </summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class StandInReferee : Component
{
    private const float KickOffDelay = 3f;
    private const float GoalKickDelay = 4f;

    /// <summary>So long he waits for a taker.</summary>
    private const float Patience = 4f;

    private TeamAIManager teams = null!;
    private BallPossessionArbiter? arbiter;
    private TeamSide lastTouch = TeamSide.A;
    private double waitingSince;
    private RestartPhase phase;
    /// <summary>
    /// While this is set it goes before the phases, so the ball waiting on its spot is not judged
    /// again.
    /// </summary>
    private TeamSide? goalKick;

    protected override void OnFirstFrame()
    {
        teams = Get<TeamAIManager>()!;
        arbiter = teams.ball?.Get<BallPossessionArbiter>();
    }

    protected override void OnUpdate()
    {
        if (teams.ballRb is not { } ball) return;
        if (phase != teams.CurrentRestartPhase)
        {
            phase = teams.CurrentRestartPhase;
            waitingSince = GameTime.Now;
        }

        // With no owner the last value stays, so a ball in flight still belongs to the side that
        // had it. Whoever is neither in team A nor its keeper counts as B.
        if (arbiter?.CurrentOwner?.Owner.GetInParents<AIPlayerController>(includeInactive: true) is { } owner)
            lastTouch = teams.teamA.Contains(owner) || owner.Owner == teams.goalkeeperA ? TeamSide.A : TeamSide.B;
        double waited = GameTime.Now - waitingSince;
        if (goalKick is { } side) TakeGoalKick(ball, side, waited);
        else if (phase == RestartPhase.KickoffWait && waited > KickOffDelay && TimerController.Instance is not { isMatchStarted: false }) teams.StartKickoff();
        else if (phase == RestartPhase.Live) Judge(ball, ball.Position);
        else if (phase != RestartPhase.KickoffWait && waited > Patience) HelpTaker(ball);
    }

    private void Judge(RigidBody ball, Vector3 place)
    {
        // The lines belong to the field, and the ball's height plays no part here.
        if (place.X is >= Pitch.Left and <= Pitch.Right && place.Z is >= Pitch.GoalLineA and <= Pitch.GoalLineB) return;
        var other = lastTouch == TeamSide.A ? TeamSide.B : TeamSide.A;
        var end = place.Z < Pitch.Centre.Z ? TeamSide.A : TeamSide.B;
        // Still between the goal lines, so it left over a side line. Past both lines at a corner
        // counts as over the goal line.
        if (place.Z is >= Pitch.GoalLineA and <= Pitch.GoalLineB)
        {
            var spot = new Vector3(place.X < 0f ? Pitch.Left : Pitch.Right, Pitch.RestingBallHeight, place.Z);
            PutDown(ball, spot);
            teams.BeginThrowIn(other, spot, forceRestart: true);
        }
        else if (MathF.Abs(place.X) < Pitch.GoalWidth / 2f && place.Y < Pitch.GoalHeight)
        {
            PutDown(ball, Pitch.KickOffSpot);
            teams.PrepareKickoff(end);
        }
        else
        {
            // Whoever touched it last, the side at this end gets a goal kick. The stored spot is
            // flat: its Y is the pitch's Z.
            var spot = end == TeamSide.A ? teams.restartValues.gkBallPosA : teams.restartValues.gkBallPosB;
            PutDown(ball, new Vector3(spot.X, Pitch.RestingBallHeight, spot.Y));
            goalKick = end;
            waitingSince = GameTime.Now;
        }
    }

    /// <summary>There are no keepers yet who could.</summary>
    private void TakeGoalKick(RigidBody ball, TeamSide side, double waited)
    {
        if (waited < GoalKickDelay) return;
        goalKick = null;
        float ahead = side == TeamSide.A ? 1f : -1f;
        ball.Velocity = new Vector3(Chance.Range(-8f, 8f), 8f, ahead * 22f);
    }

    /// <summary>Players don't take everything yet: then the ball rolls to the taker's nearest teammate by itself.</summary>
    private void HelpTaker(RigidBody ball)
    {
        // Both patterns always match and only name the two candidates: A's nearest player if his
        // role is KickoffWait or a later one, otherwise B's nearest, unchecked.
        var taker = Nearest(teams.teamA, ball.Position) is var a && Nearest(teams.teamB, ball.Position) is var b && IsTaker(a) ? a : b;
        var side = teams.teamA.Contains(taker) ? teams.teamA : teams.teamB;
        // Picks the teammate whose distance is closest to 12: one at 10 is 2 off and goes before
        // one at 5, who is 7 off.
        var mate = side.Where(player => player != taker).MinBy(player => MathF.Abs(Vectors.FlatDistance(player.Transform.Position, ball.Position) - 12f))!;
        ball.Transform.SetParent(null);
        ball.IsKinematic = false;
        ball.Velocity = (mate.Transform.Position - ball.Position).Flat().NormalizedOrZero() * 11f;

        static bool IsTaker(AIPlayerController player) => player.role is >= AIPlayerController.AIRole.KickoffWait;

        static AIPlayerController Nearest(List<AIPlayerController> side, Vector3 place) => side.MinBy(player => Vector3.Distance(player.Transform.Position, place))!;
    }

    private static void PutDown(RigidBody ball, Vector3 spot)
    {
        // A carried ball is taken from its carrier and given back to physics before it is placed;
        // sleep comes last so that it lies still.
        ball.Transform.SetParent(null);
        ball.IsKinematic = false;
        ball.Position = spot;
        ball.Sleep();
    }
}
