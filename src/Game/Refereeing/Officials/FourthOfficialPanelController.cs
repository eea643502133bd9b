using Whistlemark.Engine.Localization;
using Whistlemark.Match;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Refereeing;

/// <summary>Asks the referee towards the end of each half how much time he adds, and has the fourth official show it.</summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class FourthOfficialPanelController : Component
{
    /// <summary>The minute for which he has asked already: each half has its own.</summary>
    private int? asked;

    public required AddedTimePage page { get; init; }

    public required RefereeDesk desk { get; init; }

    public required FourthOfficialBoardAnimation fourthOfficialBoardAnimation { get; init; }

    /// <summary>The minute in which he asks.</summary>
    public int firstHalfTriggerMinute = 41, secondHalfTriggerMinute = 86, extraTimeFirstHalfTriggerMinute = 103, extraTimeSecondHalfTriggerMinute = 115;

    public int sliderDefaultValue = 3;

    /// <summary>Real seconds in which his answer can be read.</summary>
    public float closeDelayAfterConfirm = 5f;

    public event Action<int>? StoppageMinutesConfirmed;

    public int LastConfirmedStoppageMinutes { get; private set; }

    public bool IsPanelOpen => page.Owner.ActiveSelf;

    public void EvaluateByCurrentMatchMinute(int currentMinute) => EvaluateByMatchState(currentMinute, TeamSetup.isSecondHalf);

    /// <summary>Asks if it is time to, once in a half.</summary>
    public void EvaluateByMatchState(int currentMinute, bool isSecondHalf)
    {
        int trigger = TriggerMinute(isSecondHalf);
        if (IsPanelOpen || trigger == asked || currentMinute < trigger) return;
        asked = trigger;
        page.Ask(sliderDefaultValue);
        page.Owner.SetActive(true);
    }

    /// <summary>Forgets what was asked and said.</summary>
    public void ResetForNewMatch()
    {
        asked = null;
        LastConfirmedStoppageMinutes = 0;
        ForceClosePanelImmediate();
    }

    public void ForceClosePanelImmediate() => page.Owner.SetActive(false);

    /// <summary>A substitution is about to be made.</summary>
    public void TriggerSubstitutionBoard() => fourthOfficialBoardAnimation.PlaySubstitutionBoardSequence();

    public void OnConfirmPressed()
    {
        if (!page.IsAsking) return;
        int minutes = LastConfirmedStoppageMinutes = (int)page.Minutes.Value;
        Log.Debug($"[FourthOfficialPanel] Confirmed. stoppage={minutes}", this);
        fourthOfficialBoardAnimation.PlayRaiseBoardSequence(minutes);
        StoppageMinutesConfirmed?.Invoke(minutes);
        page.Answer(Texts.Get("UITexts", "fourth_official_added_time_confirmed", minutes));
        desk.Limit(page.Owner, closeDelayAfterConfirm, ForceClosePanelImmediate);
    }

    protected override void OnCreate()
    {
        desk.Lay(page.Owner, DeskRequest.AddedTime);
        page.Confirm.Click.AddOnce(OnConfirmPressed);
    }

    protected override void OnUpdate()
    {
        if (TimerController.Instance is { isMatchStarted: true } clock) EvaluateByCurrentMatchMinute(clock.Minutes);
    }

    private int TriggerMinute(bool isSecondHalf) => MatchDataTransfer.HasKnockoutPhase ? MatchDataTransfer.CurrentKnockoutPhase switch
    {
        Phase.RegulationFirstHalf => firstHalfTriggerMinute,
        Phase.RegulationSecondHalf => secondHalfTriggerMinute,
        Phase.ExtraTimeFirstHalf => extraTimeFirstHalfTriggerMinute,
        _ => extraTimeSecondHalfTriggerMinute,
    } : isSecondHalf ? secondHalfTriggerMinute : firstHalfTriggerMinute;
}
