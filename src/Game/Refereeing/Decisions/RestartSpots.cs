using System.Numerics;
using Whistlemark.Art.Stadium;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>Where the ball lies when play starts again. Metres; a resting ball's centre.</summary>
public sealed record RestartSpots
{
    public float cornerBallY { get; init; } = Pitch.RestingBallHeight;
    public float throwBallY { get; init; } = 0.3f;

    /// <summary>From the middle of the field to where a throw-in is taken.</summary>
    public float touchlineXAbs { get; init; } = 38f;

    public float cornerLeftX { get; init; } = -34.6f;
    public float cornerRightX { get; init; } = 34.4f;
    public float goalA_cornerZ { get; init; } = -102.1f;
    public float goalB_cornerZ { get; init; } = 5.3f;

    /// <summary>For goal kicks, as x and z: exactly where the keepers look for the ball.</summary>
    public Vector2 gkBallPosA { get; init; } = new(-5.8f, -97.3f);
    public Vector2 gkBallPosB { get; init; } = new(-5.8f, 0.53f);
    public float gkBallY { get; init; } = Pitch.RestingBallHeight;

    public Vector3 KickOff { get; init; } = Pitch.KickOffSpot;

    public Vector3 GoalKick(TeamSide side)
    {
        var spot = side == TeamSide.A ? gkBallPosA : gkBallPosB;
        return new Vector3(spot.X, gkBallY, spot.Y);
    }

    /// <summary>At the goal that a side defends.</summary>
    public Vector3 Corner(TeamSide defending, bool onTheRight) =>
        new(onTheRight ? cornerRightX : cornerLeftX, cornerBallY, defending == TeamSide.A ? goalA_cornerZ : goalB_cornerZ);

    /// <summary>On the nearer touchline, level with the ball.</summary>
    public Vector3 ThrowIn(Vector3 ball) => new(ball.X > 0f ? touchlineXAbs : -touchlineXAbs, throwBallY, ball.Z);
}
