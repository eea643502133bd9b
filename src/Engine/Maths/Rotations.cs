using System.Numerics;

namespace Whistlemark.Engine.Maths;

/// <summary>Rotations in the left-handed world: a positive turn about y goes from forward to the right.</summary>
public static class Rotations
{
    public const float ToRadians = MathF.PI / 180f;
    public const float ToDegrees = 180f / MathF.PI;

    /// <summary>Angles in degrees about x, y and z; z is applied first, then x, then y.</summary>
    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    public static Quaternion Euler(float x, float y, float z) => About(Vector3.UnitY, y) * About(Vector3.UnitX, x) * About(Vector3.UnitZ, z);

    /// <summary>The angles of <see cref="Euler(Vector3)"/>, each in 0..360.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        // Columns of R = Ry * Rx * Rz, of which only these entries are needed.
        float m12 = 2f * (q.Y * q.Z - q.W * q.X);
        float m02 = 2f * (q.X * q.Z + q.W * q.Y);
        float m22 = 1f - 2f * (q.X * q.X + q.Y * q.Y);
        float m10 = 2f * (q.X * q.Y + q.W * q.Z);
        float m11 = 1f - 2f * (q.X * q.X + q.Z * q.Z);
        float sine = Math.Clamp(-m12, -1f, 1f);

        float x = MathF.Asin(sine), y, z;
        if (MathF.Abs(sine) < 0.99999f)
        {
            y = MathF.Atan2(m02, m22);
            z = MathF.Atan2(m10, m11);
        }
        else
        {
            // Looking straight up or down: y and z turn about the same axis, so y takes it all.
            float m00 = 1f - 2f * (q.Y * q.Y + q.Z * q.Z);
            float m20 = 2f * (q.X * q.Z - q.W * q.Y);
            y = MathF.Atan2(-m20, m00);
            z = 0f;
        }

        return new Vector3(Wrap(x * ToDegrees), Wrap(y * ToDegrees), Wrap(z * ToDegrees));

        static float Wrap(float angle) => angle < -0.0057f ? angle + 360f : angle > 359.994f ? angle - 360f : angle;
    }

    public static Quaternion About(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * ToRadians);

    /// <summary>The rotation whose forward points along a direction and whose up is as near to world up as it can be.</summary>
    public static Quaternion Look(Vector3 forward) => Look(forward, Vector3.UnitY);

    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        var z = forward.NormalizedOrZero();
        if (z == Vector3.Zero) return Quaternion.Identity;
        var x = Vector3.Cross(up, z).NormalizedOrZero();
        if (x == Vector3.Zero) x = Vector3.Cross(MathF.Abs(z.Y) > 0.5f ? Vector3.UnitZ * -MathF.Sign(z.Y) : Vector3.UnitY, z).NormalizedOrZero();
        var y = Vector3.Cross(z, x);
        var matrix = new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(matrix));
    }

    /// <summary>Spherical blend with the share clamped to 0..1.</summary>
    public static Quaternion Blend(Quaternion from, Quaternion to, float share) =>
        Quaternion.Slerp(from, to, Math.Clamp(share, 0f, 1f));

    public static float AngleBetween(Quaternion a, Quaternion b)
    {
        float dot = MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1f);
        return dot > 0.999999f ? 0f : MathF.Acos(dot) * 2f * ToDegrees;
    }

    public static Quaternion Towards(Quaternion from, Quaternion to, float maxDegrees)
    {
        float angle = AngleBetween(from, to);
        return angle <= 0f ? to : Blend(from, to, maxDegrees / angle);
    }
}
