/*
 * Checks what a match does to the career once it is over: the reward for the cards, the payment of
 * accepted offers and the totals in the profile. A test fills the static match data, FirstHalfData
 * and VarMatchData, for the two teams named in the constructor. CareerUpdate.Book then turns it
 * into a changed profile, which is loaded again and compared. The last test checks that selecting
 * a match wipes such data.
 */
using Whistlemark.Career;
using Whistlemark.Catalogue;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Refereeing;

namespace Whistlemark.Tests.Career;

public sealed class CareerMatchTests : CareerTest
{
    private const string Home = "Kadıköy SK", Away = "Aslanlar SK";

    /// <summary>
    /// Single fails if the roster is missing or there twice, so a renamed club shows up here first.
    /// </summary>
    private readonly TeamData home = PlayerDataLoader.Teams.Single(static team => team.teamName == Home);
    private readonly TeamData away = PlayerDataLoader.Teams.Single(static team => team.teamName == Away);

    public CareerMatchTests() => (MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam) = (Home, Away);

    /// <summary>
    /// Ratings start at 10 and do not fall below 4, even with 22 cards of each colour. The steps
    /// are not even: one yellow card costs 0.5, but three cost 1. Experience is ten times the
    /// rating and coins are 100 more, so 9.5 gives 95 and 195.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 10.0)]
    [InlineData(1, 0, 9.5)]
    [InlineData(0, 1, 9.0)]
    [InlineData(3, 0, 9.0)]
    [InlineData(2, 1, 8.5)]
    [InlineData(5, 0, 8.0)]
    [InlineData(4, 1, 7.5)]
    [InlineData(7, 0, 7.0)]
    [InlineData(0, 4, 7.0)]
    [InlineData(9, 0, 6.5)]
    [InlineData(0, 5, 6.0)]
    [InlineData(11, 0, 5.5)]
    [InlineData(12, 0, 5.0)]
    [InlineData(11, 1, 5.0)]
    [InlineData(14, 0, 4.5)]
    [InlineData(5, 5, 4.0)]
    [InlineData(22, 22, 4.0)]
    public void Cards_cost_rating_experience_and_coins(int yellow, int red, double rating)
    {
        var reward = MatchReward.For(yellow, red);
        Assert.Equal((rating, (int)(rating * 10), (int)(rating * 10) + 100), (reward.Rating, reward.Experience, reward.Coins));
    }

    /// <summary>
    /// The cards are the same in each row: yellow for the home side, red for the away side. A win
    /// must be a real one, so 1-1 does not pay. A team that is not playing and an unknown kind of
    /// offer count as failed.
    /// </summary>
    [Theory]
    [InlineData(BribeOffer.WinMatch, Home, 2, 1, true)]
    [InlineData(BribeOffer.WinMatch, Home, 1, 1, false)]
    [InlineData(BribeOffer.WinMatch, Away, 2, 1, false)]
    [InlineData(BribeOffer.WinMatch, Away, 0, 1, true)]
    [InlineData(BribeOffer.WinMatch, "Kartallar SK", 5, 0, false)]
    [InlineData(BribeOffer.GiveYellowCard, Home, 0, 0, true)]
    [InlineData(BribeOffer.GiveYellowCard, Away, 0, 0, false)]
    [InlineData(BribeOffer.GiveRedCard, Away, 0, 0, true)]
    [InlineData(BribeOffer.GiveRedCard, Home, 0, 0, false)]
    [InlineData("sing", Home, 3, 0, false)]
    public void An_accepted_offer_pays_when_the_match_went_as_wished(string type, string team, int homeGoals, int awayGoals, bool met)
    {
        // The second offer was not accepted. It must neither pay its 5000 coins nor count as
        // failed, yet it goes from the list like the first.
        Change(profile => profile.activeBribes =
        [
            new BribeOffer { type = type, targetTeam = team, reward = 70, accepted = true },
            new BribeOffer { type = type, targetTeam = team, reward = 5000 },
        ]);
        // A substitute and a coach get the cards, so the match must look beyond the starting
        // eleven to find their teams.
        FirstHalfData.YellowCards.Add(home.benchPlayers[2]);
        FirstHalfData.RedCards.Add(away.coach);
        Score(homeGoals, awayGoals);
        var reward = CareerUpdate.Book();

        var profile = RefereeData.Load();
        // A new career starts with 500 coins.
        Assert.Equal(500 + reward.Coins + (met ? 70 : 0), profile.cash);
        Assert.Equal(met ? (1, 0, 70) : (0, 1, 0), (profile.bribesCompletedCount, profile.bribesAcceptedButFailedCount, profile.bribeIncomeTotal));
        Assert.Empty(profile.activeBribes);
    }

    [Fact]
    public void A_match_is_booked_in_every_total()
    {
        string booked = home.startingPlayers[4];
        // Four entries count as three yellow cards: the second one for the same player is left
        // out, and the unknown name is in the total but in neither team's figures.
        FirstHalfData.YellowCards.AddRange([booked, booked, away.startingPlayers[0], "Nobody Known"]);
        FirstHalfData.RedCards.Add(booked);
        (VarMatchData.calls, VarMatchData.went, VarMatchData.cancelled) = (2, 1, 1);
        Score(3, 1);
        Assert.Equal(8f, CareerUpdate.Book().Rating);

        var profile = RefereeData.Load();
        Assert.Equal((1, 3, 1, 3, 1), (profile.matchesPlayed, profile.homeGoalsTotal, profile.awayGoalsTotal, profile.yellowCardsTotal, profile.redCardsTotal));
        Assert.Equal((2, 1, 0, 0, 1), (profile.varCallsTotal, profile.varWentTotal, profile.varIgnoredTotal, profile.varApprovedTotal,
            profile.varCancelledTotal));
        // Booking empties the VAR counts, or the next match would add them again.
        Assert.Equal(0, VarMatchData.calls);
        Assert.Equal(70f, profile.authorityAverage);
        var (atHome, atAway) = (profile.GetTeamStats(Home)!, profile.GetTeamStats(Away)!);
        Assert.Equal((1, 1, 3), (atHome.yellowCards, atHome.redCards, atHome.goalsGiven));
        Assert.Equal((1, 0, 1), (atAway.yellowCards, atAway.redCards, atAway.goalsGiven));
    }

    [Fact]
    public void A_new_match_inherits_nothing_from_one_that_was_left()
    {
        Choose(1);
        var fixtures = Fixtures.Load();
        // This selection comes before the data is filled in, since selecting clears it; the second
        // one below is the one under test.
        fixtures.Select(0, 0);
        Score(4, 0);
        FirstHalfData.RedCards.Add(home.coach);
        (MatchEndManager.isMatchEnded, TeamSetup.isSecondHalf, VarMatchData.went) = (true, true, 1);

        fixtures.Select(0, 1);
        Assert.Equal((0, 0, false, false, 0), (FirstHalfData.HomeTeamGoals, FirstHalfData.RedCards.Count, MatchEndManager.isMatchEnded,
            TeamSetup.isSecondHalf, VarMatchData.went));
    }
}
