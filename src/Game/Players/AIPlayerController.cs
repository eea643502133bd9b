using Whistlemark.Match;

namespace Whistlemark.Players;

/// <summary>The mind of an outfield player.</summary>
public sealed partial class AIPlayerController : Component
{
    public DivereComponents? divereComponents;
    public DivereKick? divereKick;

    /// <summary>He is being sent off, has been, or is leaving at half time: he is out of play.</summary>
    public bool IsSendOffLocked { get; private set; }
}
