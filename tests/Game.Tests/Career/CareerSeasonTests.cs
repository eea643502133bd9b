/*
 * Follows a league season from week to week: storing results, building the table, finishing or
 * leaving the league, and the offers between matches. The constructor chooses league 3, with ten
 * teams, so each test begins in a new season. PlayToResultScreen pays for a match and leaves its
 * result waiting; PendingResult.Finish or the next start then writes it into the schedule, and the
 * table is made from the scores. Tests that skip Finish look at what happens to a result still
 * waiting.
 */
using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Storage;
using Whistlemark.Profile;

namespace Whistlemark.Tests.Career;

public sealed class CareerSeasonTests : CareerTest
{
    /// <summary>
    /// Worked out anew at each use, because it follows the league that is chosen at that moment.
    /// </summary>
    private static string ScheduleFile => DataFolder.PathOf(SelectedLeague.Current.ScheduleResource + ".json");

    public CareerSeasonTests() => Choose(3);

    [Fact]
    public void A_played_match_completes_its_week_and_no_other()
    {
        PlayToResultScreen(match: 2, 4, 1);
        PendingResult.Finish();

        var fixtures = Restart();
        Assert.Equal("4-1", fixtures.Weeks[0].matches[2].score);
        // One match was refereed, but the other four of the week need scores as well, or the week
        // could not close and the table would be uneven.
        Assert.All(fixtures.Weeks[0].matches, static match => Assert.True(match.TryGetGoals(out _, out _)));
        Assert.All(fixtures.Weeks.Skip(1), static week => Assert.All(week.matches, static match => Assert.False(match.IsPlayed)));
        Assert.Equal((1, false, true), (fixtures.PlayableWeek, fixtures.CanPlay(0, 2), fixtures.CanPlay(1, 2)));
        Assert.All(StandingsUpdater.LoadTable(), static team => Assert.Equal(1, team.played));
    }

    [Fact]
    public void A_match_that_was_paid_for_is_stored_at_the_next_start_and_only_once()
    {
        var match = PlayToResultScreen(match: 0, 2, 2);
        int coins = RefereeData.Load().cash;

        // Finish was not called, so the start itself has to store the waiting result.
        var fixtures = Restart();
        Assert.Equal("2-2", fixtures.Weeks[0].matches[0].score);
        Assert.Equal(1, StandingsUpdater.LoadTable().Single(team => team.name == match.homeTeam).draws);
        // The second start finds nothing left to store: the week stays at 1, and the coins are
        // those paid before the first start.
        Assert.Equal((1, 1, coins), (fixtures.PlayableWeek, Restart().PlayableWeek, RefereeData.Load().cash));
    }

    [Fact]
    public void A_match_that_was_not_paid_for_can_be_played_again()
    {
        string before = File.ReadAllText(RefereeData.FilePath);
        PlayToResultScreen(match: 0, 2, 2);
        // Putting the old profile back takes the payment away but leaves the waiting result.
        // Storing it would give a match that was never paid, so the start must drop it and the
        // week stays open.
        File.WriteAllText(RefereeData.FilePath, before);
        Assert.Equal(0, Restart().PlayableWeek);
    }

    /// <summary>
    /// The first three places do not exist, as weeks run from 0 to 17. The last one does, but other
    /// teams play there, so the names have to be compared too.
    /// </summary>
    [Theory]
    [InlineData(0, 99)]
    [InlineData(-1, 0)]
    [InlineData(18, 0)]
    [InlineData(1, 0)]
    public void A_result_in_the_wrong_place_writes_nothing(int week, int match)
    {
        var first = Fixtures.Load().Weeks[0].matches[0];
        string before = File.ReadAllText(ScheduleFile);
        var result = new PlayedMatch { leagueIndex = 3, homeTeam = first.homeTeam, awayTeam = first.awayTeam, score = "1-0",
            weekIndex = week, matchIndex = match };
        Assert.False(result.Store());
        Assert.Equal(before, File.ReadAllText(ScheduleFile));
    }

    [Fact]
    public void Scores_that_are_none_do_not_stop_the_table()
    {
        // Loading writes the schedule file that is read and changed next.
        Fixtures.Load();
        var schedule = Json.Read<MatchScheduleData>(File.ReadAllText(ScheduleFile))!;
        string[] scores = ["2-1", "x-1", "3", "1-1-1", "0-0"];
        for (int i = 0; i < scores.Length; i++) schedule.weeks[0].matches[i].score = scores[i];
        File.WriteAllText(ScheduleFile, Json.Write(schedule));

        StandingsUpdater.UpdateStandingsFromMatches();
        var table = StandingsUpdater.LoadTable();
        // Only 2-1 and 0-0 are scores. Two matches with two teams each make 4, and all ten teams
        // stay in the table.
        Assert.Equal((10, 4), (table.Length, table.Sum(static team => team.played)));
    }

