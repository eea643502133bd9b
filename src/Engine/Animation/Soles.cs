/*
 * Finds four sole points in object space by carrying fixed offsets through bone matrices, either
 * given or made from a clip's pose set on the ground.
 */
using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>Where feet touch the ground: toes and heel of each.</summary>
internal static class Soles
{
    /// <summary>
    /// Order matters: StandingFeet reads foot * 2 as toes and the next as heel, so the right heel
    /// is 3.
    /// </summary>
    private static readonly (Bone Bone, Vector3 Place)[] soles =
    [
        (Bone.LeftToes, new Vector3(0f, -0.03f, 0.035f)), (Bone.LeftFoot, new Vector3(0f, -0.085f, -0.03f)),
        (Bone.RightToes, new Vector3(0f, -0.03f, 0.035f)), (Bone.RightFoot, new Vector3(0f, -0.085f, -0.03f)),
    ];

    public const int Count = 4;

    public static void Place(Clip clip, float time, Span<Vector3> places)
    {
        Span<float> pose = stackalloc float[Channels.Count];
        Span<Quaternion> turns = stackalloc Quaternion[Skeleton.BoneCount];
        Span<Matrix4x4> bones = stackalloc Matrix4x4[Skeleton.BoneCount];
        clip.Sample(time, pose);
        Posing.Turn(pose, turns);
        // The returned hips can be dropped, as they are already added to each bone.
        Posing.PlaceOnGround(pose, turns, bones);
        Place(bones, places);
    }

    public static void Place(ReadOnlySpan<Matrix4x4> bones, Span<Vector3> places)
    {
        for (int i = 0; i < Count; i++) places[i] = Vector3.Transform(soles[i].Place, bones[(int)soles[i].Bone]);
    }
}
