using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Veterans;

/// <summary>The room in a goal. A ball that gets there is a goal, unless the referee has seen something.</summary>
public sealed class GoalTrigger : Component, IStopsWithTheMatch
{
    private bool isAsking;
    private double canScoreFrom;
    private MatchEventActor scorer;

    /// <summary>Seconds for the answer; then the goal counts.</summary>
    public float selectionTimeout = 5f;

    public required RigidBody Ball { get; init; }

    public required DecisionPanel Panel { get; init; }

    /// <summary>The goal of the high line, in which home-side players score.</summary>
    public required bool IsGoalA { get; init; }

    /// <summary>The club that scores here plays at home.</summary>
    private bool IsForHomeTeam => IsGoalA != TeamSetup.isSecondHalf;

    /// <summary>A goal that nobody has judged when the whistle goes counts.</summary>
    public void StopForMatchEnding() => ConfirmGoal();

    protected override void OnCreate()
    {
        Panel.First.Click.Add(ConfirmGoal);
        Panel.Second.Click.Add(RejectGoal);
    }

    protected override void OnTriggerEnter(Collider other) => Consider(other);

    /// <summary>It may have rolled in while a foul was thought about that was none.</summary>
    protected override void OnTriggerStay(Collider other) => Consider(other);

    private void Consider(Collider other)
    {
        if (other.Owner != Ball.Owner || GameTime.Now < canScoreFrom || Panel.Owner.ActiveSelf) return;
        if (!TimerController.IsMatchOn || SoccerPlayer.IsFreeKickActive || MatchDataTransfer.IsPenaltyShootoutActive) return;
        Log.Debug($"Top {Name} trigger'ına girdi.", this);
        isAsking = true;
        scorer = MatchDataTransfer.SnapshotGoalScorer(IsForHomeTeam ? MatchDialogueLogicalTeam.Home : MatchDialogueLogicalTeam.Away, Owner.Scene);
        Panel.Ask(selectionTimeout, ConfirmGoal);
    }

    private void ConfirmGoal()
    {
        if (!Settle()) return;
        if (IsForHomeTeam) FirstHalfData.HomeTeamGoals++;
        else FirstHalfData.AwayTeamGoals++;
        MatchDataTransfer.FinalizePendingGoal(MatchDataTransfer.BeginPendingGoal(scorer, TimerController.Instance?.currentTime ?? 0f));
        canScoreFrom = GameTime.Now + 10;
        foreach (var player in SoccerPlayer.All) (player.goalScoredForHomeTeam, player.goalScoredForAwayTeam) = (IsGoalA, !IsGoalA);
        Ball.Position = OldGround.CentreSpot;
    }

    private void RejectGoal()
    {
        if (Settle()) Ball.Position = IsGoalA ? OldGround.HighGoalKick : OldGround.LowGoalKick;
    }

    /// <summary>Both goals share the panel: false for the one that didn't ask.</summary>
    private bool Settle()
    {
        if (!isAsking) return false;
        isAsking = false;
        Panel.Owner.SetActive(false);
        Ball.LetGo();
        Ball.Sleep();
        return true;
    }
}
