using System.Text;
using Whistlemark.Match;

namespace Whistlemark.Presentation;

public sealed partial class StadiumSelector
{
    /// <summary>
    /// Whether this load goes on with a match that has already shown its colours: a second half, or a knockout tie
    /// past its first half.
    /// </summary>
    internal static bool ShouldReuseExistingMatchPalette() =>
        TeamSetup.isSecondHalf || (MatchDataTransfer.IsWorldCupKnockoutMatch
            && MatchDataTransfer.CurrentKnockoutPhase >= MatchDataTransfer.KnockoutMatchPhase.RegulationSecondHalf);

    internal static bool AreTeamNamesEqual(string? left, string? right) =>
        string.Equals(NormalizeTeamName(left), NormalizeTeamName(right), StringComparison.OrdinalIgnoreCase);

    private static string NormalizeTeamName(string? value) => (value ?? "").Trim().Normalize(NormalizationForm.FormC);

    /// <summary>The home club's entry, unless clubs have no say in this scene.</summary>
    private HomeTeamPresentation? TryGetHomeTeamPresentation(SceneObject? activeStadium) =>
        enableHomeTeamPresentations ? TryFindHomeTeamPresentation(activeStadium) : null;

    /// <summary>The first entry of the home club that applies to the stadium in use.</summary>
    private HomeTeamPresentation? TryFindHomeTeamPresentation(SceneObject? activeStadium)
    {
        if (!activeStadium.IsAlive() || string.IsNullOrEmpty(MatchDataTransfer.HomeTeam)) return null;
        var type = GetStadiumTypeFilter(activeStadium);
        return homeTeamPresentations.Find(entry => entry is not null
            && (entry.stadiumType == StadiumTypeFilter.Any || entry.stadiumType == type) && AreTeamNamesEqual(entry.teamName, MatchDataTransfer.HomeTeam));
    }

    private StadiumTypeFilter GetStadiumTypeFilter(SceneObject stadium) =>
        stadium == stadiumTypeA || (stadium != stadiumTypeB && stadiumAIndices.Contains(runtimeLeagueIndex))
            ? StadiumTypeFilter.TypeA : StadiumTypeFilter.TypeB;

    private static SceneObject? FindRelativeTransform(SceneObject? root, string path) => !root.IsAlive() || path.Length == 0 ? null : root.Child(path);

    /// <summary>The first object of that name at any depth, in whatever case it is written.</summary>
    private static SceneObject? FindChildRecursive(SceneObject? root, string childName)
    {
        if (!root.IsAlive() || childName.Length == 0) return null;
        foreach (var child in root.Transform.Children)
        {
            if (string.Equals(child.Owner.Name, childName, StringComparison.OrdinalIgnoreCase)) return child.Owner;
            if (FindChildRecursive(child.Owner, childName) is { } found) return found;
        }

        return null;
    }
}
