using System.Diagnostics.CodeAnalysis;
using Whistlemark.Match;

namespace Whistlemark.Dialogue;

/// <summary>Who begins a conversation.</summary>
public enum MatchDialogueInitiationMode
{
    Any = 0,

    /// <summary>The referee speaks to somebody.</summary>
    Manual = 1,

    /// <summary>Somebody calls out to the referee.</summary>
    NpcInitiated = 2,
}

/// <summary>Which conversations somebody of a role may have about an event that concerns him in a certain way.</summary>
public sealed record MatchDialogueContextDefinitionBinding(
    DialogueActorRole ActorRole, MatchDialogueEventType EventType, MatchDialogueEventRelation EventRelation,
    MatchDialogueDefinitionPool DefinitionPool, MatchDialogueInitiationMode InitiationMode = MatchDialogueInitiationMode.Any);

/// <summary>What people of a role talk about when nothing has happened.</summary>
public sealed record MatchDialogueGeneralPoolBinding(
    DialogueActorRole ActorRole, MatchDialogueInitiationMode InitiationMode, MatchDialogueDefinitionPool DefinitionPool);

/// <summary>How people talk with the referee: times in real seconds, distances in metres, and what they have to say.</summary>
public sealed class MatchDialogueSettings
{
    /// <summary>How fast the match runs on during a conversation.</summary>
    public float DialogueTimeScale { get; init; } = 0.6f;

    public float ResponseDuration { get; init; } = 20f;

    public float NoResponseReactionDuration { get; init; } = 1.5f;

    /// <summary>The pause after a reply, in which its effect can be seen.</summary>
    public float ReplyResultDisplayDuration { get; init; } = 1.5f;

    public float TerminalReactionDisplayDuration { get; init; } = 1.5f;

    public int MaxConversationTurns { get => Math.Max(1, field); init; } = 4;

    public int InitialNpcPersonalRespect { get; init; } = 50;

    public int InitialNpcAnger { get; init; } = 20;

    public int RecentEventBufferCapacity { get => Math.Max(1, field); init; } = 5;

    public float EventDialogueReactionDelay { get => Math.Max(0f, field); init; } = 0.75f;

    public float NpcInitiationCheckInterval { get; init; } = 4f;

    public float NpcInitiationChancePerCheck { get; init; } = 0.15f;

    /// <summary>Between two people who speak up without a reason.</summary>
    public float GlobalNpcDialogueCooldown { get; init; } = 25f;

    /// <summary>Before the same person speaks up again.</summary>
    public float ActorNpcDialogueCooldown { get; init; } = 60f;

    public float NpcBubbleHeightOffset { get; init; } = 0.3f;

    public int MaxSimultaneousWorldBubbles { get => Math.Max(1, field); init; } = 3;

    public int MaxWorldReactionsPerEvent { get => Math.Max(1, field); init; } = 2;

    public float RemoteNpcBubbleDuration { get => Math.Max(1f, field); init; } = 10f;

    /// <summary>From the referee to whom he talks with.</summary>
    public float DialogueDistance { get; init; } = 1.75f;

    /// <summary>After this time a conversation begins even if the other isn't there yet.</summary>
    public float DialoguePreparationTimeout { get; init; } = 1.5f;

    public float FieldPlayerMaximumMoveDistance { get; init; } = 2.5f;

    public float GoalkeeperMaximumMoveDistance { get; init; } = 0.75f;

    public float HeadCoachMaximumMoveDistance { get; init; } = 0.25f;

    public MatchDialogueContextDefinitionBinding[] EventSpecificDialogueBindings { get; init; } = [];

    public MatchDialogueGeneralPoolBinding[] GeneralDialoguePoolBindings { get; init; } = [];

    /// <summary>The game's own settings, with everything that people say.</summary>
    public static MatchDialogueSettings Load()
    {
        var script = DialogueScript.Load();
        foreach (string fault in script.Faults) Log.Error($"Dialogue: {fault}");
        return new MatchDialogueSettings
        {
            EventSpecificDialogueBindings = [.. script.EventBindings], GeneralDialoguePoolBindings = [.. script.GeneralBindings],
            // A last word is often the best one: there must be time to read it.
            TerminalReactionDisplayDuration = 2.8f, NoResponseReactionDuration = 2.4f,
        };
    }

    public float GetMaximumMoveDistance(DialogueActorRole role) => role switch
    {
        DialogueActorRole.HeadCoach => HeadCoachMaximumMoveDistance,
        DialogueActorRole.Goalkeeper => GoalkeeperMaximumMoveDistance,
        _ => FieldPlayerMaximumMoveDistance,
    };

