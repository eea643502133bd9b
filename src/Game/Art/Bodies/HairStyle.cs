namespace Whistlemark.Art.Bodies;

/// <summary>What a person wears on his head. All are part of every body; the shader shows one of them.</summary>
public enum HairStyle
{
    Crop,
    SideParting,
    Curls,
    Afro,
    Buzz,
    Bun,
    Long,
    Mohican,
    None,
}
