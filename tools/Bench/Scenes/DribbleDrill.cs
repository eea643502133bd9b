/*
 * Lets one player dribble towards a goal, shoot and begin again, all driven from OnUpdate. The
 * field shotAt is the whole state: minus infinity means that the player is running, and a time
 * means that a shot was taken then. Steer does the dribbling and works on its arguments alone,
 * with no state of the drill.
 */
using System.Numerics;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Bench.Scenes;

/// <summary>Runs at a goal with the ball as the players of a match do, shoots from 14 metres and starts anew.</summary>
internal sealed class DribbleDrill : Component
{
    private const float ShotRange = 14f;
    private const float Pause = 2.5f;

    private double shotAt = double.NegativeInfinity;
    private NavigationAgent agent = null!;

    public required RigidBody Ball { get; init; }

    public required Transform Goal { get; init; }

    /// <summary>First to behind the ball, as seen from the goal, then through it; facing mostly the goal.</summary>
    public static void Steer(NavigationAgent agent, Vector3 ball, Vector3 toGoal)
    {
        // toGoal must have length one, as it is scaled in metres here. The player heads for a
        // point 0.8 metres behind the ball and, once within 0.25 metres of it, for one 1.6 metres
        // beyond the ball, so that he runs through it.
        var player = agent.Transform;
        var behind = ball - toGoal * 0.8f;
        bool isBehind = Vectors.FlatDistance(player.Position, behind) <= 0.25f;
        agent.SetDestination(isBehind ? ball + toGoal * 1.6f : behind);
        var way = agent.DesiredVelocity;
        var aim = way.LengthSquared() > 0.001f ? Quaternion.Slerp(Rotations.Look(way), Rotations.Look(toGoal), 0.65f) : Rotations.Look(toGoal);
        player.Rotation = Rotations.Blend(player.Rotation, aim, 12f * GameTime.Delta);
    }

    protected override void OnCreate() => agent = Get<NavigationAgent>()!;

    protected override void OnUpdate()
    {
        // With shotAt at minus infinity this is plus infinity, which passes both tests below and
        // goes straight on to the dribble. After a shot the drill rests for 2.5 seconds, and then
        // the reset puts shotAt back.
        double since = GameTime.Now - shotAt;
        if (since < Pause) return;
        if (since < Pause + 1f)
        {
            shotAt = double.NegativeInfinity;
            agent.Warp(new Vector3(Chance.Range(-8f, 8f), 0f, -22f));
            Ball.Position = Transform.Position + new Vector3(0f, MatchBall.Radius, 1f);
            Ball.Sleep();
            Ball.Get<Engine.Rendering.TrailRenderer>()?.Clear();
        }

        var toGoal = (Goal.Position - Transform.Position).Flat();
        Steer(agent, Ball.Position, toGoal.NormalizedOrZero());
        if (toGoal.Length() > ShotRange) return;

        var target = Goal.Position + new Vector3(Chance.Range(-3.9f, 3.9f), Chance.Range(0.2f, 2.6f), 0f);
        var way = target - Ball.Position;
        float time = way.Length() / Chance.Range(17f, 26f);
        Get<DivereComponents>()!.Kick!.ReleaseDribbleOwnership(0.25f);
        // The throw that reaches the target after the given time: the straight way divided by the
        // time, plus half the time's worth of gravity upwards. Over 14 metres at 20 metres a
        // second the time is 0.7 seconds, so 0.35 seconds of gravity are made up for.
        Ball.Velocity = way / time - PhysicsWorld.Gravity * (time / 2f);
        agent.ResetPath();
        shotAt = GameTime.Now;
    }
}
