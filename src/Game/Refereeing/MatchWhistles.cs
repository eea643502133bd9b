using Whistlemark.Art.Sounds;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Refereeing;

/// <summary>The whistles that begin play and end a half. The last one is the match end's own.</summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class MatchWhistles : Component
{
    private const int LatestHalfTime = 60;
    private const int LatestExtraHalfTime = 120;
    private bool halfTimeTransitionStarted;

    public BallDecisionReferee? decisions;
    public TeamAIManager? teamAIManager;
    public RefereeSignals? signals;
    public RefereeShotOffer? shotOffer;

    /// <summary>Game seconds in which the players walk off.</summary>
    public float halftimeRunSeconds = 5f;

    public void UI_Match_StartMatch()
    {
        Log.Debug("Maç başladı (StartMatch)", this);
        decisions.OrNone()?.Hold.Release();
        if (TimerController.Instance is { } clock) clock.isMatchStarted = true;
        signals.OrNone()?.Blow(GameSounds.WhistleKickOff);
        teamAIManager.OrNone()?.StartKickoff();
        shotOffer.OrNone()?.OfferAtHalfStart();
    }

    public void UI_Match_WhistleFirstHalfFinished()
    {
        if (halfTimeTransitionStarted) return;
        MatchDataTransfer.ExpireFirstHalfFoulInterstitialBreakpoint();
        Log.Debug("İlk yarı bitti (WhistleFirstHalfFinished)", this);
        MatchDataTransfer.PendingKnockoutPhase = !MatchDataTransfer.IsWorldCupKnockoutMatch ? Phase.None
            : MatchDataTransfer.CurrentKnockoutPhase == Phase.ExtraTimeFirstHalf ? Phase.ExtraTimeSecondHalf : Phase.RegulationSecondHalf;
        LeavePitch();
    }

    /// <summary>The whistle before a break: everybody walks off, and the dressing room follows.</summary>
    public void LeavePitch()
    {
        if (halfTimeTransitionStarted) return;
        halfTimeTransitionStarted = true;
        signals.OrNone()?.Blow(GameSounds.WhistleHalfTime);
        if (TimerController.Instance is { } clock) clock.isMatchStarted = false;
        IStopsWithTheMatch.StopAll();
        WalkOff();
        After(MathF.Max(halftimeRunSeconds, 0.1f), GoToTheDressingRoom);
    }

    /// <summary>Nobody plays on.</summary>
    public void WalkOff()
    {
        if (teamAIManager.IsAlive()) teamAIManager.Enabled = false;
        foreach (var keeper in SceneManager.FindAll<AIGoalkeeperController>()) keeper.StartHalfTimeExit();
        // Without the keepers: each begins by himself, once he is on his feet.
        foreach (var player in SceneManager.FindAll<AIPlayerController>())
            if (player.Enabled) player.StartHalfTimeExit();
    }

    protected override void OnUpdate()
    {
        // A referee who forgets his whistle is reminded by it, but first he answers what he was asked, and a review comes to its end.
        if (MatchEndManager.isMatchEnded || decisions is { IsAsking: true } or { varFlowManager.IsVARBusy: true }) return;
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
}
