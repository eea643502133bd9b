using System.Numerics;

namespace Whistlemark.Players;

/// <summary>Takes a corner. He only comes to the ball and asks; his team knows where the cross goes and when.</summary>
internal sealed class CornerTaking(AIPlayerController player) : Taking(player)
{
    private bool hasAsked;

    public void Begin() => hasAsked = false;

    public void Wait()
    {
        if (CanTake) ReachRound(Ball - WayTo(Player.opponentGoal) * Values.cornerBackOffset, Values.cornerApproachStopDist, 1f, Values.cornerBackOffset);
    }

    public void Kick()
    {
        if (!CanTake) return;
        var forward = KickDirection();
        if (hasAsked && Player.aiDivereKick.OrNone() is { } foot)
        {
            // The last step, in which he turns into the kick.
            Player.FollowKick(forward);
            Player.agent!.StoppingDistance = 0f;
            Player.Walk(Ball - forward * foot.values.FootAhead - RightOf(forward) * foot.values.FootAside);
            return;
        }

        var stance = Player.AtOwnHeight(Ball - forward * Math.Clamp(Values.cornerKickStanceDistance, 0.85f, 1.15f));
        if (Player.TryFindGround(stance, 0.45f, out var walkable)) stance = walkable;

        var offset = (Player.Position - Ball).Flat();
        bool isBehind = offset.Length() < 0.01f || Vector3.Dot(-forward, offset.NormalizedOrZero()) >= 0.7f;
        bool isNear = isBehind && offset.Length() <= Math.Clamp(Values.cornerKickEntryHorizontalDistance, 0.9f, 1.25f);
        float within = Math.Clamp(Values.cornerKickStanceArrivalRadius, 0.1f, 0.35f);
        if (!ReachRound(isNear ? Player.Position : stance, within, 0.9f, Values.cornerBackOffset)) return;
        // A team that isn't ready yet is asked again in the next frame.
        hasAsked = Player.teamAIManager.OrNone()?.RequestCornerCross(Player) == true;
        Log.Debug($"[CornerTrace] stage=AIPlayerController.CornerKickRequestSent {Player.CornerTrace()} accepted={hasAsked}", Player);
    }

    private Vector3 KickDirection()
    {
        if (Player.teamAIManager.OrNone()?.CurrentCornerContext is not { kickPlan.isValid: true } corner) return WayTo(Player.opponentGoal);
        var way = (corner.kickPlan.targetPoint - Ball).Flat();
        return way.Length() > 0.01f ? way.NormalizedOrZero() : Player.Forward;
    }
}
