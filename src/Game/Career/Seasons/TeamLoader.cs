using Whistlemark.Catalogue;

namespace Whistlemark.Career;

/// <summary>The teams of a competition, in the order of their file.</summary>
public static class TeamLoader
{
    public static IReadOnlyList<Team> LoadTeams(League league)
    {
        if (league.Index == Leagues.WorldCupIndex) return WorldCupData.GetAllTeams(WorldCupData.LoadTeams());
        if (CareerFile.Load<TeamsFile>(league.TeamsResource) is { } file) return file.teams;
        Log.Error($"Takım JSON dosyası bulunamadı: {league.TeamsResource}.json");
        return [];
    }
}
