using Whistlemark.Engine.Physics;
using Whistlemark.Match;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>
/// Leads both teams. So far only the names by which the players know their manager: <see cref="Kickabout"/> does the leading.
/// </summary>
[RunOrder(MatchOrder.TeamAI)]
public sealed partial class TeamAIManager : Component
{
    public SceneObject? ball;
    public RigidBody? ballRb;
    public SceneObject? goalkeeperA;
    public SceneObject? goalkeeperB;
    public AIPlayerController? currentPossessor;

    public float receiveTargetReachDistance = 0.75f;
    public float shapeNavMeshSampleRadius = 1.5f;
    public float normalPassReleaseGuardSeconds = 0.18f;

    public enum RestartPhase
    {
        Live,
        KickoffWait,
        KickoffPlay,
        FreeKickWait,
        FreeKickPlay,
        FreeKickWallWait,
        CornerWait,
        CornerPlay,
        ThrowPlay,
        PenaltyWait,
        PenaltyPlay,
    }

    public RestartPhase CurrentRestartPhase { get; internal set; }

    public bool IsNormalLivePlay => CurrentRestartPhase == RestartPhase.Live;

    public CornerContext? CurrentCornerContext => null;

    public bool IsThrowInDelayPaused => false;

    public bool OpenPlayReceiveTargetsEnabled() => IsNormalLivePlay;

    public bool GroundSpacePassesEnabled() => IsNormalLivePlay;

    public bool OpenPlayAerialPassesEnabled() => false;

    public bool OpenPlayCrossesEnabled() => false;

    public bool BasicAttackingIntentsEnabled() => false;

    public bool AdvancedAttackingIntentsEnabled() => false;

    public void ReleasePossessionIfCurrent(AIPlayerController? player)
    {
        if (player == currentPossessor) currentPossessor = null;
    }

    public bool CanUseNormalOpenPlayPassExecution(AIPlayerController? passer) =>
        IsNormalLivePlay && passer.IsAlive() && passer == currentPossessor && passer.role == AIPlayerController.AIRole.BallCarrier;

    public float ResolveNormalGroundPassSpeed(float distance, float basePassSpeed) => Math.Clamp(5f + 0.6f * distance, 6f, 22f);

    public bool RequestCornerCross(AIPlayerController requestingKicker) => false;

    public bool IsCornerAerialVisualSessionActive(int sessionToken) => false;

    public void NotifyThrowInExecutionStarted(AIPlayerController player) { }

    public void NotifyOpenPlayPass(AIPlayerController passer, AIPlayerController receiver) { }

    public void CancelFoulProtestForPlayer(AIPlayerController player) { }

    public sealed class CornerContext
    {
        public int sessionToken;
        public CornerKickPlan kickPlan;
    }

    public struct CornerKickPlan
    {
        public bool isValid;
        public System.Numerics.Vector3 targetPoint;
    }
}
