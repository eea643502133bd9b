/*
 * Decides how a referee gets out of a competition. On creation it asks LeagueProgressTracker
 * whether the league is over, shows or hides the champion panel and hooks up the two leave
 * buttons. Paid or free, the way out ends in Leave, which books the departure at a price and loads
 * the league picker. While the component is enabled a sequence keeps the buttons in step with the
 * coins and the sponsor breaks at hand. The busy flag shuts both buttons while a break is under
 * way.
 */
using Whistlemark.App;
using Whistlemark.App.Advertising;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>
/// The end of a competition. A finished one names its champion and is left for free; an unfinished one is left
/// for coins or for a sponsor break.
/// </summary>
public sealed class LeagueEndChecker : Component
{
    private const string Table = "UITexts";

    public SceneObject? championPanel;
    public ITextLabel? championNameText;
    public SceneObject? contractTerminatePanel;
    public Button? leavePaidButton;
    public Button? freeByAdButton;
    public ITextLabel? statusText;
    public int terminateCost = 1000;
    /// <summary>
    /// Seconds between two looks at the buttons; WatchReadiness raises anything below 0.2 to 0.2.
    /// </summary>
    public float adReadinessRefreshInterval = 0.5f;

    /// <summary>
    /// Set once a break has been accepted for showing, cleared only by EndBreak. After a successful
    /// departure it stays set, as the scene is about to go.
    /// </summary>
    private bool busy;

    public void ShowContractPanel()
    {
        contractTerminatePanel?.SetActive(true);
        RefreshTerminateButtons();
        // With 999 coins and a cost of 1000 the warning appears; with exactly 1000 the null key
        // wipes any earlier message.
        Say(RefereeData.Load().cash < terminateCost ? "notEnoughCoins" : null);
    }

    public void HideContractPanel() => contractTerminatePanel?.SetActive(false);

    /// <summary>Leaves the competition and lets the referee choose again.</summary>
    public void OnContinueButtonClick() => Leave(price: 0);

    public void UI_TerminatePaid()
    {
        if (busy) return;
        // Reads the coins again, since the button may show a state that is one refresh old.
        if (RefereeData.Load().cash >= terminateCost) Leave(terminateCost);
        else RefreshTerminateButtons();
    }

    public void UI_TerminateFreeByAd()
    {
        if (busy) return;
        if (AdsManager.I is not { } ads) Say("adsNotReady");
        else if (!ads.IsInitialized)
        {
            // This click only starts the initialization; the player has to click again for a
            // break.
            ads.Init();
            Say("adsInitializing");
        }
        else if (!ads.HasInternet()) Say("noInternet");
        else if (!ads.TryShowRewardedCoin(LeaveAfterBreak, () => EndBreak("adCancelled"))) Say("adNotReady");
        else
        {
            busy = true;
            RefreshTerminateButtons();
            Say("loadingAd");
        }
    }

    protected override void OnCreate()
    {
        bool finished = LeagueProgressTracker.IsLeagueFinished();
        championPanel?.SetActive(finished);
        if (finished && championNameText.IsAlive())
            championNameText.Text = $"{Texts.Get(Table, "leagueChampionTitle")}: {LeagueProgressTracker.FindChampionTeam()}";
        if (leavePaidButton.IsAlive()) leavePaidButton.Click.Add(UI_TerminatePaid);
        if (freeByAdButton.IsAlive()) freeByAdButton.Click.Add(UI_TerminateFreeByAd);
    }

    protected override void OnEnable() => StartSequence(WatchReadiness());

    protected override void OnDisable() => StopAllSequences();

    private static void Leave(int price)
    {
        // Comes before the scene change: when leaving throws, the picker isn't loaded and
        // LeaveAfterBreak can report the failure.
        LeagueProgressTracker.LeaveLeague(price);
        SceneManager.Load(SceneNumbers.LeaguePicker);
    }

    /// <summary>When the disk refuses he stays, and may try either way again.</summary>
    private void LeaveAfterBreak()
    {
        if (!SafeFile.Try(OnContinueButtonClick)) EndBreak(null);
    }

    private IEnumerator<Wait> WatchReadiness()
    {
        while (true)
        {
            // Each look reads the profile anew: not while nobody sees the buttons.
            if (contractTerminatePanel is null or { ActiveSelf: true }) RefreshTerminateButtons();
            yield return Wait.RealSeconds(MathF.Max(adReadinessRefreshInterval, 0.2f));
        }
    }

    private void RefreshTerminateButtons()
    {
        if (leavePaidButton.IsAlive()) leavePaidButton.Interactable = !busy && RefereeData.Load().cash >= terminateCost;
        if (freeByAdButton.IsAlive()) freeByAdButton.Interactable = !busy && IsFreeByAdReady();
    }

    private static bool IsFreeByAdReady()
    {
        if (AdsManager.I is not { } ads) return false;
        // Polling starts the initialization too, so the free button can light up without a click.
        if (!ads.IsInitialized) ads.Init();
        return ads.HasInternet() && ads.IsRewardCoinReady();
    }

    private void EndBreak(string? status)
    {
        busy = false;
        RefreshTerminateButtons();
        Say(status);
    }

    private void Say(string? key)
    {
        if (statusText.IsAlive()) statusText.Text = key is null ? "" : Texts.Get(Table, key);
    }
}
