/*
 * Checks which listeners of a WiredEvent survive removal, and that one listener can't spoil the
 * call for the rest.
 */
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Tests.UI;

public sealed class WiredEventTests
{
    private int calls;

    [Fact]
    public void Removing_and_adding_leaves_one_and_the_scene_keeps_its_own()
    {
        var press = new WiredEvent();
        press.Wire(Count);
        press.Remove(Count);
        press.Add(Count);
        press.Remove(Count);
        press.Add(Count);
        press.RemoveAll();
        press.AddOnce(Count);
        press.AddOnce(Count);
        press.Raise();

        // Remove and RemoveAll leave the wired listener alone, and two AddOnce calls leave one, so
        // a single Raise makes two calls.
        Assert.Equal(2, calls);
        Assert.True(press.IsWiredTo(this, nameof(Count)));
        Assert.False(press.IsWiredTo(this, "Other"));
    }

    [Fact]
    public void A_listener_that_fails_or_leaves_does_not_silence_the_others()
    {
        var press = new WiredEvent();
        press.Add(() => throw new InvalidOperationException("on purpose"));
        press.Add(Leave);
        press.Add(Count);
        press.Raise();
        press.Raise();
        Assert.Equal(2, calls);

        // It leaves while the event is being raised; Count, next in line, must still be called
        // both times.
        void Leave() => press.Remove(Leave);
    }

    private void Count() => calls++;
}
