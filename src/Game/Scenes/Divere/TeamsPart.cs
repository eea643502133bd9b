using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Scenes.Divere;

/// <summary>Who leads the twenty-two, and which goal is whose.</summary>
internal static class TeamsPart
{
    public static TeamAIManager Build(RigidBody ball, Sides sides, PitchMarks marks)
    {
        return new SceneObject("Teams").Add(new TeamAIManager
        {
            ball = ball.Owner, ballRb = ball, centerSpot = marks.CentreSpot,
            goalTeamA = marks.GoalA, opponentGoalA = marks.GoalB, goalTeamB = marks.GoalB, opponentGoalB = marks.GoalA,
            goalkeeperA = sides.A[0], goalkeeperB = sides.B[0],
            teamA = OutfieldOf(sides.A), teamB = OutfieldOf(sides.B),
            fieldBounds = new FieldBounds { footballFieldZBounds = new Vector2(Pitch.GoalLineA + 0.5f, Pitch.GoalLineB - 0.5f) },
            possessionValues = new PossessionValues { maxBallSpeedToAcquire = DivereValues.PassInFlight },
            // The whole team goes forward with the ball, or he who has it finds nobody ahead of him.
            shapeValues = new ShapeValues
            {
                AttackingBackLine = (0.3f, 0.65f), attackingBackMidGap = 17f, attackingMidForwardGap = 20f, shapeAnchorMoveSpeed = 4.5f,
                shapeTransitionMoveSpeed = 6f,
            },
            crossValues = new CrossValues { crossWideThreshold = 0.3f, crossFinalThirdThreshold = 0.64f },
            // A ball that the keeper only parried is still worth a run.
            restartValues = new RestartValues { gkNearDist = 1.6f },
            // Who stopped half a step short of his place left a hole that the ball fits through. Two neighbours make room
            // for each other as they come, and get no nearer than 0.2.
            wallValues = new WallValues { wallArriveDist = 0.25f },
            // Nobody's arms leap into a dance.
            reactionValues = new ReactionValues { celebrationCrossFadeDuration = 0.3f },
            foulValues = new FoulValues { FoulInterval = new Vector2(5.5f, 11f) },
            formationValues = new FormationValues { midfieldDepthThreshold = DivereValues.MidfieldDepth },
        });
    }

    private static List<AIPlayerController> OutfieldOf(IReadOnlyList<SceneObject> side) =>
        [.. side.Skip(1).Select(static player => player.Get<AIPlayerController>()!)];
}
