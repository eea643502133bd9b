using Whistlemark.Engine.Physics;
using Whistlemark.Players;

namespace Whistlemark.Scenes.Divere;

/// <summary>Gives each side's first player his goal to keep.</summary>
internal static class KeepersPart
{
    public static void Build(RigidBody ball, Sides sides, PitchMarks marks)
    {
        Add(ball, sides.A[0], marks, isTeamA: true);
        Add(ball, sides.B[0], marks, isTeamA: false);
    }

    public static void Add(RigidBody ball, SceneObject player, PitchMarks marks, bool isTeamA)
    {
        var (own, other) = isTeamA ? (marks.GoalA, marks.GoalB) : (marks.GoalB, marks.GoalA);
        player.GetInChildren<AIDivereKick>()!.targetGoal = other;
        player.Add(new AIGoalkeeperController
        {
            ball = ball.Owner, ballRb = ball, ownGoal = own, opponentGoal = other, isTeamA = isTeamA, isTeamB = !isTeamA,
        });
    }
}
