using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>Moves a person: holds the skeleton's bones as they stand after the last step.</summary>
public sealed class Animator : Component
{
    private readonly Matrix4x4[] bones = new Matrix4x4[Skeleton.BoneCount];
    private readonly Matrix4x4[] previousBones = new Matrix4x4[Skeleton.BoneCount];

    public Animator()
    {
        Span<float> standing = stackalloc float[Channels.Count];
        standing.Clear();
        Posing.PoseOnGround(standing, bones);
        bones.CopyTo(previousBones, 0);
    }

    /// <summary>Each <see cref="Bone"/> after the last step, from the bone's own space to that of the object.</summary>
    public ReadOnlySpan<Matrix4x4> BoneMatrices => bones;

    /// <summary>The same one step earlier, for pictures that fall between two steps.</summary>
    public ReadOnlySpan<Matrix4x4> PreviousBoneMatrices => previousBones;
}
