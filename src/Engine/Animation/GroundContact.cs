using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>
/// The places where a body can touch the ground: feet in a run, a hip in a slide, hands and chest in a fall. With
/// them a clip needs no heights of its own.
/// </summary>
internal static class GroundContact
{
    private static readonly (int Bone, Vector3 Place, float Radius)[] spheres =
    [
        .. Pair(Bone.LeftToes, Bone.RightToes, 0f, 0f, 0.035f, 0.03f),
        .. Pair(Bone.LeftFoot, Bone.RightFoot, 0f, -0.045f, -0.03f, 0.04f),
        .. Pair(Bone.LeftShin, Bone.RightShin, 0f, 0f, 0.01f, 0.058f),
        .. Pair(Bone.LeftShin, Bone.RightShin, 0f, -0.2f, -0.02f, 0.055f),
        .. Pair(Bone.LeftThigh, Bone.RightThigh, 0f, -0.05f, -0.03f, 0.1f),
        ((int)Bone.Hips, new Vector3(0f, 0f, -0.03f), 0.115f),
        ((int)Bone.Chest, new Vector3(0f, 0.05f, 0f), 0.12f),
        ((int)Bone.Chest, new Vector3(0f, 0.15f, -0.01f), 0.115f),
        .. Pair(Bone.LeftArm, Bone.RightArm, 0f, 0f, 0f, 0.07f),
        .. Pair(Bone.LeftForearm, Bone.RightForearm, 0f, 0f, 0f, 0.042f),
        .. Pair(Bone.LeftHand, Bone.RightHand, 0f, -0.06f, 0f, 0.028f),
        .. Pair(Bone.LeftHand, Bone.RightHand, 0f, 0f, 0f, 0.03f),
        ((int)Bone.Head, new Vector3(0f, 0.11f, 0f), 0.11f),
        ((int)Bone.Head, new Vector3(0f, 0.03f, 0.04f), 0.075f),
    ];

    public static float LowestPoint(ReadOnlySpan<Matrix4x4> bones)
    {
        float lowest = float.MaxValue;
        foreach (var (bone, place, radius) in spheres)
        {
            ref readonly var matrix = ref bones[bone];
            float height = place.X * matrix.M12 + place.Y * matrix.M22 + place.Z * matrix.M32 + matrix.M42 - radius;
            if (height < lowest) lowest = height;
        }

        return lowest;
    }

    private static (int, Vector3, float)[] Pair(Bone left, Bone right, float x, float y, float z, float radius) =>
        [((int)left, new Vector3(-x, y, z), radius), ((int)right, new Vector3(x, y, z), radius)];
}
