using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>
/// Lets the referee shoot the ball himself, for one half. He is asked at its first kick-off: once in his career it is
/// free, later it costs coins or a sponsor break.
/// </summary>
public sealed class RefereeShotOffer : Component
{
    private const int Price = 500;

    private bool wasOffered;
    private bool isFree;

    public required DivereKick refereeDivereKick { get; init; }

    public required RefereeDesk desk { get; init; }

    /// <summary>No question and no restart waits for him.</summary>
    public required Func<bool> IsPlayLive { get; init; }

    public required SceneObject refereeShootOfferPanel { get; init; }

    public required Button Free { get; init; }

    /// <summary>Says how it is done, once he may.</summary>
    public required SceneObject refereeShootActionPanel { get; init; }

    /// <summary>Real seconds in which he can accept.</summary>
    public float refereeShootOfferWindowSeconds = 20f;

    /// <summary>Game seconds into the half within which it is offered.</summary>
    public float refereeShootOfferKickoffToleranceSeconds = 20f;

    public bool IsUnlocked { get; private set; }

    /// <summary>The buttons of his shot. They stay as long as he may shoot, whenever play is live.</summary>
    public required SceneObject Controls { get; init; }

    /// <summary>Brings the ball before his feet.</summary>
    public required Button Call { get; init; }

    /// <summary>The ball rolls freely: nobody holds it, or is about to take a kick or a throw.</summary>
    public required Func<bool> CanCallBall { get; init; }

    public static RefereeShotOffer Add(MatchHud hud, SceneObject owner, ShotButton foot, Func<bool> canCallBall)
    {
        var screen = hud.Canvas.Transform;
        var page = screen.AddPage("RefereeShootOfferPanel", MatchHud.Margin, FirstSteps.Below, 384f, 284f, Corner.TopRight);
        page.Add(new Entrance { Slide = 400f, Rise = 0f, InSeconds = 0.35f, OutSeconds = 0.2f });
        page.AddText("Title", "", Lettering.Heading, 24f, 30f, 336f, 34f).InTheirLanguage("shot_offer_title");
        page.AddParagraph("Text", "", Lettering.Body, 24f, 66f, 336f, 44f).InTheirLanguage("shot_offer_text");
        var free = page.AddButton("RefereeShootFreeButton", "", 24f, 126f, 336f, 56f, Icon.Ball, new TextStyle(Face.Heading, 20f))
            .InTheirLanguage("shot_offer_free");
        var pay = page.AddButton("RefereeShootBuyButton", "", 24f, 112f, 336f, 44f, Icon.Coin);
        var watch = page.AddButton("RefereeShootWatchButton", "", 24f, 162f, 336f, 40f, Icon.Monitor).InTheirLanguage("sale_watch");
        var close = page.AddButton("RefereeShootCloseButton", "", 24f, 208f, 336f, 40f, align: TextAlign.Centre).InTheirLanguage("sale_not_now");

        var how = screen.AddInkPanel("RefereeShootActionPanel", 0f, 24f, 600f, 44f, Corner.Bottom);
        how.AddText("How", "", Lettering.Strong, 16f, 8f, 568f, 28f, TextAlign.Centre).InTheirLanguage("shot_offer_unlocked");
        const float Row = 140f, Width = 212f;
        var controls = screen.AddStretched("RefereeShootControls");
        var control = controls.AddButton("RefereeShootActionButton", "", MatchHud.Margin, Row, Width, 48f, Icon.Ball, corner: Corner.BottomLeft)
            .InTheirLanguage("match_shot");
        control.Focusable = false;
        control.Get<ButtonFace>()!.Key = (Key.LeftControl, PadButton.RightTrigger);
        foot.OnScreen = control;
        var quick = AddSmall("RefereeQuickShotButton", "match_quick_shot", Row, Key.X, PadButton.West);
        var call = AddSmall("RefereeCallBallButton", "match_call_ball", MatchHud.SideRow(1), Key.V, PadButton.DpadLeft);
        quick.Click.Wire(foot.ShootQuickly);
        call.Click.Wire(foot.Kick.ResetBall);
        controls.Owner.SetActive(false);
        var status = page.AddText("RefereeShootOfferStatusText", "", Lettering.StrongNote, 24f, 250f, 336f, 22f, TextAlign.Centre, Look.Pen2);
        var offer = owner.Add(new RefereeShotOffer
        {
            Controls = controls.Owner, Call = call, CanCallBall = canCallBall,
            refereeDivereKick = foot.Kick, desk = hud.Desk, IsPlayLive = () => hud.Foul.Owner.ActiveSelf,
            refereeShootOfferPanel = page.Owner, Free = free, refereeShootActionPanel = how.Owner,
        });
        page.Add(new ExtraSale { Price = Price, PayKey = "shot_offer_pay", Pay = pay, WatchAd = watch, Status = status, Grant = offer.Unlock });
        free.Click.Wire(offer.UseFree);
        close.Click.Wire(offer.Close);
        // Keys of its own: the first kick-off is no moment to take the walking keys or the mouse away.
        foreach (var button in (Button[])[free, pay, watch, close]) button.Focusable = false;
        free.Shortcut = pay.Shortcut = Key.J;
        free.PadShortcut = pay.PadShortcut = PadButton.Select;
        (watch.Shortcut, watch.PadShortcut) = (Key.O, PadButton.West);
        (close.Shortcut, close.PadShortcut) = (Key.N, PadButton.East);
        page.Owner.SetActive(false);
        how.Owner.SetActive(false);
        hud.Desk.Lay(page.Owner, DeskRequest.Offer);
        hud.Desk.Lay(how.Owner, DeskRequest.Advice);
        return offer;

        // One above the other: below the first button the hint about the pointer has its place.
        Button AddSmall(string name, string text, float y, Key key, PadButton pad)
        {
            var button = controls.AddButton(name, "", MatchHud.Margin + Width + 8f, y, 168f, 48f, style: Lettering.Strong, corner: Corner.BottomLeft)
                .InTheirLanguage(text);
            (button.Shortcut, button.PadShortcut, button.Focusable) = (key, pad, false);
            return button;
        }
    }

