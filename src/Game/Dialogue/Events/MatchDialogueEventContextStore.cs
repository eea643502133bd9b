using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>
/// The match's short memory of what people may want to talk about: the referee's calls, walls and review verdicts.
/// It outlives the scene loads between the halves and is emptied for each new match.
/// </summary>
public static class MatchDialogueEventContextStore
{
    /// <summary>A call that is reported twice within this time was made once.</summary>
    private const float DuplicateCallbackGuardSeconds = 0.1f;

    private static MatchDialogueSettings settings = new();

    static MatchDialogueEventContextStore()
    {
        Runtime.Starting += ResetRuntimeState;
        SceneManager.SceneLoaded += HandleSceneLoaded;
    }

    /// <summary>Raised for everything new, inside the call that records it.</summary>
    public static event Action<MatchDialogueEventContext>? EventRecorded;

    public static int Count => Events.Count;

    public static int Capacity => settings.RecentEventBufferCapacity;

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<MatchDialogueEventContext> RecentEvents => Events;

    private static Happenings Known => MatchMemory.Current.Of<Happenings>();

    private static List<MatchDialogueEventContext> Events => Known.Events;

    private static HashSet<(long SequenceId, MatchDialogueNpcIdentity Person)> StartedActorReactions => Known.StartedActorReactions;

    private static float Now => (float)GameTime.PlayNow;

    public static MatchDialogueEventContext RecordEvent(
        MatchDialogueEventType eventType, MatchDialogueLogicalTeam benefitedTeam, MatchDialogueLogicalTeam penalizedTeam, bool restartPending = true,
        MatchDialogueNpcIdentity primaryActor = default, MatchDialogueNpcIdentity secondaryActor = default,
        IReadOnlyList<MatchDialogueNpcIdentity>? participants = null, long supersededSequenceId = 0)
    {
        float now = Now;
        PruneExpired(now);
        if (supersededSequenceId > 0) Forget(known => known.SequenceId == supersededSequenceId);
        for (int i = Events.Count - 1; i >= 0 && now - Events[i].CreatedAtUnscaledTime <= DuplicateCallbackGuardSeconds; i--)
        {
            var known = Events[i];
            if (known.EventType == eventType && known.BenefitedTeam == benefitedTeam && known.PenalizedTeam == penalizedTeam
                && known.PrimaryActor == primaryActor && known.SecondaryActor == secondaryActor) return known;
        }

        var recorded = new MatchDialogueEventContext(++Known.LastSequenceId, eventType, now, settings.GetEventRelevanceDuration(eventType),
            restartPending, wallActive: false, benefitedTeam, penalizedTeam, primaryActor, secondaryActor, participants);
        Events.Add(recorded);
        TrimToCapacity();
        EventRecorded?.Invoke(recorded);
        return recorded;
    }

    public static MatchDialogueEventContext RecordOrRefreshFreeKickWall(
        MatchDialogueLogicalTeam benefitedTeam, MatchDialogueLogicalTeam penalizedTeam, MatchDialogueNpcIdentity freeKickAttacker,
        IReadOnlyList<MatchDialogueNpcIdentity> wallDefenders)
    {
        var wall = FindActiveWall() ?? RecordEvent(MatchDialogueEventType.FreeKickWallActive, benefitedTeam, penalizedTeam,
            primaryActor: freeKickAttacker, participants: wallDefenders);
        wall.RefreshWall(benefitedTeam, penalizedTeam, freeKickAttacker, wallDefenders);
        return wall;
    }

    public static void MarkWallInactive() => FindActiveWall()?.MarkWallInactive(Now);

    public static void WithdrawCard(MatchDialogueEventType card, MatchDialogueNpcIdentity person) =>
        Events.FindLast(known => known.EventType == card && known.PrimaryActor == person)?.Withdraw();

    /// <summary>Play goes on: nothing that happened is the current stoppage any more.</summary>
    public static void MarkRestartCompleted()
    {
        foreach (var known in Events) known.MarkRestartCompleted();
    }

    public static void PruneExpired(float nowUnscaledTime) => Forget(known => !known.IsRelevant(nowUnscaledTime));

    public static bool HasActorStartedEventReaction(long sequenceId, MatchDialogueNpcIdentity person) => StartedActorReactions.Contains((sequenceId, person));

    public static int GetStartedEventReactionCount(long sequenceId)
    {
        int count = 0;
        foreach (var started in StartedActorReactions)
            if (started.SequenceId == sequenceId) count++;
        return count;
    }

    public static bool HasLogicalTeamStartedEventReaction(long sequenceId, MatchDialogueLogicalTeam team)
    {
        foreach (var started in StartedActorReactions)
            if (started.SequenceId == sequenceId && started.Person.LogicalTeam == team) return true;
        return false;
    }

    /// <summary>False when he has had his say already, or enough others have.</summary>
    public static bool TryMarkActorEventReactionStarted(long sequenceId, MatchDialogueNpcIdentity person, int maximumReactionsPerEvent) =>
        sequenceId > 0 && person.IsValid && GetStartedEventReactionCount(sequenceId) < maximumReactionsPerEvent
            && StartedActorReactions.Add((sequenceId, person));

    /// <summary>How much is remembered, and for how long.</summary>
    public static void Configure(MatchDialogueSettings? dialogueSettings)
    {
        settings = dialogueSettings ?? new MatchDialogueSettings();
        TrimToCapacity();
    }

    /// <summary>Back to the state of a fresh start of the app.</summary>
    private static void ResetRuntimeState()
    {
        EventRecorded = null;
        settings = new MatchDialogueSettings();
    }

    private static void HandleSceneLoaded(Scene scene)
    {
        MarkRestartCompleted();
        MarkWallInactive();
    }

    private static MatchDialogueEventContext? FindActiveWall() =>
        Events.FindLast(static known => known is { EventType: MatchDialogueEventType.FreeKickWallActive, WallActive: true });

    private static void TrimToCapacity()
    {
        while (Events.Count > Capacity) Forget(static known => known == Events[0]);
    }

    private static void Forget(Predicate<MatchDialogueEventContext> which)
    {
        for (int i = Events.Count - 1; i >= 0; i--)
        {
            if (!which(Events[i])) continue;
            long sequenceId = Events[i].SequenceId;
            StartedActorReactions.RemoveWhere(started => started.SequenceId == sequenceId);
            Events.RemoveAt(i);
        }
    }

    private sealed class Happenings
    {
        public readonly List<MatchDialogueEventContext> Events = [];

        /// <summary>Who has said something about which event already.</summary>
        public readonly HashSet<(long SequenceId, MatchDialogueNpcIdentity Person)> StartedActorReactions = [];

        public long LastSequenceId;
    }
}
