namespace Whistlemark.Catalogue;

/// <summary>How a shirt wears its second colour.</summary>
public enum KitPattern
{
    /// <summary>One colour; the second one is left for collar, cuffs and numbers.</summary>
    Plain,

    /// <summary>Upright stripes.</summary>
    Stripes,

    /// <summary>Level stripes.</summary>
    Hoops,

    /// <summary>Left half and right half.</summary>
    Halves,

    Checks,

    /// <summary>One broad level band across the chest.</summary>
    Band,

    /// <summary>One broad band from the shoulder to the hip.</summary>
    Sash,

    Sleeves,
}

/// <summary>What a team wears.</summary>
public sealed record Kit(KitPattern Pattern, Colour Shirt, Colour Second, Colour Shorts, Colour Socks)
{
    /// <summary>The colours that are seen from afar: two where the second one takes up half of the shirt.</summary>
    public IEnumerable<Colour> MainColours => Pattern is KitPattern.Stripes or KitPattern.Hoops or KitPattern.Halves or KitPattern.Checks ? [Shirt, Second] : [Shirt];
}
