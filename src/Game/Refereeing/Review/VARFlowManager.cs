using System.Numerics;
using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.TeamAI;

namespace Whistlemark.Refereeing;

/// <summary>
/// The video review. Every goal is checked while the teams wait; now and then the referee is called to the monitor,
/// where he sees it again and has the last word. He can also ask for a look himself.
/// </summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class VARFlowManager : Component, IStopsWithTheMatch
{
    private const string VarTimerLockSource = "VAR";

    private long goalDecisionId;
    private Sequence? routine;

    /// <summary>Not between two kicks of a shoot-out.</summary>
    private bool teamsPlayed;

    public required BallDecisionReferee decisions { get; init; }

    public required TeamAIManager teamAIManager { get; init; }

    public required RewindleBridge replay { get; init; }

    public required ReviewPanels panels { get; init; }

    public required ReviewScreen screen { get; init; }

    /// <summary>The referee, and where he stands to see the monitor.</summary>
    public required SceneObject referee { get; init; }

    public required SceneObject varMonitorPoint { get; init; }

    /// <summary>Shown over the monitor while he walks there.</summary>
    public SceneObject? arrowObj;

    public CameraModeInputRouter? cameraInputRouter;

    /// <summary>Not for the review's cameras: they show the referee, too, and whoever comes close to him.</summary>
    public CameraClearance? cameraClearance;

    /// <summary>At the monitor nobody gets to talk with him.</summary>
    public MatchDialogueManager? dialogue;

    /// <summary>Real seconds that a check takes.</summary>
    public float minCheck = 10f, maxCheck = 50f;

    /// <summary>How often the referee is called.</summary>
    public float callChance = 0.2f;

    public float reachDistance = 1f;

    public enum State
    {
        Idle = 0,
        VarCheckBlink = 1,
        CallChance = 2,
        Choice = 3,
        WalkingToMonitor = 4,
        AtMonitor = 5,
    }

    public State state { get; private set; }

    /// <summary>He asked for it himself: there is a look, but no goal to decide on.</summary>
    public bool IsForced { get; private set; }

    public bool IsVARBusy => state != State.Idle;

    /// <summary>From now on there is something to look at. A half begins with it, and so does a shoot-out.</summary>
    public void StartVarBufferAtMatchStart() => replay.EnsureRecording();

    /// <summary>A goal was given: until the check is over it isn't final.</summary>
    /// <param name="sinceGoal">Seconds that the referee has thought about it.</param>
    public void StartAfterGoal(float sinceGoal)
    {
        if (IsVARBusy)
        {
            // Another look is under way: this goal stands, and play goes on once that is over.
            decisions.buttons.OrNone()?.IsGoalUnderReview = true;
            MatchDataTransfer.FinalizePendingGoal(MatchDataTransfer.PendingGoalDecisionId);
            return;
        }

        goalDecisionId = MatchDataTransfer.PendingGoalDecisionId;
        decisions.buttons.OrNone()?.IsGoalUnderReview = true;
        screen.Timeline.Mark = sinceGoal;
        Begin(forced: false);
    }

    /// <summary>False while a review runs.</summary>
    public bool StartForcedVARReviewRequest()
    {
        if (IsVARBusy) return false;
        screen.Timeline.Mark = null;
        Begin(forced: true);
        return true;
    }

    public void OnGoVar()
    {
        if (state != State.Choice) return;
        VarMatchData.went++;
        TimerController.Instance?.RequestTemporaryNormalSpeed(VarTimerLockSource);
        panels.ShowWay(varMonitorPoint.Transform);
        arrowObj.OrNone()?.SetActive(true);
        state = State.WalkingToMonitor;
    }

    public void OnIgnoreVar()
    {
        if (state != State.Choice) return;
        VarMatchData.ignored++;
        CompleteNormalFlow();
    }

    public void OnApproveGoal()
    {
        if (state != State.AtMonitor || IsForced) return;
        VarMatchData.approved++;
        decisions.RecordVarGoalDecision(goalAllowed: true);
        CompleteNormalFlow();
    }

    public void OnCancelGoal()
    {
        if (state != State.AtMonitor || IsForced) return;
        VarMatchData.cancelled++;
        // First everybody stands on the pitch again, then play goes on with a goal kick.
        Leave();
        decisions.RecordVarGoalDecision(goalAllowed: false);
        decisions.TakeBackLastGoal();
        MatchDialogueEventContextStore.MarkRestartCompleted();
        End();
    }

    /// <summary>The end of a look that he asked for himself.</summary>
    public void ExitVARWithoutDecision()
    {
        if (state == State.AtMonitor && IsForced) CompleteNormalFlow();
    }

    public void StopForMatchEnding()
    {
        if (IsVARBusy) CompleteNormalFlow();
        replay.FreezeRecordingForVAR();
    }

    protected override void OnFirstFrame() => StartVarBufferAtMatchStart();

    private void Begin(bool forced)
    {
        IsForced = forced;
        replay.FreezeRecordingForVAR();
        state = State.VarCheckBlink;
        routine = StartSequence(Flow());
    }

    private IEnumerator<Wait> Flow()
    {
        panels.ShowCheck(IsForced);
        yield return Wait.RealSeconds(Chance.Range(minCheck, maxCheck));
        state = State.CallChance;
        if (!IsForced && Chance.Value > callChance)
        {
            panels.ShowCleared();
            CompleteNormalFlow();
            yield break;
        }

        state = State.Choice;
        VarMatchData.calls++;
        panels.ShowCall(IsForced);
        yield return Wait.While(() => state == State.Choice);
        yield return Wait.Until(() => Vector3.Distance(referee.Transform.Position, varMonitorPoint.Transform.Position) <= reachDistance);
        Arrive();
    }

    private void Arrive()
    {
        state = State.AtMonitor;
        dialogue.OrNone()?.Enabled = false;
        panels.Hide();
        arrowObj.OrNone()?.SetActive(false);
        cameraInputRouter.OrNone()?.SetInputEnabled(false);
        cameraClearance.OrNone()?.Enabled = false;
        teamsPlayed = teamAIManager.Enabled;
        teamAIManager.Enabled = false;
        replay.StartPlaybackLoopFromLastSeconds(replay.Replay.Duration);
        screen.Open(IsForced);
    }

    /// <summary>Away from the monitor, if he was there, with everybody where he was before.</summary>
    private void Leave()
    {
        if (state != State.AtMonitor) return;
        screen.Close();
        replay.StopVARPlaybackAndRestore();
        teamAIManager.Enabled = teamsPlayed;
        cameraClearance.OrNone()?.Enabled = true;
        cameraInputRouter.OrNone()?.SetInputEnabled(true);
        dialogue.OrNone()?.Enabled = true;
    }

    private void CompleteNormalFlow()
    {
        Leave();
        MatchDataTransfer.FinalizePendingGoal(goalDecisionId);
        End();
    }

    private void End()
    {
        goalDecisionId = 0;
        TimerController.Instance?.ReleaseTemporaryNormalSpeed(VarTimerLockSource);
        decisions.buttons.OrNone()?.IsGoalUnderReview = false;
        panels.Hide();
        arrowObj.OrNone()?.SetActive(false);
        state = State.Idle;
        IsForced = false;
        replay.EnsureRecording();
        // Last, because it may be this very sequence that ends the review.
        StopSequence(routine);
        routine = null;
    }
}
