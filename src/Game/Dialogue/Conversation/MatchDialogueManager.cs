using Whistlemark.Match;

namespace Whistlemark.Dialogue;

public enum MatchDialogueConversationPhase
{
    Idle = 0,

    /// <summary>The other one is on his way.</summary>
    Preparing = 1,
    WaitingForReply = 2,

    /// <summary>A reply was given and has its effect.</summary>
    ShowingReplyResult = 3,

    /// <summary>He has the last word.</summary>
    PresentingTerminalReaction = 4,

    /// <summary>He got no answer.</summary>
    EndingConversation = 5,
}

/// <summary>
/// Runs the conversations between the referee and everybody else. The match goes on meanwhile, more slowly; all times
/// here are real seconds.
/// </summary>
[RunOrder(MatchOrder.Screens)]
public sealed class MatchDialogueManager : Component, IStopsWithTheMatch
{
    private readonly SpeakerGesture gesture = new();
    private NpcReactions? reactions;
    private Sequence? conversation;
    private float previousTimeScale = 1f;
    private int chosenReply;

    public required MatchDialogueUIController ui { get; init; }

    public required DialogueTargetDetector targetDetector { get; init; }

    public required MatchDialogueSettings settings { get; init; }

    public required RefereeManagementStats managementStats { get; init; }

    /// <summary>True while the match asks the referee something: the talk waits for that.</summary>
    public Func<bool>? isAskedElsewhere;

    /// <summary>After its last whistle they walk off, and the dressing room would cut everybody short.</summary>
    public Func<bool>? isHalfOver;

    public DialogueActor? ActiveActor { get; private set; }

    public MatchDialogueConversationPhase ConversationPhase { get; private set; }

    /// <summary>How many of somebody's lines the referee had to answer so far.</summary>
    public int CurrentTurnIndex { get; private set; }

    /// <summary>What the last conversation was about.</summary>
    public MatchDialogueContextRouteResult LastContextRoute { get; private set; }

    public bool IsDialogueActive => ConversationPhase > MatchDialogueConversationPhase.Preparing;

    private bool IsOutOfQuestion =>
        MatchDataTransfer.IsPenaltyShootoutActive || MatchEndManager.isMatchEnded || GameTime.Scale <= 0f || isHalfOver?.Invoke() == true;

    /// <summary>Speaks to whom the referee faces. Somebody who called out gets to say what he called.</summary>
    public void StartDialogueWithCurrentTarget()
    {
        if (targetDetector.CurrentTarget is not { } actor || conversation is not null || IsOutOfQuestion) return;
        if (reactions?.Take(actor) is { } called)
        {
            Begin(actor, called.Definition, called.ContextRoute);
            return;
        }

        var route = MatchDialogueContextRouter.Route(actor.Identity);
        if (settings.TrySelect(actor, route, MatchDialogueInitiationMode.Manual, out var definition)) Begin(actor, definition, route);
    }

    /// <summary>Speaks to somebody, wherever he is: about what has just happened to him or, without that, about what is given.</summary>
    public void StartDialogue(DialogueActor? actor, MatchDialogueDefinition? definition)
    {
        if (!actor.IsAlive() || !actor.CanInteract || definition is null || conversation is not null || IsOutOfQuestion) return;
        var route = MatchDialogueContextRouter.Route(actor.Identity);
        if (settings.TrySelectAboutEvent(actor, route, MatchDialogueInitiationMode.Manual, out var own)) definition = own;
        reactions?.Take(actor);
        if (definition.IsValid(out string reason)) Begin(actor, definition, route);
        else Log.Error($"Cannot start dialogue '{definition.DialogueId}': {reason}", this);
    }

    public void SelectReply(int replyIndex)
    {
        if (ConversationPhase == MatchDialogueConversationPhase.WaitingForReply) chosenReply = replyIndex;
    }

    /// <summary>Breaks off whatever is being said.</summary>
    public void StopForMatchEnding()
    {
        reactions?.Clear();
        FinishDialogue();
    }

    protected override void OnCreate()
    {
        MatchDialogueEventContextStore.Configure(settings);
        MatchDialogueNpcStateStore.ConfigureInitialValues(settings);
        ui.Bind(StartDialogueWithCurrentTarget, SelectReply, managementStats);
    }

    protected override void OnEnable() => reactions = new NpcReactions(settings, Transform);

