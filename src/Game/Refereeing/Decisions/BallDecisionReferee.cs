using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;

namespace Whistlemark.Refereeing;

/// <summary>
/// Watches the ball and asks the referee when it leaves the field. Both teams wait for his answer; if he keeps quiet
/// for ten seconds, play goes on with the likeliest one.
/// </summary>
[RunOrder(MatchOrder.Decisions)]
public sealed partial class BallDecisionReferee : Component, IStopsWithTheMatch
{
    /// <summary>Game seconds that a ball must lie still on the edge of the field before it counts as out.</summary>
    private const float RestSeconds = 1f;

    private const float RestSpeed = 0.2f;
    private double restingSince;
    private double ignoreUntil;

    public TeamAIManager? teamAIManager;
    public RigidBody? ballRb;
    public UIButtonVisibilityController? buttons;
    public AssistantHints? hints;
    public VARFlowManager? varFlowManager;
    public BallZones zones = new();

    public DecisionPanel? GoalDecisionPanel;
    public DecisionPanel? CornerDecisionPanel;
    public DecisionPanel? ThrowDecisionPanel;

    /// <summary>While the review's picture is up the ball that moves is a recorded one.</summary>
    public SceneObject? varCanvas;

    public RefereeSignals? signals;

    /// <summary>Real seconds for the referee's answer.</summary>
    public float decisionTimeoutSeconds = 10f;

    /// <summary>Real seconds after a review until the ball is watched again.</summary>
    public float ignoreAfterVarSeconds = 0.8f;

    /// <summary>What waits for an answer; none while play goes on.</summary>
    public DecisionType lastDecision { get; private set; }

    public bool decisionKey => lastDecision != DecisionType.None;

    /// <summary>The question lies before the referee and his time runs.</summary>
    public bool IsAsking => decisionKey && PanelOf(lastDecision).Panel is { Owner.ActiveInHierarchy: true };

    /// <summary>A goal was given: whatever else was open before it is settled.</summary>
    public event Action? GoalGiven;

    public BallHold Hold { get; } = new();

    public MatchRestartLogger Logger { get; private set; } = null!;

    protected override void OnCreate()
    {
        Hold.Ball = ballRb;
        Logger = new MatchRestartLogger(teamAIManager, ballRb.OrNone()?.Owner.Add<LastTouch>());
        HideAllPanels();
    }

    protected override void OnEnable()
    {
        if (teamAIManager.IsAlive()) teamAIManager.ThrowInEnded += OnThrowInEnded;
        AIGoalkeeperController.GoalKickRunUpStarted += OnGoalKickRunUpStarted;
        AIGoalkeeperController.GoalKickEnded += OnGoalKickEnded;
    }

    protected override void OnUpdate()
    {
        if (MatchDataTransfer.IsPenaltyShootoutActive || MatchEndManager.isMatchEnded) return;
        if (!IsWatching()) return;
        Hold.Maintain();
        Logger.TrackLastBallCarrier();
        // Between the last whistle and the dressing room a ball is only a ball.
        if (TimerController.Instance is { isMatchStarted: false }) return;
        if (!decisionKey && ballRb.IsAlive() && IsThrowInOver(ballRb)) EvaluatePosition(ballRb);
    }

    protected override void OnDisable()
    {
        Hold.Release();
        AIGoalkeeperController.GoalKickRunUpStarted -= OnGoalKickRunUpStarted;
        AIGoalkeeperController.GoalKickEnded -= OnGoalKickEnded;
        if (!teamAIManager.IsAlive()) return;
        teamAIManager.ThrowInEnded -= OnThrowInEnded;
        teamAIManager.SetDecisionFreeze(false);
    }

    private bool IsWatching()
    {
        if (varCanvas is { IsDestroyed: false, ActiveInHierarchy: true }) ignoreUntil = GameTime.PlayNow + MathF.Max(0f, ignoreAfterVarSeconds);
        return GameTime.PlayNow >= ignoreUntil;
    }

    private void EvaluatePosition(RigidBody ball)
    {
        if (Hold.IsOn || ball.IsKinematic) return;
        var place = ball.Position;
        if (ball.Velocity.Length() > RestSpeed) restingSince = GameTime.Now;
        var judged = GameTime.Now - restingSince > RestSeconds ? zones.JudgeAtRest(place) : zones.Judge(place);
        if (judged != DecisionType.None) SetDecision(judged);
    }
}
