using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Presentation;

/// <summary>The colours of the stadium, which the home club has a say in.</summary>
public sealed partial class StadiumSelector
{
    private const string MatchPaletteIndexKey = "CurrentMatchStadiumPaletteIndex";

    private readonly Dictionary<Renderer, Material[]> originalRendererMaterials = [];
    private readonly List<Material> recolouredMaterials = [];
    private bool hasResolvedPalette;
    private int resolvedPaletteIndex = -1;
    private SceneObject? lastStyledStadium;
    private int lastAppliedPaletteIndex = -1;

    /// <summary>Recolours a stadium. Without <paramref name="force"/>, one that already has these colours is left alone.</summary>
    public void ApplyPaletteToStadium(SceneObject? activeStadium, int paletteIndex, bool force)
    {
        if (!activeStadium.IsAlive()) return;
        int index = NormalizePaletteIndex(paletteIndex);
        if (!force && lastStyledStadium == activeStadium && lastAppliedPaletteIndex == index) return;

        CacheOriginalRendererMaterials(activeStadium);
        var palette = StadiumPalette.BuiltIn[index];
        Material[] before = [.. recolouredMaterials];
        recolouredMaterials.Clear();
        var copies = new Dictionary<(Material Source, StadiumMaterialRole Role), Material>();
        foreach (var renderer in activeStadium.GetAllInChildren<Renderer>(includeInactive: true))
        {
            Material[] materials = [.. originalRendererMaterials[renderer]];
            if (materials.Length == 0) continue;
            if (!palette.useOriginalMaterials)
                for (int slot = 0; slot < materials.Length; slot++) materials[slot] = Recoloured(renderer, materials[slot], palette, copies);
            if (!renderer.SharedMaterials.AsSpan().SequenceEqual(materials)) renderer.SharedMaterials = materials;
        }

        foreach (var material in before) material.Destroy();
        lastStyledStadium = activeStadium;
        lastAppliedPaletteIndex = index;
    }

    /// <summary>A palette other than the last match's, all of them equally likely.</summary>
    internal static int PickPaletteIndex(int previousIndex)
    {
        int count = StadiumPalette.BuiltIn.Length, drawn = Chance.Range(0, count);
        return drawn != NormalizePaletteIndex(previousIndex) ? drawn : (drawn + Chance.Range(1, count)) % count;
    }

    internal static int NormalizePaletteIndex(int index) => index < 0 ? 0 : index % StadiumPalette.BuiltIn.Length;

    private void ApplyPaletteToStadium(SceneObject? activeStadium)
    {
        int index = ResolveMatchPaletteIndex(activeStadium);
        if (index >= 0) ApplyPaletteToStadium(activeStadium, index, force: false);
    }

    private int ResolveMatchPaletteIndex(SceneObject? activeStadium)
    {
        if (hasResolvedPalette) return resolvedPaletteIndex;
        hasResolvedPalette = true;
        int saved = Settings.GetNumber(MatchPaletteIndexKey, -1);
        if (ShouldReuseExistingMatchPalette()) return resolvedPaletteIndex = NormalizePaletteIndex(saved);

        resolvedPaletteIndex = TryGetHomeTeamPresentation(activeStadium) is { HasPalette: true } home
            ? NormalizePaletteIndex(home.paletteIndex)
            : PickPaletteIndex(saved);
        Settings.Set(MatchPaletteIndexKey, resolvedPaletteIndex);
        Settings.Save();
        return resolvedPaletteIndex;
    }

    /// <summary>Renderers that share a material go on sharing its copy.</summary>
    private Material Recoloured(Renderer renderer, Material source, in StadiumPalette palette, Dictionary<(Material, StadiumMaterialRole), Material> copies)
    {
        var role = StadiumMaterialRoles.Of(renderer.Name, source.Name);
        if (role == StadiumMaterialRole.Unknown) return source;
        if (copies.TryGetValue((source, role), out var copy)) return copy;
        copy = new Material(source) { Name = $"{StadiumMaterialRoles.SanitizeMaterialName(source.Name)}_{palette.name}" };
        ApplyColor(copy, palette.GetColorForRole(role), role);
        recolouredMaterials.Add(copy);
        return copies[(source, role)] = copy;
    }

    private static void ApplyColor(Material material, Colour targetColor, StadiumMaterialRole role)
    {
        if (role == StadiumMaterialRole.Seats && material.GetTexture("_MainTex") is { } pattern && NeutralTextures.Of(pattern) is { } grey)
            material.SetTexture("_MainTex", grey);
        if (material.Has("_Color")) material.SetColour("_Color", targetColor);
        if (material.Has("_BaseColor")) material.SetColour("_BaseColor", targetColor);
        const float Glow = 0.25f;
        if (material.Has("_EmisColor"))
            material.SetColour("_EmisColor", new Colour(targetColor.R * Glow, targetColor.G * Glow, targetColor.B * Glow, targetColor.A * Glow));
    }

    private void CacheOriginalRendererMaterials(SceneObject stadiumRoot)
    {
        foreach (var renderer in stadiumRoot.GetAllInChildren<Renderer>(includeInactive: true))
            if (!originalRendererMaterials.ContainsKey(renderer)) originalRendererMaterials[renderer] = [.. renderer.SharedMaterials];
    }

    private void DestroyRecolouredMaterials()
    {
        foreach (var material in recolouredMaterials) material.Destroy();
        recolouredMaterials.Clear();
    }
}
