namespace Whistlemark.Match;

// Substitutions already made: the next half's line-ups are put right from these.
public static partial class MatchDataTransfer
{
    public static List<SubstitutionSnapshot> CompletedSubstitutions => Now.CompletedSubstitutions;

    public enum SubstitutionTeamIdentity
    {
        Unknown = 0,
        Home = 1,
        Away = 2,
    }

    public static void ClearSubstitutionState() => CompletedSubstitutions.Clear();

    public static void RegisterCompletedSubstitution(int teamSide, int teamIndex, string? outgoingObjectName, string? incomingObjectName) =>
        RegisterCompletedSubstitution(teamSide, teamIndex, outgoingObjectName, incomingObjectName, SubstitutionTeamIdentity.Unknown, "");

    /// <summary>Notes who came on in which slot; the newest substitution of a slot takes the place of older ones.</summary>
    public static void RegisterCompletedSubstitution(
        int teamSide, int teamIndex, string? outgoingObjectName, string? incomingObjectName, SubstitutionTeamIdentity teamIdentity, string? teamName)
    {
        if (teamIndex < 0 || string.IsNullOrEmpty(incomingObjectName)) return;
        CompletedSubstitutions.RemoveAll(known => known.teamIndex == teamIndex && IsSameSubstitutionTeam(known, teamSide, teamIdentity, teamName));
        CompletedSubstitutions.Add(new SubstitutionSnapshot
        {
            teamSide = teamSide,
            teamIdentity = teamIdentity,
            teamName = teamName ?? "",
            teamIndex = teamIndex,
            outgoingObjectName = outgoingObjectName ?? "",
            incomingObjectName = incomingObjectName,
        });
    }

    public static bool IsSameSubstitutionTeam(SubstitutionSnapshot? snapshot, int teamSide, SubstitutionTeamIdentity teamIdentity, string? teamName)
    {
        if (snapshot is null) return false;
        if (teamIdentity != SubstitutionTeamIdentity.Unknown && teamIdentity == snapshot.teamIdentity) return true;
        if (!string.IsNullOrEmpty(teamName) && string.Equals(teamName, snapshot.teamName, StringComparison.OrdinalIgnoreCase)) return true;
        return snapshot.teamIdentity == SubstitutionTeamIdentity.Unknown && snapshot.teamSide == teamSide;
    }

    public sealed class SubstitutionSnapshot
    {
        /// <summary>The end of the pitch as a number, which changes hands at half time; the identity does not.</summary>
        public int teamSide;

        public SubstitutionTeamIdentity teamIdentity;
        public string teamName = "";
        public int teamIndex;
        public string outgoingObjectName = "";
        public string incomingObjectName = "";
    }
}
