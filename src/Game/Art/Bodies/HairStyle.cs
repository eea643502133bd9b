namespace Whistlemark.Art.Bodies;

/// <summary>What a person wears on his head. Each is a part of the model that only those have who wear it.</summary>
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
