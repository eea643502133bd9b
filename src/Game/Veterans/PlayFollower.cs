using System.Numerics;

namespace Whistlemark.Veterans;

/// <summary>A place that follows the ball without its haste, such as the middle of the play or a goalkeeper's post.</summary>
public sealed class PlayFollower : Component
{
    /// <summary>How much of the way is left after a second is e to the minus this.</summary>
    private const float Rate = 1.2f;

    private Vector3 home;

    public required Transform Ball { get; init; }

    /// <summary>Metres that it may go aside and ahead.</summary>
    public required Vector3 Reach { get; init; }

    /// <summary>How much of the ball's way from the middle it goes along.</summary>
    public Vector3 Share { get; init; } = Vector3.One;

    protected override void OnCreate() => home = Transform.Position;

    protected override void OnUpdate()
    {
        var way = Vector3.Clamp((Ball.Position - OldGround.Centre) * Share, -Reach, Reach);
        Transform.Position = Vectors.Blend(Transform.Position, home + way, Rate * GameTime.Delta);
    }
}
