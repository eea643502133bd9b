using Whistlemark.Dialogue;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Refereeing;

namespace Whistlemark.Career;

/// <summary>Books a finished match in the referee's career.</summary>
public static class CareerUpdate
{
    public static MatchReward Book()
    {
        if (MatchDataTransfer.IsFriendly) return MatchReward.For(FirstHalfData.YellowCards.Distinct().Count(), FirstHalfData.RedCards.Distinct().Count()) with { Experience = 0, Coins = 0 };
        var profile = RefereeData.Load();
        string[] yellow = [.. FirstHalfData.YellowCards.Distinct()], red = [.. FirstHalfData.RedCards.Distinct()];
        string?[] yellowTeams = Array.ConvertAll(yellow, PlayerDataLoader.GetTeamOfPlayer);
        string?[] redTeams = Array.ConvertAll(red, PlayerDataLoader.GetTeamOfPlayer);

        var reward = MatchReward.For(yellow.Length, red.Length);
        profile.ratings.Add(reward.Rating);
        profile.Earn(reward.Coins, reward.Experience);

        if (SceneManager.Find<RefereeManagementStats>() is { } stats) stats.CommitCareerAverages(profile, profile.matchesPlayed);
        else Log.Error("RefereeManagementStats could not be found; dialogue career averages were not committed.");

        profile.matchesPlayed++;
        profile.homeGoalsTotal += FirstHalfData.HomeTeamGoals;
        profile.awayGoalsTotal += FirstHalfData.AwayTeamGoals;
        profile.yellowCardsTotal += yellow.Length;
        profile.redCardsTotal += red.Length;
        BookTeam(MatchDataTransfer.HomeTeam, FirstHalfData.HomeTeamGoals);
        BookTeam(MatchDataTransfer.AwayTeam, FirstHalfData.AwayTeamGoals);
        SettleOffers(profile, yellowTeams, redTeams);
        BookReviews(profile);

        PendingResult.Note(profile);
        profile.Save();
        return reward;

        void BookTeam(string? team, int goals) => profile.AddOrUpdateTeamStats(
            team ?? "", yellowTeams.Count(other => other == team), redTeams.Count(other => other == team), goals);
    }

    private static void SettleOffers(RefereeData profile, string?[] yellowTeams, string?[] redTeams)
    {
        foreach (var offer in profile.activeBribes)
        {
            if (!offer.accepted || offer.completed) continue;
            if (IsMet(offer))
            {
                offer.completed = true;
                profile.bribesCompletedCount++;
                profile.bribeIncomeTotal += offer.reward;
                profile.cash += offer.reward;
            }
            else
            {
                profile.bribesAcceptedButFailedCount++;
            }
        }

        profile.activeBribes.Clear();

        bool IsMet(BribeOffer offer)
        {
            bool isHome = offer.targetTeam == MatchDataTransfer.HomeTeam;
            if (!isHome && offer.targetTeam != MatchDataTransfer.AwayTeam) return false;
            int lead = FirstHalfData.HomeTeamGoals - FirstHalfData.AwayTeamGoals;
            return offer.type switch
            {
                BribeOffer.WinMatch => isHome ? lead > 0 : lead < 0,
                BribeOffer.GiveYellowCard => yellowTeams.Contains(offer.targetTeam),
                BribeOffer.GiveRedCard => redTeams.Contains(offer.targetTeam),
                _ => false,
            };
        }
    }

    private static void BookReviews(RefereeData profile)
    {
        profile.varCallsTotal += VarMatchData.calls;
        profile.varWentTotal += VarMatchData.went;
        profile.varIgnoredTotal += VarMatchData.ignored;
        profile.varApprovedTotal += VarMatchData.approved;
        profile.varCancelledTotal += VarMatchData.cancelled;
        VarMatchData.Reset();
    }
}
