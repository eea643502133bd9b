using Whistlemark.Catalogue;

namespace Whistlemark.Match;

/// <summary>Finds out whom a scene object, or any part of one, stands for.</summary>
public static class MatchDialogueNpcIdentityResolver
{
    /// <summary>The person that a component belongs to, looked for on its object, above it and below it.</summary>
    public static bool TryResolveBoundIdentity(Component? source, out MatchDialogueNpcIdentity identity)
    {
        identity = default;
        if (!source.IsAlive()) return false;
        identity = Around<IHasIdentity>(source)?.Identity ?? default;
        // Before anybody has looked who is who, the line-up knows it.
        if (!identity.IsValid && Around<MatchDialogueNpcRosterSlot>(source) is { IsConfigured: true } slot) identity = slot.ToIdentity();
        return identity.IsValid;
    }

    /// <summary>An outfield player, if the name he wears is the one that the roster has at his place.</summary>
    public static bool TryResolveFieldPlayer(SceneObject player, string displayName, out MatchDialogueNpcIdentity identity)
    {
        identity = default;
        if (player.GetInParents<MatchDialogueNpcRosterSlot>() is not { IsConfigured: true, Role: DialogueActorRole.FieldPlayer } slot) return false;
        string? club = slot.LogicalTeam == MatchDialogueLogicalTeam.Home ? MatchDataTransfer.HomeTeam : MatchDataTransfer.AwayTeam;
        if (RosterOf(club) is not { } roster) return false;
        string[] names = slot.RosterSource == MatchDialogueRosterSource.Starting ? roster.startingPlayers : roster.benchPlayers;
        if (!NamesEqual(names.ElementAtOrDefault(slot.RosterIndex), displayName)) return false;
        identity = slot.ToIdentity();
        return identity.IsValid;
    }

    public static MatchDialogueLogicalTeam OppositeTeam(MatchDialogueLogicalTeam team) => team switch
    {
        MatchDialogueLogicalTeam.Home => MatchDialogueLogicalTeam.Away,
        MatchDialogueLogicalTeam.Away => MatchDialogueLogicalTeam.Home,
        _ => MatchDialogueLogicalTeam.None,
    };

    /// <summary>By number, for everybody is asked who he is every second, and that must cost no memory.</summary>
    private static TeamData? RosterOf(string? club)
    {
        var teams = PlayerDataLoader.Teams;
        for (int i = 0; i < teams.Count; i++)
            if (NamesEqual(teams[i].teamName, club)) return teams[i];
        return null;
    }

    private static T? Around<T>(Component source) where T : class =>
        source.Owner.GetInParents<T>(includeInactive: true) ?? source.Owner.GetInChildren<T>(includeInactive: true);

    private static bool NamesEqual(string? one, string? other) =>
        !string.IsNullOrWhiteSpace(one) && one.Trim().Equals(other?.Trim(), StringComparison.OrdinalIgnoreCase);
}
