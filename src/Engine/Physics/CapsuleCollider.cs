/*
 * Measures a capsule as a line with a skin of even thickness around it. MeasureCore places the
 * line in the world, and bounds and distance then need only that line and WorldRadius. A derived
 * shape can therefore replace both, as limbs do with bones, and keep the rest. Setting any
 * dimension makes the base class measure again.
 */
using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>A round-ended post: a body, a goal post, an arm.</summary>
public class CapsuleCollider : Collider
{
    private Vector3 center;
    private float radius = 0.5f, height = 2f;
    private Vector3 axis = Vector3.UnitY;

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

    /// <summary>From tip to tip, round ends included.</summary>
    public float Height
    {
        get => height;
        set
        {
            height = value;
            ShapeChanged();
        }
    }

    /// <summary>The object's own axis along which the capsule lies; up by default.</summary>
    public Vector3 Axis
    {
        get => axis;
        set
        {
            axis = value;
            ShapeChanged();
        }
    }

    /// <summary>
    /// Holds for a unit axis along X, Y or Z: with Y and scale (2, 3, 1), only 2 and 1 count, so
    /// the radius doubles.
    /// </summary>
    protected virtual float WorldRadius
    {
        get
        {
            // Only the scale across the capsule makes it thicker.
            var across = Vector3.Abs(Transform.Scale) * (Vector3.One - Vector3.Abs(axis));
            return radius * MathF.Max(across.X, MathF.Max(across.Y, across.Z));
        }
    }

    internal override Core MeasureCore()
    {
        var scale = Vector3.Abs(Transform.Scale);
        // The round ends come off the half height: height 2 and radius 0.5 leave 0.5 each way. A
        // capsule too short for its ends stops at 0 and acts as a ball.
        float half = MathF.Max(0f, height * 0.5f * (axis * scale).Length() - WorldRadius);
        var middle = Transform.ToWorldPoint(center);
        var way = Transform.ToWorldDirection(axis) * half;
        return new Core(middle - way, middle + way);
    }

    internal override Bounds BoundsAround(in Core core) =>
        new Bounds(Vector3.Min(core.A, core.B), Vector3.Max(core.A, core.B)).Grown(WorldRadius);

    internal override float Distance(in Core core, Vector3 point, out Vector3 normal)
    {
        var way = point - core.At(core.Nearest(point));
        float length = way.Length();
        // A point on the line has no direction away from it, so up is given instead of dividing by
        // zero.
        normal = length > 1e-5f ? way / length : Vector3.UnitY;
        return length - WorldRadius;
    }
}