    /// <summary>How long people want to talk about an event; about a wall, after it has gone.</summary>
    public float GetEventRelevanceDuration(MatchDialogueEventType eventType) => eventType switch
    {
        MatchDialogueEventType.FoulAwarded => 25f,
        MatchDialogueEventType.FreeKickWallActive => 15f,
        MatchDialogueEventType.YellowCardGiven or MatchDialogueEventType.RedCardGiven => 35f,
        MatchDialogueEventType.PenaltyAwarded or MatchDialogueEventType.GoalAllowed or MatchDialogueEventType.GoalDisallowed => 45f,
        MatchDialogueEventType.VarGoalAllowed or MatchDialogueEventType.VarGoalDisallowed => 50f,
        _ => 0f,
    };

    /// <summary>Whether anybody would come to the referee about such an event.</summary>
    public bool HasEventSpecificBinding(MatchDialogueEventType eventType)
    {
        foreach (var binding in EventSpecificDialogueBindings)
            if (binding.EventType == eventType && Serves(binding, MatchDialogueInitiationMode.NpcInitiated)) return true;
        return false;
    }

    /// <summary>What somebody may say about an event. A pool for this very way of beginning goes before one for any.</summary>
    public MatchDialogueDefinitionPool? FindEventPool(
        DialogueActorRole role, MatchDialogueEventType eventType, MatchDialogueEventRelation relation, MatchDialogueInitiationMode mode)
    {
        MatchDialogueDefinitionPool? any = null;
        foreach (var binding in EventSpecificDialogueBindings)
        {
            if (binding.ActorRole != role || binding.EventType != eventType || binding.EventRelation != relation || !Serves(binding, mode)) continue;
            if (binding.InitiationMode == mode) return binding.DefinitionPool;
            any ??= binding.DefinitionPool;
        }

        return any;
    }

    public MatchDialogueDefinitionPool? FindGeneralPool(DialogueActorRole role, MatchDialogueInitiationMode mode)
    {
        MatchDialogueDefinitionPool? any = null;
        foreach (var binding in GeneralDialoguePoolBindings)
        {
            if (binding.ActorRole != role || !binding.DefinitionPool.HasEligibleVariant(role, mode)) continue;
            if (binding.InitiationMode == mode) return binding.DefinitionPool;
            if (binding.InitiationMode == MatchDialogueInitiationMode.Any) any ??= binding.DefinitionPool;
        }

        return any;
    }

    /// <summary>Chooses what somebody says: about what is on his mind or, where there is nothing to say about that, in general.</summary>
    public bool TrySelect(
        DialogueActor actor, MatchDialogueContextRouteResult route, MatchDialogueInitiationMode mode,
        [NotNullWhen(true)] out MatchDialogueDefinition? definition) =>
        TrySelectAboutEvent(actor, route, mode, out definition) || TrySelect(FindGeneralPool(actor.Role, mode), actor, mode, out definition);

    /// <summary>Only about what is on his mind.</summary>
    public bool TrySelectAboutEvent(
        DialogueActor actor, MatchDialogueContextRouteResult route, MatchDialogueInitiationMode mode,
        [NotNullWhen(true)] out MatchDialogueDefinition? definition) =>
        TrySelect(route.HasEventContext ? FindEventPool(actor, route.Event, route.EventRelation, mode) : null, actor, mode, out definition);

    private static bool TrySelect(
        MatchDialogueDefinitionPool? pool, DialogueActor actor, MatchDialogueInitiationMode mode,
        [NotNullWhen(true)] out MatchDialogueDefinition? definition)
    {
        definition = null;
        return pool is not null && MatchDialogueContentSelector.TrySelect(pool, actor.Role, actor.Identity, mode, out definition);
    }

    /// <summary>A foul is a matter between two teams, but only two men can say that it was them.</summary>
    private MatchDialogueDefinitionPool? FindEventPool(
        DialogueActor actor, MatchDialogueEventContext happened, MatchDialogueEventRelation relation, MatchDialogueInitiationMode mode)
    {
        var own = happened.EventType != MatchDialogueEventType.FoulAwarded || !happened.Names(actor.Identity) ? relation
            : happened.PrimaryActor == actor.Identity ? MatchDialogueEventRelation.FoulOffender : MatchDialogueEventRelation.FoulVictim;
        return FindEventPool(actor.Role, happened.EventType, own, mode) ?? FindEventPool(actor.Role, happened.EventType, relation, mode);
    }

    private static bool Serves(MatchDialogueContextDefinitionBinding binding, MatchDialogueInitiationMode mode) =>
        (binding.InitiationMode == MatchDialogueInitiationMode.Any || binding.InitiationMode == mode)
        && binding.DefinitionPool.HasEligibleVariant(binding.ActorRole, mode);
}
