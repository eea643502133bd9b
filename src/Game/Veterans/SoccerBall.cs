using System.Numerics;

namespace Whistlemark.Veterans;

/// <summary>On the ball of the older match: it never lies quite where it was put, and never gets lost.</summary>
public sealed class SoccerBall : Component
{
    private const float Highest = 100f;
    private static readonly Vector3 whereFound = new(212.92f, OldGround.BallHeight, 147.11f);

    /// <summary>Metres a second of the nudge that it gets at first, for a single frame.</summary>
    public float moveSpeed = 5f;

    protected override void OnCreate()
    {
        float x = Chance.Range(-1f, 1f), z = Chance.Range(-1f, 1f);
        Transform.Position += new Vector3(x, 0f, z).NormalizedOrZero() * (moveSpeed * GameTime.Delta);
    }

    protected override void OnUpdate()
    {
        if (Transform.Position.Y is < 0f or > Highest) Transform.Position = whereFound;
    }
}
