using Whistlemark.Engine.Rendering;

namespace Whistlemark.Art.Stadium;

/// <summary>The colours in which a crowd dresses, each with a second one for scarves and caps.</summary>
public static class CrowdClothes
{
    public static readonly IReadOnlyList<Material> All =
    [
        Cloth("Fans_Blue", "#2E5FC0", "#DDE6F5"),
        Cloth("Fans_Brown", "#B8742C", "#2B2F33"),
        Cloth("Fans_Pink", "#E88AAE", "#F6F1F3"),
        Cloth("Fans_Purple", "#7A2C58", "#8FB9DA"),
        Cloth("Fans_Red", "#C62F39", "#F2EEE8"),
        Cloth("Fans_White", "#E9ECEC", "#2A2F35"),
        Cloth("Fans_Yellow", "#EDC331", "#23272C"),
    ];

    /// <summary>Those who came with the visitors, and those who came for the football.</summary>
    public static readonly Material Visitors = Cloth("Fans_Visitors", "#7F97AD", "#E6EBEF"),
        Everybody = new(Cloth("Fans_Everybody", "#9AA3AB", "#5C6B7A")) { ["_Loyalty"] = 0.25f, ["_Excitement"] = 0.25f };

    private static Material Cloth(string name, string colour, string second) =>
        new(name, StadiumShaders.Crowd) { Queue = RenderQueue.Crowd, Colour = Colour.Hex(colour), ["_SecondColor"] = Colour.Hex(second) };
}
