using System.Numerics;

namespace Whistlemark.Players;

/// <summary>Notices when the referee has put the ball elsewhere.</summary>
internal sealed class BallJumps
{
    private Vector3 lastPlace;
    private double lastLookedAt = double.NegativeInfinity;

    /// <summary>To be asked in each frame; after a while without asking, any move is forgiven.</summary>
    public bool Check(Vector3 ball, KeeperPossessionValues values)
    {
        bool jumped = GameTime.Now - lastLookedAt <= values.teleportWindow && Vector3.Distance(lastPlace, ball) >= values.teleportDetectDistance;
        (lastPlace, lastLookedAt) = (ball, GameTime.Now);
        return jumped;
    }
}
