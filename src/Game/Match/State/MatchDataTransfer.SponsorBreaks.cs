namespace Whistlemark.Match;

// Each half has one moment, from its 20th or 70th minute on, at which a foul may be followed by a sponsor break.
public static partial class MatchDataTransfer
{
    public enum FoulInterstitialBreakpoint
    {
        None = 0,
        FirstHalf20 = 1,
        SecondHalf70 = 2,
    }

    public static void ExpireFirstHalfFoulInterstitialBreakpoint() => Now.FirstHalfFoulInterstitialAvailable = false;

    public static void ExpireSecondHalfFoulInterstitialBreakpoint() => Now.SecondHalfFoulInterstitialAvailable = false;

    public static FoulInterstitialBreakpoint TryConsumeFoulInterstitialBreakpoint(
        bool isRegulationFirstHalfActive, bool isRegulationSecondHalfActive, int matchMinute)
    {
        if (isRegulationFirstHalfActive && matchMinute >= 20 && Now.FirstHalfFoulInterstitialAvailable)
        {
            Now.FirstHalfFoulInterstitialAvailable = false;
            return FoulInterstitialBreakpoint.FirstHalf20;
        }

        if (isRegulationSecondHalfActive && matchMinute >= 70 && Now.SecondHalfFoulInterstitialAvailable)
        {
            Now.SecondHalfFoulInterstitialAvailable = false;
            return FoulInterstitialBreakpoint.SecondHalf70;
        }

        return FoulInterstitialBreakpoint.None;
    }
}
