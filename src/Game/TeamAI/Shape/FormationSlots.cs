using System.Numerics;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.TeamAI;

/// <summary>Gives everybody of a team his line, his side and his place in them. They last the whole half.</summary>
internal static class FormationSlots
{
    private static readonly int lines = Enum.GetValues<FootballLineGroup>().Length;

    public static void RememberHomes(Team team)
    {
        foreach (var player in team.Players)
            if (player.IsInPlay()) team.PostOf(player).Home = player.Place();
    }

    /// <summary>Where he stands at kick-off; where he is now for one who has no such place.</summary>
    public static Vector3 HomeOf(Team team, AIPlayerController player) =>
        team.PostOf(player).Home is { } home ? home.WithY(player.Place().Y) : player.Place();

    /// <summary>Somebody has no place yet, or what the scene says about him has changed.</summary>
    public static bool NeedsDerivation(Team team)
    {
        foreach (var player in team.Players)
            if (player.IsInPlay() && player.NeedsFootballPositionAssignmentRefresh()) return true;
        return false;
    }

    public static void Derive(Team team, FormationValues values, FieldBounds bounds)
    {
        if (!team.TryGetField(out var field)) return;
        float halfWidth = MathF.Max(bounds.HalfExtent(field.Aside), 1f);
        Span<float> depths = stackalloc float[lines];
        Span<int> counts = stackalloc int[lines];
        foreach (var player in team.Players)
        {
            if (!player.IsAlive()) continue;
            var slot = SlotHome(team, player);
            float aside = Math.Clamp(field.AsideOf(slot) / halfWidth, -1f, 1f), depth = DepthOf(slot, field);
            float share = depth / field.Length;
            var line = share <= values.backLineDepthThreshold ? FootballLineGroup.BackLine
                : share <= values.midfieldDepthThreshold ? FootballLineGroup.Midfield : FootballLineGroup.ForwardLine;
            var side = aside < -values.sideGroupThreshold ? FootballSideGroup.Left
                : aside > values.sideGroupThreshold ? FootballSideGroup.Right : FootballSideGroup.Center;
            player.ConfigureFootballPositionSlot(line, side, aside, 0f);
            depths[(int)player.CurrentFootballLineGroup] += depth;
            counts[(int)player.CurrentFootballLineGroup]++;
        }

        // Now that each line is known, how far before or behind it everybody stands.
        foreach (var player in team.Players)
        {
            if (!player.IsAlive()) continue;
            var line = player.CurrentFootballLineGroup;
            float ahead = DepthOf(SlotHome(team, player), field) - depths[(int)line] / counts[(int)line];
            player.ConfigureFootballPositionSlot(line, player.CurrentFootballSideGroup, player.FootballSlotLateral, ahead);
        }
    }

    private static float DepthOf(Vector3 place, in FieldFrame field) => Math.Clamp(field.DepthOf(place), 0f, field.Length);

    private static Vector3 SlotHome(Team team, AIPlayerController player)
    {
        var home = HomeOf(team, player);
        return new Vector3(player.lockToLane ? player.laneX : home.X, home.Y, player.lockRowToSpawn ? player.rowZSpawn : home.Z);
    }
}
