/*
 * Holds sets of six stadium colours and answers which of them a material role takes. The built-in
 * sets are made once, when the type is initialised, by reading hex texts through two small local
 * functions. The first set differs from the rest: it is all white and carries the flag that tells
 * its user to leave the stadium's materials alone.
 */
namespace Whistlemark.Presentation;

/// <summary>The colours in which a stadium is painted for a match.</summary>
public readonly record struct StadiumPalette(
    string name, Colour seatColor, Colour accentColor, Colour bowlColor, Colour roofShadeColor, Colour neutralColor, Colour detailColor)
{
    /// <summary>Leave the stadium as it was built.</summary>
    public bool useOriginalMaterials { get; init; }

    /// <summary>
    /// One array shared by all its readers, so writing to an element changes that palette for
    /// everyone. A palette added in the middle moves those after it to other indices.
    /// </summary>
    public static readonly StadiumPalette[] BuiltIn = CreateBuiltInPalettes();

    /// <summary>
    /// Doesn't look at useOriginalMaterials, so a caller has to check that flag itself; the first
    /// built-in palette answers white for every role. Unknown, and any value not listed here, gives
    /// white too. For "Porto Blue", Seats gives #1D4D98 and Accent #D9E0E7.
    /// </summary>
    public Colour GetColorForRole(StadiumMaterialRole role) => role switch
    {
        StadiumMaterialRole.Seats => seatColor,
        StadiumMaterialRole.Accent => accentColor,
        StadiumMaterialRole.Bowl => bowlColor,
        StadiumMaterialRole.RoofShade => roofShadeColor,
        StadiumMaterialRole.Neutral => neutralColor,
        StadiumMaterialRole.Detail => detailColor,
        _ => Colour.White,
    };

    private static StadiumPalette[] CreateBuiltInPalettes()
    {
        // Only the first entry sets useOriginalMaterials; those made through Of keep its default,
        // false.
        return
        [
            new("Original Colors", Colour.White, Colour.White, Colour.White, Colour.White, Colour.White, Colour.White) { useOriginalMaterials = true },
            Of("London Red", "#A23A42", "#E7E0D7", "#5A6470", "#474C54", "#CBD0D5", "#2D343C"),
            Of("Madrid White", "#D7DBE0", "#2D4D86", "#5A6674", "#495058", "#E5E7E8", "#29323B"),
            Of("Amsterdam Red", "#B82431", "#ECE7DF", "#59626E", "#4B4F56", "#D5D7D9", "#30353C"),
            Of("Marseille Sky", "#7AA8D3", "#EFF3F5", "#5B7181", "#4E545B", "#D9DEE2", "#2B343D"),
            Of("Dortmund Yellow", "#C9AB34", "#262A2F", "#5B6168", "#4A4E54", "#D0D0CB", "#252B32"),
            Of("Porto Blue", "#1D4D98", "#D9E0E7", "#43607C", "#48505A", "#CDD3D9", "#26313A"),
            Of("Lisbon Green", "#2E6848", "#E8EDE7", "#55626C", "#4D535A", "#CFD4D1", "#2E373E"),
            Of("Claret Bowl", "#7A2E44", "#82A9C4", "#4E5A69", "#4A5058", "#CEC9C4", "#2C313A"),
            Of("Bilbao Red", "#9D2830", "#F0ECE4", "#626C77", "#4E5158", "#D8D5CF", "#30343C"),
            Of("Istanbul Navy", "#214777", "#C39A4A", "#365675", "#484F57", "#CDD2D7", "#27313B"),
            Of("Nordic Teal", "#2E6E79", "#DEE7E9", "#4C626A", "#4C5259", "#D1D7D9", "#2B343C"),
            Of("Alpine Slate", "#5D6874", "#BAC5CF", "#434E58", "#3F474F", "#D8DADC", "#252E35"),
            Of("Turin Mono", "#D9DBDC", "#23272B", "#525A62", "#424850", "#E3E4E4", "#232A31"),
            Of("Naples Azure", "#53A4D9", "#F1F4F5", "#5A7080", "#4A5158", "#D6DBDE", "#29333B"),
            Of("Glasgow Green", "#2F7A4E", "#F0F3ED", "#56646A", "#4A4F55", "#D1D6D1", "#2C363D"),
            Of("Valencia Orange", "#C77A2E", "#2B2F33", "#58606A", "#464C53", "#D1D3D3", "#252C33"),
            Of("Bordeaux Blue", "#315B88", "#D9D2C6", "#4F6170", "#454C54", "#D4D4D1", "#29323A"),
            Of("Prague Maroon", "#7F3144", "#E5DDD2", "#58616B", "#474D54", "#D2D0CB", "#2C343B"),
            Of("Copenhagen Blue", "#5C87B5", "#EFF3F5", "#5A6873", "#495058", "#D9DDE0", "#29323A"),
            Of("Balkan Amber", "#B58A38", "#E7E0D3", "#5C6570", "#484F57", "#D4D4CF", "#283039"),
            Of("Kadikoy Navy Yellow", "#193B79", "#F3C63D", "#263F62", "#404A54", "#D8DDE1", "#242B35"),
            Of("Kartallar Black White", "#232323", "#F1F1EC", "#4C4E52", "#3E444B", "#D6D7D4", "#1E252D"),
            Of("Aslanlar Red Gold", "#A8323D", "#D9A43A", "#594656", "#454B52", "#D4D0C8", "#252C34"),
            Of("Izmir Red Yellow", "#B52D34", "#E0B33B", "#5A4C45", "#454B52", "#D7D1C5", "#28313A"),
            Of("Kocaeli Green Black", "#24734B", "#202326", "#465C52", "#3F474D", "#D4D8D2", "#222A31"),
            Of("Trabzon Claret Blue", "#7F2F49", "#63A7CA", "#4F586A", "#434B54", "#D4D6D7", "#27303A"),
            Of("Bavaria Red White", "#B7353F", "#F0F2F4", "#5B5359", "#474D54", "#D8DADB", "#28313A"),
            Of("Barcelona Garnet Blue", "#7C294C", "#254F91", "#4B5065", "#444A52", "#D3D4D6", "#27303A"),
        ];

        // The texts go in the order of the record's parameters: seat, accent, bowl, roof shade,
        // neutral, detail. All are plain strings, so the compiler won't notice if two of them
        // change places.
        static StadiumPalette Of(string name, string seat, string accent, string bowl, string roofShade, string neutral, string detail) =>
            new(name, Hex(seat), Hex(accent), Hex(bowl), Hex(roofShade), Hex(neutral), Hex(detail));

        // A text that can't be read becomes white instead of throwing. This runs while the type is
        // being initialised, where an exception would make StadiumPalette unusable for the rest of
        // the run; a mistyped colour shows only as a white part of the stadium.
        static Colour Hex(string text) => Colour.TryParse(text, out var colour) ? colour : Colour.White;
    }
}
