using System.Numerics;

namespace Whistlemark.Art.Bodies.Meshing;

/// <summary>
/// The sum of squared distances to a set of planes, as a symmetric 4 x 4 matrix. It tells how much a corner may move
/// before the surface around it changes.
/// </summary>
internal readonly record struct Flatness(
    double Xx, double Xy, double Xz, double Xw, double Yy, double Yz, double Yw, double Zz, double Zw, double Ww)
{
    public static Flatness OfPlane(Vector3 normal, float offset, double weight) => new(
        normal.X * normal.X * weight, normal.X * normal.Y * weight, normal.X * normal.Z * weight, normal.X * offset * weight,
        normal.Y * normal.Y * weight, normal.Y * normal.Z * weight, normal.Y * offset * weight,
        normal.Z * normal.Z * weight, normal.Z * offset * weight, offset * offset * weight);

    public static Flatness operator +(Flatness a, Flatness b) => new(
        a.Xx + b.Xx, a.Xy + b.Xy, a.Xz + b.Xz, a.Xw + b.Xw, a.Yy + b.Yy, a.Yz + b.Yz, a.Yw + b.Yw, a.Zz + b.Zz, a.Zw + b.Zw, a.Ww + b.Ww);

    public double At(Vector3 p)
    {
        double x = p.X, y = p.Y, z = p.Z;
        return Xx * x * x + 2 * Xy * x * y + 2 * Xz * x * z + 2 * Xw * x + Yy * y * y + 2 * Yz * y * z + 2 * Yw * y + Zz * z * z + 2 * Zw * z + Ww;
    }

    /// <summary>The same with a light pull towards a point, which keeps corners from sliding along an edge.</summary>
    public Flatness PulledTo(Vector3 p)
    {
        double pull = (Xx + Yy + Zz) * 2e-3 + 1e-14;
        return this with { Xx = Xx + pull, Yy = Yy + pull, Zz = Zz + pull, Xw = Xw - pull * p.X, Yw = Yw - pull * p.Y, Zw = Zw - pull * p.Z };
    }

    /// <summary>The point at which the sum is least; none where the planes don't meet in one.</summary>
    public Vector3? Lowest()
    {
        double determinant = Xx * (Yy * Zz - Yz * Yz) - Xy * (Xy * Zz - Yz * Xz) + Xz * (Xy * Yz - Yy * Xz);
        double size = Xx + Yy + Zz;
        if (Math.Abs(determinant) < 1e-9 * size * size * size) return null;
        double x = Xw * (Yy * Zz - Yz * Yz) - Xy * (Yw * Zz - Yz * Zw) + Xz * (Yw * Yz - Yy * Zw);
        double y = Xx * (Yw * Zz - Zw * Yz) - Xw * (Xy * Zz - Yz * Xz) + Xz * (Xy * Zw - Yw * Xz);
        double z = Xx * (Yy * Zw - Yz * Yw) - Xy * (Xy * Zw - Yw * Xz) + Xw * (Xy * Yz - Yy * Xz);
        return new Vector3((float)(-x / determinant), (float)(-y / determinant), (float)(-z / determinant));
    }
}
