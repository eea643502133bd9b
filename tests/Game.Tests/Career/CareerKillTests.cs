/*
 * Runs the kill verb with 60 saves and passes when it returns 0.
 */
using Whistlemark.Bench;
using Whistlemark.Bench.Season;

namespace Whistlemark.Tests.Career;

public sealed class CareerKillTests
{
    [Fact]
    public void A_career_survives_being_killed_while_it_is_saved() => Assert.Equal(0, KillVerb.Run(new Arguments(["--saves", "60"])));
}
