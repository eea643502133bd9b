using System.Numerics;
using Ringwise;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>A slice of the ring menu with its sign and name. The one pointed at grows and lights up.</summary>
public sealed class RadialSegmentFace : Graphic, ITextLabel
{
    public const float Outer = 196f;
    public const float Inner = 76f;
    private const float SignRadius = 138f;
    private static readonly TextStyle style = new(Face.Bold, 15f);
    private Ringwise.Button? button;

    public required CircleSelector Ring { get; init; }

    /// <summary>Place in the ring, clockwise from the top, and how many there are.</summary>
    public required int Index { get; init; }

    public required int Count { get; init; }

    public string Text { get; set; } = "";

    public Icon? Icon { get; set; }

    /// <summary>A card instead of an icon.</summary>
    public CardKind? Card { get; set; }

    protected override void OnCreate() => button = Get<Ringwise.Button>();

    protected override void Paint(Painter painter)
    {
        bool locked = button is { unlocked: false }, chosen = !locked && Ring.IsHovering && Ring.SelectedSegment == Owner;
        var (sine, cosine) = MathF.SinCos((Index + 0.5f) * 360f / Count * Rotations.ToRadians);
        var direction = new Vector2(sine, -cosine);
        var middle = new Vector2(painter.Width, painter.Height) / 2f - direction * Ring.radius;
        RingSlice.Paint(painter, Index, Count, middle, locked ? Look.InkPanel : Colour, chosen);

        var place = middle + direction * SignRadius;
        var ink = locked ? Look.InkDisabled.WithOpacity(0.55f) : chosen && Card != CardKind.Red ? Look.Pen : Look.Chalk;
        if (Card is { } card) PaintCard(painter, locked ? CardKind.Used : card, place, chosen);
        else if (Icon is not null) painter.Sprite(Icon.At(28f), place.X - 14f, place.Y - 24f, ink);
        painter.Text(Text, style, ink, place.X - 54f, place.Y + 9f, 108f, 20f, TextAlign.Centre);
    }

    private static void PaintCard(Painter painter, CardKind card, Vector2 place, bool chosen)
    {
        if (chosen) painter.Sprite(chosenCard, place.X - 13.5f, place.Y - 27.5f, card == CardKind.Red ? Look.Chalk : Look.Pen);
        else CardShape.Paint(painter, card, place.X - 12f, place.Y - 26f, 24f, 33f);
    }

    private static readonly Sprite chosenCard = new(27f, 36f, static brush => brush.Outline(0f, 0f, 27f, 36f, 5f, 3f, Colour.White));
}

/// <summary>The paper in the middle of the ring: the name of what is pointed at, and what is left of it.</summary>
public sealed class RadialHub : Graphic
{
    private const float Radius = RadialSegmentFace.Inner - 6f;
    private static readonly TextStyle title = new(Face.Heading, 21f, 22f);
    private static readonly Sprite paper = new(2f * Radius, 2f * Radius, static brush => brush.Circle(Radius, Radius, Radius, Look.Paper));
    private readonly Dictionary<string, string> capitals = [];

    public required CircleSelector Ring { get; init; }

    /// <summary>Tells what is left of a segment's supply, by its id; empty for what doesn't run out.</summary>
    public Func<string, string>? Supply { get; set; }

    /// <summary>Names whom a segment is for, by its id; empty for what is for nobody.</summary>
    public Func<string, string>? Person { get; set; }

    protected override void Paint(Painter painter)
    {
        float middle = painter.Width / 2f;
        painter.Sprite(paper, middle - Radius, painter.Height / 2f - Radius, Colour.White.WithOpacity(Colour.A));
        if (!Ring.IsHovering || Ring.SelectedSegment is not { } segment || segment.Get<RadialSegmentFace>() is not { } face) return;
        string id = segment.Get<Ringwise.Button>()?.id ?? "", left = Supply?.Invoke(id) ?? "", person = Person?.Invoke(id) ?? "";
        float top = painter.Height / 2f - (left.Length > 0 ? 34f : 26f) - (person.Length > 0 ? 10f : 0f);
        painter.Text(InCapitals(face.Text), title, Look.Pen, middle - Radius + 9f, top, 2f * Radius - 18f, 52f, TextAlign.Centre, VerticalAlign.Middle, wraps: true);
        if (person.Length > 0) painter.Text(person, Lettering.StrongNote, Look.Pen, middle - Radius + 9f, top + 46f, 2f * Radius - 18f, 20f, TextAlign.Centre);
        if (person.Length > 0) top += 18f;
        if (left.Length > 0) painter.Text(left, Lettering.StrongNote, Look.Pen2, middle - Radius + 9f, top + 48f, 2f * Radius - 18f, 18f, TextAlign.Centre);
    }

    private string InCapitals(string text)
    {
        if (capitals.TryGetValue(text, out string? known)) return known;
        return capitals[text] = Engine.Localization.Texts.Selected.Upper(text);
    }
}
