using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>Takes a free kick: a shot from near the goal, a pass from further away.</summary>
internal sealed class FreeKickTaking(AIPlayerController player) : Taking(player)
{
    private const float KickRange = 2.1f;

    private bool isTaken;

    /// <summary>The side of the ball on which he likes to wait, drawn at his first free kick.</summary>
    private float? side;

    private float Side => side ??= DrawSide();

    public void Begin() => isTaken = false;

    public void Wait()
    {
        if (!CanTake) return;
        var forward = WayTo(Player.opponentGoal);
        ComeTo(Ball - forward * Values.freeKickWaitBackOffset + RightOf(forward) * Side, Values.freeKickWaitArriveDist);
    }

    public void Kick()
    {
        if (!CanKick || isTaken) return;
        var place = Ball - WayTo(Player.opponentGoal) * Values.freeKickKickBackOffset;
        if (!ComeTo(place, Values.freeKickKickArriveDist)) return;
        isTaken = true;
        Strike(Play);
    }

    private void Play()
    {
        // Out of range or called away in the last moment: he comes again.
        if (Player.role != AIRole.FoulKicker || !Player.ball.IsAlive() || Vector3.Distance(Player.Position, Ball) > KickRange)
        {
            isTaken = false;
            return;
        }

        var goal = Player.opponentGoal.OrNone();
        if (goal is not null && Vector3.Distance(Ball, goal.Transform.Position) <= Values.freeKickDirectShotMaxDist) Player.aiDivereKick?.PerformFreeKickShot(goal);
        else Player.aiDivereKick?.PerformFreeKickPass();
        Player.SetRole(AIRole.Support, Player.anchorPoint);
    }

    private bool ComeTo(Vector3 place, float within) => ReachRound(place, within, 1f, Values.freeKickOrbitRadius, thenFaces: Player.opponentGoal);

    private float DrawSide()
    {
        float drawn = Chance.Range(-Values.freeKickWaitSideMax, Values.freeKickWaitSideMax);
        return MathF.Abs(drawn) < 0.05f ? 0.6f : drawn;
    }
}
