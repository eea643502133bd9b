using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

// The match report: goals and cards, and who kicked the ball last, so that a goal finds its scorer.
public static partial class MatchDataTransfer
{
    private const float ScorerWindowSeconds = 15f;

    private static readonly List<MatchEventData> matchEvents = [];
    private static long nextEventSequence;
    private static long nextEventDecision;
    private static MatchEventData? pendingGoal;
    private static MatchEventActor lastKickActor;
    private static Scene? lastKickScene;
    private static double lastKickAt = double.NegativeInfinity;
    private static MatchEventPeriod lastKickPeriod;

    public static IReadOnlyList<MatchEventData> MatchEvents => matchEvents;

    /// <summary>How many matches were selected since the app started.</summary>
    public static long MatchEventSession { get; private set; }

    /// <summary>The decision behind the goal that is under review; 0 when there is none.</summary>
    public static long PendingGoalDecisionId => pendingGoal?.DecisionId ?? 0;

    /// <summary>
    /// Opens the report of a newly selected match. The score and cards of a match that was left early go too:
    /// they must not count in this one.
    /// </summary>
    public static void BeginMatchEventSession()
    {
        MatchEventSession++;
        ClearMatchEventState();
        FirstHalfData.ResetData();
    }

    public static void ResetMatchEventRuntime()
    {
        MatchEventSession = 0;
        nextEventDecision = 0;
        ClearMatchEventState();
    }

    public static void ClearMatchEventState()
    {
        matchEvents.Clear();
        pendingGoal = null;
        nextEventSequence = 0;
        InvalidateGoalScorer();
    }

    public static MatchEventPeriod GetMatchEventPeriod()
    {
        if (HasKnockoutPhase) return (MatchEventPeriod)(CurrentKnockoutPhase - 1);
        return TeamSetup.isSecondHalf ? MatchEventPeriod.SecondHalf : MatchEventPeriod.FirstHalf;
    }

    /// <summary>Remembers who played the ball. A kick by somebody unknown still ends the claim of the one before.</summary>
    public static void RecordAppliedKick(Component? kicker)
    {
        InvalidateGoalScorer();
        if (IsPenaltyShootoutActive || !kicker.IsAlive() || !TrySnapshotEventActor(kicker, null, out var actor)) return;
        lastKickActor = actor;
        lastKickScene = kicker.Owner.Scene;
        lastKickPeriod = GetMatchEventPeriod();
        lastKickAt = GameTime.PlayNow;
    }

    public static void InvalidateGoalScorer()
    {
        lastKickActor = default;
        lastKickAt = double.NegativeInfinity;
    }

    /// <summary>
    /// Whom a goal belongs to, taken when the ball enters the net: the last kicker, if he plays for the scoring
    /// side and kicked it a moment ago; otherwise nobody by name, as with an own goal.
    /// </summary>
    public static MatchEventActor SnapshotGoalScorer(MatchDialogueLogicalTeam scoringTeam, Scene scene)
    {
        // Single precision, so that a goal exactly 15 seconds after the kick still counts.
        bool known = lastKickActor.Team == scoringTeam && lastKickScene == scene && lastKickPeriod == GetMatchEventPeriod()
            && (float)(GameTime.PlayNow - lastKickAt) <= ScorerWindowSeconds;
        return known ? lastKickActor : new MatchEventActor(scoringTeam, null, null, DialogueActorRole.FieldPlayer);
    }

    /// <summary>Keeps a given goal's place in the report until the review is over. 0 when it can't be opened.</summary>
    public static long BeginPendingGoal(MatchEventActor scorer, float seconds)
    {
        if (IsPenaltyShootoutActive || scorer.Team == MatchDialogueLogicalTeam.None || pendingGoal is not null) return 0;
        pendingGoal = new MatchEventData(MatchEventType.Goal, scorer, seconds, GetMatchEventPeriod(), ++nextEventSequence, ++nextEventDecision, 0);
        return pendingGoal.DecisionId;
    }

