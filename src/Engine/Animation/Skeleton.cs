using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>
/// The one skeleton that every person shares: metres, y up, facing z, the right side at positive x. Bodies of other
/// heights scale their object.
/// </summary>
public static class Skeleton
{
    public const int BoneCount = (int)Bone.RightToes + 1;

    private static readonly int[] parents = [-1, 0, 1, 2, 3, 2, 5, 6, 7, 2, 9, 10, 11, 0, 13, 14, 15, 0, 17, 18, 19];
    private static readonly Vector3[] offsets = BuildOffsets();
    private static readonly Matrix4x4[] bindPose = BuildBindPose();
    private static readonly Matrix4x4[] inverseBindPose = Array.ConvertAll(bindPose, static bone =>
    {
        Matrix4x4.Invert(bone, out var inverse);
        return inverse;
    });

    /// <summary>Index of each bone's parent; -1 for the hips.</summary>
    public static ReadOnlySpan<int> Parents => parents;

    /// <summary>Where each bone begins, seen from its parent, with the arms hanging down.</summary>
    public static ReadOnlySpan<Vector3> Offsets => offsets;

    /// <summary>The pose in which bodies are modelled: arms 48 degrees out, legs 3. Bone to object.</summary>
    public static ReadOnlySpan<Matrix4x4> BindPose => bindPose;

    public static ReadOnlySpan<Matrix4x4> InverseBindPose => inverseBindPose;

    private static Vector3[] BuildOffsets()
    {
        var offsets = new Vector3[BoneCount];
        Set(Bone.Hips, 0f, 0.965f, 0f);
        Set(Bone.Spine, 0f, 0.115f, 0f);
        Set(Bone.Chest, 0f, 0.17f, -0.005f);
        Set(Bone.Neck, 0f, 0.245f, -0.012f);
        Set(Bone.Head, 0f, 0.095f, 0.012f);
        SetPair(Bone.LeftClavicle, Bone.RightClavicle, 0.03f, 0.2f, 0f);
        SetPair(Bone.LeftArm, Bone.RightArm, 0.158f, -0.012f, -0.008f);
        SetPair(Bone.LeftForearm, Bone.RightForearm, 0f, -0.275f, 0f);
        SetPair(Bone.LeftHand, Bone.RightHand, 0f, -0.25f, 0f);
        SetPair(Bone.LeftThigh, Bone.RightThigh, 0.095f, -0.035f, 0f);
        SetPair(Bone.LeftShin, Bone.RightShin, 0.006f, -0.43f, 0.006f);
        SetPair(Bone.LeftFoot, Bone.RightFoot, 0f, -0.415f, -0.018f);
        SetPair(Bone.LeftToes, Bone.RightToes, 0f, -0.06f, 0.115f);
        return offsets;

        void Set(Bone bone, float x, float y, float z) => offsets[(int)bone] = new Vector3(x, y, z);

        void SetPair(Bone left, Bone right, float x, float y, float z)
        {
            Set(left, -x, y, z);
            Set(right, x, y, z);
        }
    }

    private static Matrix4x4[] BuildBindPose()
    {
        Span<float> pose = stackalloc float[Channels.Count];
        pose.Clear();
        pose[(int)Channel.aLo] = pose[(int)Channel.aRo] = 48f;
        pose[(int)Channel.lLo] = pose[(int)Channel.lRo] = 3f;
        var bones = new Matrix4x4[BoneCount];
        Span<Quaternion> turns = stackalloc Quaternion[BoneCount];
        Posing.Turn(pose, turns);
        Posing.Place(turns, offsets[(int)Bone.Hips], bones);
        return bones;
    }
}
