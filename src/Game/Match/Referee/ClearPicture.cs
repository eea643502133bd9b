namespace Whistlemark.Match;

/// <summary>The part of the picture where play belongs, in shares of its height: below it lie the referee's questions.</summary>
internal static class ClearPicture
{
    public const float Bottom = 0.32f, Top = 0.86f;

    /// <summary>And in shares of half its width, from the middle.</summary>
    public const float Side = 0.75f;

    /// <summary>Degrees from the middle of the picture up to a height in it; below the middle they are negative.</summary>
    public static float AngleTo(float height, float fieldOfView) =>
        MathF.Atan((2f * height - 1f) * MathF.Tan(fieldOfView / 2f * Rotations.ToRadians)) * Rotations.ToDegrees;
}
