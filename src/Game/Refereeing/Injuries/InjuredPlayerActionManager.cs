using Whistlemark.Engine.Localization;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.Refereeing;

/// <summary>What the referee can do for a hurt player beside him: tell him to get up, call the medics, let him come back.</summary>
[RunOrder(MatchOrder.Decisions)]
public sealed class InjuredPlayerActionManager : Component
{
    private const double CallEvery = 10, CallSeconds = 5;
    private readonly HashSet<AIPlayerController> waitingReentryPlayers = [];
    private readonly List<AIPlayerController> players = [];
    private uint seenPlayers;
    private AIPlayerController? caller;

    public required InjuryPanels panels { get; init; }

    public required MedicalTeamController medicalTeamController { get; init; }

    /// <summary>The referee.</summary>
    public required SceneObject divereFPSController { get; init; }

    /// <summary>His reach in metres.</summary>
    public float interactionDistance = 3f;

    /// <summary>The nearest hurt player within reach; none while the medics are out.</summary>
    public AIPlayerController? currentInjuredPlayer { get; private set; }

    /// <summary>Why the medics can't be called right now.</summary>
    public string WhyNoMedics() => Texts.Get("UITexts",
        medicalTeamController.IsBusy ? "medics_busy" : players.Exists(static player => IsDown(player)) ? "too_far_away" : "medics_nobody");

    public void OnTellPlayerToGetUpClicked()
    {
        if (currentInjuredPlayer is { CanTellInjuredPlayerToGetUp: true } player) player.RequestGetUp();
    }

    public void OnCallMedicalTeamClicked()
    {
        if (medicalTeamController.IsBusy || currentInjuredPlayer is not { CanCallMedicalTeam: true } player || !player.RequestMedicalTeamTreatment()) return;
        TimerController.Instance?.RequestTemporaryNormalSpeed(TimerController.InjuryMedicalTreatmentTimerSource);
        if (medicalTeamController.RequestTreatment(player, divereFPSController, OnPlayerWaitingForReentry)) return;
        player.CancelMedicalTeamTreatmentRequest();
        TimerController.Instance?.ReleaseInjuryMedicalTreatmentSpeedLock();
    }

    /// <summary>Lets everybody back who waits at the touchline.</summary>
    public void OnAllowPlayerToReenterClicked()
    {
        foreach (var player in waitingReentryPlayers)
            if (player.IsAlive() && player.CanAllowInjuredReentry) player.AllowInjuredPlayerReentry();
        waitingReentryPlayers.Clear();
    }

    protected override void OnUpdate()
    {
        currentInjuredPlayer = medicalTeamController.IsBusy ? null : FindNearestEligibleInjuredPlayer();
        panels.Help.SetActive(currentInjuredPlayer is not null);
        panels.Return.SetActive(HasWaitingReentryPlayers());
        LetCall();
    }

    /// <summary>
    /// Whoever can't get up calls until the referee is with him: from far away nobody would notice. In a shoot-out
    /// the referee can't come, and play needs nobody else.
    /// </summary>
    private void LetCall()
    {
        bool isFree = !medicalTeamController.IsBusy && currentInjuredPlayer is null && !MatchDataTransfer.IsPenaltyShootoutActive;
        var hurt = isFree ? players.Find(static player => IsDown(player)) : null;
        // Before it is switched on, or it would come up where it was last; and again when the next one calls.
        if (hurt is not null && (hurt != caller || !panels.Call.Owner.ActiveSelf))
            panels.Call.Speak(hurt.Transform, hurt.soccerNameLabel?.Text.Trim() ?? "", Texts.Get("UITexts", "injury_call"));
        caller = hurt;
        panels.Call.Owner.SetActive(hurt is not null && GameTime.PlayNow % CallEvery < CallSeconds);
    }

    private void OnPlayerWaitingForReentry(AIPlayerController player)
    {
        TimerController.Instance?.ReleaseInjuryMedicalTreatmentSpeedLock();
        if (player.CanAllowInjuredReentry) waitingReentryPlayers.Add(player);
    }

    /// <summary>Among all who play, also those who came on as substitutes.</summary>
    private AIPlayerController? FindNearestEligibleInjuredPlayer()
    {
        if (seenPlayers != AIPlayerController.DiscoveryVersion)
        {
            seenPlayers = AIPlayerController.DiscoveryVersion;
            players.Clear();
            SceneManager.FindAll(players);
        }

        AIPlayerController? nearest = null;
        float least = interactionDistance * interactionDistance;
        foreach (var player in players)
        {
            if (!IsDown(player)) continue;
            float distance = Vectors.FlatDistanceSquared(player.Transform.Position, divereFPSController.Transform.Position);
            if (distance <= least) (nearest, least) = (player, distance);
        }

        return nearest;
    }

    private static bool IsDown(AIPlayerController player) => player is { IsActiveAndEnabled: true, CanTellInjuredPlayerToGetUp: true };

    private bool HasWaitingReentryPlayers()
    {
        foreach (var player in waitingReentryPlayers)
            if (player is { IsActiveAndEnabled: true, CanAllowInjuredReentry: true }) return true;
        return false;
    }
}
