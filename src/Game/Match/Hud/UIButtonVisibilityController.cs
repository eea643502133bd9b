using Whistlemark.Engine.UI;
using KnockoutMatchPhase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Match;

/// <summary>
/// Decides, alone, which of the referee's match buttons are shown: kick-off, half-time, full-time and foul.
/// Others tell it what has happened; none of them switches a button itself.
/// </summary>
[RunOrder(MatchOrder.Screens)]
public sealed class UIButtonVisibilityController : Component, IStopsWithTheMatch
{
    /// <summary>Game seconds for celebration and complaint before play can restart.</summary>
    private const float KickOffDelaySeconds = 35f;

    /// <summary>So long they celebrate, even if the check is over sooner.</summary>
    private const float LeastCelebrationSeconds = 10f;

    private int lastHomeGoals;
    private int lastAwayGoals;
    private bool isGoalScored;
    private Sequence? celebration;

    public SceneObject? firstHalfButton;
    public SceneObject? finishMatchButton;
    public SceneObject? startMatchButton;
    public SceneObject? foulDecisionPanel;

    public int currentMinutes { get; private set; }

    /// <summary>The half is over, or the match, whoever whistled.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Set while a goal is checked: until the check is over play can't restart, and then it soon can.</summary>
    public bool IsGoalUnderReview { get; set; }

    /// <summary>Knows what else is wanted of the referee; it shows these buttons when their turn comes.</summary>
    public required RefereeDesk Desk { get; init; }

    /// <summary>Something else is under way in which nobody can commit a foul.</summary>
    public Func<bool>? IsPlayStopped { get; set; }

    /// <summary>Until the video review is over there is no foul, and no half ends.</summary>
    public Func<bool>? IsReviewUnderWay { get; set; }

    /// <summary>Tells how many minutes the referee is still asked to add: before they are over he can't end the match.</summary>
    public Func<int>? AddedTimeAsked { get; set; }

    /// <summary>Brings the kick-off button at once: at the start of a half, or when a restart was prepared anew.</summary>
    public void ShowStartMatchButton() => startMatchButton.OrNone()?.SetActive(true);

    /// <summary>The last goal was taken back: nobody kicks off.</summary>
    public void ForgetGoal()
    {
        StopSequence(celebration);
        IsGoalUnderReview = isGoalScored = false;
    }

    public void StopForMatchEnding()
    {
        IsOver = true;
        StopSequence(celebration);
    }

    public void HideStartMatchButton() => startMatchButton.OrNone()?.SetActive(false);

    protected override void OnFirstFrame()
    {
        (lastHomeGoals, lastAwayGoals) = (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals);
        startMatchButton?.Get<Button>()?.Click.Add(HideStartMatchButton);
    }

    protected override void OnUpdate()
    {
        if (MatchDataTransfer.IsPenaltyShootoutActive)
        {
            firstHalfButton?.SetActive(false);
            finishMatchButton?.SetActive(false);
            foulDecisionPanel?.SetActive(false);
            startMatchButton?.SetActive(false);
            return;
        }

        CheckScoreChange();
        currentMinutes = TimerController.Instance?.Minutes ?? 0;
        bool halfTime = ButtonsAt(currentMinutes).HalfTime, fullTime = ButtonsAt(currentMinutes - (AddedTimeAsked?.Invoke() ?? 0)).FullTime;
        bool isReviewed = IsReviewUnderWay?.Invoke() == true;
        firstHalfButton?.SetActive(halfTime && !IsOver && !isReviewed);
        finishMatchButton?.SetActive(fullTime && !IsOver && !isReviewed);
        foulDecisionPanel?.SetActive(!isReviewed && !IsFoulOutOfQuestion());
    }

    private static (bool HalfTime, bool FullTime) ButtonsAt(int minute)
    {
        var phase = MatchDataTransfer.IsWorldCupKnockoutMatch ? MatchDataTransfer.CurrentKnockoutPhase : KnockoutMatchPhase.None;
        return phase switch
        {
            KnockoutMatchPhase.ExtraTimeFirstHalf => (minute > 104, false),
            KnockoutMatchPhase.ExtraTimeSecondHalf => (false, minute >= 120),
            _ => (minute > 43 && !TeamSetup.isSecondHalf, minute >= 90),
        };
    }

    private void CheckScoreChange()
    {
        bool scored = FirstHalfData.HomeTeamGoals > lastHomeGoals || FirstHalfData.AwayTeamGoals > lastAwayGoals;
        // Followed down as well: after a goal was taken back the next one counts like any other.
        (lastHomeGoals, lastAwayGoals) = (FirstHalfData.HomeTeamGoals, FirstHalfData.AwayTeamGoals);
        if (scored && !isGoalScored && !IsOver) celebration = StartSequence(ActivateStartMatchButtonAfterDelay());
    }

    private IEnumerator<Wait> ActivateStartMatchButtonAfterDelay()
    {
        isGoalScored = true;
        double began = GameTime.Now;
        bool wasChecked = false;
        while (IsGoalUnderReview || GameTime.Now - began < (wasChecked ? LeastCelebrationSeconds : KickOffDelaySeconds))
        {
            wasChecked |= IsGoalUnderReview;
            yield return Wait.Frame;
        }

        ShowStartMatchButton();
        isGoalScored = false;
    }

    private bool IsFoulOutOfQuestion() =>
        isGoalScored || IsOver || Desk.IsWanted(DeskRequest.KickOff) || IsPlayStopped?.Invoke() == true;
}
