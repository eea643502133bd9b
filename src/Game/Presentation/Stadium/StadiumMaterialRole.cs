/*
 * Finds a material's role by comparing its name with a table of beginnings and, if none fits, its
 * object's name with a table of words. Both tables are read from the top without regard to case
 * and the first hit wins, so the order of their rows is part of the rule.
 */
namespace Whistlemark.Presentation;

/// <summary>What a material is there for, and so which colour of a palette it takes.</summary>
public enum StadiumMaterialRole
{
    /// <summary>
    /// Has to stay the value zero: when no row fits, Array.Find returns a default entry, and its
    /// Role is then read as Unknown.
    /// </summary>
    Unknown,
    Seats,
    Accent,
    Bowl,
    RoofShade,
    Neutral,
    Detail,
}

/// <summary>Reads a material's role from its name, or from the name of the object that it covers.</summary>
internal static class StadiumMaterialRoles
{
    private const string CopyEnding = " (Instance)";

    /// <summary>In this order: some beginnings are part of others.</summary>
    private static readonly (StadiumMaterialRole Role, string[] Beginnings)[] byMaterial =
    [
        (StadiumMaterialRole.Seats, ["Seats", "seat_", "New Seat Material", "New Material 1"]),
        (StadiumMaterialRole.Bowl, ["stock_02", "brick_02"]),
        (StadiumMaterialRole.RoofShade, ["New Material 2", "concrete_02"]),
        (StadiumMaterialRole.Neutral, ["New Material 3", "concrete_01", "white"]),
        (StadiumMaterialRole.Detail, ["New Material 4", "bench_", "camera_mics", "vent"]),
        (StadiumMaterialRole.Accent, ["New Wall Material", "New Material", "stock_01", "brick_01", "signage_"]),
    ];

    /// <summary>
    /// These words may stand anywhere in the name. "bowl_red" comes before "bowl", or an object
    /// named "Bowl_Red_1" would be Bowl instead of Accent.
    /// </summary>
    private static readonly (StadiumMaterialRole Role, string[] Words)[] byRenderer =
    [
        (StadiumMaterialRole.Seats, ["seat"]),
        (StadiumMaterialRole.Accent, ["bowl_red", "red_top", "sign"]),
        (StadiumMaterialRole.Bowl, ["bowl", "stand", "shop"]),
        (StadiumMaterialRole.Neutral, ["beam", "rail", "step", "white"]),
        (StadiumMaterialRole.Detail, ["bench", "camera", "mic", "vent"]),
    ];

    public static StadiumMaterialRole Of(string rendererName, string materialName)
    {
        var role = OfMaterial(materialName);
        // The material's own name goes first: "Seats_Town" on an object named "bench" is still
        // Seats.
        return role != StadiumMaterialRole.Unknown ? role : OfRenderer(rendererName);
    }

    public static StadiumMaterialRole OfMaterial(string materialName)
    {
        string name = SanitizeMaterialName(materialName);
        // "New Material 3" stops at Neutral, while "New Material 7" falls through to the shorter
        // "New Material" and is Accent.
        return Array.Find(byMaterial,
            entry => Array.Exists(entry.Beginnings, beginning => name.StartsWith(beginning, StringComparison.OrdinalIgnoreCase))).Role;
    }

    public static StadiumMaterialRole OfRenderer(string rendererName) =>
        Array.Find(byRenderer, entry => Array.Exists(entry.Words, word => rendererName.Contains(word, StringComparison.OrdinalIgnoreCase))).Role;

    /// <summary>
    /// Takes off one ending, in exactly this spelling: "Seats_Town (Instance)" gives "Seats_Town".
    /// </summary>
    public static string SanitizeMaterialName(string materialName) =>
        materialName.EndsWith(CopyEnding, StringComparison.Ordinal) ? materialName[..^CopyEnding.Length] : materialName;
}
