using Whistlemark.Engine.UI;

namespace Whistlemark.App.Advertising;

/// <summary>Three buttons that show each kind of break, to try a service out. What they earn goes to the log.</summary>
public sealed class AdButtons : Component
{
    public Button? interstitialBtn, rewardedCoinBtn, matchEndBonusBtn;

    protected override void OnCreate()
    {
        Bind(interstitialBtn, static ads => ads.ShowPlain(AdKind.Interstitial));
        Bind(rewardedCoinBtn, static ads => ads.ShowPlain(AdKind.Rewarded, static () => Log.Debug("[Ads] COIN reward granted (demo)")));
        Bind(matchEndBonusBtn, static ads => ads.TryShowMatchEnd2x(
            static () => Log.Debug("[Ads] MATCH END bonus granted"), static () => Log.Debug("[Ads] MATCH END ad closed/failed (no reward)")));
    }

    private static void Bind(Button? button, Action<AdsManager> show)
    {
        if (!button.IsAlive()) return;
        button.Click.RemoveAll();
        button.Click.Add(() =>
        {
            if (AdsManager.I is { } ads) show(ads);
        });
    }
}