    /// <summary>
    /// The first table can be read but lacks the played matches and most teams; the second breaks
    /// off in the middle.
    /// </summary>
    [Theory]
    [InlineData("{ \"teams\": [ { \"name\": \"Ashcombe Vale\", \"points\": 99 } ] }")]
    [InlineData("{ \"teams\": [ { \"name\": \"Ashcombe Vale\", \"played\": 1, \"goalsFor\": 1, \"goalsAgainst\": 1, \"goalDifference\": 0")]
    public void A_table_that_is_old_or_damaged_is_made_anew_from_the_scores(string damaged)
    {
        PlayToResultScreen(match: 0, 1, 0);
        PendingResult.Finish();
        string file = DataFolder.PathOf(SelectedLeague.Current.TeamsResource + ".json"), before = File.ReadAllText(file);
        File.WriteAllText(file, damaged);
        StandingsUpdater.LoadTable();
        // The whole file must match, so the table was worked out from the saved scores and written
        // back, not just corrected in memory.
        Assert.Equal(before, File.ReadAllText(file));
    }

    /// <summary>
    /// Each team wins by one rule: Hen by points despite a difference of −9, Gnu by difference
    /// without a goal, Fox by goals. The last two differ in name alone, and é must sort as a letter
    /// near e; by character code it would come after Z.
    /// </summary>
    [Fact]
    public void Ranking_goes_by_points_then_difference_then_goals_then_name()
    {
        Team[] teams =
        [
            new() { name = "Zebra", points = 4, goalDifference = 1, goalsFor = 3 },
            new() { name = "éclair", points = 4, goalDifference = 1, goalsFor = 3 },
            new() { name = "Fox", points = 4, goalDifference = 1, goalsFor = 5 },
            new() { name = "Gnu", points = 4, goalDifference = 2 },
            new() { name = "Hen", points = 6, goalDifference = -9 },
        ];
        Assert.Equal(["Hen", "Gnu", "Fox", "éclair", "Zebra"], StandingsRanker.Sort(teams).Select(static team => team.name));
    }

    [Fact]
    public void A_finished_season_is_left_for_free_and_begins_anew()
    {
        while (!LeagueProgressTracker.IsLeagueFinished())
        {
            // One refereed match completes a week, so each turn moves the season on by one.
            PlayToResultScreen(match: 0, 1, 0);
            PendingResult.Finish();
        }

        Assert.Equal(StandingsUpdater.LoadTable()[0].name, LeagueProgressTracker.FindChampionTeam());
        int coins = RefereeData.Load().cash;
        LeagueProgressTracker.LeaveLeague();
        // Leaving sets the league to −1 and must take no coins once the season is finished.
        Assert.Equal((-1, coins), (RefereeData.Load().currentLeagueIndex, RefereeData.Load().cash));

        Choose(3);
        Assert.Equal(0, Fixtures.Load().PlayableWeek);
        Assert.All(StandingsUpdater.LoadTable(), static team => Assert.Equal(0, team.played + team.points));
    }

    [Fact]
    public void A_result_that_still_waits_goes_with_its_season()
    {
        PlayToResultScreen(match: 0, 2, 2);
        // The result was paid but never stored. If it outlived the season, it could land in the
        // first week of the new one.
        LeagueProgressTracker.LeaveLeague();
        Choose(3);
        Assert.Equal(0, Fixtures.Load().PlayableWeek);
    }

    [Fact]
    public void A_league_waits_for_the_level_that_it_asks_for()
    {
        Change(static profile => profile.level = 9);
        Assert.False(LeagueProgressTracker.TryChooseLeague(4));
        Change(static profile => profile.level = 10);
        Assert.True(LeagueProgressTracker.TryChooseLeague(4));
    }

    /// <summary>
    /// The rewards fit 20 + 30 × √level, rounded down, with a range of 50 above it: level 2 gives
    /// 62 to 112, level 9 gives 110 to 160. The number of offers stops at 6.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 20, 70)]
    [InlineData(1, 1, 50, 100)]
    [InlineData(2, 2, 62, 112)]
    [InlineData(9, 6, 110, 160)]
    [InlineData(36, 6, 200, 250)]
    public void The_offer_upgrade_brings_more_and_better_offers(int level, int count, int least, int most)
    {
        Change(profile => profile.upgrades.bribeChanceLevel = level);
        var clubs = Clubs.Of(3).Select(static club => club.Name).ToHashSet();
        BribeOfferManager.TryGenerateBribesIfNeeded();
        var offers = RefereeData.Load().activeBribes;
        // Distinct clubs are counted, so two offers from the same club, or one from another
        // league, would fall short.
        Assert.Equal(count, offers.Select(static offer => offer.targetTeam).Distinct().Count(clubs.Contains));
        Assert.All(offers, offer => Assert.InRange(offer.reward, least, most));

        BribeOfferManager.Accept(offers[^1]);
        // Asking for offers again must not replace the one just accepted.
        BribeOfferManager.TryGenerateBribesIfNeeded();
        Assert.True(RefereeData.Load().activeBribes[^1].accepted);
    }
}
