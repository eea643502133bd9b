using Whistlemark.Match;

namespace Whistlemark.Players;

/// <summary>Who fouled whom at the latest contact, kept for the referee until he asks or it is too long ago.</summary>
internal sealed class FoulReport
{
    private const double ValidSeconds = 30;

    private double takenAt = double.NegativeInfinity;
    private AIPlayerController? maker, victim;
    private MatchDialogueNpcIdentity offender, injured;

    public void Take(AIPlayerController offendingPlayer, AIPlayerController felledPlayer)
    {
        (maker, victim) = (offendingPlayer, felledPlayer);
        takenAt = GameTime.PlayNow;
        MatchDialogueNpcIdentityResolver.TryResolveBoundIdentity(offendingPlayer, out offender);
        MatchDialogueNpcIdentityResolver.TryResolveBoundIdentity(felledPlayer, out injured);
    }

    public AIPlayerController.ConfirmedFoulIdentitySnapshotStatus Consume(out MatchDialogueNpcIdentity offenderIdentity,
        out MatchDialogueNpcIdentity victimIdentity)
    {
        (offenderIdentity, victimIdentity) = (default, default);
        if (maker is null) return AIPlayerController.ConfirmedFoulIdentitySnapshotStatus.Missing;
        bool isOld = GameTime.PlayNow - takenAt > ValidSeconds;
        maker = victim = null;
        if (isOld) return AIPlayerController.ConfirmedFoulIdentitySnapshotStatus.Expired;
        (offenderIdentity, victimIdentity) = (offender, injured);
        return offender.IsValid && injured.IsValid
            ? AIPlayerController.ConfirmedFoulIdentitySnapshotStatus.Confirmed
            : AIPlayerController.ConfirmedFoulIdentitySnapshotStatus.IdentityUnavailable;
    }

    /// <summary>The same persons as players, without using the report up.</summary>
    public bool TryGetParticipants(out AIPlayerController? offendingPlayer, out AIPlayerController? felledPlayer)
    {
        (offendingPlayer, felledPlayer) = (maker.OrNone(), victim.OrNone());
        return offendingPlayer is not null && felledPlayer is not null && GameTime.PlayNow - takenAt <= ValidSeconds;
    }
}
