using System.Numerics;
using Whistlemark.Match;

namespace Whistlemark.Players;

// Tackles, falls and protests, and what the referee may learn of them.
public sealed partial class AIPlayerController
{
    public TackleValues tackleValues = new();

    public enum DefensiveApproachDirection
    {
        Front = 0,
        Side = 1,
        Rear = 2,
    }

    public enum DefensiveOutcome
    {
        CleanBallWin = 0,
        BallDeflection = 1,
        PlayerContact = 2,
        LateContact = 3,
        Miss = 4,
    }

    /// <summary>Why a tackle ended before the leg was there.</summary>
    public enum DefensiveAttemptCancellationReason
    {
        None = 0,

        /// <summary>The animation never began.</summary>
        StateEntryTimeout = 1,

        /// <summary>Play stopped, or one of the two was taken away.</summary>
        ExternalCancellationBeforeState = 2,
        ExternalCancellationBeforeContact = 3,

        /// <summary>Something else moved him out of the animation.</summary>
        StateExitedBeforeContact = 4,
        AttemptHardTimeout = 5,
    }

    public enum ConfirmedFoulIdentitySnapshotStatus
    {
        Confirmed = 0,
        Missing = 1,
        Expired = 2,
        IdentityUnavailable = 3,
    }

    /// <summary>Seconds in which he is on his feet whom something more important calls off the grass.</summary>
    internal const float ScramblingUp = 0.4f;

    public bool IsTackling => tackling.IsTackling;

    /// <summary>The leg has been there; he is only getting up.</summary>
    public bool HasTackled => tackling.IsDecided;

    /// <summary>His latest tackle, over or not.</summary>
    public TackleAttempt? LastTackle => tackling.Attempt;

    /// <summary>He lies on the grass.</summary>
    public bool IsKnockedDown => falling.IsDown;

    public bool IsFoulVictimLocked => falling.IsDown;

    public bool IsFoulProtesting => role == AIRole.FoulProtester;

    /// <summary>While the referee decides nobody is fouled, and a foul that is under way never was.</summary>
    public static void SetDecisionFreezeActive(bool active) => FoulDirector.Current.Freeze(active);

    /// <summary>Who fouled whom last. The referee asks once, and not too late.</summary>
    public static ConfirmedFoulIdentitySnapshotStatus ConsumeLatestConfirmedFoulIdentitySnapshot(
        out MatchDialogueNpcIdentity offender, out MatchDialogueNpcIdentity victim) =>
        FoulDirector.Current.Report.Consume(out offender, out victim);

    public static bool TryGetLatestConfirmedFoulParticipants(out AIPlayerController? maker, out AIPlayerController? victim) =>
        FoulDirector.Current.Report.TryGetParticipants(out maker, out victim);

    /// <summary>Holds his place while the referee decides, whatever he was about.</summary>
    public void ForceDecisionFreezeDefenderRole()
    {
        if (IsSendOffLocked) return;
        ForceClearFoulTransientState();
        if (IsInjuryControlled) return;
        SetRole(AIRole.Defender);
        agent.OrNone()?.IsStopped = false;
    }

    public void BeginFoulProtest(Vector3 target, SceneObject? lookTarget) => protest.Begin(target, lookTarget);

    public void UpdateFoulProtestTarget(Vector3 target, SceneObject? lookTarget) => protest.Move(target, lookTarget);

    public void EndFoulProtest(AIRole fallbackRole) => protest.End(fallbackRole);

    /// <summary>No tackle, and nobody on the grass but those who are hurt.</summary>
    internal void ForceClearFoulTransientState()
    {
        tackling.Stop();
        if (!IsInjuryControlled) falling.Stop();
    }
}
