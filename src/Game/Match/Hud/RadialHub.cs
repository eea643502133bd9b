using Ringwise;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>The paper in the middle of the ring: what is pointed at, whom it is for, and how much of it is left, or why it can't be had.</summary>
public sealed class RadialHub : Graphic
{
    private const float Radius = RadialEntry.Inner - 6f, Margin = 9f;
    private static readonly TextStyle title = new(Face.Heading, 21f, 22f);
    private static readonly Sprite paper = new(2f * Radius, 2f * Radius, static brush => brush.Circle(Radius, Radius, Radius, Look.Paper));
    private readonly Dictionary<string, string> capitals = [];

    public required CircleSelector Ring { get; init; }

    protected override void Paint(Painter painter)
    {
        float left = painter.Width / 2f - Radius + Margin, width = 2f * (Radius - Margin), middle = painter.Height / 2f;
        painter.Sprite(paper, left - Margin, middle - Radius, Colour.White.WithOpacity(Colour.A));
        if (!Ring.IsHovering || Ring.SelectedSegment is not RadialEntry entry) return;
        if (!entry.unlocked && entry.WhyNot is { } why)
        {
            painter.Text(InCapitals(entry.Text), title, Look.Pen2, left, middle - 42f, width, 44f, TextAlign.Centre, VerticalAlign.Middle, wraps: true);
            painter.Text(why(), Lettering.StrongNote, Look.Pen, left, middle + 4f, width, 40f, TextAlign.Centre, wraps: true);
            return;
        }

        string supply = entry.Supply?.Invoke() ?? "", person = entry.Person?.Invoke() ?? "";
        float top = middle - (supply.Length > 0 ? 34f : 26f) - (person.Length > 0 ? 10f : 0f);
        if (person.Length == 0)
        {
            painter.Text(InCapitals(entry.Text), title, Look.Pen, left, top, width, 52f, TextAlign.Centre, VerticalAlign.Middle, wraps: true);
        }
        else
        {
            // Its last line stands on the name, however many there are.
            painter.Text(InCapitals(entry.Text), title, Look.Pen, left, top, width, 43f, TextAlign.Centre, VerticalAlign.Bottom, wraps: true);
            painter.Text(person, Lettering.StrongNote, Look.Pen, left, top + 46f, width, 20f, TextAlign.Centre);
            top += 18f;
        }

        if (supply.Length > 0) painter.Text(supply, Lettering.StrongNote, Look.Pen2, left, top + 48f, width, 18f, TextAlign.Centre);
    }

    private string InCapitals(string text)
    {
        if (capitals.TryGetValue(text, out string? known)) return known;
        return capitals[text] = Texts.Selected.Upper(text);
    }
}
