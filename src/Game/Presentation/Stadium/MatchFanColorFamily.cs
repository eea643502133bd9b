/*
 * Sorts colours by hue, saturation and value, and material names by the words in them, into the
 * same families, so that the two can be compared.
 */
namespace Whistlemark.Presentation;

public enum MatchFanColorFamily
{
    Unknown,
    Blue,
    Brown,
    Pink,
    Purple,
    Red,
    White,
    Yellow,
}

/// <summary>Sorts colours, and materials by their names, into the few families in which crowds dress.</summary>
internal static class MatchFanColorFamilies
{
    public static MatchFanColorFamily Of(Colour colour)
    {
        var (hue, saturation, value) = colour.ToHsv();
        // Hue says little about a near grey, so brightness decides: a value of 0.9 is White, 0.3
        // is Unknown.
        if (saturation <= 0.18f) return value >= 0.55f ? MatchFanColorFamily.White : MatchFanColorFamily.Unknown;
        // The first fitting range wins. Red lies at both ends of the circle: 0.02 and 0.98 are
        // both Red.
        return hue switch
        {
            < 0.045f or >= 0.965f => MatchFanColorFamily.Red,
            < 0.12f => MatchFanColorFamily.Brown,
            < 0.2f => value < 0.58f ? MatchFanColorFamily.Brown : MatchFanColorFamily.Yellow,
            // Nobody sells green or turquoise scarves here.
            < 0.48f => MatchFanColorFamily.Unknown,
            < 0.7f => MatchFanColorFamily.Blue,
            < 0.9f => MatchFanColorFamily.Purple,
            _ => value >= 0.7f && saturation <= 0.7f ? MatchFanColorFamily.Pink : MatchFanColorFamily.Purple,
        };
    }

    public static MatchFanColorFamily Of(string materialName)
    {
        // Runs through the enum from Blue to Yellow, so a name with both "Red" and "White" is Red.
        for (var family = MatchFanColorFamily.Blue; family <= MatchFanColorFamily.Yellow; family++)
            if (materialName.Contains(family.ToString(), StringComparison.OrdinalIgnoreCase)) return family;
        return MatchFanColorFamily.Unknown;
    }
}
