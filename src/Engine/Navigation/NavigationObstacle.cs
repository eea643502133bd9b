using System.Numerics;

namespace Whistlemark.Engine.Navigation;

/// <summary>Something that stands on the ground and is walked around. It is taken as a box along the world's axes.</summary>
public sealed class NavigationObstacle : Component
{
    public Vector3 Center { get; init; }

    public Vector3 Size { get; init; } = Vector3.One;

    /// <summary>The part of the ground that is taken up.</summary>
    internal GroundArea Footprint
    {
        get
        {
            var center = Transform.ToWorldPoint(Center);
            var half = Vector3.Abs(Size * Transform.Scale) * 0.5f;
            var reach = Vector3.Abs(Transform.Right) * half.X + Vector3.Abs(Transform.Forward) * half.Z;
            return new GroundArea(center.X - reach.X, center.Z - reach.Z, center.X + reach.X, center.Z + reach.Z, 0);
        }
    }

    protected internal override void OnEnable() => NavigationWorld.Join(this);

    protected internal override void OnDisable() => NavigationWorld.Leave(this);
}
