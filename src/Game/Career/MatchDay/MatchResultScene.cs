/*
 * Leads from the result screen back to the hub, or to extra time after a drawn knockout tie. Both
 * buttons call FinishMatch, which picks between extra time, a doubled reward and a plain finish
 * with an interstitial. The last two meet in Continue, which starts Leave once. Leave waits until
 * the career is saved and the pending result has reached the schedule, then clears the match and
 * loads the next scene. Meanwhile OnUpdate sets the buttons from isFinishing and adFlowInProgress,
 * and WatchDisk retries an unsaved career.
 */
using Whistlemark.App.Advertising;
using Whistlemark.App.Notices;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Career;

/// <summary>
/// The way out of a finished match: plainly, or with its reward paid once more for a sponsor break. Either way the
/// result reaches the schedule and the referee returns to the hub.
/// </summary>
public sealed class MatchResultScene : Component
{
    public const string FinishInterstitialCounterKey = "finish_match_interstitial_count";

    public Button? finishMatchButton;
    public Button? finishMatchX2Button;
    public ITextLabel? homeTeamText;
    public ITextLabel? awayTeamText;

    private const float RetrySeconds = 2f;

    /// <summary>
    /// Set by Continue and never taken back: from then on the screen only waits for the disk.
    /// </summary>
    private bool isFinishing;
    /// <summary>
    /// Locks both buttons during a break. Only a doubling that is refused or brings no reward opens
    /// them again; a plain finish keeps it set until the scene goes.
    /// </summary>
    private bool adFlowInProgress;

    /// <summary>Whether the reward can be doubled now. Once it is doubled the button only leads on.</summary>
    public bool CanFinishDoubled =>
        !MatchDataTransfer.IsFriendly && (MatchEndManager.matchEnd2xClaimed || (AdsManager.I is { } ads && ads.IsMatchEnd2xReady() && ads.HasInternet()));

    public void FinishMatch(bool use2x)
    {
        if (isFinishing || adFlowInProgress) return;
        // Comes before both ways out, so a 1-1 after regular time isn't stored as a final result.
        // The pending phase is picked up by the locker room.
        if (IsDrawnKnockout())
        {
            MatchDataTransfer.PendingKnockoutPhase = MatchDataTransfer.KnockoutMatchPhase.ExtraTimeFirstHalf;
            SceneManager.Load("HalftimeRoom");
        }
        else if (use2x && !MatchEndManager.matchEnd2xClaimed)
        {
            // A refused break leaves adFlowInProgress false, and the player can choose again.
            if (AdsManager.I is not { IsInitialized: true } ads || !ads.HasInternet()) Log.Warn("[MatchResult] Ads not ready (no instance/init/internet).");
            else adFlowInProgress = ads.TryShowMatchEnd2x(FinishDoubled, OnNoReward);
        }
        else if (use2x)
        {
            Continue();
        }
        else
        {
            FinishPlainly();
        }
    }

    protected override void OnCreate()
    {
        // Takes the league from the profile, so the static selection agrees with the career being
        // booked.
        SelectedLeague.currentLeagueIndex = RefereeData.Load().currentLeagueIndex;
        if (finishMatchButton.IsAlive()) finishMatchButton.Click.Add(() => FinishMatch(use2x: false));
        if (finishMatchX2Button.IsAlive()) finishMatchX2Button.Click.Add(() => FinishMatch(use2x: true));
    }

    protected override void OnEnable()
    {
        if (homeTeamText.IsAlive()) homeTeamText.Text = Clubs.InCapitals(MatchDataTransfer.HomeTeam);
        if (awayTeamText.IsAlive()) awayTeamText.Text = Clubs.InCapitals(MatchDataTransfer.AwayTeam);
        if (finishMatchX2Button.OrNone()?.Get<ButtonFace>() is { } face) face.Detail = Texts.Get("UITexts", "result_double_how");
        StartSequence(WatchDisk());
    }

