using System.Numerics;

namespace Whistlemark.Refereeing;

/// <summary>A rectangle on the ground, in metres; its bounds belong to it and may be given either way round.</summary>
public readonly record struct RectXZWorld(float minX, float maxX, float minZ, float maxZ)
{
    public bool ContainsWorld(Vector3 place) => IsBetween(place.X, minX, maxX) && IsBetween(place.Z, minZ, maxZ);

    private static bool IsBetween(float value, float a, float b) => value >= MathF.Min(a, b) && value <= MathF.Max(a, b);
}
