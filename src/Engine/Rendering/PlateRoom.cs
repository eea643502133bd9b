using System.Numerics;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// Keeps what people say readable: a speech bubble moves up when <see cref="FlatWords"/> or one that was there before it
/// lie there, or down where it would come too high, and a name makes way. Places are shares of the picture's height, as seen from the camera.
/// </summary>
internal sealed class PlateRoom
{
    private const float Gap = 0.008f;

    /// <summary>Words make way when others come this near from the side: they move softly, and must be clear in time.</summary>
    private const float Aside = 0.06f;

    /// <summary>The lower edge of the picture.</summary>
    private const float Floor = -0.5f;

    /// <summary>Of the way to its new height, in each picture.</summary>
    private const float LiftShare = 0.25f;

    private readonly List<Box> spoken = [], before = [];

    public void Begin()
    {
        before.Clear();
        before.AddRange(spoken);
        spoken.Clear();
        foreach (var words in FlatWords.Shown)
        {
            var (foot, size) = words.Place;
            spoken.Add(new Box(0, foot.X, foot.Y, size.X, size.Y));
        }
    }

    /// <summary>How far a bubble must be lifted to lie on no earlier one; negative when it has to go below them.</summary>
    /// <param name="turn">Counts up from 1 with each bubble: who speaks already isn't pushed away.</param>
    /// <param name="foot">The middle of its lower edge.</param>
    /// <param name="width">Its width.</param>
    /// <param name="height">Its height.</param>
    /// <param name="ceiling">What its upper edge must not pass.</param>
    public float Lift(int turn, Vector2 foot, float width, float height, float ceiling = float.PositiveInfinity)
    {
        // Among many others it may come closer to them from the side, before anybody reads half of it.
        float low = FindRoom(turn, foot, width, height, ceiling, Aside) ?? FindRoom(turn, foot, width, height, ceiling, 0f) ?? foot.Y;
        float lift = low - foot.Y;
        // It moves softly, unless it has only now come up, has jumped into the picture or would lie on others on its way.
        foreach (var own in before)
        {
            if (own.Turn != turn || MathF.Abs(own.Middle - foot.X) >= Aside) continue;
            float soft = own.Lift + (lift - own.Lift) * LiftShare;
            var way = foot with { Y = foot.Y + soft };
            if (FindFree(turn, way, width, height, upwards: true) == way.Y) lift = soft;
        }

        spoken.Add(new Box(turn, foot.X, foot.Y + lift, width, height, lift));
        return lift;
    }

    /// <summary>Whether a name would lie on somebody's words, as they lay in the last picture.</summary>
    public bool IsSpokenOver(Vector2 foot, float width, float height)
    {
        foreach (var box in before)
            if (box.Meets(foot.X, foot.Y, width, height)) return true;
        return false;
    }

    /// <summary>The nearest free height above or, without room there, below; none when that is out of the picture, too.</summary>
    private float? FindRoom(int turn, Vector2 foot, float width, float height, float ceiling, float aside)
    {
        float above = FindFree(turn, foot, width + 2f * aside, height, upwards: true);
        if (above == foot.Y || above + height <= ceiling) return above;
        float below = FindFree(turn, foot, width + 2f * aside, height, upwards: false);
        return below >= Floor ? below : null;
    }

    private float FindFree(int turn, Vector2 foot, float width, float height, bool upwards)
    {
        float low = foot.Y;
        for (int i = 0; i < spoken.Count + before.Count; i++)
        {
            // Earlier ones may come later in this picture: then they are where they were in the last one.
            var box = i < spoken.Count ? spoken[i] : before[i - spoken.Count];
            bool isGone = i >= spoken.Count && box.Turn == 0;
            if (isGone || box.Turn >= turn || !box.Meets(foot.X, low, width, height)) continue;
            low = upwards ? box.Low + box.Height + Gap : box.Low - height - Gap;
            // It may now lie on one that was passed before.
            i = -1;
        }

        return low;
    }

    /// <param name="Turn">0 on the flat screen.</param>
    private readonly record struct Box(int Turn, float Middle, float Low, float Width, float Height, float Lift = 0f)
    {
        public bool Meets(float middle, float low, float width, float height) =>
            MathF.Abs(middle - Middle) < (width + Width) / 2f && low < Low + Height && Low < low + height;
    }
}
