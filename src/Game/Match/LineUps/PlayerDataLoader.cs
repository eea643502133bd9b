using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Match;

/// <summary>Knows which club a name on the pitch belongs to.</summary>
public static class PlayerDataLoader
{
    private static List<TeamData>? playerDataCache;

    /// <summary>All rosters, read once; empty while the resource is missing.</summary>
    public static IReadOnlyList<TeamData> Teams
    {
        get
        {
            if (playerDataCache is null) LoadPlayerData();
            return playerDataCache ?? [];
        }
    }

    public static void LoadPlayerData()
    {
        if (Resources.Text("playerData") is { } text) playerDataCache = Json.Read<List<TeamData>>(text);
        else Log.Error("playerData.json Resources içinde bulunamadı!");
    }

    /// <summary>The one of the match's two clubs that has this player or coach; none when it is neither or both.</summary>
    public static string? GetTeamOfPlayer(string? playerName)
    {
        string? home = MatchDataTransfer.HomeTeam, away = MatchDataTransfer.AwayTeam;
        if (string.IsNullOrWhiteSpace(playerName) || string.IsNullOrWhiteSpace(home) || string.IsNullOrWhiteSpace(away) || home == away)
            return Excluded($"Invalid player or match teams: '{playerName}'");
        if (Teams.Count == 0) return Excluded($"Roster data unavailable for '{playerName}'");

        bool atHome = Plays(home), atAway = Plays(away);
        if (atHome == atAway) return Excluded($"Player '{playerName}' {(atHome ? "found in both match rosters" : "not found in either match roster")}");
        return atHome ? home : away;

        bool Plays(string team) => Teams.Any(club => club.teamName == team && club.Has(playerName));

        string? Excluded(string why)
        {
            Log.Warn($"[PlayerDataLoader] {why} ({home} vs {away}). Card excluded from team calculations.");
            return null;
        }
    }
}
