namespace Whistlemark.Dialogue;

/// <summary>Finds out whom a scene object, or any part of one, stands for.</summary>
public static class MatchDialogueNpcIdentityResolver
{
    /// <summary>The person that a component belongs to, looked for on its object, above it and below it.</summary>
    public static bool TryResolveBoundIdentity(Component? source, out MatchDialogueNpcIdentity identity)
    {
        identity = default;
        if (!source.IsAlive()) return false;
        var slot = source.Owner.GetInParents<MatchDialogueNpcRosterSlot>(includeInactive: true)
            ?? source.Owner.GetInChildren<MatchDialogueNpcRosterSlot>(includeInactive: true);
        if (slot is not { IsConfigured: true }) return false;
        identity = slot.ToIdentity();
        return identity.IsValid;
    }

    public static MatchDialogueLogicalTeam OppositeTeam(MatchDialogueLogicalTeam team) => team switch
    {
        MatchDialogueLogicalTeam.Home => MatchDialogueLogicalTeam.Away,
        MatchDialogueLogicalTeam.Away => MatchDialogueLogicalTeam.Home,
        _ => MatchDialogueLogicalTeam.None,
    };
}
