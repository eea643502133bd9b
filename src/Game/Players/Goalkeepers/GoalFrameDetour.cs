using System.Numerics;
using Whistlemark.Engine.Navigation;

namespace Whistlemark.Players;

/// <summary>Leads him round his own goal instead of through its net.</summary>
internal sealed class GoalFrameDetour(AIGoalkeeperController keeper)
{
    private Vector3? waypoint;
    private Vector3 finalTarget;

    private GoalFrameValues Values => keeper.values.GoalFrame;

    /// <summary>Where to go now in order to get to a target: there at once, or first past a corner of the goal.</summary>
    public Vector3 NextStop(Vector3 target)
    {
        if (waypoint is { } way)
        {
            if (Vectors.FlatDistance(finalTarget, target) <= Values.goalFrameTargetChangeResetDistance
                && Vectors.FlatDistance(keeper.Position, way) > Values.goalFrameWaypointArriveDistance) return way;
            waypoint = null;
        }

        finalTarget = target;
        waypoint = FindWaypoint(target);
        return waypoint ?? target;
    }

    public void Forget() => waypoint = null;

    private Vector3? FindWaypoint(Vector3 target)
    {
        if (!keeper.ownGoal.IsAlive()) return null;
        var goal = new Frame(keeper.ownGoal.Transform.Position, (keeper.HomePosition - keeper.ownGoal.Transform.Position).Flat().NormalizedOrZero(), Values);
        if (goal.Forward == Vector3.Zero || !Touches(goal, target)) return null;

        float aside = goal.Aside(target);
        if (MathF.Abs(aside) <= 0.25f) aside = goal.Aside(keeper.Position);
        float side = aside >= 0f ? 1f : -1f;
        return Corner(goal, side) ?? Corner(goal, -side);
    }

    private bool Touches(in Frame goal, Vector3 target)
    {
        int steps = Math.Clamp((int)MathF.Ceiling(Vectors.FlatDistance(keeper.Position, target) / Values.goalFramePathSampleStep), 2, 48);
        for (int i = 0; i <= steps; i++)
            if (goal.Holds(Vector3.Lerp(keeper.Position, target, (float)i / steps))) return true;
        return false;
    }

    private Vector3? Corner(in Frame goal, float side)
    {
        var place = goal.Centre + goal.Right * ((Values.goalFrameHalfWidth + Values.goalFrameSideClearance) * side)
            + goal.Forward * (Values.goalFrameFrontMargin + Values.goalFrameWaypointForwardClearance);
        if (NavigationWorld.TryNearest(place, Values.goalFrameNavMeshSampleRadius, out var walkable)) place = walkable;
        return goal.Holds(place) ? null : place.WithY(keeper.Position.Y);
    }

    private readonly record struct Frame(Vector3 Centre, Vector3 Forward, GoalFrameValues Values)
    {
        public Vector3 Right => Vector3.Cross(Vector3.UnitY, Forward);

        public float Aside(Vector3 place) => Vector3.Dot(place - Centre, Right);

        public bool Holds(Vector3 place)
        {
            float ahead = Vector3.Dot((place - Centre).Flat(), Forward);
            return MathF.Abs(Aside(place)) <= Values.goalFrameHalfWidth && ahead >= -Values.goalFrameBackDepth && ahead <= Values.goalFrameFrontMargin;
        }
    }
}
