/*
 * Turns the data of a finished match into changes of the referee's profile. Book adds the reward,
 * totals, team statistics, settled offers and video reviews to a loaded profile, then hands it to
 * Keep. Keep parks the profile in a static field and TrySave writes it, emptying the field only on
 * success. Callers can therefore repeat TrySave until it returns true, and PayAgain builds on the
 * parked profile if there is one.
 */
using Whistlemark.Dialogue;
using Whistlemark.Engine.Storage;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Refereeing;

namespace Whistlemark.Career;

/// <summary>
/// Books a finished match in the referee's career. When the disk has no room for it the booking is kept here, and
/// nobody leaves the result screen before it is saved.
/// </summary>
public static class CareerUpdate
{
    /// <summary>
    /// Null when nothing is waiting. While it is set, the profile on disk lacks the last booking,
    /// so readers have to go through Profile.
    /// </summary>
    private static RefereeData? unsaved;

    /// <summary>The career with everything that the last match has brought, saved or not.</summary>
    public static RefereeData Profile => unsaved ?? RefereeData.Load();

    public static MatchReward Book()
    {
        // Each booked player counts once per colour: yellow entries A, A, B make two cards, both
        // for the reward and for the totals.
        string[] yellow = [.. FirstHalfData.YellowCards.Distinct()], red = [.. FirstHalfData.RedCards.Distinct()];
        // A friendly returns here before any profile is loaded, so it leaves no trace in the
        // career.
        if (MatchDataTransfer.IsFriendly) return MatchReward.For(yellow.Length, red.Length) with { Experience = 0, Coins = 0 };
        var profile = RefereeData.Load();
        string?[] yellowTeams = Array.ConvertAll(yellow, PlayerDataLoader.GetTeamOfPlayer);
        string?[] redTeams = Array.ConvertAll(red, PlayerDataLoader.GetTeamOfPlayer);

        var reward = MatchReward.For(yellow.Length, red.Length);
        profile.ratings.Add(reward.Rating);
        profile.Earn(reward.Coins, reward.Experience);

        // Has to run before matchesPlayed goes up, as it is given the number of matches before
        // this one.
        if (SceneManager.Find<RefereeManagementStats>() is { } stats) stats.CommitCareerAverages(profile, profile.matchesPlayed);
        else Log.Error("RefereeManagementStats could not be found; dialogue career averages were not committed.");

        profile.heardTalks = [.. MatchDialogueContentSelector.Heard];
        profile.matchesPlayed++;
        profile.homeGoalsTotal += FirstHalfData.HomeTeamGoals;
        profile.awayGoalsTotal += FirstHalfData.AwayTeamGoals;
        profile.yellowCardsTotal += yellow.Length;
        profile.redCardsTotal += red.Length;
        BookTeam(MatchDataTransfer.HomeTeam, FirstHalfData.HomeTeamGoals);
        BookTeam(MatchDataTransfer.AwayTeam, FirstHalfData.AwayTeamGoals);
        // Coins in the reward remain the match pay alone; what the offers bring is earned inside
        // SettleOffers and reported separately.
        reward = reward with { Offers = SettleOffers(profile, yellowTeams, redTeams) };
        BookReviews(profile);

        Keep(profile);
        return reward;

        void BookTeam(string? team, int goals) => profile.AddOrUpdateTeamStats(
            team ?? "", yellowTeams.Count(other => other == team), redTeams.Count(other => other == team), goals);
    }

    /// <summary>Pays the reward of the last match once more.</summary>
    public static void PayAgain(int coins, int experience)
    {
        // Loading from disk here would drop a booking that is still unsaved.
        var profile = Profile;
        profile.Earn(coins, experience);
        Keep(profile);
    }

    /// <summary>Saves what is still to be saved; false when the disk refuses it.</summary>
    public static bool TrySave()
    {
        if (unsaved is not { } profile) return true;
        bool saved = SafeFile.Try(() =>
        {
            // The note goes first and carries the new match count. If the profile then fails to
            // save, say with 7 on disk and 8 in the note, PendingResult finds no match and stores
            // nothing. The other way round, a paid match could be left without a waiting result.
            PendingResult.Note(profile);
            profile.Save();
        });
        if (saved) unsaved = null;
        return saved;
    }

    private static void Keep(RefereeData profile)
    {
        unsaved = profile;
        TrySave();
    }

    private static (int Accepted, int Met, int Coins) SettleOffers(RefereeData profile, string?[] yellowTeams, string?[] redTeams)
    {
        // Offers that weren't accepted are neither met nor failed; they vanish with the Clear
        // below.
        var open = profile.activeBribes.FindAll(static offer => offer is { accepted: true, completed: false });
        foreach (var offer in open)
        {
            if (IsMet(offer))
            {
                offer.completed = true;
                profile.bribesCompletedCount++;
                profile.bribeIncomeTotal += offer.reward;
                profile.Earn(offer.reward, experience: 0);
            }
            else
            {
                profile.bribesAcceptedButFailedCount++;
            }
        }

        // Empties only the profile's list; the offers live on in the local one, from which the
        // sums are made.
        profile.activeBribes.Clear();
        var met = open.FindAll(static offer => offer.completed);
        return (open.Count, met.Count, met.Sum(static offer => offer.reward));

        bool IsMet(BribeOffer offer)
        {
            bool isHome = offer.targetTeam == MatchDataTransfer.HomeTeam;
            if (!isHome && offer.targetTeam != MatchDataTransfer.AwayTeam) return false;
            // Seen from the home side: 1-2 gives -1, which meets an offer for an away win. A draw
            // gives 0 and meets neither side's.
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
        // Zeroes the counters once they are added, so the next booking doesn't count them again.
        VarMatchData.Reset();
    }
}
