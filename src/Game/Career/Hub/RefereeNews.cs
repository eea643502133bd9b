using System.Globalization;
using Whistlemark.Profile;

namespace Whistlemark.Career;

/// <summary>What the papers write about the referee, and which teams he has known best.</summary>
public static class RefereeNews
{
    /// <summary>The key of a headline of the table "UITexts": one theme of four, worded by what the referee has done.</summary>
    public static string PickHeadline(RefereeData profile) => Chance.Range(0, 4) switch
    {
        0 => "news_bribe_" + profile.bribesCompletedCount switch { > 9 => "10plus", > 4 => "5plus", > 0 => "some", _ => "none" },
        1 => "news_income_" + profile.bribeIncomeTotal switch { > 299 => "high", > 99 => "mid", > 0 => "low", _ => "clean" },
        2 => "news_failed_" + profile.bribesAcceptedButFailedCount switch { > 2 => "many", > 0 => "some", _ => "none" },
        _ => "news_positive_" + Chance.Range(0, 4).ToString(CultureInfo.InvariantCulture),
    };

    /// <summary>The team that leads by a count, such as yellow cards; the first to enter the statistics wins a tie.</summary>
    public static (string Team, int Count)? FindLeader(RefereeData profile, Func<PerTeamStats, int> count) =>
        profile.perTeamStats.MaxBy(entry => count(entry.stats)) is { } leader ? (leader.teamName, count(leader.stats)) : null;
}
