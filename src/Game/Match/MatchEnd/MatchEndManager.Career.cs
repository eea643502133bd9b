using Whistlemark.Engine.Localization;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

// What the career leaves behind for the result screen.
public sealed partial class MatchEndManager
{
    /// <summary>Nobody plays on this pitch any more: the match is over, or a drawn tie goes on after a break.</summary>
    public static ref bool isMatchEnded => ref MatchMemory.Current.IsMatchEnded;

    public static ref int lastEarnedXP => ref MatchMemory.Current.LastEarnedXP;

    public static ref int lastEarnedCash => ref MatchMemory.Current.LastEarnedCash;

    public static ref bool matchEnd2xClaimed => ref MatchMemory.Current.MatchEnd2xClaimed;

    /// <summary>Writes the match into the referee's career.</summary>
    public required Func<MatchReward> book;

    public ITextLabel? ratingText;
    public ITextLabel? xpEarnedText;
    public ITextLabel? cashEarnedText;

    /// <summary>What became of the offers that the referee had accepted; empty when there were none.</summary>
    public ITextLabel? offersText;

    /// <summary>The last step of a match: pays the referee and says so on the result panel.</summary>
    public void UpdateRefereeData()
    {
        var earned = book();
        (lastEarnedXP, lastEarnedCash, matchEnd2xClaimed) = (earned.Experience, earned.Coins, false);
        Show(ratingText, "refereeRatingTitle", $"{earned.Rating:F1} / 10");
        Show(xpEarnedText, "xpEarnedTitle", $"{earned.Experience} XP");
        Show(cashEarnedText, "coinEarnedTitle", $"{earned.Coins}");

        if (offersText is not null && earned.Offers.Accepted > 0)
            offersText.Text = $"{Texts.Get("UITexts", "result_offers", earned.Offers.Met, earned.Offers.Accepted)}: {Numbers.Of(earned.Offers.Coins)}";

        static void Show(ITextLabel? label, string title, FormattableString value)
        {
            if (label is not null) label.Text = $"{Texts.Get("UITexts", title)}: {value.ToString(Texts.Numbers)}";
        }
    }
}
