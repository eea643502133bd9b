using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

// Corners. Nobody takes any yet.
public sealed partial class TeamAIManager
{
    public CornerContext? CurrentCornerContext => null;

    public bool RequestCornerCross(AIPlayerController requestingKicker) => false;

    public bool IsCornerAerialVisualSessionActive(int sessionToken) => false;

    public sealed class CornerContext
    {
        public int sessionToken;
        public CornerKickPlan kickPlan;
    }

    public struct CornerKickPlan
    {
        public bool isValid;
        public Vector3 targetPoint;
    }
}
