/*
 * Turns possession into a role for the available players of one team, and in defence settles who
 * goes against the opposing carrier. Assign brings the available list up to date, picks one
 * chaser, hands out the roles and only then lets the defence give its tasks.
 */
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>Gives everybody his role in open play: one has the ball or goes for it, the others attack or defend.</summary>
internal static class RoleAssignment
{
    public static void Assign(Team team, Possession possession, DefenceValues values, bool trustsPossessor)
    {
        team.CountAvailable();
        if (team.Available.Count == 0) return;
        bool hasBall = possession.Holder == team;
        var nearest = team.Side == TeamAIManager.TeamSide.A ? possession.NearestA : possession.NearestB;
        // Also null when the other team holds the ball but its carrier cannot be challenged; the
        // side then still defends, with a plain seeker and no defensive tasks.
        var against = possession.Holder == team.Opponents && possession.Carrier.CanChallenge() ? possession.Carrier : null;

        AIPlayerController? chaser = null;
        if (against is null)
        {
            team.Defence.Clear(team);
            if (hasBall && trustsPossessor && possession.Carrier.CanChallenge()) chaser = possession.Carrier;
        }
        else
        {
            team.Defence.Refresh(team, against, values);
            chaser = team.Defence.Primary;
        }

        chaser ??= nearest.CanChallenge() ? nearest : team.Available[0];
        foreach (var player in team.Available)
        {
            if (player == chaser) player.TakeRole(hasBall ? AIRole.BallCarrier : AIRole.BallSeeker);
            else player.TakeRole(hasBall ? AIRole.Attacker : AIRole.Defender);
        }

        if (against is not null) team.Defence.Give(team, values);
    }
}
