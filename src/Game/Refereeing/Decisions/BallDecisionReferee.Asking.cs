using Whistlemark.Match;
using Whistlemark.TeamAI;
using static Whistlemark.Refereeing.MatchRestartLogger;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

// A question from its first moment to its answer.
public sealed partial class BallDecisionReferee
{
    private bool outOnTheRight;
    private double askedAt;

    public void SetDecision(DecisionType type)
    {
        if (type is DecisionType.GoalA_Goal or DecisionType.GoalB_Goal)
            goalHistoryScorer = MatchDataTransfer.SnapshotGoalScorer(TeamLabels.TeamAt(ScoringSide(type)), Owner.Scene);
        else MatchDataTransfer.InvalidateGoalScorer();
        outOnTheRight = ballRb.IsAlive() && ballRb.Position.X >= 0f;
        lastDecision = type;
        askedAt = GameTime.Now;
        if (teamAIManager.IsAlive()) teamAIManager.SetDecisionFreeze(true);
        var (panel, kind, name) = PanelOf(type);
        panel.OrNone()?.Ask(MathF.Max(decisionTimeoutSeconds, 0.1f), DecideWithoutHim);
        Logger.Log(kind, name);
        hints.OrNone()?.TryShow(type, Logger.GetLastTouchTeam(preferDecisionSnapshot: true));
    }

    /// <summary>Ends the question, answered or not, and lets the teams go.</summary>
    public void ResetDecision()
    {
        Hold.Release();
        lastDecision = DecisionType.None;
        restingSince = GameTime.Now;
        if (teamAIManager.IsAlive()) teamAIManager.SetDecisionFreeze(false);
        HideAllPanels();
    }

    /// <summary>The answer that counts when the referee gives none.</summary>
    public void ApplyTimeoutAutoDecision()
    {
        switch (lastDecision)
        {
            case DecisionType.ThrowIn: UI_Throw_GiveHome(); break;
            case DecisionType.GoalA_Corner or DecisionType.GoalB_Corner: UI_Corner_NoCorner_GiveGoalKick(); break;
            case DecisionType.GoalA_Goal or DecisionType.GoalB_Goal: UI_Goal_GiveGoal(); break;
        }
    }

    private void DecideWithoutHim()
    {
        Log.Debug(FormattableString.Invariant($"[DecisionTimeout] Süre doldu ({decisionTimeoutSeconds:F1}s). Otomatik karar uygulanıyor..."), this);
        ApplyTimeoutAutoDecision();
    }

    private void HideAllPanels()
    {
        GoalDecisionPanel.OrNone()?.Owner.SetActive(false);
        CornerDecisionPanel.OrNone()?.Owner.SetActive(false);
        ThrowDecisionPanel.OrNone()?.Owner.SetActive(false);
    }

    private (DecisionPanel? Panel, EventType Kind, string Name) PanelOf(DecisionType type) => type switch
    {
        DecisionType.ThrowIn => (ThrowDecisionPanel, EventType.ThrowIn, nameof(ThrowDecisionPanel)),
        DecisionType.GoalA_Goal or DecisionType.GoalB_Goal => (GoalDecisionPanel, EventType.Goal, nameof(GoalDecisionPanel)),
        _ => (CornerDecisionPanel, EventType.Corner, nameof(CornerDecisionPanel)),
    };

    /// <summary>Who defends the goal that the question is about.</summary>
    private static TeamSide DefendingSide(DecisionType type) =>
        type is DecisionType.GoalA_Goal or DecisionType.GoalA_Corner ? TeamSide.A : TeamSide.B;

    private static TeamSide ScoringSide(DecisionType type) => DefendingSide(type).Opposite();
}
