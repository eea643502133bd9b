namespace Whistlemark.Match;

// A match out of no season: it is refereed for its own sake and leaves nothing in the career.
public static partial class MatchDataTransfer
{
    public static ref string? FriendlyScene => ref Now.FriendlyScene;

    public static bool IsFriendly => FriendlyScene is not null;

    /// <summary>The scene that each half of the match is a load of.</summary>
    public static string MatchScene => FriendlyScene ?? "Divere";

    /// <summary>Where the referee goes when the match is over, or when he leaves it.</summary>
    public static string SceneAfterMatch => IsFriendly ? "Home" : "Hub";
}
