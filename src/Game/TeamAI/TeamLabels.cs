using Whistlemark.Match;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.TeamAI;

/// <summary>Clubs, ends of the pitch and what the log calls them. The clubs change ends at half time.</summary>
public static class TeamLabels
{
    public const string Home = "Home";
    public const string Away = "Away";
    public const string Unknown = "Unknown";

    public static TeamSide HomeSide => TeamSetup.isSecondHalf ? TeamSide.B : TeamSide.A;

    public static TeamSide AwaySide => TeamSetup.isSecondHalf ? TeamSide.A : TeamSide.B;

    public static TeamSide SideOf(MatchDialogueLogicalTeam team) => team == MatchDialogueLogicalTeam.Home ? HomeSide : AwaySide;

    public static TeamSide Opposite(this TeamSide side) => side == TeamSide.A ? TeamSide.B : TeamSide.A;

    public static MatchDialogueLogicalTeam TeamAt(TeamSide side) =>
        side == HomeSide ? MatchDialogueLogicalTeam.Home : MatchDialogueLogicalTeam.Away;

    public static string ClubAt(TeamSide side) => (side == HomeSide ? MatchDataTransfer.HomeTeam : MatchDataTransfer.AwayTeam) ?? "";

    public static string TeamSideToHomeAway(TeamSide side) => TeamIndexToHomeAway((int)side);

    /// <summary>For a side as a number, where 0 is nobody.</summary>
    public static string TeamIndexToHomeAway(int side) =>
        side is not (1 or 2) ? Unknown : (TeamSide)side == HomeSide ? Home : Away;
}
