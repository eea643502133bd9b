namespace Whistlemark.Match;

/// <summary>What can be wanted of the referee during play, the most urgent first.</summary>
public enum DeskRequest
{
    /// <summary>A card was shown and can be taken back.</summary>
    Card,

    /// <summary>Was it a goal? Asked over an open foul question, which comes back if it was none.</summary>
    Goal,
    Foul,

    /// <summary>Throw-in, corner or goal kick.</summary>
    BallOut,
    ReviewCall,

    /// <summary>A page on which he buys something.</summary>
    Purchase,
    Wall,

    /// <summary>A free kick, penalty or corner that waits for his whistle.</summary>
    Restart,
    KickOff,

    /// <summary>The half or the match may be ended.</summary>
    TimeIsUp,
    Advice,

    /// <summary>From here on in the upper right, as the card is. The way to the monitor is never hidden: play waits for him.</summary>
    WayToMonitor,

    /// <summary>Explains the question beside it, or the ring.</summary>
    Explanation,
    AddedTime,

    /// <summary>A single line, below which the next one finds room.</summary>
    FirstSteps,
    Offer,
}
