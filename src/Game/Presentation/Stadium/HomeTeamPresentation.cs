using Whistlemark.Engine.Rendering;

namespace Whistlemark.Presentation;

/// <summary>How a stadium presents itself when a certain club plays at home.</summary>
public sealed class HomeTeamPresentation
{
    public string teamName = "";
    public StadiumTypeFilter stadiumType;

    /// <summary>-1 for a club without colours of its own.</summary>
    public int paletteIndex = -1;

    public Material?[] choreographyMaterials = [];

    public bool HasPalette => paletteIndex >= 0;

    /// <summary>One of the club's banners; an empty place in the list passes on to the next one.</summary>
    public Material? GetChoreographyMaterial()
    {
        if (choreographyMaterials.Length <= 1) return choreographyMaterials.FirstOrDefault();
        int start = Chance.Range(0, choreographyMaterials.Length);
        for (int i = 0; i < choreographyMaterials.Length; i++)
            if (choreographyMaterials[(start + i) % choreographyMaterials.Length] is { } material) return material;
        return null;
    }
}

/// <summary>The stadium to which a club's presentation applies.</summary>
public enum StadiumTypeFilter
{
    Any,
    TypeA,
    TypeB,
}

/// <summary>The flag of a nation in the world cup.</summary>
public sealed record TeamFlagMaterial(string teamName, Material? flagMaterial);
