namespace Whistlemark.Dialogue;

/// <summary>
/// The match's short memory of what people may want to talk about: the referee's calls, walls and review verdicts.
/// It outlives the scene loads between the halves and is emptied for each new match.
/// </summary>
public static class MatchDialogueEventContextStore
{
    private const int DefaultCapacity = 5;

    /// <summary>A call that is reported twice within this time was made once.</summary>
    private const float DuplicateCallbackGuardSeconds = 0.1f;

    private static readonly List<MatchDialogueEventContext> Events = new(DefaultCapacity);
    private static long nextSequenceId = 1;

    static MatchDialogueEventContextStore()
    {
        Runtime.Starting += ResetRuntimeState;
        SceneManager.SceneLoaded += HandleSceneLoaded;
    }

    /// <summary>Raised for everything new, inside the call that records it.</summary>
    public static event Action<MatchDialogueEventContext>? EventRecorded;

    public static event Action? NewMatchStarted;

    public static int Count => Events.Count;

    public static int Capacity { get; private set; } = DefaultCapacity;

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<MatchDialogueEventContext> RecentEvents => Events;

    private static float Now => (float)GameTime.RealNow;

    public static MatchDialogueEventContext RecordEvent(
        MatchDialogueEventType eventType, MatchDialogueLogicalTeam benefitedTeam, MatchDialogueLogicalTeam penalizedTeam, bool restartPending = true,
        MatchDialogueNpcIdentity primaryActor = default, MatchDialogueNpcIdentity secondaryActor = default,
        IReadOnlyList<MatchDialogueNpcIdentity>? participants = null, long supersededSequenceId = 0)
    {
        float now = Now;
        PruneExpired(now);
        if (supersededSequenceId > 0) Events.RemoveAll(known => known.SequenceId == supersededSequenceId);
        for (int i = Events.Count - 1; i >= 0 && now - Events[i].CreatedAtUnscaledTime <= DuplicateCallbackGuardSeconds; i--)
        {
            var known = Events[i];
            if (known.EventType == eventType && known.BenefitedTeam == benefitedTeam && known.PenalizedTeam == penalizedTeam
                && known.PrimaryActor == primaryActor && known.SecondaryActor == secondaryActor) return known;
        }

        var recorded = new MatchDialogueEventContext(nextSequenceId++, eventType, now, RelevanceOf(eventType), restartPending, wallActive: false,
            benefitedTeam, penalizedTeam, primaryActor, secondaryActor, participants);
        Events.Add(recorded);
        while (Events.Count > Capacity) Events.RemoveAt(0);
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

    /// <summary>Play goes on: nothing that happened is the current stoppage any more.</summary>
    public static void MarkRestartCompleted()
    {
        foreach (var known in Events) known.MarkRestartCompleted();
    }

    public static void PruneExpired(float nowUnscaledTime) => Events.RemoveAll(known => !known.IsRelevant(nowUnscaledTime));

    public static void BeginNewMatch()
    {
        Events.Clear();
        nextSequenceId = 1;
        NewMatchStarted?.Invoke();
    }

    /// <summary>Back to the state of a fresh start of the app.</summary>
    public static void ResetRuntimeState()
    {
        Events.Clear();
        Capacity = DefaultCapacity;
        nextSequenceId = 1;
        EventRecorded = null;
        NewMatchStarted = null;
    }

    private static void HandleSceneLoaded(Scene scene)
    {
        MarkRestartCompleted();
        MarkWallInactive();
    }

    private static MatchDialogueEventContext? FindActiveWall() =>
        Events.FindLast(static known => known is { EventType: MatchDialogueEventType.FreeKickWallActive, WallActive: true });

    private static float RelevanceOf(MatchDialogueEventType eventType) => eventType switch
    {
        MatchDialogueEventType.FoulAwarded => 25f,
        MatchDialogueEventType.FreeKickWallActive => 15f,
        MatchDialogueEventType.YellowCardGiven or MatchDialogueEventType.RedCardGiven => 35f,
        MatchDialogueEventType.PenaltyAwarded or MatchDialogueEventType.GoalAllowed or MatchDialogueEventType.GoalDisallowed => 45f,
        MatchDialogueEventType.VarGoalAllowed or MatchDialogueEventType.VarGoalDisallowed => 50f,
        _ => 0f,
    };
}