    protected override void OnUpdate()
    {
        bool free = !isFinishing && !adFlowInProgress;
        if (finishMatchButton.IsAlive()) finishMatchButton.Interactable = free;
        if (!finishMatchX2Button.IsAlive()) return;
        // Stays visible during its own break, even if readiness drops meanwhile; the next line
        // decides whether it can be clicked.
        finishMatchX2Button.Owner.SetActive(adFlowInProgress || CanFinishDoubled);
        finishMatchX2Button.Interactable = free && CanFinishDoubled;
    }

    private IEnumerator<Wait> WatchDisk()
    {
        while (true)
        {
            // Stops once the referee is leaving, since Leave then does the retrying and the
            // message.
            if (!isFinishing) ShowRoom(CareerUpdate.TrySave());
            yield return Wait.RealSeconds(RetrySeconds);
        }
    }

    private void ShowRoom(bool hasRoom)
    {
        if (finishMatchButton.IsAlive() && finishMatchButton.Get<ButtonFace>() is { } face)
            face.Detail = hasRoom ? "" : Texts.Get("UITexts", "result_disk_full");
    }

    /// <summary>
    /// Only the end of regular time counts; a draw after extra time takes the ordinary way out.
    /// </summary>
    private static bool IsDrawnKnockout() =>
        MatchDataTransfer.IsWorldCupKnockoutMatch
        && MatchDataTransfer.CurrentKnockoutPhase == MatchDataTransfer.KnockoutMatchPhase.RegulationSecondHalf
        && FirstHalfData.HomeTeamGoals == FirstHalfData.AwayTeamGoals;

    private void FinishPlainly()
    {
        // The stored counter is 1 from here until a shown interstitial closes, which sets it to 0.
        // When none is shown it stays 1.
        CountFinish(1);
        adFlowInProgress = true;
        // A missing ads manager counts as not shown. A failure callback and a false result may
        // both reach Continue, which acts on the first alone.
        bool shown = AdsManager.I?.TryShowInterstitial(OnClosed, Continue) ?? false;
        if (!shown) Continue();

        void OnClosed()
        {
            CountFinish(0);
            Continue();
        }
    }

    private void FinishDoubled()
    {
        PayAgain();
        Continue();
    }

    private void OnNoReward()
    {
        Log.Debug("[MatchResult] Ad closed/failed (no reward). User can continue normally.");
        adFlowInProgress = false;
    }

    private static void PayAgain()
    {
        if (MatchEndManager.matchEnd2xClaimed) return;
        var (coins, experience) = (MatchEndManager.lastEarnedCash, MatchEndManager.lastEarnedXP);
        // Both amounts have to be positive; otherwise nothing is added, and FinishDoubled still
        // moves on.
        if (coins <= 0 || experience <= 0)
        {
            Log.Warn("[MatchEnd2x] lastEarnedXP/lastEarnedCash not set. Bonus skipped.");
            return;
        }

        // Adds the same amounts a second time, while the notice names the sum: 50 coins earned add
        // 50 more and read as 100.
        CareerUpdate.PayAgain(coins, experience);
        MatchEndManager.matchEnd2xClaimed = true;
        // The report is gone with the next picture.
        Notice.Show(Texts.Get("UITexts", "result_doubled", 2 * coins, 2 * experience));
        Log.Debug($"[MatchEnd2x] Applied extraCash={coins}, extraXP={experience}");
    }

    /// <summary>Leaves once, however many answers a sponsor break gives.</summary>
    private void Continue()
    {
        if (isFinishing) return;
        isFinishing = true;
        StartSequence(Leave());
    }

    /// <summary>A full disk keeps the referee here: the match is only safe on this screen, and goes on by itself as soon as there is room.</summary>
    private IEnumerator<Wait> Leave()
    {
        // The order matters: Finish compares the note with the match count of the saved profile,
        // so the profile has to be on disk first. A failed save skips Finish for this round.
        while (!CareerUpdate.TrySave() || !PendingResult.Finish())
        {
            ShowRoom(false);
            yield return Wait.RealSeconds(RetrySeconds);
        }

        yield return Wait.Frame;
        // Read while the match is still known, before Clear forgets it.
        string next = MatchDataTransfer.SceneAfterMatch;
        MatchSelection.Clear();
        SceneManager.Load(next);
    }

    private static void CountFinish(int count)
    {
        Settings.Set(FinishInterstitialCounterKey, count);
        Settings.Save();
    }
}