    /// <summary>At a kick-off; only the first of a half counts, and none in extra time.</summary>
    public void OfferAtHalfStart()
    {
        if (wasOffered || MatchWatch.IsExtraTime || TimerController.Instance is not { } clock) return;
        if (clock.currentTime - MatchWatch.Period.Start > refereeShootOfferKickoffToleranceSeconds) return;
        wasOffered = true;
        Free.Owner.SetActive(isFree);
        refereeShootOfferPanel.Child("RefereeShootBuyButton")!.SetActive(!isFree);
        refereeShootOfferPanel.Child("RefereeShootWatchButton")!.SetActive(!isFree);
        refereeShootOfferPanel.SetActive(true);
        desk.Limit(refereeShootOfferPanel, refereeShootOfferWindowSeconds, Close);
    }

    public void UseFree()
    {
        var profile = RefereeData.Load();
        if (IsUnlocked || profile.refereeShootFirstFreeUsed) return;
        profile.refereeShootFirstFreeUsed = true;
        profile.Save();
        Unlock();
    }

    public void Close() => refereeShootOfferPanel.SetActive(false);

    protected override void OnFirstFrame()
    {
        refereeDivereKick.canShoot = false;
        // Looked up before anybody plays: the kick-off is no moment to wait for the disk.
        isFree = !RefereeData.Load().refereeShootFirstFreeUsed;
        _ = Purse.Coins;
    }

    protected override void OnUpdate()
    {
        Controls.SetActive(IsUnlocked && IsPlayLive());
        Call.Interactable = CanCallBall();
    }

    private void Unlock()
    {
        Close();
        IsUnlocked = refereeDivereKick.canShoot = true;
        Log.Debug("[RefereeShootOffer] Referee shoot unlocked for current half.", this);
        refereeShootActionPanel.SetActive(true);
        desk.Limit(refereeShootActionPanel, 8f, () => refereeShootActionPanel.SetActive(false));
    }
}
