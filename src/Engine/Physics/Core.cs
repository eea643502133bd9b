using System.Numerics;

namespace Whistlemark.Engine.Physics;

/// <summary>The line inside a collider that its skin lies around: for a limb from joint to joint, else a point.</summary>
internal readonly record struct Core(Vector3 A, Vector3 B)
{
    public static Core Blend(in Core from, in Core to, float share) =>
        new(Vector3.Lerp(from.A, to.A, share), Vector3.Lerp(from.B, to.B, share));

    public Vector3 At(float along) => Vector3.Lerp(A, B, along);

    /// <summary>Where on the line, 0 to 1, a point is nearest.</summary>
    public float Nearest(Vector3 point)
    {
        var line = B - A;
        float squared = line.LengthSquared();
        return squared > 0f ? Math.Clamp(Vector3.Dot(point - A, line) / squared, 0f, 1f) : 0f;
    }

    /// <summary>How far the end that moved more is from where it was.</summary>
    public float DistanceTo(in Core other) =>
        MathF.Sqrt(MathF.Max(Vector3.DistanceSquared(A, other.A), Vector3.DistanceSquared(B, other.B)));
}
