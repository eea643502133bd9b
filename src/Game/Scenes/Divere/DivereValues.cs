namespace Whistlemark.Scenes.Divere;

/// <summary>Values of the match scene that differ from what the components start with.</summary>
internal static class DivereValues
{
    /// <summary>Game seconds of two regular halves.</summary>
    public const float MatchSeconds = 5400f;

    public const float PlayerSpeed = 4.8f;
    public const float KeeperSpeed = 4.5f;

    /// <summary>Metres a second of a pass over the usual distance.</summary>
    public const float PassSpeed = 15f;

    /// <summary>A ball faster than this is a pass on its way: the team that played it keeps attacking.</summary>
    public const float PassInFlight = 5f;

    /// <summary>Degrees for each pixel of a drag.</summary>
    public const float LookSpeed = 0.1f;

    /// <summary>Beyond this share of the way to the other goal a player's place makes him a forward.</summary>
    public const float MidfieldDepth = 0.40f;

    /// <summary>From the middle of the field to where a throw-in is taken: a step behind the line.</summary>
    public const float ThrowInFromMiddle = 35.3f;
}
