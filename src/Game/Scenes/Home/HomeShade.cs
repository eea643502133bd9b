using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Home;

/// <summary>Night that falls in from the reading side, so that the menu stays clear whatever stands behind it.</summary>
public sealed class HomeShade : Graphic
{
    private const float Solid = 330f, Fade = 440f, Foot = 110f, Sky = 330f;

    private static readonly Colour clear = Look.Ink900.WithOpacity(0f);
    private static readonly Sprite fall = new(Fade, 8f, static brush => brush.Shade(0f, 0f, Fade, 8f, Look.Ink900, clear, sideways: true));
    private static readonly Sprite fallMirrored = new(Fade, 8f, static brush => brush.Shade(0f, 0f, Fade, 8f, clear, Look.Ink900, sideways: true));
    private static readonly Sprite foot = new(8f, Foot, static brush => brush.Shade(0f, 0f, 8f, Foot, clear, Look.Ink900));

    private static readonly Sprite sky = new(8f, Sky, static brush => brush.Shade(0f, 0f, 8f, Sky, Look.Ink900, clear));

    protected override void Paint(Painter painter)
    {
        float extra = (painter.Width - ScreenSpace.DesignWidth) / 2f;
        var shade = Colour.White.WithOpacity(0.94f);
        painter.Fill(0f, 0f, Solid + extra, painter.Height, Look.Ink900.WithOpacity(0.94f));
        // A stretched sprite softens at its edges, so they lie outside.
        painter.Sprite(painter.IsMirrored ? fallMirrored : fall, Solid + extra, -painter.Height / 4f, Fade, painter.Height * 1.5f, shade);
        painter.Sprite(sky, -painter.Width / 4f, 0f, painter.Width * 1.5f, Sky, Colour.White.WithOpacity(0.82f));
        painter.Sprite(foot, -painter.Width / 4f, painter.Height - Foot, painter.Width * 1.5f, Foot, Colour.White.WithOpacity(0.9f));
    }
}
