using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>One thing that happened, for as long as somebody may come to the referee about it. Times are real seconds.</summary>
public sealed class MatchDialogueEventContext
{
    private MatchDialogueNpcIdentity[] participantActors;
    private float wallEndedAtUnscaledTime = -1f;

    public MatchDialogueEventContext(
        long sequenceId, MatchDialogueEventType eventType, float createdAtUnscaledTime, float relevanceDurationSeconds, bool restartPending, bool wallActive,
        MatchDialogueLogicalTeam benefitedTeam, MatchDialogueLogicalTeam penalizedTeam,
        MatchDialogueNpcIdentity primaryActor, MatchDialogueNpcIdentity secondaryActor, IReadOnlyList<MatchDialogueNpcIdentity>? participants)
    {
        SequenceId = sequenceId;
        EventType = eventType;
        CreatedAtUnscaledTime = createdAtUnscaledTime;
        RelevanceDurationSeconds = MathF.Max(0f, relevanceDurationSeconds);
        (RestartPending, WallActive) = (restartPending, wallActive);
        (BenefitedTeam, PenalizedTeam) = (benefitedTeam, penalizedTeam);
        (PrimaryActor, SecondaryActor) = (primaryActor, secondaryActor);
        participantActors = CopyValidParticipants(participants);
    }

    public long SequenceId { get; }

    public MatchDialogueEventType EventType { get; }

    public float CreatedAtUnscaledTime { get; }

    public float RelevanceDurationSeconds { get; private set; }

    /// <summary>Play hasn't gone on since.</summary>
    public bool RestartPending { get; set; }

    public bool WallActive { get; set; }

    public MatchDialogueLogicalTeam BenefitedTeam { get; set; }

    public MatchDialogueLogicalTeam PenalizedTeam { get; set; }

    /// <summary>Who committed the foul, was booked or takes the free kick.</summary>
    public MatchDialogueNpcIdentity PrimaryActor { get; set; }

    /// <summary>Who was fouled.</summary>
    public MatchDialogueNpcIdentity SecondaryActor { get; set; }

    public IReadOnlyList<MatchDialogueNpcIdentity> ParticipantActors => participantActors;

    public bool IsCurrentStoppage => RestartPending || WallActive;

    public float GetAgeSeconds(float nowUnscaledTime) => MathF.Max(0f, nowUnscaledTime - CreatedAtUnscaledTime);

    public bool IsRelevant(float nowUnscaledTime)
    {
        if (EventType != MatchDialogueEventType.FreeKickWallActive) return GetAgeSeconds(nowUnscaledTime) <= RelevanceDurationSeconds;
        // A wall is talked about while it stands, and for a while after it has gone.
        float since = wallEndedAtUnscaledTime >= 0f ? wallEndedAtUnscaledTime : CreatedAtUnscaledTime;
        return WallActive || nowUnscaledTime - since <= RelevanceDurationSeconds;
    }

    public bool ContainsParticipant(MatchDialogueNpcIdentity identity) => identity.IsValid && Array.IndexOf(participantActors, identity) >= 0;

    /// <summary>He did it, or it was done to him.</summary>
    public bool Names(MatchDialogueNpcIdentity identity) => identity.IsValid && (identity == PrimaryActor || identity == SecondaryActor);

    public void MarkRestartCompleted() => RestartPending = false;

    /// <summary>The referee has thought better of it: nobody has anything to say about it any more.</summary>
    public void Withdraw() => RelevanceDurationSeconds = -1f;

    public void MarkWallInactive(float nowUnscaledTime)
    {
        if (!WallActive) return;
        WallActive = false;
        wallEndedAtUnscaledTime = nowUnscaledTime;
    }

    public void RefreshWall(
        MatchDialogueLogicalTeam benefitedTeam, MatchDialogueLogicalTeam penalizedTeam, MatchDialogueNpcIdentity primaryActor,
        IReadOnlyList<MatchDialogueNpcIdentity>? participants)
    {
        (BenefitedTeam, PenalizedTeam, PrimaryActor) = (benefitedTeam, penalizedTeam, primaryActor);
        participantActors = CopyValidParticipants(participants);
        RestartPending = WallActive = true;
        wallEndedAtUnscaledTime = -1f;
    }

    public static MatchDialogueNpcIdentity[] CopyValidParticipants(IReadOnlyList<MatchDialogueNpcIdentity>? source) =>
        source is null or { Count: 0 } ? [] : [.. source.Where(static identity => identity.IsValid).Distinct()];
}
