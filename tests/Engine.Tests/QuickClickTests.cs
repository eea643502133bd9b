using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.Tests;

public sealed class QuickClickTests
{
    /// <summary>One letter for each look of the window: x where it's so.</summary>
    [Theory]
    [InlineData("x...", "....", "xxxx", ".x..")]
    [InlineData("x...", "x...", "xxxx", "....")]
    [InlineData("x...", ".x..", "xxxx", "....")]
    [InlineData(".x..", "x...", "xxxx", "....")]
    [InlineData("x.x.", "....", "xxxx", ".x.x")]
    [InlineData(".x..", "....", "..xx", "....")]
    [InlineData("..x.", "....", "..xx", "....")]
    public void A_click_that_the_window_overlooks_still_counts_once(string heard, string seen, string focused, string missed)
    {
        var clicks = new QuickClicks();
        // The player was in the game before.
        if (focused[0] == 'x') clicks.HasMissed(false, false, true);
        var found = Enumerable.Range(0, heard.Length).Select(i => clicks.HasMissed(heard[i] == 'x', seen[i] == 'x', focused[i] == 'x') ? 'x' : '.');
        Assert.Equal(missed, string.Concat(found));
    }
}
