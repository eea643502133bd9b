/*
 * Shows one offer with its team, condition and reward, and lets the referee accept it. OnCreate
 * builds the empty page, and SetContent fills it, as often as the panel is opened. A click goes
 * through Accept to BribeOfferManager, which finds the stored offer by team, type and reward; Show
 * then changes the button.
 */
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career.Screens;

/// <summary>One offer on a page torn from somebody's notebook.</summary>
public sealed class BribeSlot : Component
{
    public const float Width = 288f, Height = 236f;

    private BribeOffer? currentOffer;
    private TeamBadge badge = null!;
    private Label team = null!, condition = null!, reward = null!;
    private ButtonFace buttonText = null!;

    public Button Button { get; private set; } = null!;

    public static BribeSlot AddTo(RectTransform panel, int place, float x, float y) =>
        panel.AddPage($"Offer{place + 1}", x, y, Width, Height).Add(new BribeSlot());

    public void SetContent(BribeOffer offer)
    {
        currentOffer = offer;
        badge.Team = offer.targetTeam;
        team.Text = Clubs.InCapitals(offer.targetTeam);
        // The type is part of the key, so a new type of offer needs its own bribeType_ entry in
        // UITexts.
        condition.Text = Text("bribeType_" + offer.type);
        reward.Text = Texts.Get("UITexts", "currencyLabel", offer.reward);
        Show(offer.accepted);
    }

    protected override void OnCreate()
    {
        var page = (RectTransform)Transform;
        badge = page.AddRect("Badge", 22f, 42f, 28f, 28f).Add(new TeamBadge { Team = "" });
        team = page.AddText("Team", "", Lettering.Label, 62f, 40f, Width - 82f, 32f);
        AddLine("Condition", "offer_condition", 84f, out condition);
        AddLine("Reward", "rewardLabel", 124f, out reward);
        page.AddRule(20f, 164f, Width - 40f);
        Button = page.AddButton("AcceptOffer", "", 16f, Height - 60f, Width - 32f, 46f, Icon.Envelope);
        Button.Click.Wire(Accept);
        buttonText = Button.Get<ButtonFace>()!;

        // Adds one row, 40 high, under its own rule. The rows at 84 and 124 therefore meet, and
        // the rule at 164 closes them. The value ends at 124 + 144 = 268, level with the end of
        // the rules.
        void AddLine(string name, string key, float y, out Label value)
        {
            page.AddRule(20f, y, Width - 40f);
            page.AddText(name + "Title", Text(key), Lettering.StrongNote, 20f, y, 110f, 40f, colour: Look.Pen2);
            value = page.AddText(name, "", Lettering.Strong, 124f, y, Width - 144f, 40f, TextAlign.End);
        }
    }

    private static string Text(string key) => Texts.Get("UITexts", key);

    private void Accept()
    {
        // Until SetContent has run there is no offer, and a click does nothing.
        if (currentOffer is not { } offer) return;
        BribeOfferManager.Accept(offer);
        Show(accepted: true);
    }

    private void Show(bool accepted)
    {
        // Locking the button keeps an offer from being accepted twice. SetContent comes through
        // here too, so a slot that held an accepted offer is unlocked when it gets an open one.
        Button.Interactable = !accepted;
        buttonText.Text = Text(accepted ? "accepted" : "accept");
        buttonText.Icon = accepted ? Icon.Tick : Icon.Envelope;
    }
}
