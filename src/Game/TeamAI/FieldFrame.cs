using System.Numerics;

namespace Whistlemark.TeamAI;

/// <summary>
/// The pitch as a team sees it: depth counts from its own goal towards the other one, and aside is to the right of
/// that way.
/// </summary>
internal readonly record struct FieldFrame(Vector3 OwnGoal, Vector3 Forward, float Length)
{
    public Vector3 Aside => new(Forward.Z, 0f, -Forward.X);

    public Vector3 TargetGoal => OwnGoal + Forward * Length;

    public static bool TryBetween(Vector3 ownGoal, Vector3 targetGoal, out FieldFrame field)
    {
        var way = (targetGoal - ownGoal).Flat();
        float length = way.Length();
        field = length < 1f ? default : new FieldFrame(ownGoal, way / length, length);
        return length >= 1f;
    }

    public float DepthOf(Vector3 point) => Vector3.Dot(Forward, point - OwnGoal);

    /// <summary>Metres to the right of the line between the goals.</summary>
    public float AsideOf(Vector3 point) => Vector3.Dot(Aside, point - OwnGoal);

    public Vector3 At(float depth, float aside) => OwnGoal + Forward * depth + Aside * aside;
}
