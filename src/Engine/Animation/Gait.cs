using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>A clip of walking or running, with the way that its feet cover in one cycle.</summary>
/// <param name="Speed">Metres a second at which the clip runs at its own pace without sliding.</param>
public sealed record Gait(Clip Clip, float Speed, float StrideAhead, float StrideAside)
{
    private const int Samples = 64;

    /// <summary>The right foot stands in its first half, where others begin on the left: mixed in step, neither would stand.</summary>
    public bool BeginsRight { get; } = StandsOnRight(Clip, 0.25f) && !StandsOnRight(Clip, 0.75f);

    /// <summary>Measures how fast the ground passes below whichever foot stands on it.</summary>
    public static Gait Of(Clip clip)
    {
        // The middle of all steps: where one foot takes over from the other, a few are wild.
        var steps = MeasureSteps(clip, Samples).OfType<Vector2>().OrderBy(static step => step.Length()).ToArray();
        if (steps.Length == 0) throw new ArgumentException($"'{clip.Name}' never touches the ground.");
        var velocity = steps[steps.Length / 2];
        return new Gait(clip, velocity.Length(), velocity.Y * clip.Length, velocity.X * clip.Length);
    }

    /// <summary>
    /// The speed aside (x) and ahead (y) that keeps the standing foot in place, at moments spread over the cycle; null
    /// while both feet are in the air.
    /// </summary>
    public static Vector2?[] MeasureSteps(Clip clip, int samples)
    {
        var steps = new Vector2?[samples];
        Span<Vector3> before = stackalloc Vector3[Soles.Count], after = stackalloc Vector3[Soles.Count];
        float seconds = clip.Length / samples;
        Soles.Place(clip, 0f, before);
        for (int i = 0; i < samples; i++)
        {
            Soles.Place(clip, (i + 1) * seconds, after);
            int standing = 0;
            for (int sole = 1; sole < Soles.Count; sole++)
                if (before[sole].Y + after[sole].Y < before[standing].Y + after[standing].Y) standing = sole;
            var way = before[standing] - after[standing];
            if (before[standing].Y + after[standing].Y < 0.03f) steps[i] = new Vector2(way.X, way.Z) / seconds;
            after.CopyTo(before);
        }

        return steps;
    }

    private static bool StandsOnRight(Clip clip, float place)
    {
        Span<Vector3> soles = stackalloc Vector3[Soles.Count];
        Soles.Place(clip, place * clip.Length, soles);
        return MathF.Min(soles[2].Y, soles[3].Y) < MathF.Min(soles[0].Y, soles[1].Y);
    }
}
