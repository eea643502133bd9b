using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>A tackle as the statistics keep it, when the players themselves are long at the next one.</summary>
public sealed record TackleRecord(
    string Defender, string Target, string State,
    DefensiveOutcome Outcome, DefensiveApproachDirection Approach, DefensiveAttemptCancellationReason Cancellation,
    float PlayerDistance, float BallDistance, float ClosingSpeed, float NormalizedTime,
    bool CausedFall, float? DiveChance, bool WasDive, float Seconds, double Time)
{
    public static TackleRecord Of(TackleAttempt attempt) => new(
        attempt.Defender.Owner.Name, attempt.Target.IsAlive() ? attempt.Target.Owner.Name : "<none>", attempt.Kind.State,
        attempt.Outcome, attempt.Approach, attempt.Cancellation, attempt.PlayerDistance, attempt.BallDistance, attempt.ClosingSpeed, attempt.NormalizedTime,
        attempt.CausedFall, attempt.DiveChance, attempt.WasDive, (float)attempt.Seconds, GameTime.Now);

    private string Fall => WasDive ? "Yes (simulation)"
        : CausedFall ? "Yes (player contact)"
        : Outcome is DefensiveOutcome.PlayerContact or DefensiveOutcome.LateContact ? "No (profile/severity gate)"
        : "No (no fall-causing contact)";

    private string Simulation => DiveChance is { } chance ? $"{(WasDive ? "Yes" : "No")} {chance:P1}" : "Not evaluated";

    public override string ToString()
    {
        string who = $"{State}, {Defender} -> {Target}";
        if (Cancellation != DefensiveAttemptCancellationReason.None) return $"{who}: {Cancellation} at {NormalizedTime:F2}, after {Seconds:F2} s";
        string contact = $"player {PlayerDistance:F2} m, ball {BallDistance:F2} m, closing {ClosingSpeed:F1} m/s at {NormalizedTime:F2}";
        return $"{who}: {Outcome} from {Approach}, {contact}; Fall: {Fall}; Simulation: {Simulation}";
    }
}
