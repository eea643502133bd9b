using System.Numerics;

namespace Whistlemark.Engine.Physics;

public sealed class SphereCollider : Collider
{
    private Vector3 center;
    private float radius = 0.5f;

    public Vector3 Center
    {
        get => center;
        set
        {
            center = value;
            ShapeChanged();
        }
    }

    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            ShapeChanged();
        }
    }

    internal float WorldRadius
    {
        get
        {
            var scale = Vector3.Abs(Transform.Scale);
            return radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
        }
    }

    internal override Core MeasureCore()
    {
        var place = Transform.ToWorldPoint(center);
        return new Core(place, place);
    }

    internal override Bounds BoundsAround(in Core core) => Bounds.Around(core.A, new Vector3(WorldRadius));

    internal override float Distance(in Core core, Vector3 point, out Vector3 normal)
    {
        var way = point - core.A;
        float length = way.Length();
        normal = length > 1e-5f ? way / length : Vector3.UnitY;
        return length - WorldRadius;
    }
}
