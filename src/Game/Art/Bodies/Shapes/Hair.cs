using System.Numerics;
using static Whistlemark.Art.Bodies.Shapes.Heads;
using static Whistlemark.Art.Bodies.Shapes.Solid;

namespace Whistlemark.Art.Bodies.Shapes;

/// <summary>
/// Hair grows out of the skull from nothing at the hairline to its full depth on top, so that no style sits on the
/// head like a cap.
/// </summary>
internal static class Hair
{
    /// <summary>The hairline from the nape over the ear to the forehead: how high it runs at each depth of the head.</summary>
    private static readonly (float Z, float Height)[] line =
        [(-0.12f, -0.070f), (-0.07f, -0.058f), (-0.03f, -0.020f), (0.012f, -0.010f), (0.024f, 0.018f), (0.05f, 0.046f), (0.08f, 0.066f), (0.12f, 0.070f)];

    public static Func<Vector3, float> Shape(HairStyle style) => style switch
    {
        HairStyle.Crop => Crop,
        HairStyle.SideParting => SideParting,
        HairStyle.Curls => Curls,
        HairStyle.Afro => Afro,
        HairStyle.Buzz => p => Grown(p, 0.0085f, 0.024f),
        HairStyle.Bun => Bun,
        HairStyle.Long => Long,
        HairStyle.Mohican => Mohican,
        _ => throw new ArgumentOutOfRangeException(nameof(style)),
    };

    /// <summary>Metres above the hairline.</summary>
    public static float AboveLine(Vector3 p)
    {
        int i = 0;
        while (i < line.Length - 2 && p.Z > line[i + 1].Z) i++;
        return p.Y - Middle - Scalars.Blend(line[i].Height, line[i + 1].Height, (p.Z - line[i].Z) / (line[i + 1].Z - line[i].Z));
    }

    private static float Crop(Vector3 p)
    {
        float top = Ramp(0.035f, 0.09f, p.Y - Middle);
        float tousled = 0.005f * MathF.Sin(p.X * 105f + p.Z * 30f) * MathF.Sin(p.Z * 80f + 1f) * top;
        float hair = Grown(p, 0.008f + 0.017f * top + tousled, 0.035f);
        return Join(hair, Bar(p, At(-0.035f, 0.098f, 0.066f), At(0.035f, 0.100f, 0.066f), 0.017f, 0.019f), 0.03f);
    }

    private static float SideParting(Vector3 p)
    {
        float top = Ramp(0.03f, 0.09f, p.Y - Middle);
        float hair = Grown(p, 0.009f + 0.016f * top, 0.035f);
        // Combed from the parting on the left up and over to the right.
        hair = Join(hair, Bar(p, At(-0.030f, 0.103f, 0.062f), At(0.052f, 0.088f, 0.050f), 0.024f, 0.022f), 0.035f);
        hair = Join(hair, Bar(p, At(-0.020f, 0.112f, 0.010f), At(0.050f, 0.098f, -0.030f), 0.018f, 0.018f), 0.04f);
        return Keep(hair, -Bar(p, At(-0.046f, 0.106f, 0.09f), At(-0.046f, 0.118f, -0.04f), 0.006f, 0.003f), 0.008f);
    }

    private static float Curls(Vector3 p)
    {
        float curl = MathF.Sin(p.X * 118f) * MathF.Sin(p.Y * 118f) * MathF.Sin(p.Z * 118f + 1f);
        return Grown(p, 0.017f + 0.018f * Ramp(-0.01f, 0.07f, p.Y - Middle) + 0.008f * curl, 0.03f);
    }

    private static float Afro(Vector3 p) =>
        Grown(p, 0.042f + 0.012f * Ramp(0f, 0.08f, p.Y - Middle) + 0.003f * MathF.Sin(p.X * 160f) * MathF.Sin(p.Y * 160f) * MathF.Sin(p.Z * 160f), 0.045f);

    private static float Bun(Vector3 p)
    {
        float hair = Grown(p, 0.011f, 0.035f);
        hair = Join(hair, Bar(p, At(0f, 0.062f, -0.10f), At(0f, 0.070f, -0.118f), 0.018f, 0.018f), 0.012f);
        return Join(hair, Ellipsoid(p, At(0f, 0.072f, -0.140f), new(0.034f, 0.034f, 0.028f)), 0.008f);
    }

    private static float Long(Vector3 p)
    {
        float hair = Grown(p, 0.015f + 0.008f * Ramp(0.03f, 0.09f, p.Y - Middle), 0.035f);
        var side = Mirrored(p);
        float wave = 0.004f * MathF.Sin(p.Y * 90f + p.X * 40f);
        hair = Join(hair, Bar(side, At(0.050f, 0.00f, -0.052f), At(0.046f, -0.135f, -0.064f), 0.046f, 0.026f) + wave, 0.04f);
        return Join(hair, Bar(side, At(0f, 0.00f, -0.078f), At(0f, -0.150f, -0.082f), 0.046f, 0.026f) + wave, 0.04f);
    }

    private static float Mohican(Vector3 p)
    {
        float ridge = Ramp(0.058f, 0.026f, MathF.Abs(p.X)) * Ramp(-0.02f, 0.06f, p.Y - Middle);
        return Grown(p, 0.008f + 0.028f * ridge + 0.004f * MathF.Sin(p.Z * 120f) * ridge, 0.02f);
    }

    /// <summary>Hair of some depth that rises from the skin within a distance above the hairline.</summary>
    private static float Grown(Vector3 p, float depth, float rise)
    {
        float above = AboveLine(p);
        return Keep(Skull(p) + 0.004f - (depth + 0.004f) * Ramp(-0.004f, rise, above), -above - 0.004f, 0.006f);
    }
}
