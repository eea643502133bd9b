using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.App.Loading;

/// <summary>A touchline that is being chalked: what is still to be drawn shows faintly.</summary>
public sealed class ProgressLine : Graphic
{
    private const float Thickness = 8f, Wheel = 18f;

    private static readonly Sprite wheel = new(Wheel, Wheel, static brush =>
    {
        brush.Circle(Wheel / 2f, Wheel / 2f, Wheel / 2f, Look.Flag);
        brush.Circle(Wheel / 2f, Wheel / 2f, 3f, Look.OnFlag);
    });

    public float Share { get; set; }

    protected override void Paint(Painter painter)
    {
        float y = (painter.Height - Thickness) / 2f, reached = painter.Width * Scalars.Clamp01(Share);
        painter.Sprite(Boxes.Round4, 0f, y, painter.Width, Thickness, Look.Ink700);
        if (reached > Thickness) painter.Sprite(Boxes.Round4, 0f, y, reached, Thickness, Look.Chalk);
        painter.Sprite(wheel, reached - Wheel / 2f, (painter.Height - Wheel) / 2f, Colour.White);
    }
}
