using System.Numerics;
using Whistlemark.Art.Bodies.Shapes;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;
using static Whistlemark.Art.Bodies.Shapes.Limbs;
using static Whistlemark.Art.Bodies.Shapes.Solid;

namespace Whistlemark.Art.Bodies;

/// <summary>
/// Decides which bones move a corner, by its place along the limb. At shoulders, elbows, hips and knees a joint that
/// turns only half as far sits between the two bones: without it cloth and flesh would collapse when an arm goes up.
/// </summary>
internal static class BoneWeights
{
    public static BoneShares Of(Vector3 p, BodyPart part)
    {
        Span<float> shares = stackalloc float[SkinnedModel.JointCount];
        shares.Clear();
        var mirrored = Mirrored(p);
        bool right = p.X > 0f;
        switch (part)
        {
            case BodyPart.Head or BodyPart.Hair:
                float head = Ramp(1.535f, 1.60f, p.Y), chest = 1f - Ramp(1.46f, 1.53f, p.Y);
                Add(shares, Bone.Head, head);
                Add(shares, Bone.Chest, (1f - head) * chest);
                Add(shares, Bone.Neck, (1f - head) * (1f - chest));
                break;
            case BodyPart.Arm:
                float lower = Ramp(0.06f, -0.06f, Seen(mirrored, Bone.RightForearm).Y);
                float wrist = Ramp(-0.22f, -0.26f, Seen(mirrored, Bone.RightForearm).Y);
                Bend(shares, Of(Bone.RightArm, right), Of(Bone.RightForearm, right), lower, 1f - wrist);
                Add(shares, Of(Bone.RightHand, right), wrist);
                break;
            case BodyPart.Hand:
                Add(shares, Of(Bone.RightHand, right), 1f);
                break;
            case BodyPart.Shirt:
                AddShirt(shares, p, mirrored, right);
                break;
            case BodyPart.Shorts:
                // The legs of the shorts hang from one leg each; between them the cloth belongs to both.
                float leg = Ramp(0.98f, 0.80f, p.Y), side = Ramp(-0.035f, 0.035f, p.X);
                Bend(shares, Bone.Hips, Bone.RightThigh, leg, side);
                Bend(shares, Bone.Hips, Bone.LeftThigh, leg, 1f - side);
                break;
            case BodyPart.Trousers when p.Y > 0.70f:
                // The further down, the less cloth there is between the legs.
                float hip = Ramp(0.98f, 0.80f, p.Y), gap = 0.008f + 0.027f * Ramp(0.70f, 0.80f, p.Y), own = Ramp(-gap, gap, p.X);
                Bend(shares, Bone.Hips, Bone.RightThigh, hip, own);
                Bend(shares, Bone.Hips, Bone.LeftThigh, hip, 1f - own);
                break;
            case BodyPart.Knee or BodyPart.Sock or BodyPart.Trousers:
                var shin = Seen(mirrored, Bone.RightShin);
                float foot = Ramp(-0.375f, -0.415f, shin.Y) * 0.6f;
                Bend(shares, Of(Bone.RightThigh, right), Of(Bone.RightShin, right), Ramp(0.06f, -0.055f, shin.Y), 1f - foot);
                Add(shares, Of(Bone.RightFoot, right), foot);
                break;
            case BodyPart.Boot:
                var shoe = Seen(mirrored, Bone.RightFoot);
                float toes = Ramp(0.085f, 0.135f, shoe.Z), ankle = Ramp(0f, 0.045f, shoe.Y) * 0.5f;
                Add(shares, Of(Bone.RightToes, right), toes);
                Add(shares, Of(Bone.RightShin, right), (1f - toes) * ankle);
                Add(shares, Of(Bone.RightFoot, right), (1f - toes) * (1f - ankle));
                break;
        }

        return Strongest(shares);
    }

    private static void AddShirt(Span<float> shares, Vector3 p, Vector3 mirrored, bool right)
    {
        // The shoulder goes along with the arm softly; below the armpit the trunk stays where it is, or an arm that goes
        // up would drag the pattern of the shirt with it.
        float soft = Ramp(1.32f, 1.42f, p.Y);
        float arm = Ramp(-0.050f - 0.055f * soft, 0.062f, Clothes.SleeveSeam(mirrored));
        float shoulder = Ramp(0.05f, 0.15f, mirrored.X) * Ramp(1.33f, 1.43f, p.Y) * 0.6f;
        float chest = Ramp(1.14f, 1.30f, p.Y), waist = Ramp(1.02f, 1.13f, p.Y);
        float thigh = 0.30f * Ramp(0.97f, 0.86f, p.Y) * Ramp(0f, 0.1f, mirrored.X);

        int half = SkinnedModel.HalfwayTo(Of(Bone.RightArm, right));
        shares[half] += 1f - MathF.Abs(2f * arm - 1f);
        shares[(int)Of(Bone.RightArm, right)] += MathF.Max(0f, 2f * arm - 1f);
        float rest = MathF.Max(0f, 1f - 2f * arm);
        Add(shares, Of(Bone.RightClavicle, right), rest * shoulder);
        rest *= 1f - shoulder;
        Add(shares, Bone.Chest, rest * chest);
        Add(shares, Bone.Spine, rest * (1f - chest) * waist);
        Add(shares, Bone.Hips, rest * (1f - chest) * (1f - waist) * (1f - thigh));
        Add(shares, Of(Bone.RightThigh, right), rest * (1f - chest) * (1f - waist) * thigh);
    }

    /// <summary>From one bone over the halfway joint to the next, as the share grows from 0 to 1.</summary>
    private static void Bend(Span<float> shares, Bone from, Bone to, float share, float weight)
    {
        Add(shares, from, weight * MathF.Max(0f, 1f - 2f * share));
        shares[SkinnedModel.HalfwayTo(to)] += weight * (1f - MathF.Abs(2f * share - 1f));
        Add(shares, to, weight * MathF.Max(0f, 2f * share - 1f));
    }

    private static void Add(Span<float> shares, Bone bone, float weight) => shares[(int)bone] += weight;

    private static Bone Of(Bone rightBone, bool right) => right ? rightBone : rightBone - 4;

    /// <summary>The four strongest, as bytes that add up to 255 exactly: a missing one would show far from the world's origin.</summary>
    private static BoneShares Strongest(Span<float> shares)
    {
        var result = default(BoneShares);
        Span<float> kept = stackalloc float[4];
        float sum = 0f;
        for (int k = 0; k < 4; k++)
        {
            int best = 0;
            for (int i = 1; i < shares.Length; i++)
                if (shares[i] > shares[best]) best = i;
            result.Bones[k] = (byte)best;
            sum += kept[k] = shares[best];
            shares[best] = 0f;
        }

        int left = 255;
        for (int k = 3; k > 0; k--)
        {
            result.Shares[k] = (byte)MathF.Round(kept[k] / sum * 255f);
            left -= result.Shares[k];
        }

        result.Shares[0] = (byte)left;
        return result;
    }
}
