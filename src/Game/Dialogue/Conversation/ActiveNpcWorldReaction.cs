namespace Whistlemark.Dialogue;

/// <summary>Somebody calls out to the referee; this is what he would talk about.</summary>
/// <param name="ContextRoute">What it is about; for a call without a reason, nothing.</param>
internal sealed record ActiveNpcWorldReaction(
    DialogueActor Actor, MatchDialogueDefinition Definition, MatchDialogueContextRouteResult ContextRoute, DialogueWorldBubbleView BubbleView,
    float StartedAtUnscaledTime, float ExpiresAtUnscaledTime)
{
    public bool IsEventDriven => ContextRoute.HasEventContext;
}
