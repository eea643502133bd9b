using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Keeps what people say readable: a speech bubble moves up when another one or <see cref="FlatWords"/> lie there, and a name makes way. Places are
/// shares of the picture's height, as seen from the camera.
/// </summary>
internal sealed class PlateRoom
{
    private const float Gap = 0.008f;
    private readonly List<Box> spoken = [], before = [];

    public void Begin()
    {
        before.Clear();
        before.AddRange(spoken);
        spoken.Clear();
        foreach (var words in FlatWords.Shown)
        {
            var (foot, size) = words.Place;
            spoken.Add(new Box(foot.X, foot.Y, size.X, size.Y));
        }
    }

    /// <summary>How far a bubble must be lifted to lie on no other of this picture.</summary>
    public float Lift(Vector2 foot, float width, float height)
    {
        float low = foot.Y;
        for (int i = 0; i < spoken.Count; i++)
        {
            if (!spoken[i].Meets(foot.X, low, width, height)) continue;
            low = spoken[i].Low + spoken[i].Height + Gap;
            // It may now lie on one that was passed before.
            i = -1;
        }

        spoken.Add(new Box(foot.X, low, width, height));
        return low - foot.Y;
    }

    /// <summary>Whether a name would lie on somebody's words, as they lay in the last picture.</summary>
    public bool IsSpokenOver(Vector2 foot, float width, float height)
    {
        foreach (var box in before)
            if (box.Meets(foot.X, foot.Y, width, height)) return true;
        return false;
    }

    private readonly record struct Box(float Middle, float Low, float Width, float Height)
    {
        public bool Meets(float middle, float low, float width, float height) =>
            MathF.Abs(middle - Middle) < (width + Width) / 2f && low < Low + Height && Low < low + height;
    }
}
