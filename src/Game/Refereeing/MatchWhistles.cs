using Whistlemark.Engine.Audio;
using Whistlemark.Match;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Refereeing;

/// <summary>The whistles that begin play and end a half. The last one is the match end's own.</summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class MatchWhistles : Component
{
    private const int LatestHalfTime = 60;
    private const int LatestExtraHalfTime = 120;
    private bool _halfTimeTransitionStarted;

    /// <summary>The long whistle.</summary>
    public AudioSource? whistleSound2;

    public AudioClip? kickOffWhistle;
    public AudioClip? halfTimeWhistle;

    /// <summary>Game seconds in which the players walk off.</summary>
    public float halftimeRunSeconds = 5f;

    public void UI_Match_StartMatch()
    {
        Log.Info("Maç başladı (StartMatch)", this);
        if (TimerController.Instance is { } clock) clock.isMatchStarted = true;
        Blow(kickOffWhistle);
    }

    public void UI_Match_WhistleFirstHalfFinished()
    {
        if (_halfTimeTransitionStarted) return;
        _halfTimeTransitionStarted = true;
        MatchDataTransfer.ExpireFirstHalfFoulInterstitialBreakpoint();
        Log.Info("İlk yarı bitti (WhistleFirstHalfFinished)", this);
        MatchDataTransfer.PendingKnockoutPhase = !MatchDataTransfer.IsWorldCupKnockoutMatch ? Phase.None
            : MatchDataTransfer.CurrentKnockoutPhase == Phase.ExtraTimeFirstHalf ? Phase.ExtraTimeSecondHalf : Phase.RegulationSecondHalf;
        Blow(halfTimeWhistle);
        if (TimerController.Instance is { } clock) clock.isMatchStarted = false;
        After(MathF.Max(halftimeRunSeconds, 0.1f), GoToTheDressingRoom);
    }

    protected override void OnUpdate()
    {
        // A referee who forgets his whistle is reminded by it.
        int minute = TimerController.Instance?.Minutes ?? 0;
        bool isExtraTime = MatchDataTransfer.HasKnockoutPhase && MatchDataTransfer.CurrentKnockoutPhase == Phase.ExtraTimeFirstHalf;
        if (isExtraTime ? minute >= LatestExtraHalfTime : !TeamSetup.isSecondHalf && minute >= LatestHalfTime)
            UI_Match_WhistleFirstHalfFinished();
    }

    private static void GoToTheDressingRoom()
    {
        MatchDataTransfer.FinalizePendingGoal(MatchDataTransfer.PendingGoalDecisionId);
        SceneManager.Load("HalftimeRoom");
    }

    private void Blow(AudioClip? whistle)
    {
        if (whistleSound2.IsAlive() && whistle is not null) whistleSound2.PlayOneShot(whistle);
    }
}
