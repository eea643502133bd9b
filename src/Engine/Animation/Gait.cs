using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>A clip of walking or running, with the way that its feet cover in one cycle.</summary>
/// <param name="Speed">Metres a second at which the clip runs at its own pace without sliding.</param>
public sealed record Gait(Clip Clip, float Speed, float StrideAhead, float StrideAside)
{
    private const int Samples = 64;

    private static readonly (Bone Bone, Vector3 Place)[] soles =
    [
        (Bone.LeftToes, new Vector3(0f, -0.03f, 0.035f)), (Bone.LeftFoot, new Vector3(0f, -0.085f, -0.03f)),
        (Bone.RightToes, new Vector3(0f, -0.03f, 0.035f)), (Bone.RightFoot, new Vector3(0f, -0.085f, -0.03f)),
    ];

    /// <summary>Measures how fast the ground passes below whichever foot stands on it.</summary>
    public static Gait Of(Clip clip)
    {
        var steps = MeasureSteps(clip, Samples);
        var velocity = Vector2.Zero;
        int planted = 0;
        foreach (var step in steps)
        {
            if (step is not { } speed) continue;
            velocity += speed;
            planted++;
        }

        if (planted == 0) throw new ArgumentException($"'{clip.Name}' never touches the ground.");
        velocity /= planted;
        return new Gait(clip, velocity.Length(), velocity.Y * clip.Length, velocity.X * clip.Length);
    }

    /// <summary>
    /// The speed aside (x) and ahead (y) that keeps the standing foot in place, at moments spread over the cycle; null
    /// while both feet are in the air.
    /// </summary>
    public static Vector2?[] MeasureSteps(Clip clip, int samples)
    {
        var steps = new Vector2?[samples];
        Span<Vector3> before = stackalloc Vector3[soles.Length], after = stackalloc Vector3[soles.Length];
        float seconds = clip.Length / samples;
        PlaceSoles(clip, 0f, before);
        for (int i = 0; i < samples; i++)
        {
            PlaceSoles(clip, (i + 1) * seconds, after);
            int standing = 0;
            for (int sole = 1; sole < soles.Length; sole++)
                if (before[sole].Y + after[sole].Y < before[standing].Y + after[standing].Y) standing = sole;
            var way = before[standing] - after[standing];
            if (before[standing].Y + after[standing].Y < 0.03f) steps[i] = new Vector2(way.X, way.Z) / seconds;
            after.CopyTo(before);
        }

        return steps;
    }

    private static void PlaceSoles(Clip clip, float time, Span<Vector3> places)
    {
        Span<float> pose = stackalloc float[Channels.Count];
        Span<Quaternion> turns = stackalloc Quaternion[Skeleton.BoneCount];
        Span<Matrix4x4> bones = stackalloc Matrix4x4[Skeleton.BoneCount];
        clip.Sample(time, pose);
        Posing.Turn(pose, turns);
        Posing.PlaceOnGround(pose, turns, bones);
        for (int i = 0; i < soles.Length; i++) places[i] = Vector3.Transform(soles[i].Place, bones[(int)soles[i].Bone]);
    }
}
