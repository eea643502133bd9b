/*
 * Fills the break between two halves and sends the referee back out. The first frame hooks up the
 * buttons, shows either a bribe offer or a threat, and starts the countdown after an interstitial,
 * or at once if none is shown. Countdown and start button both end in StartMatch, which settles
 * the knockout phase and team ends before loading the match scene. An accepted offer is saved in
 * the profile, where CareerUpdate judges it after the match. The spoken line is kept as a
 * function, so a change of language can write it again.
 */
using System.Globalization;
using Whistlemark.App.Advertising;
using Whistlemark.App.Loading;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Career;

/// <summary>
/// The break between two halves. Somebody waits for the referee, with an offer or with a threat; then the clock
/// runs down and the next half begins.
/// </summary>
public sealed class RefereeLockerRoom : Component
{
    private const string Table = "UITexts";
    /// <summary>
    /// Alpha per second: a full fade takes about 0.67 seconds each way.
    /// </summary>
    private const float FadePerSecond = 1.5f;

    public ITextLabel? countdownText;
    public CanvasGroup? fadePanel;
    public ITextLabel? fadeText;
    public ITextLabel? dialogueText;
    public Button? acceptButton;
    public Button? rejectButton;
    public Button? startSecondHalfButton;
    public float countdownTime = 20f;

    private bool countdownStarted;
    /// <summary>
    /// Null until something is said; Write leaves the text alone until then.
    /// </summary>
    private Func<string>? line;

    /// <summary>What is on offer; none after a threat or an answer.</summary>
    public BribeOffer? CurrentBribe { get; private set; }

    /// <summary>A drawn knockout tie comes back for more.</summary>
    public static bool IsExtraTimeNext => ComingPhase() is Phase.ExtraTimeFirstHalf or Phase.ExtraTimeSecondHalf;

    /// <summary>Coins for a win or a card of one of the two teams, more of them for a referee who is known to listen.</summary>
    public static BribeOffer CreateRandomBribe(string home, string away)
    {
        bool isHome = Chance.Value < 0.5f;
        // Both bounds of the reward rise with the level: 20 and 51 at level 0, 50 and 111 at level
        // 3.
        int level = RefereeData.Load().upgrades.bribeChanceLevel;
        return new BribeOffer
        {
            type = BribeOfferManager.RandomType,
            targetTeam = isHome ? home : away,
            reward = Chance.Range(10 * level + 20, 20 * level + 51),
        };
    }

    /// <summary>Moves a knockout tie to its next phase and says which ends the teams play to.</summary>
    public static void ApplyPhaseBeforeLoadingMatch()
    {
        // Holds for every ordinary match; only the first half of extra time turns it back to false
        // below.
        TeamSetup.isSecondHalf = true;
        if (!MatchDataTransfer.IsWorldCupKnockoutMatch) return;
        // The pending phase is used up here. A second call finds None, keeps the current phase and
        // comes to the same result.
        if (MatchDataTransfer.PendingKnockoutPhase != Phase.None) MatchDataTransfer.CurrentKnockoutPhase = MatchDataTransfer.PendingKnockoutPhase;
        MatchDataTransfer.PendingKnockoutPhase = Phase.None;
        // Any phase outside extra time becomes the second half of regular time, so a tie that
        // comes from its first half moves on.
        if (MatchDataTransfer.CurrentKnockoutPhase == Phase.ExtraTimeFirstHalf) TeamSetup.isSecondHalf = false;
        else if (MatchDataTransfer.CurrentKnockoutPhase != Phase.ExtraTimeSecondHalf) MatchDataTransfer.CurrentKnockoutPhase = Phase.RegulationSecondHalf;
    }

    public static string GetStartMatchButtonLocalizationKey() => ComingPhase() switch
    {
        Phase.ExtraTimeFirstHalf => "start_extra_time",
        Phase.ExtraTimeSecondHalf => "start_extra_time_second_half",
        _ => "startSecondHalfButton",
    };

    public void AcceptBribe()
    {
        // Without an open offer, as after a threat or an earlier answer, a click does nothing.
        if (CurrentBribe is not { } offer) return;
        offer.accepted = true;
        var profile = RefereeData.Load();
        // The offer is marked as accepted before it is stored, because SettleOffers passes over
        // those that aren't.
        profile.activeBribes.Add(offer);
        profile.Save();
        Answer("acceptBribeResult");
    }

    public void RejectBribe()
    {
        if (CurrentBribe is not null) Answer("rejectBribeResult");
    }

    public void StartMatch()
    {
        // The button and the end of the countdown can both arrive here. A load under way turns the
        // later one back before it touches the phase.
        if (AsyncLoader.Instance is not { IsLoading: false } loader) return;
        ApplyPhaseBeforeLoadingMatch();
        loader.LoadScene(MatchDataTransfer.MatchScene);
    }

    protected override void OnEnable() => Texts.LocaleChanged += Write;

    /// <summary>
    /// Ends the subscription made in OnEnable, so a disabled room no longer rewrites its text.
    /// </summary>
    protected override void OnDisable() => Texts.LocaleChanged -= Write;

