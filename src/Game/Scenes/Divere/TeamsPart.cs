using System.Numerics;
using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Physics;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Scenes.Divere;

/// <summary>Who leads the twenty-two, and which goal is whose.</summary>
internal static class TeamsPart
{
    public static TeamAIManager Build(RigidBody ball)
    {
        var (goalA, goalB) = (SceneManager.FindByName("goalTeamA"), SceneManager.FindByName("goalTeamB"));
        FoulDirector.Values = new FoulValues { FoulInterval = new Vector2(5.5f, 11f) };
        return new SceneObject("Teams").Add(new TeamAIManager
        {
            ball = ball.Owner, ballRb = ball, centerSpot = SceneManager.FindByName("centerSpot"),
            goalTeamA = goalA, opponentGoalA = goalB, goalTeamB = goalB, opponentGoalB = goalA,
            goalkeeperA = SceneManager.FindByName("homePlayer1"), goalkeeperB = SceneManager.FindByName("awayPlayer1"),
            teamA = FindOutfield("homePlayer"), teamB = FindOutfield("awayPlayer"),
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
            formationValues = new FormationValues { midfieldDepthThreshold = DivereValues.MidfieldDepth },
        });
    }

    private static List<AIPlayerController> FindOutfield(string prefix)
    {
        var players = new List<AIPlayerController>();
        for (int number = 2; SceneManager.FindByName($"{prefix}{number}")?.Get<AIPlayerController>() is { } player; number++) players.Add(player);
        return players;
    }
}
