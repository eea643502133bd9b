/*
 * Kicks the ball up the field once it has stayed near either goal-kick spot for the whole of
 * Patience. A frame with the ball elsewhere starts the wait again, and nothing is kicked during
 * the referee's hold or decision.
 */
using System.Numerics;
using Whistlemark.Match;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>Takes the goal kicks as long as no keeper does.</summary>
[RunOrder(MatchOrder.Goalkeepers)]
public sealed class StandInTakers : Component
{
    private const float Patience = 4f;

    private double waitingSince;

    public required TeamAIManager teams { get; init; }

    public required BallDecisionReferee referee { get; init; }

    protected override void OnUpdate()
    {
        if (teams.ballRb is not { } ball || referee.Hold.IsOn || referee.decisionKey) return;
        if (!IsGoalKick(ball.Position)) waitingSince = GameTime.Now;
        if (GameTime.Now - waitingSince < Patience) return;
        waitingSince = GameTime.Now;
        // Below -48 the ball goes towards positive Z, from anywhere else towards negative.
        ball.Velocity = new Vector3(Chance.Range(-8f, 8f), 8f, ball.Position.Z < -48f ? 22f : -22f);
    }

    private bool IsGoalKick(Vector3 ball) =>
        Vectors.FlatDistance(ball, referee.spots.GoalKick(TeamSide.A)) < 0.3f || Vectors.FlatDistance(ball, referee.spots.GoalKick(TeamSide.B)) < 0.3f;
}
