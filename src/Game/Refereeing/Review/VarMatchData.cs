namespace Whistlemark.Refereeing;

/// <summary>This match's video reviews, counted over both halves.</summary>
public static class VarMatchData
{
    /// <summary>The review called the referee.</summary>
    public static int calls;

    /// <summary>The referee went to the monitor.</summary>
    public static int went;

    /// <summary>The referee ignored the call.</summary>
    public static int ignored;

    /// <summary>Goals that stood after a look at the monitor.</summary>
    public static int approved;

    /// <summary>Goals taken back at the monitor.</summary>
    public static int cancelled;

    public static void Reset() => calls = went = ignored = approved = cancelled = 0;
}
