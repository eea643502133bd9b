using System.Numerics;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>
/// Something that the referee can do from the ring, shown as a slice with its sign and name. The one pointed at grows and
/// lights up; what can't be done now is dimmed. Its id is the key of its name in the player's language.
/// </summary>
public sealed class RadialEntry : Ringwise.Button, ITextLabel
{
    public const float Outer = 196f;
    public const float Inner = 76f;
    private static readonly TextStyle style = new(Face.Bold, 15f);
    private static readonly Sprite chosenCard = new(27f, 36f, static brush => brush.Outline(0f, 0f, 27f, 36f, 5f, 3f, Colour.White));

    public RadialEntry() => (useHoverColor, hoverColor) = (true, Look.Flag);

    public string Text { get; set; } = "";

    public Icon? Icon { get; init; }

    /// <summary>A card instead of an icon.</summary>
    public CardKind? Card
    {
        get;
        init
        {
            field = value;
            hoverColor = value == CardKind.Red ? Look.CardRed : Look.CardYellow;
        }
    }

    /// <summary>Asked as long as the ring is open. Without it, whatever has something to do can be chosen.</summary>
    public Func<bool>? IsAvailable { get; private set; }

    /// <summary>Asked when the entry is chosen: the last chance to see that it wasn't meant.</summary>
    public Func<bool>? IsMeant { get; set; }

    /// <summary>Names whom the entry would be for right now.</summary>
    public Func<string?>? Person { get; private set; }

    /// <summary>Tells how much is left of what runs out.</summary>
    public Func<string>? Supply { get; set; }

    /// <summary>Tells why the entry can't be chosen right now.</summary>
    public Func<string>? WhyNot { get; set; }

    /// <summary>Gives the entry its work: what it does, when it can be chosen (always, if not told), and for whom it is.</summary>
    public void Offer(Action does, Func<bool>? when = null, Func<string?>? whom = null)
    {
        action.Wire(does);
        (IsAvailable, Person) = (when, whom);
    }

    public override void ExecuteAction()
    {
        if (IsMeant?.Invoke() != false) base.ExecuteAction();
    }

    protected internal override void RefreshLock() => unlocked = action.IsHeard && IsAvailable?.Invoke() != false;

    protected override void Paint(Painter painter)
    {
        bool chosen = unlocked && Ring.IsHovering && Ring.SelectedSegment == this;
        var place = new Vector2(painter.Width, painter.Height) / 2f;
        RingSlice.Paint(painter, Index, Ring.Buttons.Count, place - Direction * Ring.radius, unlocked ? Colour : Look.InkPanel, chosen);

        var ink = !unlocked ? Look.InkDisabled.WithOpacity(0.55f) : chosen && Card != CardKind.Red ? Look.Pen : Look.Chalk;
        if (Card is { } card) PaintCard(painter, unlocked ? card : CardKind.Used, place, chosen);
        else if (Icon is not null) painter.Sprite(Icon.At(28f), place.X - 14f, place.Y - 24f, ink);
        painter.Text(Text, style, ink, place.X - 54f, place.Y + 9f, 108f, 20f, TextAlign.Centre);
    }

    private static void PaintCard(Painter painter, CardKind card, Vector2 place, bool chosen)
    {
        if (chosen) painter.Sprite(chosenCard, place.X - 13.5f, place.Y - 27.5f, card == CardKind.Red ? Look.Chalk : Look.Pen);
        else CardShape.Paint(painter, card, place.X - 12f, place.Y - 26f, 24f, 33f);
    }
}
