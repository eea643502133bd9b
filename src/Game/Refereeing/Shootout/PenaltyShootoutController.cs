using System.Numerics;
using Whistlemark.Art.Sounds;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Refereeing;

/// <summary>
/// Decides a cup tie that is level after extra time. The teams shoot in turn at one goal; the referee whistles each
/// kick and says what it was worth.
/// </summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class PenaltyShootoutController : Component, IShootout
{
    private readonly PenaltyValues lineUp = new()
    {
        penaltyExcludeRadius = 26f, penaltyLineUpExtra = 3f, penaltyOpponentRowBack = 3.5f, penaltyLineSpacing = 1.4f,
    };

    /// <summary>Metres between the ball and a kicker who has come up to it.</summary>
    private const float AtTheBall = 8f;

    /// <summary>Metres from the penalty spot at which the referee stands.</summary>
    private const float BehindSpot = 2.5f, BesideSpot = 6.5f;

    /// <summary>Metres from which he sees the whole team cheer.</summary>
    private const float BeforeWinners = 9f;

    private PenaltyValues? usualLineUp;
    private ShootoutKeepers? keepers;
    private ShotWatch? watch;
    private State state;
    private bool isHomeKick, isNewKicker, wentIn;
    private double preparedAt, decidedAt;

    public required TeamAIManager teamAIManager { get; init; }

    public required PenaltyResolver penaltyResolver { get; init; }

    public required BallDecisionReferee decisions { get; init; }

    public required MatchEndManager matchEndManager { get; init; }

    public required ShootoutScreen screen { get; init; }

    /// <summary>Game seconds after which the referee may whistle even if somebody is still on his way.</summary>
    public float longestWalk = 30f;

    /// <summary>Game seconds in which one can read who it is, even if he stands there already.</summary>
    public float shortestWalk = 2.5f;

    /// <summary>Game seconds that belong to the winners before the report covers them.</summary>
    public float celebration = 3f;

    private enum State
    {
        Idle,

        /// <summary>The ball lies on the spot; kicker and keeper walk up.</summary>
        Preparing,

        /// <summary>They stand there and wait for the whistle.</summary>
        Ready,
        Kicking,

        /// <summary>The ball has had its way; the referee says what it was worth.</summary>
        Verifying,

        /// <summary>It is decided: one team cheers, the other can't believe it.</summary>
        Decided,
    }

    public ShootoutScore Score { get; private set; } = new();

    public (int Home, int Away)? Goals => Score.KicksOf(isHome: true).Count > 0 ? (Score.GoalsOf(isHome: true), Score.GoalsOf(isHome: false)) : null;

    public bool IsRunning => state != State.Idle;

    public static bool IsShootoutRunning() => SceneManager.Find<PenaltyShootoutController>() is { IsRunning: true };

    public bool TryStartFromMatchEnd()
    {
        if (IsRunning) return true;
        MatchDataTransfer.IsPenaltyShootoutActive = false;
        bool isDue = MatchDataTransfer.IsWorldCupKnockoutMatch && MatchDataTransfer.CurrentKnockoutPhase == Phase.ExtraTimeSecondHalf
            && MatchEndManager.IsCurrentScoreDraw();
        if (!isDue) return false;
        if (penaltyResolver.awayPenaltySpot.OrNone() is not { } spot || decisions.ballRb.OrNone() is not { } ball)
        {
            Log.Error("[PenaltyShootout] Gerekli referanslar eksik. Penaltı serisi başlatılamadı.", this);
            return false;
        }

        MatchDataTransfer.IsPenaltyShootoutActive = true;
        decisions.ResetDecision();
        decisions.varFlowManager.OrNone()?.StartVarBufferAtMatchStart();
        Score = new ShootoutScore();
        teamAIManager.ReplaceSentOffGoalkeepers();
        keepers = new ShootoutKeepers(teamAIManager, spot);
        watch = new ShotWatch(ball, decisions.zones);
        usualLineUp = teamAIManager.penaltyValues;
        teamAIManager.penaltyValues = lineUp;
        SetTargetGoal(teamAIManager.goalTeamB);
        TakeRefereeTo(spot.Transform.Position);
        screen.Open(Score);
        Prepare(home: true, sameKicker: false);
        return true;
    }

    public void UI_PenaltyShootout_AllowKick()
    {
        if (state != State.Ready) return;
        decisions.signals.OrNone()?.Blow(GameSounds.WhistleShort);
        decisions.Hold.Release();
        teamAIManager.StartRestartFromUI();
        watch!.Begin();
        state = State.Kicking;
        screen.ShowNothing();
    }

    /// <summary>Only a ball that was in can be a goal.</summary>
    public void UI_PenaltyShootout_ApproveGoal()
    {
        if (wentIn) Confirm(scored: true);
    }

    public void UI_PenaltyShootout_DisallowGoal() => Confirm(scored: false);

    public void UI_PenaltyShootout_Retry()
    {
        if (state == State.Verifying) Prepare(isHomeKick, sameKicker: true);
    }

    protected override void OnUpdate()
    {
        if (!IsRunning) return;
        TimerController.Instance?.isMatchStarted = false;
        decisions.Hold.Maintain();
        if (state is State.Preparing or State.Ready && HasNobodyToShoot())
        {
            Abandon();
            return;
        }

        if (state == State.Preparing) AskForWhistle();
        // Who has bought a look gets to see it.
        if (state == State.Decided && GameTime.Now - decidedAt >= celebration && decisions is not { varFlowManager.IsVARBusy: true }) End();
        if (state != State.Kicking) return;
        if (decisions.varFlowManager is { state: VARFlowManager.State.AtMonitor })
        {
            watch!.Postpone();
            return;
        }

        bool wasPlayed = watch!.IsPlayed;
        var outcome = watch.Look();
        if (watch.IsPlayed && !wasPlayed) HoldPlayers();
        if (outcome == ShotWatch.Outcome.NotTaken) Prepare(isHomeKick, sameKicker: false);
        else if (outcome != ShotWatch.Outcome.Open) Verify(outcome == ShotWatch.Outcome.Goal);
    }

    protected override void OnDisable()
    {
        if (!IsRunning) return;
        state = State.Idle;
        RestoreTeams();
    }

    /// <summary>Every kick is taken here, so he needn't walk: beside the kicker, with the goal before him.</summary>
    private void TakeRefereeTo(Vector3 spot)
    {
        if (teamAIManager.goalTeamB.OrNone() is not { } goal) return;
        var toGoal = Vector3.Normalize((goal.Transform.Position - spot).Flat());
        StandReferee(spot - toGoal * BehindSpot + Vector3.Cross(toGoal, Vector3.UnitY) * BesideSpot, goal.Transform.Position);
    }

    private static void StandReferee(Vector3 place, Vector3 looksAt)
    {
        if (SceneManager.FindByTag("Referee") is not { } referee) return;
        referee.Transform.Position = place.WithY(referee.Transform.Position.Y);
        referee.Transform.Rotation = Rotations.Look((looksAt - place).Flat());
    }

    private void Prepare(bool home, bool sameKicker)
    {
        isHomeKick = home;
        state = State.Preparing;
        (preparedAt, isNewKicker) = (GameTime.Now, !sameKicker);
        teamAIManager.Enabled = true;
        decisions.Hold.Engage(penaltyResolver.SpotOf(penaltyResolver.awayPenaltySpot!));
        var side = home ? TeamLabels.HomeSide : TeamLabels.AwaySide;
        teamAIManager.PreparePenalty(side, sameKicker);
        keepers!.Send(side);
        screen.Announce(home, teamAIManager.restarts.CurrentTaker.OrNone());
    }

    private void AskForWhistle()
    {
        var kicker = teamAIManager.restarts.CurrentTaker.OrNone();
        bool isAtBall = kicker is not null && Vector3.Distance(kicker.Transform.Position, decisions.ballRb!.Position) < AtTheBall;
        double waited = GameTime.Now - preparedAt;
        if ((isNewKicker && waited < shortestWalk) || (!(isAtBall && keepers!.IsGoalGuarded) && waited < longestWalk)) return;
        state = State.Ready;
        screen.AskForWhistle(isHomeKick, kicker);
    }

    private void Verify(bool wentIn)
    {
        this.wentIn = wentIn;
        state = State.Verifying;
        screen.AskForVerdict(wentIn);
    }

    private void Confirm(bool scored)
    {
        if (state != State.Verifying) return;
        Score.Add(isHomeKick, scored);
        if (scored && isHomeKick) FirstHalfData.HomeTeamGoals++;
        else if (scored) FirstHalfData.AwayTeamGoals++;
        if (Score.TryResolveWinner(out bool homeWon)) Celebrate(homeWon);
        else Prepare(!isHomeKick, sameKicker: false);
    }

    private void Celebrate(bool homeWon)
    {
        (state, decidedAt) = (State.Decided, GameTime.Now);
        screen.ShowNothing();
        HoldPlayers();
        var winners = homeWon ? TeamLabels.HomeSide : TeamLabels.AwaySide;
        teamAIManager.ShowOutcome(winners);
        ShowReferee(winners);
        Log.Debug($"[PenaltyShootout] Kazanan: {(homeWon ? MatchDataTransfer.HomeTeam : MatchDataTransfer.AwayTeam)}", this);
    }

    /// <summary>They wait far behind him while he watches the goal: he stands before them now.</summary>
    private void ShowReferee(TeamAIManager.TeamSide winners)
    {
        if (teamAIManager.goalTeamB.OrNone() is not { } goal) return;
        var team = teamAIManager.TeamOf(winners);
        var middle = Vector3.Zero;
        int count = 0;
        foreach (var player in team.Players)
        {
            if (!player.IsInPlay() || team.IsGoalkeeper(player)) continue;
            middle += player.Transform.Position;
            count++;
        }

        if (count == 0) return;
        middle /= count;
        StandReferee(middle + Vector3.Normalize((goal.Transform.Position - middle).Flat()) * BeforeWinners, middle);
    }

    /// <summary>All but the keeper have left the pitch for good.</summary>
    private bool HasNobodyToShoot()
    {
        // The teams are switched off during a review, when people are where a recording puts them.
        if (!teamAIManager.Enabled) return false;
        var team = teamAIManager.TeamOf(isHomeKick ? TeamLabels.HomeSide : TeamLabels.AwaySide);
        return team.Players.TrueForAll(player => !player.IsActiveAndEnabled || team.IsGoalkeeper(player));
    }

    private void End()
    {
        Close();
        matchEndManager.EndMatch();
    }

    /// <summary>The report tells of the forfeit, and not of the kicks before it.</summary>
    private void Abandon()
    {
        Close();
        Score = new ShootoutScore();
        matchEndManager.Forfeit(homeLoses: isHomeKick);
    }

    private void Close()
    {
        state = State.Idle;
        MatchDataTransfer.IsPenaltyShootoutActive = false;
        screen.Close();
        RestoreTeams();
    }

    private void RestoreTeams()
    {
        decisions.Hold.Release();
        keepers?.Release();
        teamAIManager.Enabled = true;
        if (usualLineUp is not null) teamAIManager.penaltyValues = usualLineUp;
        SetTargetGoal(null);
    }

    private void SetTargetGoal(SceneObject? goal)
    {
        teamAIManager.forcedPenaltyTargetGoal = goal;
        AIPlayerController.SetForcedPenaltyTargetGoal(goal);
    }

    /// <summary>Nobody runs after the ball: it is between the kicker and the keeper.</summary>
    private void HoldPlayers()
    {
        teamAIManager.Enabled = false;
        foreach (var player in SceneManager.FindAll<AIPlayerController>())
        {
            if (player.Owner == teamAIManager.goalkeeperA || player.Owner == teamAIManager.goalkeeperB) continue;
            // Who was treated limps on to the touchline.
            if (player.IsInjured) continue;
            player.SetRole(AIPlayerController.AIRole.Idle);
            player.agent.OrNone()?.ResetPath();
        }
    }
}
