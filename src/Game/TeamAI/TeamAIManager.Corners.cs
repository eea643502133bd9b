using System.Numerics;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

// Corners, for the referee who gives them, the player who takes them and the ball that bends.
public sealed partial class TeamAIManager : ICornerCurveOwner
{
    public CornerValues cornerValues = new();

    /// <summary>The corner that is going on; none otherwise.</summary>
    public CornerContext? CurrentCornerContext => restarts.Corner.Context;

    /// <summary>The ball lies at the corner already.</summary>
    public void PrepareCorner(TeamSide side)
    {
        if (ball.IsAlive()) restarts.Corner.Prepare(TeamOf(side));
    }

    public void StartCorner()
    {
        if (ball.IsAlive()) restarts.Corner.Start();
    }

    /// <summary>The referee takes the corner back.</summary>
    public void EndCornerImmediate() => restarts.End();

    public bool RequestCornerCross(AIPlayerController requestingKicker) => restarts.Corner.Request(requestingKicker);

    public bool IsCornerAerialVisualSessionActive(int sessionToken) =>
        sessionToken != 0 && IsActiveAndEnabled && sessionToken == headers.Session;

    public bool IsCornerCurveContextActive(int token) => restarts.Corner.IsInAftermath && CurrentCornerContext!.sessionToken == token;

    public bool IsCornerCurveSessionActive(int token) => IsCornerCurveContextActive(token) && currentPossessor is null;

    public sealed class CornerContext
    {
        /// <summary>Counts the corners of a half; never 0.</summary>
        public int sessionToken { get; init; }

        public CornerKickPlan kickPlan { get; init; }

        internal bool HasContact { get; set; }

        internal double ContactAt { get; set; }
    }

    public readonly record struct CornerKickPlan
    {
        public bool isValid { get; init; }

        /// <summary>Where the cross comes down before it bends.</summary>
        public Vector3 targetPoint { get; init; }

        /// <summary>Too low to jump for: somebody is to dive.</summary>
        public bool isLow { get; init; }
    }
}
