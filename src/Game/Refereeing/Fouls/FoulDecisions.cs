using System.Numerics;
using Whistlemark.App.Advertising;
using Whistlemark.Art.Sounds;
using Whistlemark.Art.Stadium;
using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Players;
using Whistlemark.TeamAI;
using Phase = Whistlemark.Match.MatchDataTransfer.KnockoutMatchPhase;

namespace Whistlemark.Refereeing;

/// <summary>
/// Fouls, as the referee sees them: nothing in the match calls one but he. He marks the spot, names the team, and
/// whistles when the kick may be taken.
/// </summary>
public sealed class FoulDecisions : Component, IStopsWithTheMatch
{
    private bool sponsorBreakRuns;
    private (TeamAIManager.TeamSide Side, Vector3 Mark) lastPenalty;

    public required BallDecisionReferee decisions { get; init; }

    public required FreeKickWall wall { get; init; }

    public required PenaltyResolver penaltyResolver { get; init; }

    public TeamAIManager? teamAIManager;
    public RefereeSignals? signals;

    /// <summary>Whose free kick, or no foul at all.</summary>
    public SceneObject? FoulDecisionPanel;

    /// <summary>Shows the spot on the grass.</summary>
    public SceneObject? FoulPosBall;

    public RestartPanel? StartFoulPanel;

    /// <summary>True from the foul button until play goes on.</summary>
    public bool IsUnderWay => FoulDecisionPanel is { ActiveSelf: true } || StartFoulPanel is { Owner.ActiveSelf: true } || wall.IsAiming;

    public void UI_Foul_OpenDecision()
    {
        if (IsUnderWay || decisions.decisionKey) return;
        wall.HideWallUI();
        Ask(true);
        decisions.Logger.Log(MatchRestartLogger.EventType.Foul, nameof(FoulDecisionPanel));
    }

    public void UI_Foul_ForHomeTeam()
    {
        if (sponsorBreakRuns) return;
        var breakpoint = MatchDataTransfer.TryConsumeFoulInterstitialBreakpoint(
            IsRegulation(Phase.RegulationFirstHalf, !TeamSetup.isSecondHalf), IsRegulation(Phase.RegulationSecondHalf, TeamSetup.isSecondHalf),
            TimerController.Instance?.Minutes ?? -1);
        Award(MatchDialogueLogicalTeam.Home, nameof(UI_Foul_ForHomeTeam));
        if (breakpoint == MatchDataTransfer.FoulInterstitialBreakpoint.None) return;
        sponsorBreakRuns = true;
        if (AdsManager.I?.TryShowInterstitial(EndSponsorBreak, EndSponsorBreak) != true) EndSponsorBreak();
    }

    public void UI_Foul_ForAwayTeam() => Award(MatchDialogueLogicalTeam.Away, nameof(UI_Foul_ForAwayTeam));

    /// <summary>It was none: play goes on.</summary>
    public void UI_Foul_Exit()
    {
        wall.HideWallUI();
        Ask(false);
    }

    /// <summary>The whistle for the free kick or the penalty.</summary>
    public void UI_Foul_StartFreeKick()
    {
        wall.HideWallUI();
        signals.OrNone()?.Blow(GameSounds.WhistleShort);
        StartFoulPanel.OrNone()?.Owner.SetActive(false);
        decisions.Hold.Release();
        if (!teamAIManager.IsAlive()) return;
        teamAIManager.StartRestartFromUI();
    }

    public void UI_Foul_Cancel()
    {
        wall.HideWallUI();
        StartFoulPanel.OrNone()?.Owner.SetActive(false);
        decisions.Hold.Release();
        teamAIManager.OrNone()?.EndFoulImmediate();
    }

    /// <summary>Time is up: what was about to be taken isn't any more.</summary>
    public void StopForMatchEnding()
    {
        Enabled = false;
        UI_Foul_Exit();
        StartFoulPanel.OrNone()?.Owner.SetActive(false);
    }

    /// <summary>Where somebody was felled a moment ago, or where the ball is.</summary>
    public Vector3 SuggestSpot()
    {
        if (AIPlayerController.TryGetLatestConfirmedFoulParticipants(out _, out var victim)) return victim!.Transform.Position;
        return decisions.ballRb.OrNone()?.Position ?? Vector3.Zero;
    }

    protected override void OnCreate() => decisions.GoalGiven += UI_Foul_Exit;

    /// <summary>Nobody shoots at an empty goal: the whistle for a penalty waits for the keeper, or for whoever takes his gloves.</summary>
    protected override void OnUpdate()
    {
        // At the monitor the keeper is wherever the replay puts him.
        if (teamAIManager.OrNone() is not { Enabled: true } teams || !StartFoulPanel.IsAlive()) return;
        bool waits = teams.IsPenaltyWithoutKeeper;
        StartFoulPanel.WaitForKeeper(waits);
        if (!waits || teams.CurrentRestartPhase != TeamAIManager.RestartPhase.PenaltyPlay) return;

        // He was sent off between the whistle and the kick: it takes another whistle.
        decisions.Hold.Engage(lastPenalty.Mark);
        teams.PreparePenalty(lastPenalty.Side, keepExistingKicker: true);
        StartFoulPanel.Owner.SetActive(true);
    }

