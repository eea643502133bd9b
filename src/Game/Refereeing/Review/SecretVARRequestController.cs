using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>Sells the referee a look at the last seconds, whenever no review runs.</summary>
public sealed class SecretVARRequestController : Component
{
    private const int Cost = 500;
    private bool isOwed;
    private (int Seconds, Locale? Language) told;

    public required VARFlowManager varFlowManager { get; init; }

    public required SceneObject panel { get; init; }

    /// <summary>Says how much there is to see: less than usual soon after a goal or another look.</summary>
    public required Label About { get; init; }

    public static SecretVARRequestController Add(MatchHud hud, SceneObject owner, VARFlowManager flow)
    {
        var page = hud.Notes.AddPage("SecretVARRequestPanel", 0f, 0f, 480f, 330f, Corner.Centre);
        page.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
        page.AddText("SecretVARRequestTitleText", "", Lettering.Heading, 28f, 34f, 424f, 36f).InTheirLanguage("secret_var_request_title");
        var about = page.AddParagraph("SecretVARRequestDescriptionText", "", Lettering.Body, 28f, 74f, 424f, 24f);
        page.AddParagraph("SecretVARRequestNoteText", "", Lettering.Note, 28f, 100f, 424f, 22f, colour: Look.Pen2)
            .InTheirLanguage("secret_var_request_warning");
        var pay = page.AddButton("Pay500CoinsAndCallVARButton", "", 28f, 134f, 424f, 54f, Icon.Coin);
        pay.HoldSeconds = 0.5f;
        var watch = page.AddButton("WatchAdAndCallVARButton", "", 28f, 198f, 424f, 48f, Icon.Monitor).InTheirLanguage("sale_watch");
        var close = page.AddButton("CloseButton", "", 28f, 262f, 424f, 44f, align: TextAlign.Centre).InTheirLanguage("sale_not_now");
        var request = owner.Add(new SecretVARRequestController { varFlowManager = flow, panel = page.Owner, About = about });
        page.Add(new ExtraSale { Price = Cost, PayKey = "shot_offer_pay", Pay = pay, WatchAd = watch, Grant = request.AcceptRequest });
        close.Click.Wire(request.ClosePanel);
        page.Add(new FocusArea { InPlay = true, First = pay }).Back.Wire(request.ClosePanel);
        page.Owner.SetActive(false);
        hud.Desk.Lay(page.Owner, DeskRequest.Purchase);
        return request;
    }

    public void OpenPanel()
    {
        if (!varFlowManager.IsVARBusy && !isOwed) panel.SetActive(true);
    }

    public void ClosePanel() => panel.SetActive(false);

    public void PayCoinsAndCallVAR() => panel.Get<ExtraSale>()!.BuyWithCoins();

    public void WatchAdAndCallVAR() => panel.Get<ExtraSale>()!.Watch();

    /// <summary>What was paid for begins as soon as no other review runs.</summary>
    protected override void OnUpdate()
    {
        // Every review begins a new recording: nothing would be left of what is for sale here.
        if (varFlowManager.IsVARBusy) ClosePanel();
        if (panel.ActiveSelf) TellHowMuchThereIs();
        if (isOwed && varFlowManager.StartForcedVARReviewRequest()) isOwed = false;
    }

    private void TellHowMuchThereIs()
    {
        int seconds = Math.Max(1, (int)MathF.Round(varFlowManager.replay.Replay.Duration));
        if (told == (seconds, Texts.Selected)) return;
        told = (seconds, Texts.Selected);
        About.Text = Texts.Get("UITexts", "secret_var_request_description", seconds);
    }

    private void AcceptRequest()
    {
        isOwed = true;
        ClosePanel();
    }
}
