/*
 * Checks that a sliding tackle brings down a player standing next to the tackler without leaving
 * the two inside one another.
 */
using System.Numerics;
using Whistlemark.Veterans;

namespace Whistlemark.Tests.Veterans;

public sealed class OldTackleTests : OldMatchTest
{
    [Fact]
    public void Who_is_brought_down_lies_beside_the_tackler_and_not_in_him()
    {
        Begin();
        SoccerPlayer tackler = Player("homePlayer8"), victim = Player("awayPlayer8");
        var place = tackler.Transform.Position;
        victim.Transform.Position = place + Vector3.UnitX;
        // The ball lies half a unit beyond the victim, so the slide towards it leads through him.
        Send(place + new Vector3(1.5f, 0.3f, 0f), Vector3.Zero);
        tackler.PerformSlide();
        // He falls within the call itself; the second that follows is for both bodies to come to
        // rest.
        Assert.True(victim.IsDown);
        Run(1);
        Assert.True(tackler.IsDown);
        Assert.InRange(Vector3.Distance(tackler.Transform.Position, victim.Transform.Position), 1f, 3f);
    }
}