    private void Award(MatchDialogueLogicalTeam team, string tag)
    {
        if (FoulDecisionPanel is not { ActiveSelf: true }) return;
        Log.Debug(team == MatchDialogueLogicalTeam.Home ? "ev sahibi faul" : "deplasman faul", this);
        var side = TeamLabels.SideOf(team);
        var spot = (FoulPosBall.OrNone()?.Transform.Position ?? decisions.ballRb.OrNone()?.Position ?? Vector3.Zero).WithY(Pitch.RestingBallHeight);
        // The ball ran out after the foul: that question is settled with it.
        if (decisions.decisionKey) decisions.ResetDecision();
        bool isPenalty = penaltyResolver.TryGetPenalty(spot, side, out var mark);
        if (isPenalty) lastPenalty = (side, mark);
        signals.OrNone()?.Blow(GameSounds.WhistleFoul);
        if (isPenalty) signals.OrNone()?.PointAtSpot(mark);
        else signals.OrNone()?.Point(decisions.spots.GoalKick(side.Opposite()));
        decisions.Hold.Engage(isPenalty ? mark : OutOfGoalArea(BesideTheFallen(spot, side)));
        if (isPenalty) teamAIManager.OrNone()?.PreparePenalty(side, keepExistingKicker: false);
        else teamAIManager.OrNone()?.PrepareFoul(side);
        teamAIManager.OrNone()?.TriggerTeamFoulProtest(side);
        RecordEvent(isPenalty, team);
        decisions.Logger.LogDecisionForSide(MatchRestartLogger.EventType.Foul, nameof(FoulDecisionPanel), side, tag);
        Ask(false);
        if (StartFoulPanel.IsAlive())
        {
            StartFoulPanel.Restart = (isPenalty ? "restart_penalty" : "restart_free_kick", TeamLabels.ClubAt(side));
            StartFoulPanel.AllowWall(!isPenalty);
            StartFoulPanel.Owner.SetActive(true);
        }

        if (!isPenalty) wall.ShowWallUI(side);
    }

    /// <summary>
    /// Nobody can play a ball on which somebody lies or sits: it lies further infield then, out of the way of the run-up too,
    /// but not in the penalty area.
    /// </summary>
    private Vector3 BesideTheFallen(Vector3 spot, TeamAIManager.TeamSide side)
    {
        float infield = spot.X > Pitch.Centre.X ? -1f : 1f;
        var place = PastTheFallen(spot, infield);
        return penaltyResolver.TryGetPenalty(place, side, out _) ? PastTheFallen(spot, -infield) : place;
    }

    private Vector3 PastTheFallen(Vector3 spot, float way)
    {
        const float Room = 1.5f;
        if (teamAIManager.OrNone() is not { } teams) return spot;
        foreach (var player in teams.teamA.Concat(teams.teamB).OrderBy(player => player.Transform.Position.X * way))
        {
            if (!player.IsActiveAndEnabled || !(player.IsKnockedDown || player.IsInjuryControlled)) continue;
            var place = player.Transform.Position;
            if (Vectors.FlatDistance(place, spot) < Room) spot.X = place.X + Room * way;
        }

        return spot;
    }

    /// <summary>From the edge of the goal area, where the taker finds room behind the ball: in the goal mouth he would never get there.</summary>
    private static Vector3 OutOfGoalArea(Vector3 spot)
    {
        const float Depth = 5.5f, HalfWidth = 9.16f;
        return MathF.Abs(spot.X - Pitch.Centre.X) > HalfWidth ? spot : spot with { Z = Math.Clamp(spot.Z, Pitch.GoalLineA + Depth, Pitch.GoalLineB - Depth) };
    }

    /// <summary>Names the two players where the referee has judged what really happened.</summary>
    private static void RecordEvent(bool isPenalty, MatchDialogueLogicalTeam fouled)
    {
        var fouling = MatchDialogueNpcIdentityResolver.OppositeTeam(fouled);
        var status = AIPlayerController.ConsumeLatestConfirmedFoulIdentitySnapshot(out var offender, out var victim);
        if (status != AIPlayerController.ConfirmedFoulIdentitySnapshotStatus.Confirmed || offender.LogicalTeam != fouling || victim.LogicalTeam != fouled)
            offender = victim = default;
        MatchDialogueEventContextStore.RecordEvent(
            isPenalty ? MatchDialogueEventType.PenaltyAwarded : MatchDialogueEventType.FoulAwarded, fouled, fouling,
            primaryActor: offender, secondaryActor: victim);
    }

    private void Ask(bool open)
    {
        FoulDecisionPanel.OrNone()?.SetActive(open);
        FoulPosBall.OrNone()?.SetActive(open);
    }

    private void EndSponsorBreak() => sponsorBreakRuns = false;

    private static bool IsRegulation(Phase phase, bool half) =>
        MatchDataTransfer.HasKnockoutPhase ? MatchDataTransfer.CurrentKnockoutPhase == phase : half;
}
