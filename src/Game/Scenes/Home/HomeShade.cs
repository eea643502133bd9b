using Whistlemark.App.Widgets;
using Whistlemark.Engine.UI;

namespace Whistlemark.Scenes.Home;

/// <summary>Night that falls in from the reading side, so that the menu stays clear whatever stands behind it.</summary>
public sealed class HomeShade : Graphic
{
    private const float Solid = 300f, Fade = 460f, Foot = 110f;

    private static readonly Sprite fall = new(Fade, 8f, static brush => brush.Shade(0f, 0f, Fade, 8f, Look.Ink900, Look.Ink900.WithOpacity(0f), sideways: true));
    private static readonly Sprite foot = new(8f, Foot, static brush => brush.Shade(0f, 0f, 8f, Foot, Look.Ink900.WithOpacity(0f), Look.Ink900));

    protected override void Paint(Painter painter)
    {
        float extra = (painter.Width - ScreenSpace.DesignWidth) / 2f;
        var shade = Colour.White.WithOpacity(0.94f);
        painter.Fill(0f, 0f, Solid + extra, painter.Height, Look.Ink900.WithOpacity(0.94f));
        painter.Sprite(fall, Solid + extra, 0f, Fade, painter.Height, shade);
        painter.Sprite(foot, 0f, painter.Height - Foot, painter.Width, Foot, Colour.White.WithOpacity(0.9f));
    }
}
