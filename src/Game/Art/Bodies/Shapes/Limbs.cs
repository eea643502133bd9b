using System.Numerics;
using Whistlemark.Engine.Animation;
using static Whistlemark.Art.Bodies.Shapes.Solid;

namespace Whistlemark.Art.Bodies.Shapes;

/// <summary>Arms, hands, legs and feet, modelled on the right bones and mirrored to the left.</summary>
internal static class Limbs
{
    /// <summary>A point as a bone of the right side sees it, with the body in the pose in which it is modelled.</summary>
    public static Vector3 Seen(Vector3 mirrored, Bone bone) => Vector3.Transform(mirrored, Skeleton.InverseBindPose[(int)bone]);

    public static float Arm(Vector3 p)
    {
        p = Mirrored(p);
        Vector3 upper = Seen(p, Bone.RightArm), lower = Seen(p, Bone.RightForearm);
        float arm = Bar(upper, new(0f, -0.08f, 0f), new(0f, -0.265f, 0f), 0.047f, 0.041f);
        arm = Join(arm, Ellipsoid(upper, new(0f, -0.17f, 0.010f), new(0.046f, 0.072f, 0.049f)), 0.03f);
        float forearm = Bar(lower, Vector3.Zero, new(0f, -0.245f, 0f), 0.040f, 0.027f);
        forearm = Join(forearm, Ellipsoid(lower, new(0.004f, -0.07f, 0.004f), new(0.043f, 0.085f, 0.045f)), 0.03f);
        arm = Join(arm, forearm, 0.025f);
        arm = Keep(arm, upper.Y + 0.12f, 0.01f);
        return Keep(arm, -(lower.Y + 0.262f), 0.008f);
    }

    public static float Hand(Vector3 p)
    {
        var hand = Seen(Mirrored(p), Bone.RightHand);
        float palm = Bar(hand, new(0f, 0.03f, 0f), new(0f, -0.03f, 0f), 0.018f, 0.029f);
        palm = Join(palm, Ellipsoid(hand, new(0f, -0.052f, 0f), new(0.019f, 0.046f, 0.041f)), 0.025f);
        for (int i = 0; i < 4; i++)
        {
            float length = 0.062f - 0.008f * MathF.Abs(i - 1.3f);
            var knuckle = new Vector3(0f, -0.082f, 0.030f - 0.0205f * i);
            var middle = knuckle + new Vector3(-0.008f, -length * 0.55f, 0f);
            var tip = middle + new Vector3(-0.022f, -length * 0.42f, 0f);
            float finger = MathF.Min(Bar(hand, knuckle, middle, 0.0112f, 0.0105f), Bar(hand, middle, tip, 0.0105f, 0.009f));
            palm = Join(palm, finger, 0.008f);
        }

        Vector3 root = new(-0.004f, -0.03f, 0.03f), joint = new(-0.012f, -0.062f, 0.056f), end = new(-0.018f, -0.09f, 0.06f);
        palm = Join(palm, MathF.Min(Bar(hand, root, joint, 0.0145f, 0.0125f), Bar(hand, joint, end, 0.0125f, 0.010f)), 0.014f);
        return Keep(palm, hand.Y - 0.018f, 0.010f);
    }

    /// <summary>The bare leg from hip to ankle, on which socks and shorts are built.</summary>
    public static float Leg(Vector3 mirrored)
    {
        Vector3 thigh = Seen(mirrored, Bone.RightThigh), shin = Seen(mirrored, Bone.RightShin);
        float upper = Bar(thigh, new(0f, -0.1f, 0f), new(0f, -0.42f, 0f), 0.085f, 0.057f);
        upper = Join(upper, Ellipsoid(thigh, new(0.006f, -0.27f, 0.018f), new(0.064f, 0.14f, 0.064f)), 0.03f);
        float lower = Bar(shin, Vector3.Zero, new(0f, -0.40f, -0.016f), 0.053f, 0.036f);
        lower = Join(lower, Ellipsoid(shin, new(0.004f, -0.125f, -0.028f), new(0.051f, 0.115f, 0.047f)), 0.03f);
        return Join(Join(upper, lower, 0.03f), Ellipsoid(shin, new(0f, 0.005f, 0.03f), new(0.034f, 0.042f, 0.032f)), 0.02f);
    }

    /// <summary>What shows of the leg between shorts and sock.</summary>
    public static float Knee(Vector3 p)
    {
        p = Mirrored(p);
        return Keep(Leg(p), MathF.Max(p.Y - 0.635f, 0.40f - p.Y), 0.01f);
    }

    public static float Boot(Vector3 p)
    {
        var foot = Seen(Mirrored(p), Bone.RightFoot);
        float boot = Bar(foot, new(0f, -0.042f, -0.035f), new(0.004f, -0.046f, 0.09f), 0.042f, 0.043f);
        boot = Join(boot, Bar(foot, new(0.004f, -0.05f, 0.09f), new(-0.004f, -0.054f, 0.155f), 0.041f, 0.029f), 0.03f);
        boot = Join(boot, Bar(foot, new(0f, -0.03f, -0.012f), new(0f, 0.022f, 0f), 0.041f, 0.044f), 0.035f);
        boot = Join(boot, Bar(foot, new(0f, -0.01f, 0.02f), new(0f, -0.035f, 0.09f), 0.035f, 0.032f), 0.03f);
        return Keep(Keep(boot, foot.Y - 0.034f, 0.008f), -0.078f - foot.Y, 0.01f);
    }

    public static float Sole(Vector3 p)
    {
        var foot = Seen(Mirrored(p), Bone.RightFoot);
        var flat = new Vector3(foot.X, 0f, foot.Z);
        float sole = Bar(flat, new(0f, 0f, -0.034f), new(0.004f, 0f, 0.09f), 0.046f, 0.048f);
        sole = Join(sole, Bar(flat, new(0.004f, 0f, 0.09f), new(-0.004f, 0f, 0.157f), 0.046f, 0.032f), 0.03f);
        return Keep(sole, MathF.Abs(foot.Y + 0.080f) - 0.009f, 0.004f);
    }
}
