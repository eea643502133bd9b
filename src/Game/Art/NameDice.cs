namespace Whistlemark.Art;

/// <summary>
/// Turns a name into a number that looks drawn by lot but is always the same: a person keeps his face and a club its
/// collar, without touching the game's own chance.
/// </summary>
internal static class NameDice
{
    public static uint Of(string name)
    {
        uint bits = 2166136261;
        foreach (char letter in name) bits = (bits ^ letter) * 16777619;
        return Next(bits);
    }

    /// <summary>The next number of the same name.</summary>
    public static uint Next(uint dice)
    {
        dice = (dice ^ (dice >> 16)) * 0x7FEB352D;
        dice = (dice ^ (dice >> 15)) * 0x846CA68B;
        return dice ^ (dice >> 16);
    }
}
