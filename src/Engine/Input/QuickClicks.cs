namespace Whistlemark.Engine.Input;

/// <summary>
/// Finds the clicks that are over before the window looks again: taps on a touchpad, and any click where pictures are slow.
/// </summary>
internal sealed class QuickClicks
{
    private bool isDue, wasSeen, wasFocused;

    /// <summary>
    /// Asked whenever the window has looked: whether a press was heard of since, whether the window saw one, and whether the
    /// player is in the game.
    /// </summary>
    public bool HasMissed(bool isHeard, bool isSeen, bool isFocused)
    {
        bool missed = isDue && !isSeen && isFocused;
        // The window may have looked a moment too early and see it the next time. What was meant for another window is none of ours.
        isDue = isHeard && !isSeen && !wasSeen && isFocused && wasFocused;
        (wasSeen, wasFocused) = (isSeen, isFocused);
        return missed;
    }
}
