using System.Numerics;
using Whistlemark.Engine.Animation;
using static Whistlemark.Art.Bodies.Shapes.Limbs;
using static Whistlemark.Art.Bodies.Shapes.Solid;

namespace Whistlemark.Art.Bodies.Shapes;

/// <summary>Shirt, shorts and socks, worn loosely over the body.</summary>
internal static class Clothes
{
    private static readonly Rings trunk = new(2.35f,
        (0.80f, 0.174f, 0.136f, -0.006f), (0.90f, 0.172f, 0.134f, -0.006f), (1.00f, 0.165f, 0.122f, 0f),
        (1.09f, 0.163f, 0.116f, 0.003f), (1.20f, 0.174f, 0.122f, 0.006f), (1.31f, 0.185f, 0.126f, 0.004f),
        (1.38f, 0.176f, 0.117f, -0.004f), (1.435f, 0.146f, 0.099f, -0.012f), (1.475f, 0.100f, 0.081f, -0.016f),
        (1.515f, 0.069f, 0.068f, -0.014f), (1.60f, 0.067f, 0.066f, -0.012f));

    private static readonly Rings pelvis = new(2.4f,
        (0.74f, 0.150f, 0.118f, -0.005f), (0.86f, 0.160f, 0.126f, -0.008f), (0.98f, 0.150f, 0.114f, 0f), (1.06f, 0.142f, 0.104f, 0f));

    /// <summary>Where the sleeve is sewn to the shirt: positive on the sleeve's side.</summary>
    public static float SleeveSeam(Vector3 p) => MathF.Abs(p.X) - 0.160f - (1.49f - p.Y) * 0.235f;

    public static float Shirt(Vector3 p)
    {
        var side = Mirrored(p);
        var arm = Seen(side, Bone.RightArm);
        float sleeve = Bar(arm, new(-0.028f, 0f, 0f), new(0f, -0.20f, 0f), 0.061f, 0.068f);
        sleeve = Keep(sleeve, -(arm.Y + 0.175f), 0.012f);
        float shirt = Join(trunk.Distance(side), sleeve, 0.075f);
        // Below the waist it has to go over the shorts.
        if (side.Y < 1f) shirt = Join(shirt, LooseShorts(p) - 0.010f, 0.02f);
        shirt = Keep(shirt, 0.865f - side.Y, 0.012f);
        return Keep(shirt, side.Y - (1.512f - side.Z * 0.25f), 0.014f) + Folds(p);
    }

    /// <summary>Thinner above the hem, where cloth would let it through as soon as the arm is raised.</summary>
    public static float ArmInSleeve(Vector3 p) => Arm(p) + 0.022f * Ramp(-0.170f, -0.130f, Seen(Mirrored(p), Bone.RightArm).Y);

    public static float Shorts(Vector3 p) => Keep(LooseShorts(p), p.Y - 0.915f, 0.02f);

    public static float Sock(Vector3 p)
    {
        p = Mirrored(p);
        float leg = Leg(p);
        var shin = Seen(p, Bone.RightShin);
        float sock = Join(leg - 0.008f, Ellipsoid(shin, new(0f, -0.19f, 0.022f), new(0.037f, 0.12f, 0.030f)), 0.02f);
        float cuff = Keep(leg - 0.0125f, MathF.Abs(shin.Y + 0.075f) - 0.016f, 0.006f);
        return Keep(Join(sock, cuff, 0.006f), MathF.Max(shin.Y + 0.055f, -(shin.Y + 0.41f)), 0.008f);
    }

    /// <summary>Long trousers in one piece, from the waist to the shoe.</summary>
    public static float Trousers(Vector3 p)
    {
        var side = Mirrored(p);
        Vector3 thigh = Seen(side, Bone.RightThigh), shin = Seen(side, Bone.RightShin);
        float leg = Bar(thigh, new(-0.014f, -0.02f, -0.014f), new(0.002f, -0.43f, 0f), 0.086f, 0.076f);
        leg = Join(leg, Bar(shin, Vector3.Zero, new(0f, -0.45f, -0.008f), 0.076f, 0.067f), 0.02f);
        leg = Keep(leg, -(shin.Y + 0.405f), 0.008f);
        leg = Keep(leg, 0.006f - side.X, 0.014f);
        return Keep(Join(Seat(side), leg, 0.05f) + 0.6f * Folds(p + new Vector3(0f, 0.3f, 0f)), p.Y - 0.915f, 0.02f);
    }

    /// <summary>How far a long sleeve stands off what is modelled for a bare arm.</summary>
    public static float SleeveOver(Vector3 p)
    {
        var lower = Seen(Mirrored(p), Bone.RightForearm);
        return MathF.Max(0f, -LongSleeve(p)) * Ramp(-0.262f, -0.245f, lower.Y);
    }

    /// <summary>How far a shirt's short sleeve has to be taken in so that its hem disappears in a long one.</summary>
    public static float HemOverSleeve(Vector3 p) =>
        MathF.Max(0f, LongSleeve(p) + 0.003f) * Ramp(-0.100f, -0.130f, Seen(Mirrored(p), Bone.RightArm).Y) * (SleeveSeam(p) > 0f ? 1f : 0f);

    private static float LongSleeve(Vector3 p)
    {
        p = Mirrored(p);
        Vector3 upper = Seen(p, Bone.RightArm), lower = Seen(p, Bone.RightForearm);
        float sleeve = Bar(upper, new(0f, -0.12f, 0f), new(0f, -0.27f, 0f), 0.064f, 0.056f);
        return Join(sleeve, Bar(lower, Vector3.Zero, new(0f, -0.25f, 0f), 0.056f, 0.041f), 0.02f);
    }

    private static float LooseShorts(Vector3 p)
    {
        var side = Mirrored(p);
        var thigh = Seen(side, Bone.RightThigh);
        float leg = Bar(thigh, new(-0.014f, -0.02f, -0.014f), new(0.008f, -0.34f, 0.004f), 0.086f, 0.092f);
        leg = Keep(leg, -(thigh.Y + 0.335f - 0.10f * thigh.X), 0.012f);
        leg = Keep(leg, 0.008f - side.X, 0.014f);
        return Join(Seat(side), leg, 0.05f) + 0.6f * Folds(p + new Vector3(0f, 0.3f, 0f));
    }

    private static float Seat(Vector3 side) => Keep(Keep(pelvis.Distance(side), 0.80f - side.Y, 0.05f), side.Y - 1.03f, 0.02f);

    /// <summary>Cloth hangs in shallow folds where it is loose.</summary>
    private static float Folds(Vector3 p) =>
        0.0035f * MathF.Sin(p.Y * 46f + p.X * 22f + MathF.Sin(p.Z * 30f) * 1.2f) * Ramp(1.22f, 1.0f, p.Y);
}
