namespace Whistlemark.Match;

// Each half has one moment, from its 20th or 70th minute on, at which a foul may be followed by a sponsor break.
public static partial class MatchDataTransfer
{
    private static bool firstHalfFoulInterstitialAvailable = true;
    private static bool secondHalfFoulInterstitialAvailable = true;

    public enum FoulInterstitialBreakpoint
    {
        None = 0,
        FirstHalf20 = 1,
        SecondHalf70 = 2,
    }

    public static void ResetFoulInterstitialBreakpoints() => firstHalfFoulInterstitialAvailable = secondHalfFoulInterstitialAvailable = true;

    public static void ExpireFirstHalfFoulInterstitialBreakpoint() => firstHalfFoulInterstitialAvailable = false;

    public static void ExpireSecondHalfFoulInterstitialBreakpoint() => secondHalfFoulInterstitialAvailable = false;

    public static FoulInterstitialBreakpoint TryConsumeFoulInterstitialBreakpoint(
        bool isRegulationFirstHalfActive, bool isRegulationSecondHalfActive, int matchMinute)
    {
        if (isRegulationFirstHalfActive && matchMinute >= 20 && firstHalfFoulInterstitialAvailable)
        {
            firstHalfFoulInterstitialAvailable = false;
            return FoulInterstitialBreakpoint.FirstHalf20;
        }

        if (isRegulationSecondHalfActive && matchMinute >= 70 && secondHalfFoulInterstitialAvailable)
        {
            secondHalfFoulInterstitialAvailable = false;
            return FoulInterstitialBreakpoint.SecondHalf70;
        }

        return FoulInterstitialBreakpoint.None;
    }
}
