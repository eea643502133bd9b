using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Match;

namespace Whistlemark.Players;

/// <summary>When and where a ball will come past somebody who looks towards it, and which way it flies then, as he sees it.</summary>
internal readonly record struct BallArrival(float Seconds, Vector3 Place, Vector3 Course)
{
    private const float Ahead = 0.25f;
    private const float Farthest = 1.6f;
    private const float Step = 1f / 60f;

    /// <summary>Metres to his right.</summary>
    public float Aside => Place.X;

    /// <summary>Metres above his feet.</summary>
    public float Height => Place.Y;

    /// <summary>None for a ball that doesn't come, or not soon.</summary>
    public static BallArrival? Foresee(Vector3 ball, Vector3 velocity, Vector3 feet, Quaternion facing)
    {
        var back = Quaternion.Conjugate(facing);
        var place = Vector3.Transform(ball - feet, back);
        if (place.Z < Ahead) return null;
        for (float time = Step; time < Farthest; time += Step)
        {
            Travel(ref ball, ref velocity);
            var next = Vector3.Transform(ball - feet, back);
            if (next.Z < Ahead)
                return new BallArrival(time, Vector3.Lerp(place, next, (place.Z - Ahead) / (place.Z - next.Z)), (next - place).NormalizedOrZero());
            place = next;
        }

        return null;
    }

    /// <summary>As the grass treats it: it slows a ball that rolls, and brakes one that bounces.</summary>
    private static void Travel(ref Vector3 ball, ref Vector3 velocity)
    {
        velocity += PhysicsWorld.Gravity * Step;
        ball += velocity * Step;
        if (PhysicsWorld.Ground is not { } ground || ball.Y >= ground.Height + MatchBall.Radius || velocity.Y > 0f) return;
        ball.Y = ground.Height + MatchBall.Radius;
        float impact = -velocity.Y, speed = velocity.Flat().Length();
        bool bounces = impact > 0.5f;
        float lost = bounces
            ? MathF.Min(ground.Surface.Friction * (1f + ground.Surface.Bounce) * impact, speed * 2f / 7f)
            : (ground.RollingLoss + ground.RollingDrag * speed) * Step;
        velocity = velocity.Flat().NormalizedOrZero() * MathF.Max(0f, speed - lost) + Vector3.UnitY * (bounces ? impact * ground.Surface.Bounce : 0f);
    }
}
