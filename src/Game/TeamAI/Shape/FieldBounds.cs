using System.Numerics;

namespace Whistlemark.TeamAI;

/// <summary>The part of the pitch in which players are sent about: a little less than the lines enclose.</summary>
public sealed record FieldBounds
{
    public Vector2 footballFieldXBounds { get; init; } = new(-35f, 35f);
    public Vector2 footballFieldZBounds { get; init; } = new(-98f, 1f);

    internal Vector3 Middle => new((footballFieldXBounds.X + footballFieldXBounds.Y) / 2f, 0f, (footballFieldZBounds.X + footballFieldZBounds.Y) / 2f);

    /// <summary>Half of the field's extent along an axis.</summary>
    internal float HalfExtent(Vector3 axis) =>
        (MathF.Abs(footballFieldXBounds.Y - footballFieldXBounds.X) * MathF.Abs(axis.X)
            + MathF.Abs(footballFieldZBounds.Y - footballFieldZBounds.X) * MathF.Abs(axis.Z)) / 2f;

    internal Vector3 Clamp(Vector3 point, float margin) =>
        point with { X = Within(point.X, footballFieldXBounds, margin), Z = Within(point.Z, footballFieldZBounds, margin) };

    /// <summary>Metres to the nearest edge; negative outside.</summary>
    internal float DistanceToEdge(Vector3 point) => MathF.Min(Room(point.X, footballFieldXBounds), Room(point.Z, footballFieldZBounds));

    private static float Within(float value, Vector2 ends, float margin)
    {
        float from = MathF.Min(ends.X, ends.Y) + margin, to = MathF.Max(ends.X, ends.Y) - margin;
        return Math.Clamp(value, MathF.Min(from, to), MathF.Max(from, to));
    }

    private static float Room(float value, Vector2 ends) => MathF.Min(value - MathF.Min(ends.X, ends.Y), MathF.Max(ends.X, ends.Y) - value);
}
