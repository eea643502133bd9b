using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>Bends a limb so that it ends where it is wanted: knee or elbow for the distance, hip or shoulder for the direction.</summary>
internal static class LimbReach
{
    public static Bone EndOf(Limb limb) => limb switch
    {
        Limb.LeftFoot => Bone.LeftFoot,
        Limb.RightFoot => Bone.RightFoot,
        Limb.LeftHand => Bone.LeftHand,
        _ => Bone.RightHand,
    };

    /// <param name="goal">In the space of the bones.</param>
    public static void Reach(Limb limb, in LimbGoal goal, Span<Quaternion> turns, Vector3 hips, Span<Matrix4x4> bones)
    {
        int end = (int)EndOf(limb), lower = end - 1, upper = end - 2;
        if (goal.PositionWeight > 0f)
        {
            var root = bones[upper].Translation;
            var target = Vector3.Lerp(bones[end].Translation, goal.Position, goal.PositionWeight);
            float upperLength = Skeleton.Offsets[lower].Length(), lowerLength = Skeleton.Offsets[end].Length();
            float distance = Math.Clamp(Vector3.Distance(root, target), MathF.Abs(upperLength - lowerLength) + 0.01f, upperLength + lowerLength - 0.001f);
            float cosine = (upperLength * upperLength + lowerLength * lowerLength - distance * distance) / (2f * upperLength * lowerLength);
            float bend = 180f - MathF.Acos(Math.Clamp(cosine, -1f, 1f)) * Rotations.ToDegrees;
            turns[lower] = Rotations.About(Vector3.UnitX, limb is Limb.LeftFoot or Limb.RightFoot ? bend : -bend);
            Posing.Place(turns, hips, bones);
            TurnBy(Arc(bones[end].Translation - root, target - root), upper, turns, bones);
            Posing.Place(turns, hips, bones);
        }

        if (goal.RotationWeight <= 0f) return;
        var now = Quaternion.CreateFromRotationMatrix(bones[end]);
        TurnBy(Rotations.Blend(now, goal.Rotation, goal.RotationWeight) * Quaternion.Inverse(now), end, turns, bones);
        Posing.Place(turns, hips, bones);
    }

    /// <summary>Turns a bone by what is a turn in the space of the whole body.</summary>
    private static void TurnBy(Quaternion turn, int bone, Span<Quaternion> turns, ReadOnlySpan<Matrix4x4> bones)
    {
        var parent = Quaternion.CreateFromRotationMatrix(bones[Skeleton.Parents[bone]]);
        turns[bone] = Quaternion.Normalize(Quaternion.Inverse(parent) * turn * parent * turns[bone]);
    }

    /// <summary>The shortest turn from one direction to another.</summary>
    private static Quaternion Arc(Vector3 from, Vector3 to)
    {
        var axis = Vector3.Cross(from, to).NormalizedOrZero();
        return axis == Vector3.Zero ? Quaternion.Identity : Rotations.About(axis, Vectors.Angle(from, to));
    }
}
