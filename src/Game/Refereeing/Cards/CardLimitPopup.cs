using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>Offers more cards to a referee who has shown them all. The card itself he shows again afterwards.</summary>
public sealed class CardLimitPopup : Component
{
    private const string TipShownKey = "CardLimitPopupTipShown";
    private const int Price = 1000;

    public required CardAllowance allowance { get; init; }

    public required Label Title { get; init; }

    public required Label Description { get; init; }

    public required SceneObject Tip { get; init; }

    public required EmptyCards Cards { get; init; }

    public static CardLimitPopup Add(Transform screen, CardAllowance allowance)
    {
        var shade = screen.AddStretched("CardLimitPopup");
        shade.Add(new Image { Colour = Look.Ink900.WithOpacity(0.62f), BlocksPointer = true });
        var cards = shade.AddRect("EmptyCards", 0f, -196f, 560f, 130f, Corner.Centre).Add(new EmptyCards());
        var page = shade.AddPage("CardLimitPage", 0f, 28f, 560f, 352f, Corner.Centre);
        page.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
        var title = page.AddText("Title", "", new TextStyle(Face.Heading, 40f, 46f), 32f, 36f, 496f, 48f);
        var description = page.AddParagraph("Description", "", new TextStyle(Face.Body, 18f, 26f), 32f, 90f, 496f, 62f);
        var pay = page.AddButton("CardLimitBuyButton", "", 32f, 162f, 496f, 56f, Icon.Coin);
        pay.HoldSeconds = 0.5f;
        var watch = page.AddButton("CardLimitWatchButton", "", 32f, 230f, 496f, 52f, Icon.Monitor).InTheirLanguage("sale_watch");
        var tip = page.AddRect("Tip", 32f, 300f, 348f, 28f);
        tip.AddIcon("TipIcon", Icon.Authority, 0f, 4f, 20f, Look.Pen2);
        tip.AddText("TipText", "", Lettering.Body, 28f, 0f, 320f, 28f, colour: Look.Pen2).InTheirLanguage("card_limit_tip_upgrade_referee");
        var close = page.AddButton("CardLimitCloseButton", "", 384f, 294f, 144f, 44f, align: TextAlign.Centre).InTheirLanguage("sale_not_now");

        var popup = shade.Add(new CardLimitPopup { allowance = allowance, Title = title, Description = description, Tip = tip.Owner, Cards = cards });
        shade.Add(new ExtraSale { Price = Price, PayKey = "sale_restock", Pay = pay, WatchAd = watch, Grant = popup.Restock });
        close.Click.Wire(popup.Close);
        shade.Add(new FocusArea { Modal = true, StopsPlay = true, First = pay }).Back.Wire(popup.Close);
        shade.Owner.SetActive(false);
        return popup;
    }

    public void Open(CardType colour)
    {
        Title.Text = Texts.Get("UITexts", colour == CardType.Yellow ? "card_limit_popup_title_yellow" : "card_limit_popup_title_red");
        Description.Text = Texts.Get("UITexts", "card_limit_popup_desc_reward_half", allowance.LimitOf(colour), allowance.cardLimitRewardCountPerType);
        (Cards.Colour, Cards.Count) = (colour == CardType.Yellow ? Look.CardYellow : Look.CardRed, Math.Min(allowance.LimitOf(colour), 7));
        Tip.SetActive(Settings.GetNumber(TipShownKey) == 0);
        Settings.Set(TipShownKey, 1);
        Settings.Save();
        Owner.SetActive(true);
    }

    public void Close() => Owner.SetActive(false);

    private void Restock()
    {
        allowance.Restock();
        Close();
    }
}

/// <summary>The pocket turned out: a fan of outlines where cards used to be.</summary>
public sealed class EmptyCards : Graphic
{
    private static readonly Sprite outline = new(84f, 120f, static brush =>
    {
        brush.Box(0f, 0f, 84f, 120f, 9f, Look.Ink900.WithOpacity(0.35f));
        for (float at = 8f; at < 76f; at += 12f) brush.Line(at, 1.5f, at + 6f, 1.5f, 3f, Colour.White);
        for (float at = 8f; at < 116f; at += 12f)
        {
            brush.Line(1.5f, at, 1.5f, at + 6f, 3f, Colour.White);
            brush.Line(82.5f, at, 82.5f, at + 6f, 3f, Colour.White);
        }
    });

    public int Count { get; set; } = 5;

    protected override void Paint(Painter painter)
    {
        float start = (painter.Width - Count * 86f) / 2f;
        for (int i = 0; i < Count; i++)
        {
            float off = i - (Count - 1) / 2f;
            painter.Sprite(outline, start + i * 86f, 10f + off * off * 6f, Colour);
        }
    }
}
