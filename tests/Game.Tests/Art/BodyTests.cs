using System.Numerics;
using Whistlemark.Art.Bodies;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Tests.Art;

public sealed class BodyTests
{
    /// <summary>
    /// Cloth and flesh between two bones shrink when a joint bends far. The arm straight up is the worst case, and
    /// every red card shows it.
    /// </summary>
    [Fact]
    public void A_shoulder_keeps_its_width_when_the_arm_goes_up()
    {
        float hanging = ShoulderWidth(armOut: 48f), raised = ShoulderWidth(armOut: 172f);

        Assert.InRange(raised, hanging * 0.75f, hanging * 1.4f);
    }

    /// <summary>How thick the sleeve is round the joint of the right shoulder.</summary>
    private static float ShoulderWidth(float armOut)
    {
        Span<float> pose = stackalloc float[Channels.Count];
        pose.Clear();
        pose[(int)Channel.aRo] = armOut;
        var bones = new Matrix4x4[Skeleton.BoneCount];
        var turns = new Quaternion[Skeleton.BoneCount];
        Posing.Turn(pose, turns);
        Posing.Place(turns, Skeleton.Offsets[(int)Bone.Hips], bones);
        var joints = new Matrix4x4[SkinnedModel.JointCount];
        SkinnedModel.Pose(bones, [], joints);
        var middle = bones[(int)Bone.RightArm].Translation;

        var bind = Skeleton.BindPose[(int)Bone.RightArm].Translation;
        var distances = new List<float>();
        for (int i = 0; i < 12; i++)
        {
            var (up, forward) = MathF.SinCos(i * MathF.Tau / 12f);
            var onSleeve = bind + new Vector3(0.01f, up * 0.062f, forward * 0.062f);
            distances.Add(Vector3.Distance(middle, Moved(onSleeve, joints)));
        }

        return distances.Average();
    }

    private static Vector3 Moved(Vector3 onShirt, Matrix4x4[] joints)
    {
        var weights = BoneWeights.Of(onShirt, BodyPart.Shirt);
        var sum = Vector3.Zero;
        int shares = 0;
        for (int i = 0; i < 4; i++)
        {
            sum += Vector3.Transform(onShirt, joints[weights.Bones[i]]) * (weights.Shares[i] / 255f);
            shares += weights.Shares[i];
        }

        Assert.Equal(255, shares);
        return sum;
    }
}
