namespace Whistlemark.App.Advertising;

/// <summary>
/// The breaks that the game asks for. False means that nothing is shown and nobody calls back; true means that
/// exactly one of the two callbacks follows.
/// </summary>
public sealed partial class AdsManager
{
    /// <summary>A reward may be reported this long after its advertisement has closed.</summary>
    private const float RewardWindowSeconds = 0.35f;

    /// <summary>An advertisement that is neither on the screen nor answers for so long is lost.</summary>
    private const float PatienceSeconds = 10f;

    private AdBreak? interstitialBreak;
    private AdBreak? matchEndBreak;
    private AdBreak? coinBreak;

    public bool IsInterstitialReady() => IsInitialized && IsReady(AdKind.Interstitial);

    public bool IsRewardCoinReady() => IsInitialized && IsReady(AdKind.Rewarded);

    public bool IsMatchEnd2xReady() => IsInitialized && (IsReady(AdKind.RewardedInterstitial) || IsReady(AdKind.Rewarded));

    /// <summary>
    /// An advertisement without a reward. When the very request to show it fails, the failure callback has run and
    /// the answer is false all the same.
    /// </summary>
    public bool TryShowInterstitial(Action? onClosed, Action? onFailed = null)
    {
        if (!CanBegin(interstitialBreak ?? matchEndBreak ?? coinBreak, "Another fullscreen ad flow is already in progress.")) return false;
        if (!IsReady(AdKind.Interstitial)) return Refuse("Interstitial not ready.");
        return Show(AdKind.Interstitial, "Interstitial", onClosed, onFailed ?? onClosed, begun => interstitialBreak = begun);
    }

    /// <summary>The one way to any reward within the game but the doubled one at the end of a match.</summary>
    public bool TryShowRewardedCoin(Action? onRewardedAfterClose, Action? onClosedOrFailed)
    {
        if (!CanBegin(coinBreak, "RewardCoin flow already in progress.")) return false;
        if (!IsReady(AdKind.Rewarded)) return Refuse("Rewarded coin ad not ready.");
        return Show(AdKind.Rewarded, "RewardCoin", onRewardedAfterClose, onClosedOrFailed, begun => coinBreak = begun);
    }

    public bool TryShowMatchEnd2x(Action? onRewardedAfterClose, Action? onClosedOrFailed)
    {
        if (!CanBegin(matchEndBreak, "MatchEnd2x flow already in progress.")) return false;
        if (IsReady(AdKind.RewardedInterstitial))
            return Show(AdKind.RewardedInterstitial, "MatchEnd2x-RI", onRewardedAfterClose, onClosedOrFailed, begun => matchEndBreak = begun);
        if (IsReady(AdKind.Rewarded))
            return Show(AdKind.Rewarded, "MatchEnd2x-Rewarded", onRewardedAfterClose, onClosedOrFailed, begun => matchEndBreak = begun);
        return Refuse("MatchEnd2x ad not ready.");
    }

    /// <summary>Shows what is at hand without any of the game's rules, to try a service out.</summary>
    public bool ShowPlain(AdKind kind, Action? onReward = null) =>
        IsReady(kind) ? Show(kind, kind.ToString(), onReward, null, static _ => { }) : Refuse($"{kind} not ready.");

    private bool CanBegin(AdBreak? running, string busy)
    {
        if (!IsInitialized) return Refuse("Not initialized yet.");
        if (!HasInternet()) return Refuse("No internet. Skip showing ad.");
        return running is null || Refuse(busy);
    }

    private static bool Refuse(string reason)
    {
        Log.Debug("[Ads] " + reason);
        return false;
    }

    private bool Show(AdKind kind, string tag, Action? onGood, Action? onBad, Action<AdBreak?> remember)
    {
        var shown = new AdBreak(tag, TakeFromShelf(kind)!, onGood, onBad);
        remember(shown);
        shown.Ad.Closed += () => RunOnMainThread(() => OnClosed(shown, kind, Finish));
        shown.Ad.FailedToShow += error => RunOnMainThread(() => Fail("failed_to_show: " + error));
        try
        {
            shown.Ad.Show(kind == AdKind.Interstitial ? null : reward => RunOnMainThread(() => OnEarned(shown, reward)));
        }
        catch (Exception error)
        {
            Load(kind);
            string reason = "show threw an exception: " + error.Message;
            if (kind == AdKind.Interstitial)
            {
                Fail(reason);
                return false;
            }

            RunOnMainThread(() => Fail(reason));
            return true;
        }

        Load(kind);
        StartSequence(CoWatch(shown, () => Fail("no answer")));
        return true;

        void Finish(bool good) => shown.End(good, () =>
        {
            remember(null);
            DestroyAd(shown.Ad, tag);
        });

        void Fail(string reason)
        {
            if (shown.IsOver) return;
            Log.Error($"[Ads] FailNow ({tag}) reason={reason}");
            Finish(false);
        }
    }

    private static void OnEarned(AdBreak shown, AdReward reward)
    {
        shown.RewardEarned = true;
        Log.Debug($"[Ads] {shown.Tag} reward earned. type={reward.Type}, amount={reward.Amount}");
    }

    private void OnClosed(AdBreak shown, AdKind kind, Action<bool> finish)
    {
        if (shown.IsOver || shown.IsClosing) return;
        Log.Debug($"[Ads] {shown.Tag} closed.");
        shown.IsClosing = true;
        if (kind == AdKind.Interstitial) finish(true);
        else StartSequence(CoFinalize(shown, finish));
    }

    private static IEnumerator<Wait> CoFinalize(AdBreak shown, Action<bool> finish)
    {
        yield return Wait.Frame;
        yield return Wait.RealSeconds(RewardWindowSeconds);
        if (shown.IsOver) yield break;
        Log.Debug($"[Ads] Finalize ({shown.Tag}) success={shown.RewardEarned}");
        finish(shown.RewardEarned);
    }

    /// <summary>The game must never wait for an answer that was lost: its buttons would stay dead.</summary>
    private static IEnumerator<Wait> CoWatch(AdBreak shown, Action fail)
    {
        double lastSign = GameTime.RealNow;
        while (!shown.IsOver && !shown.IsClosing)
        {
            if (shown.Ad.IsOnScreen) lastSign = GameTime.RealNow;
            else if (GameTime.RealNow - lastSign > PatienceSeconds) fail();
            yield return Wait.RealSeconds(0.5f);
        }
    }
}
