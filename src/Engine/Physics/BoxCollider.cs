/*
 * Gives a box that turns with its object its bounds and its distance to a point. The core is only
 * the centre, so a core blended within a physics step shifts the box, while size and rotation are
 * read from the transform as it is now. Setting centre or size makes the base class measure again.
 */
using System.Numerics;

namespace Whistlemark.Engine.Physics;

public sealed class BoxCollider : Collider
{
    private Vector3 center;
    private Vector3 size = Vector3.One;

    public Vector3 Center
    {
        get => center;
        set
        {
            center = value;
            ShapeChanged();
        }
    }

    public Vector3 Size
    {
        get => size;
        set
        {
            size = value;
            ShapeChanged();
        }
    }

    private Vector3 HalfSize => Vector3.Abs(size * Transform.Scale) * 0.5f;

    internal override Core MeasureCore()
    {
        var place = Transform.ToWorldPoint(center);
        return new Core(place, place);
    }

    internal override Bounds BoundsAround(in Core core)
    {
        var half = HalfSize;
        // Half edges add up along each world axis: halves of 1, turned 45 degrees about Y, reach
        // 1.41 along X.
        var extents = Vector3.Abs(Transform.Right) * half.X + Vector3.Abs(Transform.Up) * half.Y + Vector3.Abs(Transform.Forward) * half.Z;
        return Bounds.Around(core.A, extents);
    }

    internal override float Distance(in Core core, Vector3 point, out Vector3 normal)
    {
        var half = HalfSize;
        var local = Transform.ToLocalDirection(point - core.A);
        // Zero inside; with half 1, a local X of 3 leaves 2.
        var beyond = local - Vector3.Clamp(local, -half, half);
        float distance = beyond.Length();
        if (distance > 1e-6f)
        {
            normal = Transform.ToWorldDirection(beyond / distance);
            return distance;
        }

        // Inside: out through the nearest side.
        var depth = half - Vector3.Abs(local);
        // On equal depths X goes before Y, and Y before Z. Local X 0.8 in half 1 is 0.2 deep and
        // returns -0.2.
        var side = depth.X <= depth.Y && depth.X <= depth.Z ? new Vector3(Side(local.X), 0f, 0f)
            : depth.Y <= depth.Z ? new Vector3(0f, Side(local.Y), 0f) : new Vector3(0f, 0f, Side(local.Z));
        normal = Transform.ToWorldDirection(side);
        return -MathF.Min(depth.X, MathF.Min(depth.Y, depth.Z));

        static float Side(float value) => value < 0f ? -1f : 1f;
    }
}
