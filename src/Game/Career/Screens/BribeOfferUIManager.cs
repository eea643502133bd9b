/*
 * Shows the referee's unsettled offers in slots that are made once and then reused. OnCreate
 * builds the slots and the line for an empty list; each enabling loads the offers again and hands
 * them to the slots in order, hiding those left over.
 */
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>The offers that wait for the referee, as they stand whenever the panel opens.</summary>
public sealed class BribeOfferUIManager : Component
{
    /// <summary>
    /// BribeOfferManager makes at most six offers at a time. If that limit grows, Slots must too,
    /// since an offer beyond the last slot is not shown.
    /// </summary>
    private const int Slots = 6, Columns = 3;

    private readonly List<BribeSlot> bribeSlots = [];
    private Label nothing = null!;

    /// <summary>
    /// Narrower than the panel's own list, where an accepted offer stays until it is completed.
    /// </summary>
    public static bool HasOpenOffers => RefereeData.Load().activeBribes.Exists(static offer => offer is { accepted: false, completed: false });

    public void ShowBribesInSlots()
    {
        BribeOffer[] offers = [.. RefereeData.Load().activeBribes.Where(static offer => !offer.completed)];
        for (int i = 0; i < bribeSlots.Count; i++)
        {
            bribeSlots[i].Owner.SetActive(i < offers.Length);
            if (i < offers.Length) bribeSlots[i].SetContent(offers[i]);
        }

        nothing.Owner.SetActive(offers.Length == 0);
    }

    protected override void OnCreate()
    {
        var panel = (RectTransform)Transform;
        for (int i = 0; i < Slots; i++)
            bribeSlots.Add(BribeSlot.AddTo(panel, i, i % Columns * (BribeSlot.Width + 24f), i / Columns * (BribeSlot.Height + 24f)));

        nothing = panel.AddText("Nothing", Texts.Get("UITexts", "offers_none"), Lettering.Heading, 0f, 180f, 912f, 40f, Engine.Text.TextAlign.Centre, Look.Ash);
        panel.AddParagraph("How", Texts.Get("UITexts", "offers_how"), Lettering.Body, 0f, 520f, 912f, 44f, colour: Look.Ash);
    }

    protected override void OnEnable() => ShowBribesInSlots();
}
