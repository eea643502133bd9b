namespace Whistlemark.Engine.UI;

/// <summary>A sprite, or a plain area of colour without one.</summary>
public sealed class Image : Graphic
{
    public Sprite? Sprite { get; set; }

    /// <summary>How much of the picture shows, 0..1, clockwise from the top about its centre.</summary>
    public float RadialFill { get; set; } = 1f;

    /// <summary>How much of the picture shows, 0..1, from the reading side.</summary>
    public float Fill { get; set; } = 1f;

    protected internal override void Paint(Painter painter)
    {
        float width = painter.Width * Scalars.Clamp01(Fill);
        if (width <= 0f || RadialFill <= 0f) return;
        if (Sprite is null) painter.Fill(0f, 0f, width, painter.Height, Colour);
        else if (RadialFill < 1f) painter.Wedge(Sprite, 0f, 0f, painter.Width, painter.Height, RadialFill, Colour);
        else painter.Sprite(Sprite, 0f, 0f, width, painter.Height, Colour);
    }
}
