using System.Numerics;

namespace Whistlemark.Engine.UI;

/// <summary>The place of a parent that a child keeps its distance from.</summary>
public enum Corner
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Centre,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

internal static class Corners
{
    /// <summary>The corner as a share of the parent's width and height, from the bottom left.</summary>
    public static Vector2 ToAnchor(this Corner corner) => new((int)corner % 3 * 0.5f, 1f - (int)corner / 3 * 0.5f);
}
