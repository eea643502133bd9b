using Whistlemark.Players;

namespace Whistlemark.TeamAI;

// Celebrations and protests. Nobody shows any yet.
public sealed partial class TeamAIManager
{
    public void CancelFoulProtestForPlayer(AIPlayerController? player) { }
}
