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
        return new SceneObject("Teams").Add(new TeamAIManager
        {
            ball = ball.Owner, ballRb = ball, centerSpot = SceneManager.FindByName("centerSpot"),
            goalTeamA = goalA, opponentGoalA = goalB, goalTeamB = goalB, opponentGoalB = goalA,
            goalkeeperA = SceneManager.FindByName("homePlayer1"), goalkeeperB = SceneManager.FindByName("awayPlayer1"),
            teamA = FindOutfield("homePlayer"), teamB = FindOutfield("awayPlayer"),
            possessionValues = new PossessionValues { maxBallSpeedToAcquire = DivereValues.PassInFlight },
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
