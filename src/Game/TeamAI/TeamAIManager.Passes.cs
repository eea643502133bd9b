using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

// Where a pass goes and how hard. Nobody plans any yet: the players pass to the feet of whom they see best.
public sealed partial class TeamAIManager
{
    public bool TrySelectIntelligentOpenPlayPassTarget(AIPlayerController passer, List<SceneObject> candidates, SceneObject? legacyTarget, out SceneObject? selectedTarget)
    {
        selectedTarget = null;
        return false;
    }

    public bool TryBuildOpenPlayGroundPassPlan(AIPlayerController passer, AIPlayerController receiver, Vector3 passOrigin, Vector3 directTargetPoint, float basePassSpeed, out OpenPlayGroundPassPlan plan)
    {
        plan = default;
        return false;
    }

    public bool TryBuildOpenPlayAerialPassPlan(AIPlayerController passer, AIPlayerController receiver, in OpenPlayGroundPassPlan groundPlan, bool hasGroundPlan, Vector3 passOrigin, out OpenPlayAerialPassPlan plan)
    {
        plan = default;
        return false;
    }

    public bool TryBuildOpenPlayCrossPlan(AIPlayerController passer, AIPlayerController receiver, in OpenPlayGroundPassPlan groundPlan, bool hasGroundPlan, in OpenPlayAerialPassPlan aerialPlan, bool hasAerialPlan, Vector3 passOrigin, out OpenPlayCrossPlan plan)
    {
        plan = default;
        return false;
    }

    public void NotifyGroundPassPlanExecuted(AIPlayerController passer, in OpenPlayGroundPassPlan plan) { }

    public void NotifyOpenPlayAerialPassExecuted(AIPlayerController passer, in OpenPlayAerialPassPlan plan) { }

    public void NotifyOpenPlayCrossExecuted(AIPlayerController passer, in OpenPlayCrossPlan plan) { }

    public struct OpenPlayGroundPassPlan
    {
        public AIPlayerController? receiver;
        public Vector3 targetPoint;
        public float passDistance;
        public float requestedSpeed;
        public int passDecisionId;
        public bool isValid;
    }

    public struct OpenPlayAerialPassPlan
    {
        public AIPlayerController? receiver;
        public Vector3 targetPoint;
        public Vector3 initialVelocity;
        public float horizontalSpeed;
        public float travelTime;
        public int passDecisionId;
        public bool isValid;
    }

    public struct OpenPlayCrossPlan
    {
        public AIPlayerController? receiver;
        public Vector3 targetPoint;
        public Vector3 initialVelocity;
        public float travelTime;
        public int passDecisionId;
        public bool isValid;
    }
}
