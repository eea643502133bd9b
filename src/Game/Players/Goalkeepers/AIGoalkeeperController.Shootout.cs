using System.Numerics;

namespace Whistlemark.Players;

// What he is told in a penalty shoot-out.
public sealed partial class AIGoalkeeperController
{
    /// <summary>He could jump for a ball now.</summary>
    public bool IsReadyToDive => diving.IsReady;

    /// <summary>He walks to a place beside the goal and watches.</summary>
    public void BeginShootoutWaiting(Vector3 waitPosition, SceneObject? faceTarget) => shootout.Begin(defends: false, waitPosition, faceTarget);

    /// <summary>He guards the goal from this place, against a shot from where he is to look.</summary>
    public void BeginShootoutDefending(Vector3 savePosition, SceneObject? faceTarget) => shootout.Begin(defends: true, savePosition, faceTarget);

    /// <summary>Back to his own goal, if he was in a shoot-out at all.</summary>
    public void EndShootoutOverride() => shootout.End();

    internal void DropEverything()
    {
        distribution.Stop();
        goalKick.Abort();
        forceHomeUntil = blockPossessionUntil = nextReplanTime = 0;
    }

    internal bool HoldsDive() => diving.Hold();

    internal bool TryDive() => diving.TryDiveOrJump();
}
