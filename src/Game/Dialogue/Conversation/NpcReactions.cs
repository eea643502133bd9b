using System.Numerics;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>
/// Lets people call out to the referee, in bubbles over their heads: after what has just happened those whom it concerns
/// most, and now and then somebody without a reason.
/// </summary>
internal sealed class NpcReactions
{
    private readonly MatchDialogueSettings settings;
    private readonly DialogueWorldBubbleView[] bubbles;
    private readonly List<ActiveNpcWorldReaction> active = [];
    private MatchDialogueEventContext? opportunity;
    private float opportunityReadyAt, nextCheckAt, nextGeneralAt;

    public NpcReactions(MatchDialogueSettings settings, Transform parent)
    {
        this.settings = settings;
        bubbles = new DialogueWorldBubbleView[settings.MaxSimultaneousWorldBubbles];
        for (int i = 0; i < bubbles.Length; i++)
            bubbles[i] = DialogueWorldBubbleView.Create($"DialogueBubbleWorldUI_Reaction_{i + 1}", parent, settings.NpcBubbleHeightOffset);
        MatchDialogueEventContextStore.EventRecorded += Consider;
        // After half time they may still want to talk about the first.
        foreach (var known in MatchDialogueEventContextStore.RecentEvents) Consider(known);
    }

    private static float Now => (float)GameTime.PlayNow;

    /// <param name="mayCall">False during a conversation: those who have called go on, nobody begins.</param>
    /// <param name="view">Where the referee looks.</param>
    public void Update(bool mayCall, Vector3 view)
    {
        for (int i = active.Count - 1; i >= 0; i--)
        {
            var reaction = active[i];
            bool isOver = !reaction.Actor.IsAlive() || !reaction.Actor.CanInteract || Now >= reaction.ExpiresAtUnscaledTime
                || (reaction.IsEventDriven && !IsLive(reaction.ContextRoute.Event!));
            if (isOver) Remove(reaction);
        }

        if (!mayCall) return;
        ReactToEvent(view);
        if (opportunity is null || active.Count <= bubbles.Length - settings.MaxWorldReactionsPerEvent) SpeakUp();
    }

    /// <summary>The referee answers somebody: his call comes down, and with it what it was about.</summary>
    public ActiveNpcWorldReaction? Take(DialogueActor actor)
    {
        var reaction = Find(actor);
        if (reaction is not null) Remove(reaction);
        return reaction;
    }

    public void Clear()
    {
        opportunity = null;
        while (active.Count > 0) Remove(active[^1]);
    }

    public void Close()
    {
        MatchDialogueEventContextStore.EventRecorded -= Consider;
        Clear();
        foreach (var bubble in bubbles) bubble.Owner.Destroy();
    }

    /// <summary>Nobody discusses a free kick that has been taken, or a wall that is gone.</summary>
    private static bool IsLive(MatchDialogueEventContext happened) => happened.IsRelevant(Now) && happened.EventType switch
    {
        MatchDialogueEventType.FreeKickWallActive => happened.WallActive,
        MatchDialogueEventType.FoulAwarded => happened.RestartPending,
        _ => true,
    };

    private void Consider(MatchDialogueEventContext happened)
    {
        if (MatchDataTransfer.IsPenaltyShootoutActive || !settings.HasEventSpecificBinding(happened.EventType) || HasEnoughReactions(happened)) return;
        if (opportunity is not null && !MatchDialogueContextRouter.IsHigherPriority(happened, opportunity)) return;
        opportunity = happened;
        opportunityReadyAt = Now + settings.EventDialogueReactionDelay;
    }

    private bool HasEnoughReactions(MatchDialogueEventContext happened) =>
        MatchDialogueEventContextStore.GetStartedEventReactionCount(happened.SequenceId) >= settings.MaxWorldReactionsPerEvent;

    private void ReactToEvent(Vector3 view)
    {
        if (opportunity is null || Now < opportunityReadyAt) return;
        // A wall stands a moment after its event was recorded.
        if (!IsLive(opportunity) || HasEnoughReactions(opportunity))
        {
            opportunity = null;
            return;
        }

        DialogueActor? best = null;
        var part = default(MatchDialogueContextRouteResult);
        int highest = 0;
        float nearest = 0f;
        bool couldLater = false;
        foreach (var actor in DialogueActor.All)
        {
            if (!WantsToReact(actor, opportunity, out var route)) continue;
            couldLater = true;
            if (!actor.CanShowWorldReactionAt(Now) || Find(actor) is { IsEventDriven: true }) continue;
            int weight = WeightOf(route);
            // Among equals the man whom it happened to, then the one whom the referee is most likely to see.
            float distance = opportunity.Names(actor.Identity) ? -1f : Vector3.DistanceSquared(actor.Transform.Position, view);
            if (weight > highest || (weight == highest && distance < nearest)) (best, part, highest, nearest) = (actor, route, weight, distance);
        }

        if (!couldLater) opportunity = null;
        if (best is null || !MakeRoomFor(best) || !settings.TrySelect(best, part, MatchDialogueInitiationMode.NpcInitiated, out var definition)) return;
        if (MatchDialogueEventContextStore.TryMarkActorEventReactionStarted(opportunity!.SequenceId, best.Identity, settings.MaxWorldReactionsPerEvent))
            Call(best, definition, part);
    }

