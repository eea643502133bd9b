using Whistlemark.App.Advertising;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Refereeing;

/// <summary>Sells something during the match: for coins, or for watching a sponsor break. Lies on the panel that offers it.</summary>
public sealed class ExtraSale : Component
{
    /// <summary>Real seconds between two looks at what can be had: a break may have been loaded meanwhile.</summary>
    private const float RefreshSeconds = 0.5f;

    public required int Price { get; init; }

    /// <summary>The text on the button that pays, with a place for the price.</summary>
    public required string PayKey { get; init; }

    public required Button Pay { get; init; }

    public required Button WatchAd { get; init; }

    /// <summary>Says why something can't be had; a panel may do without.</summary>
    public Label? Status { get; init; }

    /// <summary>Hands over what was bought. Also called when the panel was closed during the break.</summary>
    public required Action Grant { get; init; }

    private bool leftEarly;

    /// <summary>A sponsor break runs for it.</summary>
    public bool IsBusy { get; private set; }

    public void BuyWithCoins()
    {
        if (IsBusy) return;
        if (Purse.TrySpend(Price)) Grant();
        else Refresh();
    }

    public void Watch()
    {
        if (IsBusy || AdsManager.I is not { } ads) return;
        IsBusy = true;
        if (!ads.TryShowRewardedCoin(() => End(earned: true), () => End(earned: false))) IsBusy = false;
        Refresh();
    }

    protected override void OnCreate()
    {
        Pay.Click.AddOnce(BuyWithCoins);
        WatchAd.Click.AddOnce(Watch);
    }

    protected override void OnEnable() => StartSequence(KeepLooking());

    private void End(bool earned)
    {
        IsBusy = false;
        if (IsDestroyed) return;
        leftEarly = !earned;
        if (earned) Grant();
        else Refresh();
    }

    private string Refusal()
    {
        // Without buttons to pay with there is nothing to refuse.
        if (IsBusy || !Pay.Owner.ActiveSelf) return "";
        if (leftEarly) return Texts.Get("UITexts", "sale_left_early");
        if (!Pay.Interactable) return Texts.Get("UITexts", "sale_no_coins");
        return WatchAd.Interactable ? "" : Texts.Get("UITexts", "sale_no_sponsor");
    }

    private IEnumerator<Wait> KeepLooking()
    {
        while (true)
        {
            Refresh();
            yield return Wait.RealSeconds(RefreshSeconds);
        }
    }

    private void Refresh()
    {
        int coins = Purse.Coins;
        Pay.Interactable = !IsBusy && coins >= Price;
        if (Pay.Get<ButtonFace>() is { } face) (face.Text, face.Aside) = (Texts.Get("UITexts", PayKey, Price), Texts.Get("UITexts", "sale_you_have", coins));
        if (AdsManager.I is { IsInitialized: false } ads) ads.Init();
        WatchAd.Interactable = !IsBusy && AdsManager.I is { } ready && ready.HasInternet() && ready.IsRewardCoinReady();
        if (Status.IsAlive()) Status.Text = Refusal();
    }
}
