using System.Numerics;
using Whistlemark.Engine.Navigation;

namespace Whistlemark.Players;

/// <summary>Talks with the referee: comes near if it isn't far, and looks at him until they are done.</summary>
internal sealed class Conversation(ITalker talker)
{
    private const float Near = 0.4f;

    private SceneObject? partner;
    private Vector3? place;

    public bool IsActive => partner is not null;

    public bool IsPrepared => !IsActive || place is not { } there || !talker.CanWalk || Vectors.FlatDistance(talker.Position, there) <= Near;

    public bool TryBegin(SceneObject? faceTarget, Vector3 desiredPosition, float maximumMoveDistance)
    {
        if (!talker.CanTalk || !faceTarget.IsAlive()) return false;
        partner = faceTarget;
        place = null;
        bool isNear = maximumMoveDistance > 0f && Vectors.FlatDistance(talker.Position, desiredPosition) <= maximumMoveDistance;
        if (isNear && talker.CanWalk && NavigationWorld.TryNearest(desiredPosition, 1f, out var there)) place = there;
        return true;
    }

    public void End()
    {
        if (!IsActive) return;
        partner = null;
        talker.Resume();
    }

    public bool TryHold()
    {
        if (!IsActive) return false;
        if (!talker.CanTalk || !partner.IsAlive())
        {
            End();
            return false;
        }

        if (IsPrepared) talker.Halt();
        else talker.Walk(place!.Value);
        // In real time: talk slows the match down, not the head that turns.
        talker.LookTowards(partner.Transform.Position, 10f / MathF.Max(GameTime.Scale, 0.1f));
        return true;
    }
}
