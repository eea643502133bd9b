using System.Numerics;
using Whistlemark.Engine.Animation;
using Whistlemark.Engine.Navigation;

namespace Whistlemark.Players;

/// <summary>How the body of anybody who walks by himself turns, and shows that he walks.</summary>
internal static class Bearing
{
    /// <summary>Degrees a second.</summary>
    private const float FastestTurn = 640f;

    /// <summary>Below this speed he stands; what he wants then tells more than what he does.</summary>
    private const float Standing = 0.02f;

    /// <summary>How he moves over the ground or, while he stands, how he is about to.</summary>
    public static Vector3 Locomotion(this NavigationAgent agent) =>
        agent.Velocity.LengthSquared() > Standing * Standing ? agent.Velocity.Flat() : agent.DesiredVelocity.Flat();

    /// <summary>Turns a body by a share of the way towards a direction on the ground; too short a one says nothing.</summary>
    public static void TurnTowards(this Transform body, Vector3 direction, float share, float deadZone)
    {
        direction = direction.Flat();
        if (direction.LengthSquared() > deadZone * deadZone) body.TurnTowards(Rotations.Look(direction), share);
    }

    /// <summary>The same towards a rotation, and never faster than a man can whip round, unless he is to be there at once.</summary>
    public static void TurnTowards(this Transform body, Quaternion aim, float share)
    {
        var blended = Rotations.Blend(body.Rotation, aim, share);
        body.Rotation = share >= 1f ? blended : Rotations.Towards(body.Rotation, blended, FastestTurn * GameTime.Delta);
    }

    public static void ShowMovement(this Animator animator, Transform body, Vector3 velocity)
    {
        var own = body.ToLocalDirection(velocity);
        animator.SetFloat("x", own.Z);
        animator.SetFloat("y", own.X);
        animator.SetBool("isRunning", velocity.Length() > 0.1f);
    }
}
