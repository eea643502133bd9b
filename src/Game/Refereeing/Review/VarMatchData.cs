using Whistlemark.Match;

namespace Whistlemark.Refereeing;

/// <summary>This match's video reviews, counted over both halves.</summary>
public static class VarMatchData
{
    /// <summary>The review called the referee.</summary>
    public static ref int calls => ref MatchMemory.Current.VarCalls;

    /// <summary>The referee went to the monitor.</summary>
    public static ref int went => ref MatchMemory.Current.VarWent;

    /// <summary>The referee ignored the call.</summary>
    public static ref int ignored => ref MatchMemory.Current.VarIgnored;

    /// <summary>Goals that stood after a look at the monitor.</summary>
    public static ref int approved => ref MatchMemory.Current.VarApproved;

    /// <summary>Goals taken back at the monitor.</summary>
    public static ref int cancelled => ref MatchMemory.Current.VarCancelled;

    public static void Reset() => calls = went = ignored = approved = cancelled = 0;
}
