namespace Whistlemark.Veterans;

/// <summary>Whether a player of the older match is on his feet.</summary>
public enum PlayerState
{
    Normal = 0,
    Sliding = 1,
    Falling = 2,
}
