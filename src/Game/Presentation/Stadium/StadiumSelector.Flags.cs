using Whistlemark.Catalogue;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

/// <summary>The flags of the two nations over the seats, at the world cup.</summary>
public sealed partial class StadiumSelector
{
    public List<TeamFlagMaterial?> worldCupCountryFlagMaterials = [];
    public string teamTribunFlagPath = "TeamTribunFlag";
    public string homeTeamTribunFlagPath = "TeamTribunFlag/homeTeamFlag";
    public string awayTeamTribunFlagPath = "TeamTribunFlag/awayTeamFlag";

    private void ApplyWorldCupTribunFlags(SceneObject? activeStadium)
    {
        foreach (var stadium in BothStadiums()) HideTeamTribunFlag(stadium);
        if (!activeStadium.IsAlive() || !IsWorldCupMatch()) return;
        if (FindTeamTribunFlagTransform(activeStadium) is not { } flags)
        {
            Miss($"{activeStadium.Name} içinde '{teamTribunFlagPath}' bulunamadı.");
            return;
        }

        if (FlagOf(MatchDataTransfer.HomeTeam) is not { } homeFlag || FlagOf(MatchDataTransfer.AwayTeam) is not { } awayFlag)
        {
            Miss($"Dünya Kupası tribün bayrağı materyali eksik. Home='{MatchDataTransfer.HomeTeam}', Away='{MatchDataTransfer.AwayTeam}'.");
            return;
        }

        var home = FindTeamTribunChildTransform(activeStadium, flags, homeTeamTribunFlagPath, "homeTeamFlag");
        var away = FindTeamTribunChildTransform(activeStadium, flags, awayTeamTribunFlagPath, "awayTeamFlag");
        if (home is null || away is null)
        {
            Miss("TeamTribunFlag altında homeTeamFlag veya awayTeamFlag bulunamadı.");
            return;
        }

        home.DressAll(homeFlag);
        away.DressAll(awayFlag);
        flags.SetActive(true);
    }

    private bool IsWorldCupMatch() => MatchDataTransfer.IsWorldCupKnockoutMatch || runtimeLeagueIndex == Leagues.WorldCupIndex
        || SelectedLeague.IsWorldCup || Settings.GetNumber(LeagueKey, -1) == Leagues.WorldCupIndex;

    /// <summary>The first entry of a nation decides, even when it has no flag.</summary>
    private Material? FlagOf(string? teamName) => string.IsNullOrEmpty(teamName)
        ? null
        : worldCupCountryFlagMaterials.Find(entry => entry is not null && AreTeamNamesEqual(entry.teamName, teamName))?.flagMaterial.OrNone();

    private void HideTeamTribunFlag(SceneObject stadium) => FindTeamTribunFlagTransform(stadium)?.SetActive(false);

    private SceneObject? FindTeamTribunFlagTransform(SceneObject stadium) =>
        FindRelativeTransform(stadium, teamTribunFlagPath) ?? FindChildRecursive(stadium, "TeamTribunFlag");

    private static SceneObject? FindTeamTribunChildTransform(SceneObject stadiumRoot, SceneObject teamTribunFlag, string relativePath,
        string fallbackChildName) =>
        FindRelativeTransform(stadiumRoot, relativePath) ?? teamTribunFlag.Child(fallbackChildName) ?? FindChildRecursive(teamTribunFlag, fallbackChildName);
}

internal static class Dressing
{
    /// <summary>Gives everything below an object one material, in each of its places.</summary>
    public static void DressAll(this SceneObject root, Material material)
    {
        foreach (var renderer in root.GetAllInChildren<Renderer>(includeInactive: true))
            renderer.SharedMaterials = [.. Enumerable.Repeat(material, Math.Max(1, renderer.SharedMaterials.Length))];
    }
}