    protected override void OnUpdate()
    {
        if (IsOutOfQuestion)
        {
            StopForMatchEnding();
            ui.ShowStartButton(null);
            return;
        }

        // He may have been sent off, or changed, in the middle of a word.
        if (conversation is not null && ActiveActor is not { IsDestroyed: false, CanInteract: true, InteractionMotion.IsBrokenOff: false }) FinishDialogue();
        ActiveActor?.InteractionMotion.Call(targetDetector.referee, settings);
        reactions!.Update(mayCall: conversation is null, targetDetector.PlaceInView);
        ui.ShowStartButton(conversation is null ? targetDetector.CurrentTarget : null);
    }

    protected override void OnDisable()
    {
        reactions?.Close();
        reactions = null;
        FinishDialogue();
        ui.ShowStartButton(null);
    }

    private void Begin(DialogueActor actor, MatchDialogueDefinition definition, MatchDialogueContextRouteResult route)
    {
        LastContextRoute = route;
        conversation = StartSequence(Converse(actor, definition));
    }

    private IEnumerator<Wait> Converse(DialogueActor actor, MatchDialogueDefinition definition)
    {
        ConversationPhase = MatchDialogueConversationPhase.Preparing;
        ActiveActor = actor;
        targetDetector.LockTo(actor);
        actor.InteractionMotion.Begin(targetDetector.referee, settings);
        for (float left = settings.DialoguePreparationTimeout; left > 0f && !actor.InteractionMotion.IsPrepared; left -= GameTime.RealDelta)
            yield return Wait.Frame;

        previousTimeScale = GameTime.Scale;
        GameTime.Scale = settings.DialogueTimeScale;
        actor.NpcState!.RecordConversation(definition.DialogueId);
        ui.ShowDialogue(actor);
        for (var node = definition.Opening; node is not null;)
        {
            gesture.Say(actor);
            if (node.NodeType == MatchDialogueNodeType.Reaction)
            {
                ConversationPhase = MatchDialogueConversationPhase.PresentingTerminalReaction;
                ui.ShowTerminalReaction(node.NpcLine.Resolve());
                yield return Wait.RealSeconds(settings.TerminalReactionDisplayDuration);
                break;
            }

            if (++CurrentTurnIndex > settings.MaxConversationTurns)
            {
                Log.Warn($"Dialogue '{definition.DialogueId}' reached Max Conversation Turns ({settings.MaxConversationTurns}) "
                    + $"before node '{node.NodeId}'. Conversation will end safely.", this);
                break;
            }

            ConversationPhase = MatchDialogueConversationPhase.WaitingForReply;
            ui.ShowInteractiveNode(node, settings.ResponseDuration);
            chosenReply = -1;
            for (float left = settings.ResponseDuration; left > 0f && chosenReply < 0;)
            {
                // Already now: not a picture of the talk is seen before a question that was there first.
                bool waits = isAskedElsewhere?.Invoke() == true;
                ui.SetHeldBack(waits);
                yield return Wait.Frame;
                if (!waits) ui.SetTimer(left -= GameTime.RealDelta);
            }

            if (chosenReply < 0)
            {
                ConversationPhase = MatchDialogueConversationPhase.EndingConversation;
                managementStats.Apply(node.NoResponseStatDelta);
                actor.NpcState.Apply(node.NoResponseNpcStatDelta);
                actor.NpcState.RecordIgnored();
                ui.ShowNoResponseReaction(node.NoResponseReaction.Resolve());
                yield return Wait.RealSeconds(settings.NoResponseReactionDuration);
                break;
            }

            ConversationPhase = MatchDialogueConversationPhase.ShowingReplyResult;
            var reply = node.Replies[chosenReply];
            managementStats.Apply(reply.StatDelta);
            // First the effect: how he goes on depends on what he feels now.
            actor.NpcState.Apply(reply.NpcStatDelta);
            string next = reply.NextFor(actor.NpcState);
            ui.ShowChosenReply(chosenReply);
            yield return Wait.RealSeconds(settings.ReplyResultDisplayDuration);
            if (!definition.TryResolveNode(next, out node) && next.Length > 0)
                Log.Warn($"Dialogue '{definition.DialogueId}' could not resolve NextNodeId '{next}'. Conversation will end safely.", this);
        }

        FinishDialogue();
    }

    /// <summary>Gives the match its pace back and lets the other one go, at whatever point they were.</summary>
    private void FinishDialogue()
    {
        if (conversation is null && ConversationPhase == MatchDialogueConversationPhase.Idle) return;
        if (IsDialogueActive) GameTime.Scale = previousTimeScale;
        StopSequence(conversation);
        conversation = null;
        ConversationPhase = MatchDialogueConversationPhase.Idle;
        CurrentTurnIndex = 0;
        gesture.End();
        ActiveActor?.InteractionMotion.End();
        ActiveActor = null;
        targetDetector.ReleaseLock();
        ui.HideDialogue();
    }
}
