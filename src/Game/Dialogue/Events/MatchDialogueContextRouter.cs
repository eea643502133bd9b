using System.Diagnostics.CodeAnalysis;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>What a conversation is about: an event and somebody's part in it, or nothing in particular.</summary>
public readonly record struct MatchDialogueContextRouteResult(MatchDialogueEventContext? Event, MatchDialogueEventRelation EventRelation)
{
    [MemberNotNullWhen(true, nameof(Event))]
    public bool HasEventContext => Event is not null;
}

/// <summary>Finds out what is on somebody's mind.</summary>
public static class MatchDialogueContextRouter
{
    /// <summary>The weightiest of the recent events that concern somebody.</summary>
    public static MatchDialogueContextRouteResult Route(MatchDialogueNpcIdentity person)
    {
        float now = (float)GameTime.PlayNow;
        MatchDialogueEventContextStore.PruneExpired(now);
        var best = default(MatchDialogueContextRouteResult);
        foreach (var known in MatchDialogueEventContextStore.RecentEvents)
        {
            var route = RouteForEvent(person, known, now);
            if (route.HasEventContext && (best.Event is null || IsHigherPriority(known, best.Event))) best = route;
        }

        return best;
    }

    /// <summary>Somebody's part in one event, as long as it is worth a word.</summary>
    public static MatchDialogueContextRouteResult RouteForEvent(MatchDialogueNpcIdentity person, MatchDialogueEventContext? eventContext, float nowUnscaledTime)
    {
        if (eventContext?.IsRelevant(nowUnscaledTime) != true) return default;
        var relation = MatchDialogueEventRelationResolver.Resolve(eventContext, person);
        return relation == MatchDialogueEventRelation.Unrelated ? default : new MatchDialogueContextRouteResult(eventContext, relation);
    }

    /// <summary>What play waits for comes first, then the weightier event, then the later one.</summary>
    public static bool IsHigherPriority(MatchDialogueEventContext candidate, MatchDialogueEventContext current)
    {
        if (candidate.IsCurrentStoppage != current.IsCurrentStoppage) return candidate.IsCurrentStoppage;
        int difference = GetEventPriority(candidate.EventType) - GetEventPriority(current.EventType);
        return difference != 0 ? difference > 0 : candidate.SequenceId > current.SequenceId;
    }

    public static int GetEventPriority(MatchDialogueEventType eventType) => eventType switch
    {
        MatchDialogueEventType.FoulAwarded => 100,
        MatchDialogueEventType.FreeKickWallActive => 200,
        MatchDialogueEventType.YellowCardGiven or MatchDialogueEventType.RedCardGiven => 300,
        MatchDialogueEventType.PenaltyAwarded => 400,
        MatchDialogueEventType.GoalAllowed or MatchDialogueEventType.GoalDisallowed => 500,
        MatchDialogueEventType.VarGoalAllowed or MatchDialogueEventType.VarGoalDisallowed => 600,
        _ => 0,
    };
}
