using System.Numerics;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>Takes a free kick: a shot from near the goal, a pass from further away.</summary>
internal sealed class FreeKickTaking(AIPlayerController player) : Taking(player)
{
    /// <summary>Whom he plays it to, chosen at the whistle; nobody when he shoots.</summary>
    private SceneObject? mate;
    private bool hasChosen;

    /// <summary>The side of the ball on which he likes to wait, drawn at his first free kick.</summary>
    private float? side;

    private float Side => side ??= DrawSide();

    public void Begin()
    {
        hasChosen = false;
        ForgetRunUp();
    }

    public void Wait()
    {
        if (!CanTake) return;
        var forward = WayTo(Player.opponentGoal);
        ComeTo(Ball - forward * Values.freeKickWaitBackOffset + RightOf(forward) * Side, Values.freeKickWaitArriveDist);
    }

    public void Kick()
    {
        if (!CanKick || Player.aiDivereKick.OrNone() is not { } foot) return;
        var goal = Player.opponentGoal.OrNone();
        bool shoots = goal is not null && Vector3.Distance(Ball, goal.Transform.Position) <= Values.freeKickDirectShotMaxDist;
        if (!hasChosen || !shoots && !mate.IsAlive()) mate = shoots ? null : foot.PickFreeKickTarget();
        hasChosen = true;
        var target = mate.OrNone() ?? goal;
        RunUp(WayTo(target), isShot: true, Play);
    }

    private void Play()
    {
        // Called away in the last moment.
        if (Player.role != AIRole.FoulKicker || !CanKick || Player.aiDivereKick.OrNone() is not { } foot) return;
        // They jump as the foot comes down on the ball, and are highest when it gets to them.
        Player.teamAIManager.OrNone()?.NoteFreeKickStruck();
        if (mate.IsAlive()) foot.PerformFreeKickPass(mate);
        else foot.PerformFreeKickShot(Player.opponentGoal);
        Player.SetRole(AIRole.Support, Player.anchorPoint);
    }

    private bool ComeTo(Vector3 place, float within) => ReachRound(place, within, 1f, Values.freeKickOrbitRadius, thenFaces: Player.opponentGoal);

    private float DrawSide()
    {
        float drawn = Chance.Range(-Values.freeKickWaitSideMax, Values.freeKickWaitSideMax);
        return MathF.Abs(drawn) < 0.05f ? 0.6f : drawn;
    }
}