    public static void FinalizePendingGoal(long decisionId)
    {
        if (pendingGoal is not { } goal || decisionId == 0 || goal.DecisionId != decisionId) return;
        pendingGoal = null;
        int later = matchEvents.FindIndex(logged => logged.Sequence > goal.Sequence);
        matchEvents.Insert(later < 0 ? matchEvents.Count : later, goal);
    }

    public static void CancelPendingGoal(long decisionId)
    {
        if (decisionId != 0 && PendingGoalDecisionId == decisionId) pendingGoal = null;
    }

    /// <summary>Reports a card that was really shown or taken back. A second yellow is reported as yellow and red.</summary>
    public static void RecordSuccessfulCard(MatchEventType type, Component target, string? name, bool secondYellow)
    {
        if (IsPenaltyShootoutActive || !TrySnapshotEventActor(target, name, out var actor)) return;
        float seconds = TimerController.Instance?.currentTime ?? 0f;
        var period = GetMatchEventPeriod();
        long decision = ++nextEventDecision;
        if (secondYellow) AppendCard(MatchEventType.YellowCard, actor, seconds, period, decision);
        AppendCard(type, actor, seconds, period, decision);
    }

    public static void AppendCard(MatchEventType type, MatchEventActor actor, float seconds, MatchEventPeriod period, long decision) =>
        matchEvents.Add(new MatchEventData(type, actor, seconds, period, ++nextEventSequence, decision, CardTakenBackBy(type, actor)));

    /// <summary>Finds out which side and which person a scene character stands for.</summary>
    public static bool TrySnapshotEventActor(Component? source, string? displayName, out MatchEventActor actor)
    {
        actor = default;
        if (!source.IsAlive()) return false;

        var slot = source.Owner.GetInParents<MatchDialogueNpcRosterSlot>(includeInactive: true);
        var identity = slot is { IsConfigured: true } ? slot.ToIdentity() : default;
        if (!identity.IsValid) MatchDialogueNpcIdentityResolver.TryResolveBoundIdentity(source, out identity);

        if (string.IsNullOrWhiteSpace(displayName))
        {
            displayName = (slot?.Owner ?? source.Owner).GetAllInChildren<ITextLabel>(includeInactive: true)
                .Find(static label => ((Component)label).Name == "soccerName")?.Text;
        }

        bool known = identity.IsValid && identity.LogicalTeam != MatchDialogueLogicalTeam.None;
        var team = known ? identity.LogicalTeam : SideOf(displayName);
        if (team == MatchDialogueLogicalTeam.None) return false;

        actor = new MatchEventActor(team, displayName,
            identity.IsValid ? identity.ToString() : $"{team}|{displayName}",
            identity.IsValid ? identity.Role : DialogueActorRole.FieldPlayer);
        return true;
    }

    private static MatchDialogueLogicalTeam SideOf(string? playerName)
    {
        if (string.IsNullOrWhiteSpace(playerName)) return MatchDialogueLogicalTeam.None;
        string? club = PlayerDataLoader.GetTeamOfPlayer(playerName.Trim());
        if (string.IsNullOrEmpty(club)) return MatchDialogueLogicalTeam.None;
        return club == HomeTeam ? MatchDialogueLogicalTeam.Home
            : club == AwayTeam ? MatchDialogueLogicalTeam.Away
            : MatchDialogueLogicalTeam.None;
    }

    private static long CardTakenBackBy(MatchEventType type, MatchEventActor actor)
    {
        MatchEventType shown;
        if (type == MatchEventType.YellowCardWithdrawn) shown = MatchEventType.YellowCard;
        else if (type == MatchEventType.RedCardWithdrawn) shown = MatchEventType.RedCard;
        else return 0;

        for (int i = matchEvents.Count - 1; i >= 0; i--)
        {
            var logged = matchEvents[i];
            if (logged.Team != actor.Team || logged.ActorIdentity != actor.Identity) continue;
            if (logged.EventType == type) return 0;
            if (logged.EventType == shown) return logged.Sequence;
        }

        return 0;
    }
}
