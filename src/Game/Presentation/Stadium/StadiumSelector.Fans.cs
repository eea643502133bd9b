using Whistlemark.Art.Kits;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Presentation;

/// <summary>The colour that the home crowd wears.</summary>
public sealed partial class StadiumSelector
{
    private const string MatchFanColorIndexKey = "CurrentMatchFanColorIndex";

    private bool hasResolvedMatchFanMaterial;
    private int resolvedMatchFanMaterialIndex = -1;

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
        DressCrowd(activeStadium);
        if (logSelection) Log.Debug($"[StadiumSelector] MatchColorFans -> {worn.Name} | Home={Match.MatchDataTransfer.HomeTeam}", this);
    }

    /// <summary>Gives people and flags in the stands the colours of today's teams.</summary>
    internal static void DressCrowd(SceneObject stadium)
    {
        WearOwnColours(FindChildRecursive(stadium, "MatchColorFans"), Match.MatchDataTransfer.HomeTeam);
        WearOwnColours(FindChildRecursive(stadium, StadiumModel.FlagsName), Match.MatchDataTransfer.HomeTeam);
        WearOwnColours(FindChildRecursive(stadium, "AwayFans"), Match.MatchDataTransfer.AwayTeam);
    }

    /// <summary>
    /// There are clothes in seven colours only; people still come in those of their club's kit. Far off dark cloth would
    /// be lost among the seats, so it is lighter than on the pitch, and more of them wear the brighter colour.
    /// </summary>
    private static void WearOwnColours(SceneObject? fans, string? club)
    {
        if (fans is null || Catalogue.Clubs.Find(club ?? "") is not { } known) return;
        var (first, second) = (known.Kit.Shirt, known.Kit.Second);
        bool isDark = KitCut.Brightness(first) < 0.22f;
        foreach (var renderer in fans.GetAllInChildren<Renderer>(includeInactive: true))
        {
            renderer.Overrides.SetColour("_Color", Seen(first));
            renderer.Overrides.SetColour("_SecondColor", Seen(second));
            if (isDark) renderer.Overrides.SetFloat("_SecondShare", KitCut.Brightness(second) > 0.3f ? 0.55f : 0.35f);
        }

        static Colour Seen(Colour colour) => Colour.Lerp(colour, Colour.White, 0.08f + 0.6f * MathF.Max(0f, 0.24f - KitCut.Brightness(colour)));
    }

    private int ResolveMatchFanMaterialIndex(SceneObject activeStadium, Material?[] fanMaterials)
    {
        if (hasResolvedMatchFanMaterial) return resolvedMatchFanMaterialIndex;
        hasResolvedMatchFanMaterial = true;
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
        return resolvedMatchFanMaterialIndex = chosen;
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
