using System.Numerics;

namespace Whistlemark.TeamAI;

/// <summary>How play stops and starts again. Metres, seconds, metres a second.</summary>
public sealed record RestartValues
{
    /// <summary>A moment after each whistle in which no ball counts as played.</summary>
    public float phaseGuardDelay { get; init; } = 0.15f;

    /// <summary>A ball that is this fast, or has come this far, has been played.</summary>
    public float minKickSpeed { get; init; } = 1.5f;
    public float minKickTravel { get; init; } = 0.35f;

    public float kickoffCircleRadius { get; init; } = 3.5f;
    public float spawnArriveDist { get; init; } = 0.35f;

    /// <summary>Where the ball lies for a goal kick: x and z.</summary>
    public Vector2 gkBallPosA { get; init; } = new(-5.8f, -97.3f);
    public Vector2 gkBallPosB { get; init; } = new(-5.8f, 0.53f);
    public float gkDetectTol { get; init; } = 0.3f;

    /// <summary>A keeper so near the ball is about to play it.</summary>
    public float gkNearDist { get; init; } = 3f;
}
