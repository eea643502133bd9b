/*
 * Puts the ball down for the set piece asked for and gets the teams ready for it. Corner, penalty
 * and free kick then let the match run on, with the referee acting after each step, before the
 * restart is started. The other cases return as soon as they are set up and leave the rest to the
 * caller's own stepping.
 */
using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Bench.Matches;
using Whistlemark.Engine.Physics;
using Whistlemark.Refereeing;
using Whistlemark.TeamAI;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Bench.Tactics;

/// <summary>Gives side A a set piece out of nowhere, to look at it.</summary>
internal static class Awards
{
    /// <summary>Seconds until the whistle, for everybody to take his place.</summary>
    private const float Preparation = 8f;

    public static void Give(string what, float z, ScriptedReferee referee)
    {
        var teams = SceneManager.Find<TeamAIManager>()!;
        var ball = teams.ballRb!;
        var spots = new RestartSpots();
        switch (what)
        {
            case "corner":
                // The corner lies at side B's end, and side A takes it.
                PutDown(ball, spots.Corner(TeamSide.B, onTheRight: true));
                teams.PrepareCorner(TeamSide.A);
                break;
            case "penalty":
                PutDown(ball, new Vector3(0f, Pitch.RestingBallHeight, Pitch.GoalLineB - Pitch.PenaltyMarkDistance));
                teams.PreparePenalty(TeamSide.A, keepExistingKicker: false);
                break;
            case "free-kick":
                PutDown(ball, new Vector3(8f, Pitch.RestingBallHeight, z));
                teams.PrepareFoul(TeamSide.A);
                teams.SetupFreeKickWallAuto();
                break;
            case "goal-kick":
                PutDown(ball, spots.GoalKick(TeamSide.A));
                return;
            case "loose":
                PutDown(ball, new Vector3(1f, Pitch.RestingBallHeight, Pitch.GoalLineA + 3.5f));
                return;
            case "goal":
                // The rest is the referee's.
                PutDown(ball, new Vector3(1f, Pitch.RestingBallHeight, Pitch.GoalLineB + 0.6f));
                return;
            default:
                // Any word not listed above ends here as a throw-in, with z choosing the place
                // along the line.
                PutDown(ball, spots.ThrowIn(new Vector3(30f, 0f, z)));
                teams.BeginThrowIn(TeamSide.A, ball.Position, forceRestart: true);
                return;
        }

        // 8 * 60 = 480 steps, which is eight seconds at sixty steps a second.
        for (int i = 0; i < Preparation * 60f; i++)
        {
            Runtime.Step();
            referee.Act();
        }

        teams.StartRestartFromUI();
    }

    private static void PutDown(RigidBody ball, Vector3 spot)
    {
        // Whatever held the ball must let go before it is placed, or a parent could still carry it
        // along.
        ball.Transform.SetParent(null);
        ball.IsKinematic = false;
        ball.Position = spot;
        ball.Sleep();
    }
}
