using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>Turns the channels of a pose into bones, and puts the body on the grass.</summary>
public static class Posing
{
    /// <summary>Arms above this angle take the shoulder along.</summary>
    private const float ShoulderLiftsFrom = 70f;

    /// <summary>Bones of a pose as matrices from the bone to the object, the hips at their standing height.</summary>
    public static void Pose(ReadOnlySpan<float> pose, Span<Matrix4x4> bones)
    {
        Place(bones, Bone.Hips, Yaw(pose[(int)Channel.yaw]) * Pitch(pose[(int)Channel.pitch]) * Roll(pose[(int)Channel.roll]));

        // The back bends in two places, the head in two more, so that neither looks hinged.
        var halfBack = Yaw(pose[(int)Channel.twist] * 0.5f) * Pitch(pose[(int)Channel.bend] * 0.5f) * Roll(pose[(int)Channel.side] * 0.5f);
        Place(bones, Bone.Spine, halfBack);
        Place(bones, Bone.Chest, halfBack);
        float turn = pose[(int)Channel.turn], nod = pose[(int)Channel.nod], tilt = pose[(int)Channel.tilt];
        Place(bones, Bone.Neck, Yaw(turn * 0.4f) * Pitch(nod * 0.4f) * Roll(tilt * 0.4f));
        Place(bones, Bone.Head, Yaw(turn * 0.6f) * Pitch(nod * 0.6f) * Roll(tilt * 0.6f));

        PlaceArm(bones, Bone.LeftClavicle, pose[(int)Channel.aLf..], -1f);
        PlaceArm(bones, Bone.RightClavicle, pose[(int)Channel.aRf..], 1f);
        PlaceLeg(bones, Bone.LeftThigh, pose[(int)Channel.lLf..], -1f);
        PlaceLeg(bones, Bone.RightThigh, pose[(int)Channel.lRf..], 1f);
    }

    /// <summary>
    /// The same, standing, lying or sliding on the ground at height 0 whatever the pose, then lifted by
    /// <see cref="Channel.air"/> and moved to its place.
    /// </summary>
    public static void PoseOnGround(ReadOnlySpan<float> pose, Span<Matrix4x4> bones)
    {
        Pose(pose, bones);
        var move = new Vector3(pose[(int)Channel.x], pose[(int)Channel.air] - GroundContact.LowestPoint(bones), pose[(int)Channel.z]);
        for (int i = 0; i < bones.Length; i++) bones[i].Translation += move;
    }

    private static void PlaceArm(Span<Matrix4x4> bones, Bone clavicle, ReadOnlySpan<float> arm, float side)
    {
        float forward = arm[0], outward = arm[1];
        float lift = MathF.Max(0f, MathF.Max(MathF.Abs(outward), forward) - ShoulderLiftsFrom) * 0.28f;
        Place(bones, clavicle, Roll(-side * lift) * Yaw(-side * Math.Clamp(forward, -40f, 90f) * 0.12f));
        // Most of the lift is taken back before the arm turns, or raised arms would cross the face.
        Place(bones, clavicle + 1, Roll(side * lift * 0.8f) * Pitch(-forward) * Roll(-side * outward) * Yaw(-side * arm[2]));
        Place(bones, clavicle + 2, Pitch(-arm[3]));
        Place(bones, clavicle + 3, Roll(side * arm[4]));
    }

    private static void PlaceLeg(Span<Matrix4x4> bones, Bone thigh, ReadOnlySpan<float> leg, float side)
    {
        float toesDown = leg[4];
        Place(bones, thigh, Pitch(-leg[0]) * Roll(-side * leg[1]) * Yaw(side * leg[2]));
        Place(bones, thigh + 1, Pitch(leg[3]));
        Place(bones, thigh + 2, Pitch(toesDown));
        Place(bones, thigh + 3, Pitch(-MathF.Max(0f, toesDown - 18f) * 0.6f));
    }

    private static void Place(Span<Matrix4x4> bones, Bone bone, Quaternion rotation)
    {
        var local = Matrix4x4.CreateFromQuaternion(rotation);
        local.Translation = Skeleton.Offsets[(int)bone];
        int parent = Skeleton.Parents[(int)bone];
        bones[(int)bone] = parent < 0 ? local : local * bones[parent];
    }

    private static Quaternion Pitch(float forward)
    {
        var (sine, cosine) = MathF.SinCos(forward * (Rotations.ToRadians * 0.5f));
        return new Quaternion(sine, 0f, 0f, cosine);
    }

    private static Quaternion Yaw(float toTheRight)
    {
        var (sine, cosine) = MathF.SinCos(toTheRight * (Rotations.ToRadians * 0.5f));
        return new Quaternion(0f, sine, 0f, cosine);
    }

    private static Quaternion Roll(float toTheRight)
    {
        var (sine, cosine) = MathF.SinCos(toTheRight * (-Rotations.ToRadians * 0.5f));
        return new Quaternion(0f, 0f, sine, cosine);
    }
}
