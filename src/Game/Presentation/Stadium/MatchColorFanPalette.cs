using Whistlemark.Art.Stadium;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Presentation;

/// <summary>What home crowds wear. Each material's name says its colour; empty places are passed over.</summary>
public sealed class MatchColorFanPalette
{
    public Material?[] materials = [];

    /// <summary>The clothes that the game has.</summary>
    public static MatchColorFanPalette Load() => new() { materials = [.. CrowdClothes.All] };
}