    private bool WantsToReact(DialogueActor actor, MatchDialogueEventContext happened, out MatchDialogueContextRouteResult route)
    {
        var person = actor.Identity;
        route = MatchDialogueContextRouter.RouteForEvent(person, happened, Now);
        if (!route.HasEventContext || MatchDialogueEventContextStore.HasActorStartedEventReaction(happened.SequenceId, person)) return false;
        // Of a foul each team sends one man to complain.
        bool isFoulPlayer = happened.EventType == MatchDialogueEventType.FoulAwarded && person.Role == DialogueActorRole.FieldPlayer;
        if (isFoulPlayer && MatchDialogueEventContextStore.HasLogicalTeamStartedEventReaction(happened.SequenceId, person.LogicalTeam)) return false;
        return settings.FindEventPool(person.Role, happened.EventType, route.EventRelation, MatchDialogueInitiationMode.NpcInitiated) is not null;
    }

    private static int WeightOf(MatchDialogueContextRouteResult route) => route.EventRelation switch
    {
        MatchDialogueEventRelation.PenalizedTeamPlayer when route.Event!.EventType == MatchDialogueEventType.FoulAwarded => 3,
        MatchDialogueEventRelation.BenefitedTeamPlayer when route.Event!.EventType == MatchDialogueEventType.FoulAwarded => 2,
        < MatchDialogueEventRelation.BenefitedTeamPlayer => 2,
        _ => 1,
    };

    /// <summary>Somebody has something on his mind, without any reason that one could see.</summary>
    private void SpeakUp()
    {
        if (active.Count >= bubbles.Length || Now < nextCheckAt || Now < nextGeneralAt) return;
        nextCheckAt = Now + settings.NpcInitiationCheckInterval;
        if (Chance.Value > settings.NpcInitiationChancePerCheck) return;
        DialogueActor? chosen = null;
        int seen = 0;
        foreach (var actor in DialogueActor.All)
        {
            if (!actor.CanShowWorldReactionAt(Now) || Find(actor) is not null || (opportunity is not null && WantsToReact(actor, opportunity, out _))) continue;
            if (settings.FindGeneralPool(actor.Role, MatchDialogueInitiationMode.NpcInitiated) is not null && Chance.Range(0, ++seen) == 0) chosen = actor;
        }

        if (chosen is null || !settings.TrySelect(chosen, default, MatchDialogueInitiationMode.NpcInitiated, out var definition)) return;
        nextGeneralAt = Now + settings.GlobalNpcDialogueCooldown;
        Call(chosen, definition, default);
    }

    /// <summary>Whoever calls without a reason gives way to somebody who has one; reasons don't push each other out.</summary>
    private bool MakeRoomFor(DialogueActor actor)
    {
        var own = Find(actor);
        if (own is null && active.Count < bubbles.Length) return true;
        var giving = own ?? active.Where(static reaction => !reaction.IsEventDriven).MinBy(static reaction => reaction.StartedAtUnscaledTime);
        if (giving is null) return false;
        Remove(giving);
        return true;
    }

    private void Call(DialogueActor actor, MatchDialogueDefinition definition, MatchDialogueContextRouteResult route)
    {
        var bubble = Array.Find(bubbles, bubble => active.TrueForAll(reaction => reaction.BubbleView != bubble))!;
        active.Add(new ActiveNpcWorldReaction(actor, definition, route, bubble, Now, Now + settings.RemoteNpcBubbleDuration));
        actor.BeginNpcInitiationCooldown(Now, settings.ActorNpcDialogueCooldown);
        actor.IsActivelySpeaking = true;
        bubble.Show(actor, definition.Opening.NpcLine.Resolve());
    }

    private ActiveNpcWorldReaction? Find(DialogueActor actor)
    {
        foreach (var reaction in active)
            if (reaction.Actor == actor) return reaction;
        return null;
    }

    private void Remove(ActiveNpcWorldReaction reaction)
    {
        reaction.Actor.IsActivelySpeaking = false;
        reaction.BubbleView.Hide();
        active.Remove(reaction);
    }
}
