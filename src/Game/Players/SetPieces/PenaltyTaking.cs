using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Players;

/// <summary>Takes a penalty: one strike for each time he was put before the ball, whatever becomes of it.</summary>
internal sealed class PenaltyTaking(AIPlayerController player) : Taking(player)
{
    private bool isTaken;

    /// <summary>From which side he comes, drawn anew for each penalty.</summary>
    private float? side;

    /// <summary>In a shoot-out everybody shoots at the same goal.</summary>
    public static SceneObject? ForcedGoal { get; set; }

    private SceneObject? Goal => ForcedGoal.OrNone() ?? Player.opponentGoal.OrNone();

    private float Side => side ??= Chance.Range(-Values.penaltyWaitSideMax, Values.penaltyWaitSideMax);

    public void Begin()
    {
        isTaken = false;
        ForgetRunUp();
    }

    public void Forget() => side = null;

    public void Wait()
    {
        if (!CanTake) return;
        if (Goal is not { } goal)
        {
            Player.Halt();
            return;
        }

        var forward = WayTo(goal);
        ReachRound(Ball - forward * Values.penaltyWaitBackOffset + RightOf(forward) * Side, Values.penaltyWaitStopDist, 0.7f, Values.penaltyOrbitRadius);
    }

    public void Kick()
    {
        if (!CanKick) return;
        if (isTaken || Goal is not { } goal)
        {
            Player.Halt();
            return;
        }

        RunUp(WayTo(goal), isShot: true, Play);
    }

    private void Play()
    {
        if (Player.role != AIRole.PenaltyKicker) return;
        isTaken = true;
        Player.aiDivereKick?.PerformPenaltyShot(Goal);
        Player.SetRole(AIRole.Support, Player.anchorPoint);
    }
}
