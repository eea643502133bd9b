using System.Numerics;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// A body that bends with the skeleton, in four levels of detail. Everybody of one model is drawn together: the shader
/// finds each one's joints and traits in a texture, one row to a person. The meshes are fetched when somebody is first
/// drawn.
/// </summary>
public sealed class SkinnedModel(string name, Func<SkinnedMeshes> fetch)
{
    /// <summary>The skeleton's bones, followed by the joints that turn halfway.</summary>
    public const int JointCount = Skeleton.BoneCount + 8;

    private static readonly Bone[] halfway =
    [
        Bone.LeftArm, Bone.RightArm, Bone.LeftForearm, Bone.RightForearm,
        Bone.LeftThigh, Bone.RightThigh, Bone.LeftShin, Bone.RightShin,
    ];

    private static readonly Matrix4x4[] inverseBind = FindInverseBind();
    private readonly Lazy<SkinnedMeshes> meshes = new(() =>
    {
        var fetched = fetch();
        // Another model of the same meshes may bend them, whoever was drawn first.
        fetched.Near.KeepHere();
        return fetched;
    });

    private SkinnedGroup? group;

    public string Name => name;

    public SkinnedMeshes Meshes => meshes.Value;

    /// <summary>Height of the standing body in metres.</summary>
    public float Height { get; init; } = 1.85f;

    /// <summary>How its bodies can be bent, each by weights of its own. Bodies of a model with shapes are drawn one by one.</summary>
    public IReadOnlyList<BlendShape> Shapes { get; init; } = [];

    internal SkinnedGroup Group => group ??= new SkinnedGroup(this);

    /// <summary>
    /// The joint where a bone begins that turns only half as far as the bone: shoulders, elbows, hips and knees have
    /// one, so that the flesh around them keeps its volume.
    /// </summary>
    public static int HalfwayTo(Bone bone) => Skeleton.BoneCount + Array.IndexOf(halfway, bone);

    /// <summary>Every joint's way from the model to the object, for a pose of the skeleton.</summary>
    public static void Pose(ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<Vector3> scales, Span<Matrix4x4> joints)
    {
        Place(bones, joints);
        for (int i = 0; i < joints.Length; i++)
        {
            int bone = i < Skeleton.BoneCount ? i : (int)halfway[i - Skeleton.BoneCount];
            joints[i] = inverseBind[i] * (scales.IsEmpty ? joints[i] : Matrix4x4.CreateScale(scales[bone]) * joints[i]);
        }
    }

    private static void Place(ReadOnlySpan<Matrix4x4> bones, Span<Matrix4x4> joints)
    {
        bones.CopyTo(joints);
        for (int i = 0; i < halfway.Length; i++)
        {
            int bone = (int)halfway[i];
            var turned = Quaternion.Slerp(
                Quaternion.CreateFromRotationMatrix(bones[Skeleton.Parents[bone]]), Quaternion.CreateFromRotationMatrix(bones[bone]), 0.5f);
            joints[Skeleton.BoneCount + i] = Matrix4x4.CreateFromQuaternion(turned);
            joints[Skeleton.BoneCount + i].Translation = bones[bone].Translation;
        }
    }

    private static Matrix4x4[] FindInverseBind()
    {
        var joints = new Matrix4x4[JointCount];
        Place(Skeleton.BindPose, joints);
        return Array.ConvertAll(joints, static joint =>
        {
            Matrix4x4.Invert(joint, out var inverse);
            return inverse;
        });
    }
}

/// <param name="Near">For those who are large in the picture.</param>
/// <param name="Middle">For some more who are nearer than the rest.</param>
/// <param name="Far">For all others, and for the shadows of the nearer ones.</param>
/// <param name="Outline">For everybody else's shadow, of which only the edge is seen.</param>
public sealed record SkinnedMeshes(Mesh Near, Mesh Middle, Mesh Far, Mesh Outline);
