using System.Numerics;

namespace Whistlemark.Art.Bodies;

/// <summary>What somebody looks like, whatever he wears.</summary>
public sealed record Person
{
    private static readonly Colour[] skins =
        [.. new[] { "#F0C6A8", "#E8B795", "#D9A077", "#C98F68", "#A9714B", "#8A5A3C", "#6E4530", "#5B3A28" }.Select(Colour.Hex)];

    private static readonly Colour[] darkHair = [.. new[] { "#2B221D", "#221E1F", "#38261C", "#4A2F20" }.Select(Colour.Hex)];
    private static readonly Colour[] lightHair = [.. new[] { "#4A2E1B", "#6B4526", "#B07B3A", "#D8B26A", "#8E4A22" }.Select(Colour.Hex)];
    private static readonly Colour[] dyedHair = [.. new[] { "#E9DFC4", "#D8B26A" }.Select(Colour.Hex)];
    private static readonly Colour[] boots =
        [.. new[] { "#202226", "#F5F5F0", "#E8432E", "#2BD4C0", "#F7D51D", "#3355D8", "#EE5BA0", "#9AE22B" }.Select(Colour.Hex)];

    private static readonly (HairStyle, int)[] darkStyles =
    [
        (HairStyle.Buzz, 30), (HairStyle.Crop, 18), (HairStyle.Curls, 18), (HairStyle.Afro, 10), (HairStyle.None, 8), (HairStyle.Mohican, 6),
        (HairStyle.Bun, 4),
    ];

    private static readonly (HairStyle, int)[] lightStyles =
    [
        (HairStyle.Crop, 32), (HairStyle.SideParting, 24), (HairStyle.Buzz, 10), (HairStyle.Curls, 10), (HairStyle.Long, 7), (HairStyle.Bun, 6),
        (HairStyle.None, 4), (HairStyle.Mohican, 3),
    ];

    private static readonly (Beard, int)[] beards = [(Beard.None, 50), (Beard.Stubble, 24), (Beard.Full, 16), (Beard.Goatee, 10)];

    /// <summary>The one whom the player is: he is mostly seen from behind, so his hair had better be neat.</summary>
    public static Person Referee { get; } = new() { Skin = skins[3], Hair = darkHair[0], HairStyle = HairStyle.Crop, Face = FaceKind.Earnest, Jaw = 0.05f };

    public Colour Skin { get; init; } = skins[1];

    public Colour Hair { get; init; } = darkHair[2];

    public HairStyle HairStyle { get; init; }

    public Beard Beard { get; init; }

    /// <summary>Against the model's height of 1.84 m.</summary>
    public float Height { get; init; } = 1f;

    /// <summary>How broad he is against the model: 0.92 is slight, 1.1 is heavy.</summary>
    public float Build { get; init; } = 1f;

    /// <summary>Width, height and depth of his head against the model's.</summary>
    public Vector3 Head { get; init; } = Vector3.One;

    /// <summary>How much broader than the model's his jaw is, and by how many metres his nose is longer.</summary>
    public float Jaw { get; init; }

    public float Nose { get; init; }

    public FaceKind Face { get; init; }

    public Colour Boots { get; init; } = boots[0];

    /// <summary>The same looks for the same name, in every match and on every machine.</summary>
    /// <param name="people">Where his team's players come from, as the catalogue of clubs says; most of them look it.</param>
    public static Person Named(string name, string people = "")
    {
        uint dice = NameDice.Of(name);
        var (lightest, darkest, fairHair) = Complexion(people);
        // Players move, and so did their parents.
        int skin = Roll(6) == 0 ? Roll(skins.Length) : lightest + Roll(darkest - lightest + 1);
        bool isDark = skin >= 4;
        var hair = Roll(100) < 5 ? dyedHair[Roll(2)] : skin > 2 || Roll(100) >= fairHair ? darkHair[Roll(4)] : lightHair[Roll(5)];
        return new Person
        {
            Skin = skins[skin],
            Hair = hair,
            HairStyle = Weighted(isDark ? darkStyles : lightStyles),
            Beard = Weighted(beards),
            Height = 0.955f + (Roll(50) + Roll(50)) * 0.0009f,
            Build = 0.94f + (Roll(50) + Roll(50)) * 0.0014f,
            Boots = boots[Roll(boots.Length)],
            Head = new Vector3(0.95f + Roll(11) * 0.009f, 0.965f + Roll(11) * 0.008f, 1f),
            Jaw = Roll(11) * 0.022f - 0.10f,
            Nose = Roll(9) * 0.0016f - 0.004f,
            Face = (FaceKind)Roll(4),
        };

        int Roll(int sides)
        {
            dice = NameDice.Next(dice + 0x9E3779B9);
            return (int)(dice % (uint)sides);
        }

        T Weighted<T>((T Choice, int Weight)[] choices)
        {
            int sum = 0;
            foreach (var (_, weight) in choices) sum += weight;
            int left = Roll(sum);
            foreach (var (choice, weight) in choices)
                if ((left -= weight) < 0) return choice;
            return choices[^1].Choice;
        }
    }

    /// <summary>Range of the skins above, and how many of a hundred have fair hair.</summary>
    private static (int Lightest, int Darkest, int FairHair) Complexion(string people) => people switch
    {
        "scandinavian" or "polish" or "czech" or "slavic" => (0, 1, 65),
        "german" or "dutch" or "english" or "scottish" or "french" => (0, 3, 50),
        "italian" or "greek" or "spanish" or "turkish" => (1, 4, 15),
        "arabic" or "iranian" or "uzbek" => (2, 4, 3),
        "japanese" or "korean" => (0, 2, 3),
        "westafrican" or "nigerian" or "ghanaian" or "southafrican" => (5, 7, 0),
        _ => (0, 7, 30),
    };
}
