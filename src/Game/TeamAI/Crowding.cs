using System.Numerics;
using Whistlemark.Players;

namespace Whistlemark.TeamAI;

/// <summary>How crowded a place or a way is: each player counts fully on it and not at all from the radius on.</summary>
internal static class Crowding
{
    public static float At(Vector3 point, List<AIPlayerController> players, float radius, AIPlayerController? except = null) =>
        Along(point, point, players, radius, except);

    public static float Along(Vector3 from, Vector3 to, List<AIPlayerController> players, float radius, AIPlayerController? except = null)
    {
        float sum = 0f;
        foreach (var player in players)
        {
            if (player == except || !player.IsInPlay()) continue;
            float squared = Vectors.FlatDistanceSquared(player.Place(), NearestOnWay(from, to, player.Place()));
            if (squared < radius * radius) sum += 1f - squared / (radius * radius);
        }

        return sum;
    }

    /// <summary>How many are within a radius.</summary>
    public static int CountAt(Vector3 point, List<AIPlayerController> players, float radius)
    {
        int count = 0;
        foreach (var player in players)
            if (player.IsInPlay() && Vectors.FlatDistanceSquared(player.Place(), point) <= radius * radius) count++;
        return count;
    }

    private static Vector3 NearestOnWay(Vector3 from, Vector3 to, Vector3 point)
    {
        var way = (to - from).Flat();
        float squared = way.LengthSquared();
        return squared <= 0.001f ? from : from + way * Scalars.Clamp01(Vector3.Dot(way, point - from) / squared);
    }
}
