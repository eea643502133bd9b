using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Players;

/// <summary>When and where a ball will come past somebody who looks towards it: metres to his right and above his feet.</summary>
internal readonly record struct BallArrival(float Seconds, float Aside, float Height)
{
    private const float Ahead = 0.25f;
    private const float Farthest = 1.6f;
    private const float Step = 1f / 60f;

    /// <summary>None for a ball that doesn't come, or not soon.</summary>
    public static BallArrival? Foresee(Vector3 ball, Vector3 velocity, Vector3 feet, Quaternion facing)
    {
        var back = Quaternion.Conjugate(facing);
        var ground = PhysicsWorld.Ground;
        float lowest = (ground?.Height ?? feet.Y) + Match.MatchBall.Radius;
        var place = Vector3.Transform(ball - feet, back);
        if (place.Z < Ahead) return null;
        for (float time = 0f; time < Farthest; time += Step)
        {
            velocity += PhysicsWorld.Gravity * Step;
            ball += velocity * Step;
            if (ball.Y < lowest && velocity.Y < 0f)
            {
                ball.Y = lowest;
                velocity.Y *= -(ground?.Surface.Bounce ?? 0f);
                if (velocity.Y < 0.5f) velocity = (velocity * (1f - 0.35f * Step)).WithY(0f);
            }

            var next = Vector3.Transform(ball - feet, back);
            if (next.Z < Ahead)
            {
                var arrival = Vector3.Lerp(place, next, (place.Z - Ahead) / (place.Z - next.Z));
                return new BallArrival(time + Step, arrival.X, arrival.Y);
            }

            place = next;
        }

        return null;
    }
}
