using Whistlemark.Art.Sounds;
using Whistlemark.Dialogue;
using Whistlemark.Engine.Physics;
using Whistlemark.TeamAI;
using static Whistlemark.Refereeing.MatchRestartLogger;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

// Throw-ins, corners and goal kicks.
public sealed partial class BallDecisionReferee
{
    /// <summary>Game seconds in which a thrown ball must have come into the field.</summary>
    private const float ThrowSeconds = 1.5f;

    private double? thrownAt;
    private bool throwDetectionArmed = true;

    public RestartSpots spots = new();

    /// <summary>Hold up what was just given.</summary>
    public DelayWindow? goalKickDelay, throwInDelay;

    /// <summary>Start and cancel, while a corner waits for the whistle.</summary>
    public RestartPanel? CornerKickPanel;

    public void UI_Throw_GiveHome() => GiveThrowIn(TeamLabels.HomeSide, nameof(UI_Throw_GiveHome));

    public void UI_Throw_GiveAway() => GiveThrowIn(TeamLabels.AwaySide, nameof(UI_Throw_GiveAway));

    public void UI_Corner_GiveCorner()
    {
        if (lastDecision is not (DecisionType.GoalA_Corner or DecisionType.GoalB_Corner)) return;
        var defending = DefendingSide(lastDecision);
        var attacking = defending.Opposite();
        Logger.LogDecisionForSide(EventType.Corner, nameof(CornerDecisionPanel), attacking, nameof(UI_Corner_GiveCorner));
        ResetDecision();
        Hold.Engage(spots.Corner(defending, outOnTheRight));
        if (teamAIManager.IsAlive()) teamAIManager.PrepareCorner(attacking);
        signals.OrNone()?.Point(spots.Corner(defending, outOnTheRight));
        if (!CornerKickPanel.IsAlive()) return;
        CornerKickPanel.Restart = ("restart_corner", TeamLabels.ClubAt(attacking));
        CornerKickPanel.Owner.SetActive(true);
    }

    public void UI_Corner_StartKick()
    {
        signals.OrNone()?.Blow(GameSounds.WhistleShort);
        CornerKickPanel.OrNone()?.Owner.SetActive(false);
        Hold.Release();
        if (teamAIManager.IsAlive()) teamAIManager.StartCorner();
    }

    public void UI_Corner_Cancel()
    {
        CornerKickPanel.OrNone()?.Owner.SetActive(false);
        Hold.Release();
        if (teamAIManager.IsAlive()) teamAIManager.EndCornerImmediate();
    }

    public void UI_Corner_NoCorner_GiveGoalKick()
    {
        if (lastDecision is DecisionType.GoalA_Corner or DecisionType.GoalB_Corner)
            GiveGoalKick(DefendingSide(lastDecision), nameof(CornerDecisionPanel), nameof(UI_Corner_NoCorner_GiveGoalKick));
    }

    /// <summary>It lies where a goal kick is taken.</summary>
    public bool IsGoalKickDue()
    {
        const float tolerance = 1.5f;
        return ballRb.IsAlive() && (IsAt(TeamSide.A) || IsAt(TeamSide.B));

        bool IsAt(TeamSide side) => Vectors.FlatDistance(ballRb!.Position, spots.GoalKick(side)) <= tolerance;
    }

    private void GiveThrowIn(TeamSide side, string tag)
    {
        if (lastDecision != DecisionType.ThrowIn || !ballRb.IsAlive()) return;
        var spot = spots.ThrowIn(ballRb.Position);
        Logger.LogDecisionForSide(EventType.ThrowIn, nameof(ThrowDecisionPanel), side, tag);
        ResetDecision();
        Hold.Place(spot);
        signals.OrNone()?.Point(spots.GoalKick(side.Opposite()));
        throwDetectionArmed = false;
        thrownAt = null;
        if (!teamAIManager.IsAlive()) return;
        teamAIManager.BeginThrowIn(side, spot, forceRestart: false);
        throwInDelay.OrNone()?.Open();
    }

    private void GiveGoalKick(TeamSide side, string panel, string tag)
    {
        Logger.LogDecisionForSide(EventType.GoalKick, panel, side, tag);
        ResetDecision();
        Hold.Place(spots.GoalKick(side));
        signals.OrNone()?.Point(spots.GoalKick(side));
        goalKickDelay.OrNone()?.Open();
    }

    /// <summary>One that a replay interrupts is taken afterwards.</summary>
    private void OnThrowInEnded()
    {
        if (varFlowManager is not { state: VARFlowManager.State.AtMonitor }) thrownAt = GameTime.Now;
    }

    private void OnGoalKickRunUpStarted() => goalKickDelay.OrNone()?.Close();

    private void OnGoalKickEnded()
    {
        goalKickDelay.OrNone()?.Close();
        // Called off for a foul, it leaves that one's restart to come.
        bool isCalledOff = teamAIManager.IsAlive() && teamAIManager.CurrentRestartPhase != RestartPhase.Live;
        if (!isCalledOff) MatchDialogueEventContextStore.MarkRestartCompleted();
    }

    /// <summary>
    /// From its award until the ball is back in the field a throw-in is nobody's business. A throw that never gets
    /// there is a ball that went out.
    /// </summary>
    private bool IsThrowInOver(RigidBody ball)
    {
        if (throwDetectionArmed) return true;
        bool isBack = !ball.IsKinematic && zones.IsInField(ball.Position);
        return throwDetectionArmed = isBack || (thrownAt is { } moment && GameTime.Now - moment > ThrowSeconds);
    }
}
