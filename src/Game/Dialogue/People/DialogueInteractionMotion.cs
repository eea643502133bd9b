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
        Call(referee, settings);
    }

    /// <summary>Whoever had something else to do comes once he is free.</summary>
    public void Call(SceneObject referee, MatchDialogueSettings settings)
    {
        if (partner is not null) return;
        var place = referee.Transform.Position + referee.Transform.Forward.Flat().NormalizedOrZero() * settings.DialogueDistance;
        for (int i = 0; i < actor.Owner.Components.Count; i++)
        {
            // A keeper has two minds; only one of them is at work.
            if (actor.Owner.Components[i] is not IDialoguePartner candidate || !actor.Owner.Components[i].Enabled) continue;
            candidate.BreakOffGesture();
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
