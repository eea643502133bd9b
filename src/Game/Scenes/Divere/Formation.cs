using System.Numerics;
using Whistlemark.Art.Stadium;

namespace Whistlemark.Scenes.Divere;

/// <summary>
/// Where a team stands at kick-off, keeper first, as side A sees it. Players return to these places at every
/// kick-off, and the shape of their team in play grows out of them: rows by their distance to the own goal, wings
/// by their distance to the middle.
/// </summary>
internal static class Formation
{
    private const float Keeper = -101.5f, Backs = -86f, Midfield = -70f, Forwards = -55.4f;

    /// <summary>4-4-2.</summary>
    public static readonly Vector3[] TwoForwards =
    [
        At(0f, Keeper),
        At(-27f, Backs + 2f), At(-6.5f, Backs), At(6.5f, Backs), At(27f, Backs + 2f),
        At(-28f, Midfield + 3f), At(-6.5f, Midfield), At(6.5f, Midfield), At(28f, Midfield + 3f),
        At(-6.9f, Forwards), At(6.9f, Forwards),
    ];

    /// <summary>4-3-3.</summary>
    public static readonly Vector3[] ThreeForwards =
    [
        At(0f, Keeper),
        At(-27f, Backs + 2f), At(-6.5f, Backs), At(6.5f, Backs), At(27f, Backs + 2f),
        At(-13f, Midfield + 2f), At(0f, Midfield - 2f), At(13f, Midfield + 2f),
        At(-27f, Forwards + 3f), At(0f, Forwards - 2.6f), At(27f, Forwards + 3f),
    ];

    private static Vector3 At(float x, float z) => new(x, Pitch.GroundHeight, z);
}
