using System.Numerics;

namespace Whistlemark.Players;

/// <summary>Talks with the referee: comes near if it isn't far, and looks at him until they are done.</summary>
internal sealed class Conversation(AIPlayerController player)
{
    private const float Near = 0.4f;

    private SceneObject? partner;
    private Vector3? place;

    public bool IsActive => partner is not null;

    public bool IsPrepared => !IsActive || place is not { } there || !player.CanWalk || Vectors.FlatDistance(player.Position, there) <= Near;

    public bool TryBegin(SceneObject? faceTarget, Vector3 desiredPosition, float maximumMoveDistance)
    {
        if (!player.IsFree || !faceTarget.IsAlive()) return false;
        partner = faceTarget;
        place = null;
        bool isNear = maximumMoveDistance > 0f && Vectors.FlatDistance(player.Position, desiredPosition) <= maximumMoveDistance;
        if (isNear && player.CanWalk && player.TryFindGround(desiredPosition, 1f, out var there)) place = there;
        return true;
    }

    public void End()
    {
        if (!IsActive) return;
        partner = null;
        player.Resume();
    }

    public bool Holds()
    {
        if (!IsActive) return false;
        if (!player.IsFree || !partner.IsAlive())
        {
            End();
            return false;
        }

        if (IsPrepared) player.Halt();
        else player.Walk(place!.Value);
        // In real time: talk slows the match down, not the head that turns.
        player.TurnTo(partner.Transform.Position - player.Position, 10f / MathF.Max(GameTime.Scale, 0.1f));
        player.UpdateAnimatorVelParams(player.Locomotion);
        return true;
    }
}
