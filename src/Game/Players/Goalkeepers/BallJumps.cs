using System.Numerics;

namespace Whistlemark.Players;

/// <summary>Notices when the referee has put the ball elsewhere.</summary>
internal sealed class BallJumps
{
    /// <summary>Metres a second. What got further was carried.</summary>
    private const float FastestBall = 45f;
    private const float Slack = 0.5f;

    private Vector3 lastPlace;
    private double lastLookedAt;

    /// <summary>To be asked in each frame.</summary>
    public bool Check(Vector3 ball)
    {
        bool jumped = Vector3.Distance(lastPlace, ball) > Slack + FastestBall * (GameTime.Now - lastLookedAt);
        (lastPlace, lastLookedAt) = (ball, GameTime.Now);
        return jumped;
    }
}
