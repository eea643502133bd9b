using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

// The match report: goals and cards, and who kicked the ball last, so that a goal finds its scorer.
public static partial class MatchDataTransfer
{
    private const float ScorerWindowSeconds = 15f;

    private static long lastDecision;

    public static IReadOnlyList<MatchEventData> MatchEvents => Now.MatchEvents;

    /// <summary>How many matches were selected since the app started.</summary>
    public static long MatchEventSession { get; private set; }

    /// <summary>The decision behind the goal that is under review; 0 when there is none.</summary>
    public static long PendingGoalDecisionId => Now.PendingGoal?.DecisionId ?? 0;

    /// <summary>A newly selected match begins: whatever an earlier one has left, finished or not, doesn't count in it.</summary>
    public static void BeginMatchEventSession()
    {
        MatchEventSession++;
        MatchMemory.Begin();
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
        Now.LastKick = new Kick(actor, kicker.Owner.Scene, GetMatchEventPeriod(), GameTime.PlayNow);
    }

    public static void InvalidateGoalScorer() => Now.LastKick = null;

    /// <summary>
    /// Whom a goal belongs to, taken when the ball enters the net: the last kicker, if he plays for the scoring
    /// side and kicked it a moment ago; otherwise nobody by name, as with an own goal.
    /// </summary>
    public static MatchEventActor SnapshotGoalScorer(MatchDialogueLogicalTeam scoringTeam, Scene scene)
    {
        // Single precision, so that a goal exactly 15 seconds after the kick still counts.
        return Now.LastKick is { } kick && kick.By.Team == scoringTeam && kick.Scene == scene && kick.Period == GetMatchEventPeriod()
            && (float)(GameTime.PlayNow - kick.At) <= ScorerWindowSeconds
            ? kick.By : new MatchEventActor(scoringTeam, null, null, DialogueActorRole.FieldPlayer);
    }

    /// <summary>Keeps a given goal's place in the report until the review is over. 0 when it can't be opened.</summary>
    public static long BeginPendingGoal(MatchEventActor scorer, float seconds)
    {
        if (IsPenaltyShootoutActive || scorer.Team == MatchDialogueLogicalTeam.None || Now.PendingGoal is not null) return 0;
        Now.PendingGoal = new MatchEventData(MatchEventType.Goal, scorer, seconds, GetMatchEventPeriod(), ++Now.LastEventSequence, ++lastDecision, 0);
        return Now.PendingGoal.DecisionId;
    }

    public static void FinalizePendingGoal(long decisionId)
    {
        if (Now.PendingGoal is not { } goal || decisionId == 0 || goal.DecisionId != decisionId) return;
        Now.PendingGoal = null;
        int later = Now.MatchEvents.FindIndex(logged => logged.Sequence > goal.Sequence);
        Now.MatchEvents.Insert(later < 0 ? Now.MatchEvents.Count : later, goal);
    }

    public static void CancelPendingGoal(long decisionId)
    {
        if (decisionId != 0 && PendingGoalDecisionId == decisionId) Now.PendingGoal = null;
    }

    /// <summary>Reports a card that was really shown or taken back. A second yellow is reported as yellow and red.</summary>
    public static void RecordSuccessfulCard(MatchEventType type, Component target, string? name, bool secondYellow)
    {
        if (IsPenaltyShootoutActive || !TrySnapshotEventActor(target, name, out var actor)) return;
        float seconds = TimerController.Instance?.currentTime ?? 0f;
        var period = GetMatchEventPeriod();
        long decision = ++lastDecision;
        if (secondYellow) AppendCard(MatchEventType.YellowCard, actor, seconds, period, decision);
        AppendCard(type, actor, seconds, period, decision);
    }

    public static void AppendCard(MatchEventType type, MatchEventActor actor, float seconds, MatchEventPeriod period, long decision) =>
        Now.MatchEvents.Add(new MatchEventData(type, actor, seconds, period, ++Now.LastEventSequence, decision, CardTakenBackBy(type, actor)));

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

        for (int i = Now.MatchEvents.Count - 1; i >= 0; i--)
        {
            var logged = Now.MatchEvents[i];
            if (logged.Team != actor.Team || logged.ActorIdentity != actor.Identity) continue;
            if (logged.EventType == type) return 0;
            if (logged.EventType == shown) return logged.Sequence;
        }

        return 0;
    }

    public readonly record struct Kick(MatchEventActor By, Scene Scene, MatchEventPeriod Period, double At);
}
