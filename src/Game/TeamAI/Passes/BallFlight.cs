using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.TeamAI;

/// <summary>How to kick a ball so that it comes down at a place. In the air nothing but gravity slows it.</summary>
internal readonly record struct BallFlight(Vector3 Velocity, float Time)
{
    public Vector3 At(Vector3 from, float seconds) => from + Velocity * seconds + PhysicsWorld.Gravity * (0.5f * seconds * seconds);

    /// <summary>False when the ball can't get there that high, that soon and that hard.</summary>
    public static bool TryTo(Vector3 from, Vector3 to, float height, in FlightLimits limits, out BallFlight flight)
    {
        flight = default;
        float down = -PhysicsWorld.Gravity.Y, lowest = MathF.Max(0.1f, limits.MinHeight), highest = MathF.Max(lowest, limits.MaxHeight);
        if (down <= 0.1f) return false;
        float up = MathF.Sqrt(2f * down * Math.Clamp(height, lowest, highest)), fall = up * up - 2f * down * (to.Y - from.Y);
        if (fall < 0f) return false;

        float shortest = MathF.Max(0.1f, MathF.Min(limits.MinTime, limits.MaxTime)), longest = MathF.Max(shortest, MathF.Max(limits.MinTime, limits.MaxTime));
        float time = Math.Clamp((up + MathF.Sqrt(fall)) / down, shortest, longest);
        var velocity = (to - from) / time - PhysicsWorld.Gravity * (0.5f * time);
        // Its time was bounded, so it may now fly lower or higher than was asked for.
        float apex = velocity.Y > 0f ? velocity.Y * velocity.Y / (2f * down) : 0f;
        flight = new BallFlight(velocity, time);
        return apex >= 0.82f * lowest && apex <= 1.08f * highest && velocity.Length() <= MathF.Max(1f, limits.MaxSpeed);
    }
}

/// <summary>Heights in metres above the kick, times in seconds, speed in metres a second.</summary>
internal readonly record struct FlightLimits(float MinHeight, float MaxHeight, float MinTime, float MaxTime, float MaxSpeed);
