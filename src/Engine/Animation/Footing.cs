using System.Numerics;

namespace Whistlemark.Engine.Animation;

/// <summary>Moves the body over its standing foot, where a clip alone would let the foot slide below the body.</summary>
internal static class Footing
{
    private const float Spacing = 1f / 30f;

    /// <summary>A foot this far above the ground no longer holds the body.</summary>
    private const float Grip = 0.025f;

    /// <summary>
    /// Finds the way of the body, beside and before its object, as keys. It ends where it began; what is left over is made
    /// good while the feet step, when nobody can tell.
    /// </summary>
    public static void Plant(Clip clip, List<Key> asideKeys, List<Key> aheadKeys)
    {
        int count = Math.Max(2, (int)MathF.Ceiling(clip.Length / Spacing));
        float seconds = clip.Length / count;
        var path = new Vector2[count + 1];
        float[] stepping = new float[count + 1];
        Span<Vector3> before = stackalloc Vector3[Soles.Count], after = stackalloc Vector3[Soles.Count];
        Soles.Place(clip, 0f, before);
        for (int i = 1; i <= count; i++)
        {
            Soles.Place(clip, i * seconds, after);
            Vector2 way = Vector2.Zero;
            float grip = 0f, movement = 0f;
            for (int sole = 0; sole < Soles.Count; sole++)
            {
                var moved = after[sole] - before[sole];
                float holds = MathF.Max(0f, Grip - (before[sole].Y + after[sole].Y) / 2f);
                way -= new Vector2(moved.X, moved.Z) * holds;
                grip += holds;
                movement = MathF.Max(movement, moved.Length());
            }

            path[i] = path[i - 1] + (grip > 0f ? way / grip : Vector2.Zero);
            stepping[i] = stepping[i - 1] + movement;
            after.CopyTo(before);
        }

        asideKeys.Clear();
        aheadKeys.Clear();
        for (int i = 0; i <= count; i++)
        {
            var place = path[i] - path[count] * (stepping[count] > 0f ? stepping[i] / stepping[count] : 0f);
            asideKeys.Add(new Key(i * seconds, place.X));
            aheadKeys.Add(new Key(i * seconds, place.Y));
        }
    }
}
