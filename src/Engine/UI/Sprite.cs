namespace Whistlemark.Engine.UI;

/// <summary>
/// A picture that is painted by code, at the exact size of the screen's pixels. Keep it in a static field: it is
/// painted once and then found by reference.
/// </summary>
public sealed class Sprite(float width, float height, Action<SpriteBrush> paint)
{
    public float Width { get; } = width;

    public float Height { get; } = height;

    /// <summary>Above 0, the edges keep their size and only the middle stretches.</summary>
    public float Border { get; init; }

    /// <summary>How far shadow or glow reach beyond the rectangle that the sprite is drawn into.</summary>
    public float Margin { get; init; }

    /// <summary>True turns the picture round with the layout, for languages read from right to left.</summary>
    public bool Mirrors { get; init; }

    internal Action<SpriteBrush> Paint { get; } = paint;
}
