using Whistlemark.Match;

namespace Whistlemark.TeamAI;

/// <summary>Each half begins with the starters in their places; who was changed before is changed again at once.</summary>
internal static class EarlierSubstitutions
{
    public static void Restore(TeamAIManager manager)
    {
        foreach (var change in MatchDataTransfer.CompletedSubstitutions)
        {
            var team = manager.TeamOf(SideOf(change));
            int index = team.Players.FindIndex(player => player.Name == change.outgoingObjectName);
            // A substitute who was himself replaced stands in the list under the name of his predecessor.
            if (index < 0) index = change.teamIndex;
            if (index < 0 || index >= team.Players.Count || SceneManager.FindByName(change.incomingObjectName) is not { } bench) continue;

            var starter = team.Players[index];
            var substitute = SubstituteSetup.Equip(bench, starter, manager, team);
            substitute.Transform.SetPose(starter.Place(), starter.Transform.Rotation);
            substitute.CopyFormationLocksFrom(starter);
            SubstituteSetup.Show(substitute, isOnPitch: true, plays: true);
            team.Players[index] = substitute;
            starter.Owner.SetActive(false);
        }
    }

    /// <summary>The club's side in this half, whatever it was when the change was made.</summary>
    private static TeamAIManager.TeamSide SideOf(MatchDataTransfer.SubstitutionSnapshot change)
    {
        if (change.teamIdentity == MatchDataTransfer.SubstitutionTeamIdentity.Home || IsClub(MatchDataTransfer.HomeTeam)) return TeamLabels.HomeSide;
        if (change.teamIdentity == MatchDataTransfer.SubstitutionTeamIdentity.Away || IsClub(MatchDataTransfer.AwayTeam)) return TeamLabels.AwaySide;
        return change.teamSide == (int)TeamAIManager.TeamSide.B ? TeamAIManager.TeamSide.B : TeamAIManager.TeamSide.A;

        bool IsClub(string? name) => !string.IsNullOrWhiteSpace(name) && name.Trim().Equals(change.teamName.Trim(), StringComparison.OrdinalIgnoreCase);
    }
}
