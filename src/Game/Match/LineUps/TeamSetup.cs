namespace Whistlemark.Match;

/// <summary>Dresses the scene's fixed cast for the match: names, numbers and kits.</summary>
public sealed class TeamSetup : Component
{
    /// <summary>
    /// The teams change ends at half time by changing objects: while this is set, the home-side players of the
    /// scene carry the away team and the other way round. Benches and coaches never swap.
    /// </summary>
    public static bool isSecondHalf;
}
