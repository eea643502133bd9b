/*
 * Paints the two terms of the current bribe offer, its type for a team and its reward, and sets
 * the height of the note. Each update copies the room's offer into a field and resizes the
 * rectangle by it, and painting reads only that field, so height and terms go by the same offer.
 * Without an offer nothing is painted here.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The note of the half-time room: with terms while there is an offer on it, and smaller without.</summary>
public sealed class OfferNote : Graphic
{
    private const float Side = 32f, Row = 46f, Terms = 208f, OfferHeight = 412f, PlainHeight = 250f;

    private BribeOffer? offer;

    public required RefereeLockerRoom Room { get; init; }

    protected override void OnUpdate()
    {
        offer = Room.CurrentBribe;
        Rect.Resize(Rect.Size.X, offer is null ? PlainHeight : OfferHeight);
    }

    protected override void Paint(Painter painter)
    {
        if (offer is null) return;
        PaintTerm(painter, Terms, Clubs.Shown(offer.targetTeam), Text("bribeType_" + offer.type));
        PaintTerm(painter, Terms + Row, Text("rewardLabel"), Texts.Get("UITexts", "currencyLabel", offer.reward));
        // Closes the list under the second row, at 208 + 2 × 46 = 300.
        painter.Fill(Side, Terms + 2f * Row, painter.Width - 2f * Side, 1.5f, Look.Rule);
    }

    private static string Text(string key) => Texts.Get("UITexts", key);

    private static void PaintTerm(Painter painter, float y, string title, string value)
    {
        painter.Fill(Side, y, painter.Width - 2f * Side, 1.5f, Look.Rule);
        // The value is measured first and the title gets the rest: in a row of 336, a value of 100
        // takes 101 and leaves 336 - 101 - 12 = 223.
        float width = painter.Width - 2f * Side, taken = Painter.Measure(value, Lettering.Button) + 1f;
        painter.Text(title, Lettering.Strong, Look.Pen2, Side, y, width - taken - 12f, Row);
        painter.Text(value, Lettering.Button, Look.Pen, Side + width - taken, y, taken, Row, TextAlign.End);
    }
}
