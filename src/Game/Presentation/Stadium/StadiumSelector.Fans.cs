using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Presentation;

/// <summary>The colour that the home crowd wears.</summary>
public sealed partial class StadiumSelector
{
    private const string MatchFanColorIndexKey = "CurrentMatchFanColorIndex";

    private bool _hasResolvedMatchFanMaterial;
    private int _resolvedMatchFanMaterialIndex = -1;

    public bool enableMatchColorFans = true;
    public string matchColorFansPath = "Fans/MatchColorFans";

    /// <summary>The clothes to choose from; those of the game unless the scene has its own.</summary>
    public MatchColorFanPalette? matchColorFanPalette;

    private void ApplyMatchColorFans(SceneObject? activeStadium)
    {
        if (!enableMatchColorFans || !activeStadium.IsAlive()) return;
        if ((FindRelativeTransform(activeStadium, matchColorFansPath) ?? FindChildRecursive(activeStadium, "MatchColorFans")) is not { } fans)
        {
            Miss($"{activeStadium.Name} içinde '{matchColorFansPath}' bulunamadı.");
            return;
        }

        matchColorFanPalette ??= MatchColorFanPalette.Load();
        var materials = matchColorFanPalette?.materials ?? [];
        int index = ResolveMatchFanMaterialIndex(activeStadium, materials);
        if (index < 0 || index >= materials.Length || materials[index] is not { } worn) return;
        fans.DressAll(worn);
        WearOwnColours(fans, Match.MatchDataTransfer.HomeTeam);
        WearOwnColours(FindChildRecursive(activeStadium, "AwayFans"), Match.MatchDataTransfer.AwayTeam);
        if (logSelection) Log.Debug($"[StadiumSelector] MatchColorFans -> {worn.Name} | Home={Match.MatchDataTransfer.HomeTeam}", this);
    }

    /// <summary>
    /// There are clothes in seven colours only; people still come in those of their club's kit. Far off dark cloth would
    /// be lost among the seats, so it is a little lighter than on the pitch.
    /// </summary>
    private static void WearOwnColours(SceneObject? fans, string? club)
    {
        if (fans is null || Catalogue.Clubs.Find(club ?? "") is not { } known) return;
        foreach (var renderer in fans.GetAllInChildren<Renderer>(includeInactive: true))
        {
            renderer.Overrides.SetColour("_Color", Colour.Lerp(known.Kit.Shirt, Colour.White, 0.1f));
            renderer.Overrides.SetColour("_SecondColor", Colour.Lerp(known.Kit.Second, Colour.White, 0.1f));
        }
    }

    private int ResolveMatchFanMaterialIndex(SceneObject activeStadium, Material?[] fanMaterials)
    {
        if (_hasResolvedMatchFanMaterial) return _resolvedMatchFanMaterialIndex;
        _hasResolvedMatchFanMaterial = true;
        int[] usable = [.. Enumerable.Range(0, fanMaterials.Length).Where(i => fanMaterials[i].IsAlive())];
        if (usable.Length == 0)
        {
            Miss("MatchColorFans için taraftar materyali tanımlı değil.");
            return -1;
        }

        int saved = Settings.GetNumber(MatchFanColorIndexKey, -1);
        int chosen = ShouldReuseExistingMatchPalette() && usable.Contains(saved) ? saved : ResolveHomeTeamFanMaterialIndex(activeStadium, fanMaterials);
        if (chosen < 0) chosen = Chance.Pick(usable);
        Settings.Set(MatchFanColorIndexKey, chosen);
        Settings.Save();
        return _resolvedMatchFanMaterialIndex = chosen;
    }

    /// <summary>Clothes of the same family as the home club's own seats or, failing that, its second colour; -1 for none.</summary>
    private int ResolveHomeTeamFanMaterialIndex(SceneObject activeStadium, Material?[] fanMaterials)
    {
        if (TryFindHomeTeamPresentation(activeStadium) is not { HasPalette: true } home) return -1;
        var palette = StadiumPalette.BuiltIn[NormalizePaletteIndex(home.paletteIndex)];
        var family = MatchFanColorFamilies.Of(palette.seatColor);
        if (family == MatchFanColorFamily.Unknown) family = MatchFanColorFamilies.Of(palette.accentColor);
        return family == MatchFanColorFamily.Unknown
            ? -1
            : Array.FindIndex(fanMaterials, material => material.IsAlive() && MatchFanColorFamilies.Of(material.Name) == family);
    }
}
