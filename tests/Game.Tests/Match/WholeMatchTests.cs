using Whistlemark.Bench;
using Whistlemark.Bench.Matches;
using Whistlemark.Bench.Season;
using Whistlemark.Engine.Running;
using Whistlemark.Profile;

namespace Whistlemark.Tests.Match;

public sealed class WholeMatchTests : IDisposable
{
    private readonly CareerFolder folder = new();

    public void Dispose() => folder.Dispose();

    /// <summary>Refereed by the buttons alone, from the first whistle to the report.</summary>
    [Theory]
    [InlineData(2, "--league", "0")]
    [InlineData(4, "--knockout", "--goalless")]
    public void A_match_goes_through_its_halves_and_is_booked_once(int halves, params string[] options)
    {
        var run = WholeMatches.Play(new Arguments(options), seed: 1, static _ => { });
        Assert.True(run.IsFinished);
        Assert.Equal(halves, run.Halves);
        Assert.Equal(1, RefereeData.Load().matchesPlayed);
        // Whatever was said, and whoever was cut short.
        Assert.Equal(1f, GameTime.Scale);
    }
}
