using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Presentation;
using Whistlemark.TeamAI;
using static Whistlemark.Refereeing.MatchRestartLogger;

namespace Whistlemark.Refereeing;

// Goals, from the ball in the net to the review's last word.
public sealed partial class BallDecisionReferee
{
    private MatchDialogueLogicalTeam lastGoalTeam;
    private long lastGoalDialogueEventSequence;
    private MatchEventActor goalHistoryScorer;
    private long goalHistoryDecisionId;

    public void UI_Goal_GiveGoal()
    {
        if (lastDecision is not (DecisionType.GoalA_Goal or DecisionType.GoalB_Goal)) return;
        float sinceGoal = (float)(GameTime.Now - askedAt);
        var scoring = ScoringSide(lastDecision);
        lastGoalTeam = TeamLabels.TeamAt(scoring);
        Log.Debug(scoring == TeamAI.TeamAIManager.TeamSide.A ? "GoalB kalesine gol" : "GoalA kalesine gol", this);
        Count(lastGoalTeam, 1);
        goalHistoryDecisionId = MatchDataTransfer.BeginPendingGoal(goalHistoryScorer, TimerController.Instance?.currentTime ?? 0f);
        MatchDataTransfer.InvalidateGoalScorer();
        BillboardGoalLedDisplay.ShowGoalOnAll();
        lastGoalDialogueEventSequence = RecordGoalEvent(MatchDialogueEventType.GoalAllowed, lastGoalTeam).SequenceId;
        Logger.LogDecisionForSide(EventType.Goal, nameof(GoalDecisionPanel), scoring, nameof(UI_Goal_GiveGoal));
        ResetDecision();
        GoalGiven?.Invoke();
        teamAIManager.OrNone()?.TriggerTeamCelebration(scoring);
        // The ball first: the teams choose the man who is nearest to it for the kick-off.
        Hold.Engage(spots.KickOff);
        signals.OrNone()?.Point(spots.KickOff);
        if (teamAIManager.IsAlive())
        {
            teamAIManager.PrepareKickoff(scoring.Opposite());
            teamAIManager.TriggerTeamGoalProtest(scoring.Opposite());
            teamAIManager.TriggerTeamOpponentCelebration(scoring.Opposite());
        }

        if (varFlowManager.IsAlive()) varFlowManager.StartAfterGoal(sinceGoal);
        else MatchDataTransfer.FinalizePendingGoal(goalHistoryDecisionId);
    }

    public void UI_Goal_NoGoal_GiveGoalKick()
    {
        if (lastDecision is not (DecisionType.GoalA_Goal or DecisionType.GoalB_Goal)) return;
        var defending = DefendingSide(lastDecision);
        GiveGoalKick(defending, nameof(GoalDecisionPanel), nameof(UI_Goal_NoGoal_GiveGoalKick));
        teamAIManager.OrNone()?.TriggerTeamGoalProtest(defending.Opposite());
        RecordGoalEvent(MatchDialogueEventType.GoalDisallowed, TeamLabels.TeamAt(defending));
    }

    /// <summary>The review's verdict on the last goal, for those who want to talk about it.</summary>
    public void RecordVarGoalDecision(bool goalAllowed)
    {
        if (lastGoalTeam == MatchDialogueLogicalTeam.None || lastGoalDialogueEventSequence <= 0) return;
        var benefited = goalAllowed ? lastGoalTeam : MatchDialogueNpcIdentityResolver.OppositeTeam(lastGoalTeam);
        var type = goalAllowed ? MatchDialogueEventType.VarGoalAllowed : MatchDialogueEventType.VarGoalDisallowed;
        lastGoalDialogueEventSequence = RecordGoalEvent(type, benefited, lastGoalDialogueEventSequence).SequenceId;
    }

    public void TriggerLastGoalCancelledProtest()
    {
        if (teamAIManager.IsAlive() && lastGoalTeam != MatchDialogueLogicalTeam.None) teamAIManager.TriggerTeamGoalProtest(TeamLabels.SideOf(lastGoalTeam));
    }

    /// <summary>Takes the last goal off the score; play goes on with a goal kick for those who conceded it.</summary>
    public void TakeBackLastGoal()
    {
        MatchDataTransfer.CancelPendingGoal(goalHistoryDecisionId);
        if (lastGoalTeam == MatchDialogueLogicalTeam.None) return;
        Count(lastGoalTeam, -1);
        buttons.OrNone()?.ForgetGoal();
        if (teamAIManager.IsAlive()) teamAIManager.EndFoulImmediate();
        Hold.Place(spots.GoalKick(TeamLabels.SideOf(lastGoalTeam).Opposite()));
        // Only now: play that goes on ends every protest.
        TriggerLastGoalCancelledProtest();
        lastGoalTeam = MatchDialogueLogicalTeam.None;
    }

    /// <summary>A goal that nobody has judged when the whistle goes counts.</summary>
    public void StopForMatchEnding()
    {
        if (lastDecision is DecisionType.GoalA_Goal or DecisionType.GoalB_Goal) UI_Goal_GiveGoal();
        else if (decisionKey) ResetDecision();
        CornerKickPanel.OrNone()?.Owner.SetActive(false);
    }

    private static void Count(MatchDialogueLogicalTeam team, int goals)
    {
        if (team == MatchDialogueLogicalTeam.Home) FirstHalfData.HomeTeamGoals = Math.Max(0, FirstHalfData.HomeTeamGoals + goals);
        else FirstHalfData.AwayTeamGoals = Math.Max(0, FirstHalfData.AwayTeamGoals + goals);
    }

    private static MatchDialogueEventContext RecordGoalEvent(MatchDialogueEventType type, MatchDialogueLogicalTeam benefited, long superseded = 0) =>
        MatchDialogueEventContextStore.RecordEvent(type, benefited, MatchDialogueNpcIdentityResolver.OppositeTeam(benefited), supersededSequenceId: superseded);
}
