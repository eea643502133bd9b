namespace Whistlemark.Match;

/// <summary>
/// Who acts first within a frame of the match. Fixed, so that a match can be repeated, and chosen so that the
/// player's input reaches the pitch in the same frame.
/// </summary>
public static class MatchOrder
{
    public const int Input = -900;
    public const int Avatar = -800;
    public const int Clock = -700;
    public const int Decisions = -600;
    public const int TeamAI = -500;
    public const int Players = -400;
    public const int Goalkeepers = -300;
    public const int TargetSelection = -200;
    public const int Screens = -100;
}
