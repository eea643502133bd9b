using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>How the ball leaves what it meets on a football ground.</summary>
public static class BallSurfaces
{
    public static readonly Surface Grass = new(Bounce: 0.65f, Friction: 0.45f);
    public static readonly Surface Woodwork = new(Bounce: 0.7f, Friction: 0.3f);
    public static readonly Surface Net = new(Bounce: 0.05f, Friction: 0.8f);
    public static readonly Surface Body = new(Bounce: 0.2f, Friction: 0.3f);

    /// <summary>He parries; his diving arms don't bat the ball up the pitch.</summary>
    public static readonly Surface Keeper = new(Bounce: 0.35f, Friction: 0.4f) { FastestPush = 5f };
}
