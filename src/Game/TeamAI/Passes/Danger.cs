using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>What opponents can do about a pass: press who gets it, step into its way, be there first. All risks are 0 to 1.</summary>
internal static class Danger
{
    /// <summary>Beyond this nobody is pressed.</summary>
    private const float PressureEnds = 5f;

    /// <summary>Parts of a flight at which the ball is looked at; in the middle of it hardly anybody reaches it.</summary>
    private static readonly float[] flightLooks = [0.08f, 0.29f, 0.5f, 0.71f, 0.92f];

    public static float PressureOn(Vector3 point, List<AIPlayerController> opponents, PassValues values)
    {
        float inner = MathF.Max(0.1f, MathF.Min(values.receiverHeavyPressureRadius, values.receiverMediumPressureRadius));
        float outer = MathF.Max(inner + 0.1f, MathF.Max(values.receiverHeavyPressureRadius, values.receiverMediumPressureRadius));
        float nearest = float.PositiveInfinity;
        int near = 0;
        foreach (var opponent in opponents)
        {
            if (!opponent.IsInPlay()) continue;
            float distance = Vectors.FlatDistance(opponent.Place(), point);
            nearest = MathF.Min(nearest, distance);
            if (distance <= outer) near++;
        }

        if (float.IsInfinity(nearest)) return 0f;
        float pressure = nearest <= inner ? 1f - 0.18f * (nearest / inner)
            : nearest <= outer ? 0.78f - 0.4f * Scalars.ShareOf(inner, outer, nearest)
            : 0.32f - 0.32f * Scalars.ShareOf(outer, PressureEnds, nearest);
        if (near > 1) pressure += MathF.Min(0.18f, 0.07f * (near - 1));
        return Scalars.Clamp01(pressure);
    }

    /// <summary>That a pass along the ground is cut off.</summary>
    public static float OnLane(Vector3 from, Vector3 to, List<AIPlayerController> opponents, PassValues values)
    {
        var way = (to - from).Flat();
        float squared = way.LengthSquared();
        if (squared < 0.01f) return 0f;
        float heavy = MathF.Max(0.1f, MathF.Min(values.laneHeavyRiskDistance, values.laneMediumRiskDistance));
        float medium = MathF.Max(heavy + 0.1f, MathF.Max(values.laneHeavyRiskDistance, values.laneMediumRiskDistance));
        float far = MathF.Max(medium + 0.1f, 3f);
        float risk = 0f;
        foreach (var opponent in opponents)
        {
            if (!opponent.IsInPlay()) continue;
            float along = Vector3.Dot(way, (opponent.Place() - from).Flat()) / squared;
            if (along is < -0.08f or > 1.08f) continue;
            float distance = Vectors.FlatDistance(opponent.Place(), from + way * Scalars.Clamp01(along));
            float threat = distance <= heavy ? 1f - 0.28f * (distance / heavy)
                : distance <= medium ? 0.68f - 0.38f * Scalars.ShareOf(heavy, medium, distance)
                : 0.25f - 0.25f * Scalars.ShareOf(medium, far, distance);
            // Just behind the passer or beyond the receiver he is late.
            if (along is < 0f or > 1f) threat *= 0.35f;
            risk = Add(risk, threat, 0.12f);
        }

        return risk;
    }

    /// <summary>That somebody jumps into the flight of a ball.</summary>
    public static float OnFlight(Vector3 from, in BallFlight flight, List<AIPlayerController> opponents)
    {
        float risk = 0f;
        foreach (float look in flightLooks)
        {
            var ball = flight.At(from, look * flight.Time);
            float weight = look is < 0.22f or > 0.7f ? 1f : 0.58f, threat = 0f;
            foreach (var opponent in opponents)
            {
                if (!opponent.CanChallenge()) continue;
                float distance = Vectors.FlatDistance(opponent.Place(), ball);
                if (distance > 2.8f) continue;
                float reach = distance <= 0.8f ? 1f - 0.22f * (distance / 0.8f)
                    : distance <= 1.5f ? 0.72f - 0.32f * Scalars.ShareOf(0.8f, 1.5f, distance)
                    : 0.35f - 0.35f * Scalars.ShareOf(1.5f, 2.8f, distance);
                float above = ball.Y - opponent.Place().Y;
                threat = MathF.Max(threat, weight * reach * (above >= 2.2f ? 0.1f : above >= 1.5f ? 0.35f : above >= 0.9f ? 0.68f : 1f));
            }

            risk = Add(risk, threat, 0.08f);
        }

        return risk;
    }

    /// <summary>Seconds until the first opponent can be at a place; without end when there is none.</summary>
    public static float FirstArrival(Vector3 place, List<AIPlayerController> opponents)
    {
        float soonest = float.PositiveInfinity;
        foreach (var opponent in opponents)
            if (opponent.CanChallenge()) soonest = MathF.Min(soonest, Vectors.FlatDistance(opponent.Place(), place) / Runner.SpeedAgainst(opponent));
        return soonest;
    }

    private static float Add(float risk, float threat, float share) => Scalars.Clamp01(MathF.Max(risk, threat) + share * MathF.Min(risk, threat));
}
