namespace Whistlemark.Players;

// What the referee and the medical team may do with a hurt player.
public sealed partial class AIPlayerController
{
    public InjuryValues injuryValues = new();

    public enum PlayerInjuryState
    {
        None = 0,
        WaitingForFoulReaction = 1,
        StartingInjury = 2,
        GoingToKneel = 3,
        WaitingOnKneel = 4,
        GoingToSit = 5,
        SittingInjured = 6,
        WaitingForMedicalTeam = 7,
        UnderTreatment = 8,
        GettingUp = 9,
        WalkingInjured = 10,
        LeavingFieldInjured = 11,
        WaitingForReentry = 12,
        Reentering = 13,
        Recovered = 14,
    }

    public bool IsInjured => injury.IsInjured;

    public PlayerInjuryState InjuryState => injury.State;

    /// <summary>Hurt, or about to show that he is.</summary>
    public bool IsInjuryControlled => injury.IsInjured || injury.IsPending;

    public bool IsSittingInjured => injury.IsSitting;

    public bool CanTellInjuredPlayerToGetUp => injury.IsSitting;

    public bool CanCallMedicalTeam => injury.IsSitting;

    public bool CanAllowInjuredReentry => injury.State == PlayerInjuryState.WaitingForReentry;

    public void RequestGetUp() => injury.GetUp();

    /// <summary>False when he doesn't need it or it was called already.</summary>
    public bool RequestMedicalTeamTreatment() => injury.CallMedics();

    public void CancelMedicalTeamTreatmentRequest() => injury.CancelTreatment();

    public void BeginMedicalTreatment() => injury.BeginTreatment();

    /// <summary>He goes to the touchline and waits there, looking at somebody, until he may come back.</summary>
    public void CompleteMedicalTreatmentAndLeaveField(SceneObject? lookTarget, Action<AIPlayerController>? reachedSideline) =>
        injury.LeaveField(lookTarget, reachedSideline);

    public void AllowInjuredPlayerReentry() => injury.AllowReturn();
}