    protected override void OnFirstFrame()
    {
        // Only a half is.
        MatchEndManager.isMatchEnded = false;
        if (startSecondHalfButton.IsAlive()) startSecondHalfButton.Click.Add(StartMatch);
        if (acceptButton.IsAlive()) acceptButton.Click.Add(AcceptBribe);
        if (rejectButton.IsAlive()) rejectButton.Click.Add(RejectBribe);
        ShowLockerRoomDialogue();
        // Seen before it runs, for a picture or as long as a sponsor takes.
        ShowTime(countdownTime);
        // Either answer of the break starts the countdown, and so does a break that isn't shown;
        // countdownStarted lets only one of them through.
        if (!(AdsManager.I?.TryShowInterstitial(StartCountdownOnce, StartCountdownOnce) ?? false)) StartCountdownOnce();
    }

    /// <summary>
    /// A pending phase outranks the current one, as it is what ApplyPhaseBeforeLoadingMatch will
    /// make current. Outside knockout ties the answer is None.
    /// </summary>
    private static Phase ComingPhase() =>
        !MatchDataTransfer.IsWorldCupKnockoutMatch ? Phase.None
        : MatchDataTransfer.PendingKnockoutPhase != Phase.None ? MatchDataTransfer.PendingKnockoutPhase
        : MatchDataTransfer.CurrentKnockoutPhase;

    private void ShowLockerRoomDialogue()
    {
        // Nobody pays for a friendly.
        if (Chance.Value < 0.5f && !MatchDataTransfer.IsFriendly)
            CurrentBribe = CreateRandomBribe(MatchDataTransfer.HomeTeam ?? "", MatchDataTransfer.AwayTeam ?? "");
        if (CurrentBribe is { } offer)
        {
            Say(() => Texts.Get(Table, "bribeDialoguePrefix", Clubs.Shown(offer.targetTeam), Texts.Get(Table, "bribeType_" + offer.type), offer.reward));
        }
        else
        {
            // Drawn outside the lambda, so a change of language translates the same threat instead
            // of picking another.
            string threat = string.Create(CultureInfo.InvariantCulture, $"threat{Chance.Range(1, 5)}");
            Say(() => Texts.Get(Table, threat));
        }

        ShowAnswers(CurrentBribe is not null);
    }

    private void Answer(string key)
    {
        // Closes the offer, so it can't be answered twice.
        CurrentBribe = null;
        Say(() => Texts.Get(Table, key));
        ShowAnswers(false);
    }

    private void Say(Func<string> what)
    {
        line = what;
        Write(Texts.Selected);
    }

    private void Write(Locale locale)
    {
        if (dialogueText.IsAlive() && line is not null) dialogueText.Text = line();
    }

    private void ShowAnswers(bool shown)
    {
        if (acceptButton.IsAlive()) acceptButton.Owner.SetActive(shown);
        if (rejectButton.IsAlive()) rejectButton.Owner.SetActive(shown);
    }

    private void StartCountdownOnce()
    {
        if (countdownStarted) return;
        countdownStarted = true;
        StartSequence(CountdownToSecondHalf());
    }

    private void ShowTime(float seconds)
    {
        // Rounds up: 19.3 seconds show as 20, and the last fraction of a second still shows as 1.
        if (countdownText.IsAlive()) countdownText.Text = MathF.Ceiling(seconds).ToString(CultureInfo.InvariantCulture);
    }

    private IEnumerator<Wait> CountdownToSecondHalf()
    {
        for (float remaining = countdownTime; remaining > 0f; remaining -= GameTime.Delta)
        {
            ShowTime(remaining);
            yield return Wait.Frame;
        }

        if (countdownText.IsAlive()) countdownText.Text = "";
        // Waits for the whole fade, in and out, before the match is loaded.
        yield return Wait.For(StartSequence(Fade()));
        StartMatch();
    }

    private IEnumerator<Wait> Fade()
    {
        // Without a panel the fade ends at once, and the match starts without the announcement.
        if (!fadePanel.IsAlive()) yield break;
        fadePanel.Owner.SetActive(true);
        // Only the first half of extra time has a text of its own; its second half shares that of
        // regular time.
        if (fadeText.IsAlive()) fadeText.Text = Texts.Get(Table, ComingPhase() == Phase.ExtraTimeFirstHalf ? "extraTimeStarting" : "secondHalfStarting");
        for (fadePanel.Alpha = 0f; fadePanel.Alpha < 1f; fadePanel.Alpha += FadePerSecond * GameTime.Delta) yield return Wait.Frame;
        yield return Wait.Seconds(1.5f);
        // Starts from exactly 1, since the last step of fading in may have gone past it.
        for (fadePanel.Alpha = 1f; fadePanel.Alpha > 0f; fadePanel.Alpha -= FadePerSecond * GameTime.Delta) yield return Wait.Frame;
        fadePanel.Owner.SetActive(false);
    }
}
