using System.Numerics;
using Whistlemark.Engine.Animation;

namespace Whistlemark.Art.Bodies;

/// <summary>Thickness of each bone's flesh: heads, hands and feet a little large, as in a comic, and the trunk as broad as the person.</summary>
internal static class BodyShape
{
    public static Vector3[] Of(Person person)
    {
        var scales = new Vector3[Skeleton.BoneCount];
        for (int i = 0; i < scales.Length; i++)
        {
            scales[i] = (Bone)i switch
            {
                Bone.Head => new Vector3(1.17f) * person.Head,
                Bone.LeftHand or Bone.RightHand => new Vector3(1.10f),
                Bone.LeftFoot or Bone.RightFoot or Bone.LeftToes or Bone.RightToes => new Vector3(1.05f),
                _ => new Vector3(person.Build, 1f, person.Build),
            };
        }

        return scales;
    }
}
