using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Players;

namespace Whistlemark.Refereeing;

/// <summary>A substitute who warms up: back and forth between two points beside the pitch.</summary>
public sealed class LoopRunner : Component
{
    private SceneObject? target;
    private Animator? animator;

    public SceneObject? pointA;
    public SceneObject? pointB;

    /// <summary>Metres a second.</summary>
    public float speed = 2f;

    /// <summary>Takes the run up again after something else has moved him.</summary>
    public void ReapplyBenchLoopAfterReplay()
    {
        target = pointB ?? pointA;
        Owner.Get<AIPlayerController>()?.Enabled = false;
        Owner.Get<NavigationAgent>()?.Enabled = false;
        Owner.Get<RigidBody>()?.IsKinematic = true;
        animator.OrNone()?.SetBool("isRunning", target is not null);
    }

    protected override void OnCreate() => animator = Owner.GetInChildren<Animator>(includeInactive: true);

    protected override void OnEnable() => ReapplyBenchLoopAfterReplay();

    protected override void OnUpdate()
    {
        if (target.IsAlive() && Stroll.Step(Transform, target.Transform.Position, speed, turnRate: 12f, within: 0.1f)) target = target == pointB ? pointA : pointB;
    }

    protected override void OnDisable() => animator.OrNone()?.SetBool("isRunning", false);
}
