using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>Turns the channels of a pose into bones, and puts the body on the grass.</summary>
public static class Posing
{
    /// <summary>Arms above this angle take the shoulder along.</summary>
    private const float ShoulderLiftsFrom = 70f;

    /// <summary>How each bone is turned against its parent.</summary>
    public static void Turn(ReadOnlySpan<float> pose, Span<Quaternion> turns)
    {
        turns[(int)Bone.Hips] = Yaw(pose[(int)Channel.yaw]) * Pitch(pose[(int)Channel.pitch]) * Roll(pose[(int)Channel.roll])
            * Yaw(pose[(int)Channel.spin]);

        // The back bends in two places, the head in two more, so that neither looks hinged.
        turns[(int)Bone.Spine] = turns[(int)Bone.Chest] =
            Yaw(pose[(int)Channel.twist] * 0.5f) * Pitch(pose[(int)Channel.bend] * 0.5f) * Roll(pose[(int)Channel.side] * 0.5f);
        float turn = pose[(int)Channel.turn], nod = pose[(int)Channel.nod], tilt = pose[(int)Channel.tilt];
        turns[(int)Bone.Neck] = Yaw(turn * 0.4f) * Pitch(nod * 0.4f) * Roll(tilt * 0.4f);
        turns[(int)Bone.Head] = Yaw(turn * 0.6f) * Pitch(nod * 0.6f) * Roll(tilt * 0.6f);

        TurnArm(pose[(int)Channel.aLf..], turns[(int)Bone.LeftClavicle..], -1f);
        TurnArm(pose[(int)Channel.aRf..], turns[(int)Bone.RightClavicle..], 1f);
        TurnLeg(pose[(int)Channel.lLf..], turns[(int)Bone.LeftThigh..], -1f);
        TurnLeg(pose[(int)Channel.lRf..], turns[(int)Bone.RightThigh..], 1f);
    }

    /// <summary>Bones as matrices from the bone to the object, with the hips at a given place.</summary>
    public static void Place(ReadOnlySpan<Quaternion> turns, Vector3 hips, Span<Matrix4x4> bones)
    {
        for (int i = 0; i < bones.Length; i++)
        {
            var local = Matrix4x4.CreateFromQuaternion(turns[i]);
            local.Translation = i == 0 ? hips : Skeleton.Offsets[i];
            int parent = Skeleton.Parents[i];
            bones[i] = parent < 0 ? local : local * bones[parent];
        }
    }

    /// <summary>
    /// Places the body so that it stands, lies or slides on the ground at height 0 whatever its pose, lifted by
    /// <see cref="Channel.air"/>. Returns where the hips are.
    /// </summary>
    public static Vector3 PlaceOnGround(ReadOnlySpan<float> pose, ReadOnlySpan<Quaternion> turns, Span<Matrix4x4> bones)
    {
        Place(turns, Vector3.Zero, bones);
        var hips = new Vector3(pose[(int)Channel.x], pose[(int)Channel.air] - GroundContact.LowestPoint(bones), pose[(int)Channel.z]);
        for (int i = 0; i < bones.Length; i++) bones[i].Translation += hips;
        return hips;
    }

    private static void TurnArm(ReadOnlySpan<float> arm, Span<Quaternion> turns, float side)
    {
        float forward = arm[0], outward = arm[1];
        float lift = MathF.Max(0f, MathF.Max(MathF.Abs(outward), forward) - ShoulderLiftsFrom) * 0.28f;
        turns[0] = Roll(-side * lift) * Yaw(-side * Math.Clamp(forward, -40f, 90f) * 0.12f);
        // Most of the lift is taken back before the arm turns, or raised arms would cross the face.
        turns[1] = Roll(side * lift * 0.8f) * Pitch(-forward) * Roll(-side * outward) * Yaw(-side * arm[2]);
        turns[2] = Pitch(-arm[3]);
        turns[3] = Roll(side * arm[4]);
    }

    private static void TurnLeg(ReadOnlySpan<float> leg, Span<Quaternion> turns, float side)
    {
        float toesDown = leg[4];
        turns[0] = Pitch(-leg[0]) * Roll(-side * leg[1]) * Yaw(side * leg[2]);
        turns[1] = Pitch(leg[3]);
        turns[2] = Pitch(toesDown);
        turns[3] = Pitch(-MathF.Max(0f, toesDown - 18f) * 0.6f);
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
