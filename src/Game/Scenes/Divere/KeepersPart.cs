using Whistlemark.Engine.Physics;
using Whistlemark.Players;

namespace Whistlemark.Scenes.Divere;

/// <summary>Gives each side's first player his goal to keep.</summary>
internal static class KeepersPart
{
    public static void Build(RigidBody ball)
    {
        Add(ball, "homePlayer1", isTeamA: true);
        Add(ball, "awayPlayer1", isTeamA: false);
    }

    public static void Add(RigidBody ball, string name, bool isTeamA)
    {
        var (own, other) = (Goal(isTeamA), Goal(!isTeamA));
        var player = SceneManager.FindByName(name)!;
        player.GetInChildren<AIDivereKick>()!.targetGoal = other;
        player.Add(new AIGoalkeeperController
        {
            ball = ball.Owner, ballRb = ball, ownGoal = own, opponentGoal = other, isTeamA = isTeamA, isTeamB = !isTeamA,
        });

        static SceneObject Goal(bool ofTeamA) => SceneManager.FindByName(ofTeamA ? "goalTeamA" : "goalTeamB")!;
    }
}
