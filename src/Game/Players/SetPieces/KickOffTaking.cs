using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>He who has the first touch: before the ball he waits for the whistle, then he plays it back to a mate.</summary>
internal sealed class KickOffTaking(AIPlayerController player) : Taking(player)
{
    private bool isDone;

    public void Begin() => isDone = false;

    public void Wait()
    {
        if (!CanTake) return;
        var forward = Player.ourGoal.IsAlive() ? -WayTo(Player.ourGoal) : Player.Forward;
        var place = Ball + forward * Values.kickoffAheadOffset + RightOf(forward) * Values.kickoffLateralOffset;
        ReachRound(place, Values.kickoffApproachStopDist, 0.7f, Values.kickoffOrbitRadius);
    }

    public void Kick()
    {
        // The kick has him until the ball is gone.
        if (isDone) Player.SetRole(AIRole.Support, Player.anchorPoint);
        else if (CanKick && Reach(Ball, Values.kickoffBallTouchDist)) isDone = Player.aiDivereKick.OrNone()?.PerformPass() == true;
    }
}
