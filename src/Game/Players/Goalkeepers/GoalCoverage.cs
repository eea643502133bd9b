using System.Numerics;

namespace Whistlemark.Players;

/// <summary>Finds the place between ball and goal from which most of the goal is covered.</summary>
internal sealed class GoalCoverage(AIGoalkeeperController keeper)
{
    public Vector3 GetNormalPositioningTarget()
    {
        var home = keeper.HomePosition;
        var values = keeper.values.Positioning;
        var toBall = (keeper.Ball - home).Flat();
        float distance = toBall.Length();
        if (distance < 0.001f) return home;

        // The nearer the ball, the less he may leave his line.
        float far = Scalars.ShareOf(values.nearBallDist, values.farBallDist, distance);
        float sideClamp = values.maxSideOffset * Scalars.Blend(values.lateralTightenAtNear, 1f, far);
        float forwardClamp = values.maxForwardOffset * far;

        var forward = keeper.HomeFacingDirection;
        if (Vector3.Dot(toBall, forward) < 0f) forward = -forward;
        var right = Vector3.Cross(Vector3.UnitY, forward);
        float side = Vector3.Dot(toBall, right) * Scalars.Blend(values.nearSideFollowWeight, values.farSideFollowWeight, far);
        float most = sideClamp * values.maxGoalCoverSidePercent;
        float step = Math.Clamp(Vector3.Dot(toBall, forward) * values.stepOutFollowWeight, 0f, forwardClamp);
        return (home + right * Math.Clamp(side, -most, most) + forward * step).WithY(keeper.Position.Y);
    }
}
