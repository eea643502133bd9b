/*
 * Plays a World Cup from its three group days to its champion, and checks wrong results and
 * damaged files. The constructor chooses the cup, so each test starts with its own schedule. Whole
 * matches go through PlayToResultScreen and PendingResult.Finish; tests of the bracket alone call
 * WorldCupBracketResolver or BestThirds directly. Progress passes from step to step through saved
 * files and the static match selection, so a match is selected before its score is booked.
 */
using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Tests.Career;

public sealed class CareerWorldCupTests : CareerTest
{
    public CareerWorldCupTests() => Choose(Leagues.WorldCupIndex);

    [Fact]
    public void One_match_completes_the_day_in_all_groups_and_each_round_follows_the_last()
    {
        Assert.False(WorldCupBracketResolver.TryGetActiveKnockoutStage(out _, out _));
        for (int day = 0; day < 3; day++)
        {
            // Turning to another group must not move the day: PlayableWeek still equals the number
            // of days played.
            WorldCupData.StepGroup(5);
            Assert.Equal(day, Fixtures.Load().PlayableWeek);
            PlayToResultScreen(match: 1, 0, 3);
            PendingResult.Finish();
        }

        Assert.All(WorldCupData.GetAllTeams(WorldCupData.LoadTeams()), static team => Assert.Equal(3, team.played));
        Assert.True(WorldCupBracketResolver.TryResolveRoundOf32(out var pairings, out _));
        // Twelve groups of four play 12 * 6 = 72 matches, so the knockout starts with number 73.
        Assert.Equal((73, 16), (pairings[0].MatchNumber, pairings.Count));
        Assert.All(pairings, static match => Assert.NotNull(Clubs.Find(match.AwayTeam)));
        Assert.Contains(pairings, static match => match.AwaySource.StartsWith("Best 3rd", StringComparison.Ordinal));
        string winner = "";
        // The last 2 are the final and the bronze final, open together. The final is listed first,
        // since the winner of Matches[0] has to be the champion below.
        foreach (int matches in new[] { 16, 8, 4, 2, 2 })
        {
            Assert.True(WorldCupBracketResolver.TryGetActiveKnockoutStage(out var stage, out string error), error);
            Assert.Equal(matches, stage!.Matches.Count);
            Assert.Equal(matches * 2, stage.Matches.SelectMany(static match => new[] { match.HomeTeam, match.AwayTeam })
                .Distinct().Count(static name => Clubs.Find(name) is not null));
            winner = stage.Matches[0].AwayTeam;
            MatchSelection.Select(stage.Matches[0]);
            Score(0, 1);
            CareerUpdate.Book();
            // Memory is emptied after each round, so the next one has to come from the files
            // alone.
            Restart();
        }

        Assert.True(LeagueProgressTracker.IsLeagueFinished());
        Assert.Equal(winner, LeagueProgressTracker.FindChampionTeam());
    }

    [Theory]
    [InlineData("matchSchedule_WorldCup2026")]
    [InlineData("teams_WorldCup2026")]
    public void A_group_by_another_letter_makes_a_file_unreadable(string file)
    {
        for (int day = 0; day < 3; day++)
        {
            PlayToResultScreen(match: 0, 1, 0);
            PendingResult.Finish();
        }

        string path = DataFolder.PathOf(file + ".json");
        File.WriteAllText(path, File.ReadAllText(path).Replace("\"groupId\": \"C\"", "\"groupId\": \"X\""));
        WorldCupData.LoadSchedule();
        WorldCupData.LoadTeams();
        // One entry means that the altered file was set aside and the other kept. It also proves
        // that Replace found its text, which depends on the space after the colon.
        Assert.Single(keptAside);
        if (!WorldCupBracketResolver.IsGroupStageFinished()) PlayToResultScreen(match: 0, 1, 0);
        PendingResult.Finish();
        Assert.True(WorldCupBracketResolver.TryGetActiveKnockoutStage(out _, out string error), error);
    }

    /// <summary>
    /// The first round has 16 matches, so index 16 is one past the end. A refused result must leave
    /// the other matches of the round unplayed too.
    /// </summary>
    [Theory]
    [InlineData("round_of_16", 0, "1-0")]
    [InlineData("round_of_32", 16, "1-0")]
    [InlineData("round_of_32", -1, "1-0")]
    [InlineData("round_of_32", 0, "")]
    [InlineData("round_of_32", 0, "2:1")]
    public void A_knockout_result_that_is_wrong_decides_nothing(string stage, int match, string score)
    {
        var schedule = WorldCupData.LoadSchedule()!;
        Assert.False(WorldCupBracketResolver.TryApplyKnockoutStageResult(schedule, stage, match, score, static () => "1-0", out string error));
        Assert.NotEmpty(error);
        Assert.All(schedule.knockoutStages.SelectMany(static stage => stage.matches), static match => Assert.False(match.IsPlayed));
    }

    [Fact]
    public void Unwatched_knockout_matches_never_end_level()
    {
        var schedule = WorldCupData.LoadSchedule()!;
        Assert.True(WorldCupBracketResolver.TryApplyKnockoutStageResult(schedule, "round_of_32", 3, "0-0", static () => "2-2", out _));
        // The callback's 2-2 becomes 3-2, while match 3, the watched one, keeps its 0-0.
        Assert.Equal(["3-2", "3-2", "3-2", "0-0", "3-2"], schedule.knockoutStages[0].matches.Take(5).Select(static match => match.score));
    }

    [Fact]
    public void Any_eight_groups_can_send_their_thirds()
    {
        var places = WorldCupData.LoadSchedule()!.knockoutStages[0].matches;
        int tried = 0;
        for (int groups = 0; groups < 1 << 12; groups++)
        {
            if (int.PopCount(groups) != 8) continue;
            tried++;
            // Each third is named after its group, and a set bit gives it one point, so the eight
            // chosen groups outrank the other four.
            var thirds = new BestThirds(Enumerable.Range(0, 12).Select(i =>
                new BestThirds.Candidate(WorldCupData.GroupIds[i], new Team { name = WorldCupData.GroupIds[i], points = (groups >> i) & 1 })));
            for (int i = 0; i < places.Length; i++)
            {
                thirds.Ask(i, isHome: true, places[i].homeTeam);
                thirds.Ask(i, isHome: false, places[i].awayTeam);
            }

            Assert.True(thirds.TryPlaceAll());
            var placed = Enumerable.Range(0, places.Length).Where(i => thirds.TeamAt(i, isHome: false) is not null).ToArray();
            Assert.Equal(8, placed.Select(i => thirds.TeamAt(i, isHome: false)).Distinct().Count());
            // The prefix is cut off because the B in "Best" would pass for group B.
            Assert.All(placed, i => Assert.Contains(thirds.TeamAt(i, isHome: false)!, places[i].awayTeam["Best 3rd ".Length..]));
        }

        Assert.Equal(495, tried);
    }
}
