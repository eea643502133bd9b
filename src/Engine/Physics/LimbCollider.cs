using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>A capsule between two joints of a posed skeleton, so that an arm stops the ball where it is seen to be.</summary>
public sealed class LimbCollider : CapsuleCollider
{
    public required Transform From { get; set; }

    public required Transform To { get; set; }

    protected override int PoseVersion => From.Version + To.Version;

    protected override float WorldRadius => Radius;

    internal override Core MeasureCore() => new(From.Position, To.Position);
}
