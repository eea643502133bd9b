namespace Whistlemark.Dialogue;

/// <summary>Brings somebody before the referee and lets him go again.</summary>
public sealed class DialogueInteractionMotion(DialogueActor actor)
{
    private IDialoguePartner? partner;

    /// <summary>The referee talks with him, whether he has come for it or not.</summary>
    public bool IsOn { get; private set; }

    /// <summary>He has arrived, or won't come.</summary>
    public bool IsPrepared => partner?.IsDialogueInteractionPrepared ?? true;

    public bool IsBrokenOff => partner is { MustGo: true };

    public void Begin(SceneObject referee, MatchDialogueSettings settings)
    {
        End();
        IsOn = true;
        var place = referee.Transform.Position + referee.Transform.Forward.Flat().NormalizedOrZero() * settings.DialogueDistance;
        foreach (var component in actor.Owner.Components)
        {
            // A keeper has two minds; only one of them is at work.
            if (component is not IDialoguePartner candidate || !component.Enabled) continue;
            if (!candidate.BeginDialogueInteraction(referee, place, settings.GetMaximumMoveDistance(actor.Role))) continue;
            partner = candidate;
            return;
        }
    }

    public void End()
    {
        IsOn = false;
        if (partner.IsAlive()) partner.EndDialogueInteraction();
        partner = null;
    }
}
