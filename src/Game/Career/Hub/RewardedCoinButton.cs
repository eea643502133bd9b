/*
 * Pays the referee coins for watching a sponsor break. A click asks AdsManager for a break and
 * hands it two answers, OnRewarded and OnCancelled, which both finish through End. In between,
 * busy turns further clicks away, and a sequence that runs while the component is enabled keeps
 * the button's state current.
 */
using Whistlemark.App.Advertising;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>Coins for a sponsor break. Usable whenever a break is at hand.</summary>
public sealed class RewardedCoinButton : Component
{
    public Button? watchAdButton;
    public ITextLabel? statusText;
    public RefereeManager? refereeManager;
    public int coinAmount = 200;
    public float readinessRefreshInterval = 0.5f;

    private bool busy;

    public void UI_WatchAdForCoins()
    {
        if (busy || !refereeManager.IsAlive() || AdsManager.I is not { } ads) return;
        // A refused break leaves busy false, so the button stays usable and the message below
        // names the reason.
        busy = ads.TryShowRewardedCoin(OnRewarded, OnCancelled);
        Say(Texts.Get("UITexts", busy ? "loadingAd" : ads.HasInternet() ? "adNotReady" : "noInternet"));
        Refresh();
    }

    protected override void OnCreate()
    {
        watchAdButton ??= Get<Button>();
        refereeManager ??= SceneManager.Find<RefereeManager>();
        watchAdButton?.Click.AddOnce(UI_WatchAdForCoins);
    }

    protected override void OnEnable() => StartSequence(WatchReadiness());

    protected override void OnDisable() => StopAllSequences();

    private IEnumerator<Wait> WatchReadiness()
    {
        while (true)
        {
            if (AdsManager.I is { IsInitialized: false } ads) ads.Init();
            Refresh();
            yield return Wait.RealSeconds(MathF.Max(readinessRefreshInterval, 0.2f));
        }
    }

    /// <summary>
    /// Shows "+200" for the default amount only when the coins could be booked; a refusing disk
    /// gives an empty status instead.
    /// </summary>
    private void OnRewarded() => End(SafeFile.Try(() => RefereeManager.AddCash(coinAmount)) ? $"+{coinAmount}" : "");

    private void OnCancelled() => End(Texts.Get("UITexts", "adCancelled"));

    private void End(string status)
    {
        busy = false;
        Say(status);
        Refresh();
    }

    private void Say(string status)
    {
        if (statusText.IsAlive()) statusText.Text = status;
        Log.Debug($"[RewardedCoinButton] {status}");
    }

    private void Refresh()
    {
        // Without an ads manager the button is greyed rather than hidden.
        if (watchAdButton.IsAlive()) watchAdButton.Interactable = !busy && AdsManager.I is { } ads && ads.HasInternet() && ads.IsRewardCoinReady();
    }
}
