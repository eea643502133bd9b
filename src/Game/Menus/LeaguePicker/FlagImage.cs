/*
 * Paints a flag in layers: a dark outline, three equal bands and a faint light outline on top. The
 * order matters, since each layer covers part of the one before.
 */
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Menus.LeaguePicker;

/// <summary>A country's flag, edged so that white bands show on any ground.</summary>
public sealed class FlagImage : Graphic
{
    private static readonly Sprite edge =
        new(16f, 16f, static brush => brush.Outline(0f, 0f, 16f, 16f, 3.5f, 1.5f, Look.Ink900.WithOpacity(0.5f))) { Border = 5f };
    private static readonly Sprite glint =
        new(16f, 16f, static brush => brush.Outline(0f, 0f, 16f, 16f, 2.5f, 1f, Colour.White.WithOpacity(0.3f))) { Border = 5f };

    public required CountryFlag Flag { get; set; }

    protected override void Paint(Painter painter)
    {
        float width = painter.Width, height = painter.Height;
        // Reaches one unit past the flag on each side, so the bands painted next leave its rim
        // visible.
        painter.Sprite(edge, -1f, -1f, width + 2f, height + 2f, Colour.White);
        ReadOnlySpan<Colour> bands = [Flag.First, Flag.Second, Flag.Third];
        for (int i = 0; i < 3; i++)
        {
            // An upright flag 90 wide gets its bands at 0, 30 and 60, each 30 wide.
            if (Flag.IsUpright) painter.Fill(i * width / 3f, 0f, width / 3f, height, bands[i]);
            else painter.Fill(0f, i * height / 3f, width, height / 3f, bands[i]);
        }

        painter.Sprite(glint, 0f, 0f, width, height, Colour.White);
    }
}
