using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>The flat ground without end, at the height of its object, on which balls roll.</summary>
public sealed class GroundCollider : Collider
{
    private const float Endless = 1e6f;

    /// <summary>Speed that a rolling ball loses in a second, however slow it is.</summary>
    public float RollingLoss { get; set; } = 0.9f;

    /// <summary>Share of its speed that a rolling ball loses in a second on top of that.</summary>
    public float RollingDrag { get; set; } = 0.2f;

    public float Height => Transform.Position.Y;

    internal override Core MeasureCore() => new(Transform.Position, Transform.Position);

    internal override Bounds BoundsAround(in Core core) =>
        new(new Vector3(-Endless), new Vector3(Endless, core.A.Y, Endless));

    internal override float Distance(in Core core, Vector3 point, out Vector3 normal)
    {
        normal = Vector3.UnitY;
        return point.Y - core.A.Y;
    }
}
