using System.Numerics;

namespace Whistlemark.Engine.Navigation;

/// <summary>Moves all agents along their paths and answers where one can walk.</summary>
public static class NavigationWorld
{
    public const int AllAreas = -1;

    /// <summary>A target this far off walkable ground still counts as reached from its edge.</summary>
    private const float TargetReach = 1f;

    private static readonly List<NavigationGround> grounds = [];
    private static readonly List<NavigationObstacle> obstacles = [];
    private static readonly List<NavigationAgent> agents = [];
    private static readonly List<NavigationAgent> moving = [];
    private static readonly GroundMap map = new();
    private static bool mapIsOld;

    internal static IReadOnlyList<NavigationAgent> Agents => agents;

    private static GroundMap Map
    {
        get
        {
            if (mapIsOld) map.Rebuild(grounds, obstacles);
            mapIsOld = false;
            return map;
        }
    }

    /// <summary>
    /// The walkable point nearest to another, at the height of the ground. Only the distance over the ground counts.
    /// </summary>
    public static bool TryNearest(Vector3 point, float radius, out Vector3 nearest, int areaMask = AllAreas) =>
        Map.TryNearest(point, radius, areaMask, out nearest);

    /// <summary>Fills a path from one place to another. False when there is none at all; see its status for the rest.</summary>
    public static bool FindPath(Vector3 from, Vector3 to, NavigationPath path, int areaMask = AllAreas)
    {
        path.Clear();
        if (!TryNearest(from, TargetReach, out var start, areaMask) || !TryNearest(to, float.MaxValue, out var end, areaMask)) return false;
        path.Corners.Add(start);
        if (!Map.FindWay(start, end, areaMask, path.Corners))
        {
            path.Clear();
            return false;
        }

        path.Status = Vectors.FlatDistance(to, end) <= TargetReach ? PathStatus.Complete : PathStatus.Partial;
        return true;
    }

    internal static void Step(float seconds)
    {
        if (seconds <= 0f) return;
        moving.Clear();
        moving.AddRange(agents);
        foreach (var agent in moving) agent.Advance(seconds);
    }

    internal static void GroundChanged() => mapIsOld = true;

    internal static void Join(NavigationAgent agent) => agents.Add(agent);

    internal static void Leave(NavigationAgent agent) => agents.Remove(agent);

    internal static void Join(NavigationGround ground)
    {
        grounds.Add(ground);
        GroundChanged();
    }

    internal static void Leave(NavigationGround ground)
    {
        grounds.Remove(ground);
        GroundChanged();
    }

    internal static void Join(NavigationObstacle obstacle)
    {
        obstacles.Add(obstacle);
        GroundChanged();
    }

    internal static void Leave(NavigationObstacle obstacle)
    {
        obstacles.Remove(obstacle);
        GroundChanged();
    }
}
