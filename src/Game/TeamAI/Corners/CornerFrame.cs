using System.Numerics;
using Whistlemark.Engine.Navigation;

namespace Whistlemark.TeamAI;

/// <summary>
/// The box before a goal, seen from the middle of its line: depth into the pitch, and aside with the near post, on the
/// side of the corner, as the positive one.
/// </summary>
internal readonly record struct CornerFrame(Vector3 GoalLine, Vector3 Forward, Vector3 Right, float NearSide, CornerValues Values)
{
    public static bool TryCreate(SceneObject goal, Vector3 spot, CornerValues values, out CornerFrame frame)
    {
        var forward = goal.Transform.Forward.Flat().NormalizedOrZero();
        var line = goal.Transform.Position + forward * MathF.Max(0f, values.cornerGoalLineOffset);
        var right = new Vector3(forward.Z, 0f, -forward.X);
        frame = new CornerFrame(line, forward, right, Vector3.Dot(spot - line, right) >= 0f ? 1f : -1f, values);
        return forward != Vector3.Zero;
    }

    public Vector3 At(float depth, float towardsNear) => GoalLine + Forward * depth + Right * (towardsNear * NearSide);

    /// <summary>The same, on ground where one can stand.</summary>
    public Vector3 Post(float depth, float towardsNear) => OnGround(At(depth, towardsNear));

    /// <summary>Metres outside the near post; inside it when negative.</summary>
    public Vector3 NearPost(float depth, float outside) => Post(depth, Values.cornerGoalHalfWidth + outside);

    public Vector3 FarPost(float depth, float outside) => Post(depth, -Values.cornerGoalHalfWidth - outside);

    public float DepthOf(Vector3 point) => Vector3.Dot(point - GoalLine, Forward);

    public float AsideOf(Vector3 point) => Vector3.Dot(point - GoalLine, Right);

    /// <summary>Between a man and the goal.</summary>
    public Vector3 GoalSideOf(Vector3 man)
    {
        var way = (GoalLine - man).Flat().NormalizedOrZero();
        return OnGround(man + (way == Vector3.Zero ? -Forward : way) * Values.cornerMarkGoalSideOffset);
    }

    private Vector3 OnGround(Vector3 point) =>
        NavigationWorld.TryNearest(point, MathF.Max(0.05f, Values.cornerNavMeshSampleRadius), out var place) ? place : point;
}
