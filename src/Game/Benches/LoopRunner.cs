using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Players;

namespace Whistlemark.Benches;

/// <summary>
/// A substitute who warms up: back and forth between two points beside the pitch. Whoever takes him away from it gives
/// him back the legs and the mind that are switched off meanwhile.
/// </summary>
public sealed class LoopRunner : Component
{
    private const float TurnRate = 12f, Arrived = 0.1f;

    private SceneObject? target;
    private float lockedY;
    private Animator? animator;

    public SceneObject? pointA;
    public SceneObject? pointB;

    /// <summary>Metres a second.</summary>
    public float speed = 2f;

    /// <summary>He stays on the level where he began, whatever the height of the points.</summary>
    public bool keepStartHeight = true;

    public bool disableNavMeshAgentWhileLooping = true;
    public bool disableAIControllerWhileLooping = true;
    public bool makeRigidbodyKinematicWhileLooping = true;

    public string runBoolParam = "isRunning";

    /// <summary>The same for animators that spell it another way.</summary>
    public string legacyRunBoolParam = "IsRunning";

    /// <summary>Takes the run up again after something else has moved him.</summary>
    public void ReapplyBenchLoopAfterReplay() => PrepareBenchLoop();

    protected override void OnCreate() => animator = Owner.GetInChildren<Animator>(includeInactive: true);

    protected override void OnEnable() => PrepareBenchLoop();

    protected override void OnUpdate()
    {
        if (!target.IsAlive())
        {
            SetRunAnimator(false);
            return;
        }

        var goal = target.Transform.Position;
        if (Vectors.FlatDistance(Transform.Position, goal) <= Arrived)
        {
            target = target == pointB ? pointA : pointB;
            FaceNextTarget();
            return;
        }

        // With his back to it he turns first.
        if (Vector3.Dot(Transform.Forward, goal - Transform.Position) > 0f)
            Transform.Position = Vectors.MoveTowards(AtHeight(Transform.Position), AtHeight(goal), speed * GameTime.Delta);
        FaceNextTarget();
        SetRunAnimator(true);
    }

    protected override void OnDisable() => SetRunAnimator(false);

    private void PrepareBenchLoop()
    {
        lockedY = Transform.Position.Y;
        target = pointB.OrNone() ?? pointA;
        if (disableAIControllerWhileLooping) Get<AIPlayerController>()?.Enabled = false;
        if (disableNavMeshAgentWhileLooping && Get<NavigationAgent>() is { Enabled: true } agent)
        {
            agent.ResetPath();
            agent.Enabled = false;
        }

        if (makeRigidbodyKinematicWhileLooping) Get<RigidBody>()?.IsKinematic = true;
        FaceNextTarget();
        SetRunAnimator(target.IsAlive());
    }

    private Vector3 AtHeight(Vector3 place) => keepStartHeight ? place.WithY(lockedY) : place;

    private void FaceNextTarget()
    {
        if (target.IsAlive()) Stroll.Face(Transform, target.Transform.Position, TurnRate * GameTime.Delta);
    }

    private void SetRunAnimator(bool running)
    {
        animator.OrNone()?.SetBool(runBoolParam, running);
        animator.OrNone()?.SetBool(legacyRunBoolParam, running);
    }
}
