using System.Numerics;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Match;

/// <summary>
/// How a running player takes the ball along: light touches that send it a little ahead of him, free to roll in
/// between. A mere push by his body would lose it at the first turn.
/// </summary>
public sealed class DribbleTouch : Component
{
    /// <summary>A ball below this height is played with the feet, one above it with the body.</summary>
    private const float FeetHeight = 0.6f;

    private const float Reach = 0.8f;
    private const float Interval = 0.1f;

    /// <summary>The ball leaves a little faster than he runs.</summary>
    private const float Lead = 1.15f;

    /// <summary>A ball that comes faster than this is not quite mastered with the first touch.</summary>
    private const float HardToControl = 14f;

    private const float HeavyTouch = 0.25f;

    /// <summary>A shot is no pass: at best the body blocks it, and it is gone before a foot gets to it.</summary>
    private const float Shot = 22f;

    /// <summary>Nobody masters a harder ball with his chest.</summary>
    private const float HardestPass = 20f;

    /// <summary>Off the chest the ball drops to his feet, which by then have caught up with it.</summary>
    private const float Cushion = 0.3f;

    /// <summary>Running against the ball at least this fast is to want it.</summary>
    private const float MeetingSpeed = 2f;

    /// <summary>What leaves him faster than this was meant to go, or has beaten him.</summary>
    private const float Gone = 3f;

    /// <summary>A ball thrown from the hands is out of the thrower's way by then.</summary>
    private const float LetGoSeconds = 0.25f;

    private BallPossessionArbiter? arbiter;
    private RigidBody? ball;
    private double nextTouchAt;
    private DivereKick? carrier;
    private DivereKick? holder;
    private double heldUntil = double.NegativeInfinity;

    /// <summary>It waits for a goal kick: who only walks to his place steps over it.</summary>
    public bool LiesReady { get; set; }

    private float BallHeight => ball!.Position.Y - (PhysicsWorld.Ground?.Height ?? 0f);

    protected override void OnCreate()
    {
        arbiter = Get<BallPossessionArbiter>();
        ball = Get<RigidBody>();
        ball?.CollidesWith = MeetsBody;
    }

    protected override void OnPhysicsStep()
    {
        if (!ball.IsAlive()) return;
        if (ball.IsKinematic)
        {
            holder = KickOf(ball.Owner);
            heldUntil = GameTime.Now;
            return;
        }

        carrier = FindCarrier();
        if (carrier is null or { IsStriking: true } || BallHeight > FeetHeight || GameTime.Now < nextTouchAt) return;
        var player = carrier.GetPossessionPivot();
        var toBall = (ball.Position - player.Transform.Position).Flat();
        var run = VelocityOf(player);
        var relative = ball.Velocity.Flat() - run;
        if (toBall.Length() >= Reach || relative.Length() > Shot || Vector3.Dot(relative, toBall.NormalizedOrZero()) > Gone) return;

        nextTouchAt = GameTime.Now + Interval;
        Touch(ball, run, carrier.Transform.Forward.Flat().NormalizedOrZero());
        carrier.Owner.GetInParents<DivereDribble>()?.PlayTouch();
    }

    /// <summary>Who runs to meet a high pass takes it on his chest; off a stiff body it would fly back where it came from.</summary>
    protected override void OnCollisionEnter(Collision collision)
    {
        if (!ball.IsAlive() || ball.IsKinematic || BallHeight <= FeetHeight || collision.VelocityBefore.Length() > HardestPass) return;
        if (KickOf(collision.Object) is not { carriesBall: true } receiver) return;
        var run = VelocityOf(receiver.GetPossessionPivot());
        if (Vector3.Dot(run, collision.VelocityBefore.Flat().NormalizedOrZero()) < -MeetingSpeed) ball.Velocity = run * Cushion;
    }

    /// <summary>
    /// The owner. Turning round he has the ball behind him for a moment and owns it no longer; he still leads it
    /// until he is away from it or somebody else has it, or he would run it off the wrong way.
    /// </summary>
    private DivereKick? FindCarrier()
    {
        if (arbiter?.CurrentOwner.OrNone() is { } owner) return owner.carriesBall && owner.canShoot ? owner : null;
        return carrier is { IsActiveAndEnabled: true, IsBlocked: false } && carrier.DistanceToBall(ball!.Position) < arbiter!.contenderMaxDistance
            ? carrier : null;
    }

    private static void Touch(RigidBody ball, Vector3 run, Vector3 facing)
    {
        var old = ball.Velocity;
        // Running sideways or backwards he stops the ball, turns, and then takes it with him.
        var velocity = facing * (Lead * MathF.Max(0f, Vector3.Dot(run, facing)));
        if (Vector3.Distance(old.Flat(), run) > HardToControl) velocity += old.Flat() * HeavyTouch;
        ball.Velocity = velocity.WithY(MathF.Min(old.Y, 0f));
    }

    private static Vector3 VelocityOf(SceneObject character) =>
        (character.Get<NavigationAgent>()?.Velocity ?? character.Get<CharacterController>()?.Velocity ?? Vector3.Zero).Flat();

    private static DivereKick? KickOf(SceneObject part) => part.GetInParents<DivereComponents>(includeInactive: true)?.Kick.OrNone();

    /// <summary>The legs of him who dribbles, and the body of him who has just kicked or thrown, are not in the ball's way.</summary>
    private bool MeetsBody(Collider thing)
    {
        if (KickOf(thing.Owner) is not { } kick) return true;
        if (kick.IsBlocked || kick == holder && GameTime.Now - heldUntil < LetGoSeconds) return false;
        if (LiesReady && !kick.carriesBall) return false;
        return kick != carrier || BallHeight > FeetHeight || ball!.Velocity.Length() > Shot;
    }
}
