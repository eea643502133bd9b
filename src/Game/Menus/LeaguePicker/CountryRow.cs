using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Menus.LeaguePicker;

/// <summary>A country in the list beside the pages; the chosen one lies on paper like them.</summary>
public sealed class CountryRow : Graphic
{
    public required string Country { get; init; }

    public bool IsChosen { get; set; }

    protected override void Paint(Painter painter)
    {
        var ink = IsChosen ? Look.Pen : Look.Chalk;
        if (IsChosen) painter.Sprite(Boxes.Round6, 0f, 0f, painter.Width, painter.Height, Look.Paper);
        painter.Text(Country, Lettering.Button, ink, 66f, 0f, painter.Width - 100f, painter.Height);
        if (IsChosen) painter.Sprite((painter.IsMirrored ? Icon.Left : Icon.Right).At(20f), painter.Width - 34f, (painter.Height - 20f) / 2f, ink);
    }
}
