using System.Numerics;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>Plays the ball when a restart was whistled and its taker doesn't take it, so that no match stands still.</summary>
[RunOrder(MatchOrder.Goalkeepers)]
public sealed class StandInTakers : Component
{
    private const float Patience = 4f;

    private double waitingSince;
    private RestartPhase phase;

    public required TeamAIManager teams { get; init; }

    public required BallDecisionReferee referee { get; init; }

    protected override void OnUpdate()
    {
        if (teams.ballRb is not { } ball || referee.Hold.IsOn || referee.decisionKey) return;
        bool waits = phase == teams.CurrentRestartPhase && (IsOn(phase) || IsGoalKick(ball.Position));
        phase = teams.CurrentRestartPhase;
        if (!waits) waitingSince = GameTime.Now;
        if (GameTime.Now - waitingSince < Patience) return;
        waitingSince = GameTime.Now;
        ball.Transform.SetParent(null);
        ball.IsKinematic = false;
        var players = teams.teamA.Concat(teams.teamB).Where(static player => player.IsActiveAndEnabled);
        ball.Velocity = IsOn(phase) && players.OrderBy(player => Vectors.FlatDistanceSquared(player.Transform.Position, ball.Position)).Skip(1).FirstOrDefault() is { } mate
            ? (mate.Transform.Position - ball.Position).Flat().NormalizedOrZero() * 11f
            : new Vector3(Chance.Range(-8f, 8f), 8f, ball.Position.Z < -48f ? 22f : -22f);
    }

    private static bool IsOn(RestartPhase phase) => phase is RestartPhase.KickoffPlay or RestartPhase.FreeKickPlay or RestartPhase.ThrowPlay or RestartPhase.PenaltyPlay;

    private bool IsGoalKick(Vector3 ball) =>
        Vectors.FlatDistance(ball, referee.spots.GoalKick(TeamSide.A)) < 0.3f || Vectors.FlatDistance(ball, referee.spots.GoalKick(TeamSide.B)) < 0.3f;
}
