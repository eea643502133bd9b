using System.Numerics;
using Whistlemark.Art.Stadium;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Refereeing;

/// <summary>Tells whether a foul is a penalty: it must have hurt the team that attacks that goal, inside the area.</summary>
public sealed class PenaltyResolver : Component
{
    private const float HalfWidth = 20.16f, Depth = 16.5f;

    /// <summary>Before goal A.</summary>
    public RectXZWorld homePenaltyAreaWorld = new(-HalfWidth, HalfWidth, Pitch.GoalLineA, Pitch.GoalLineA + Depth);

    /// <summary>Before goal B.</summary>
    public RectXZWorld awayPenaltyAreaWorld = new(-HalfWidth, HalfWidth, Pitch.GoalLineB - Depth, Pitch.GoalLineB);

    public SceneObject? homePenaltySpot;
    public SceneObject? awayPenaltySpot;
    public float penaltyBallY = Pitch.RestingBallHeight;

    /// <param name="foulWorldPos">Where it happened.</param>
    /// <param name="awardedTo">Who was fouled.</param>
    /// <param name="penaltySpot">Where the ball goes.</param>
    public bool TryGetPenalty(Vector3 foulWorldPos, TeamSide awardedTo, out Vector3 penaltySpot)
    {
        bool inHome = homePenaltyAreaWorld.ContainsWorld(foulWorldPos), inAway = awayPenaltyAreaWorld.ContainsWorld(foulWorldPos);
        var mark = inHome == inAway ? null
            : inHome && awardedTo == TeamSide.B ? homePenaltySpot.OrNone()
            : inAway && awardedTo == TeamSide.A ? awayPenaltySpot.OrNone() : null;
        penaltySpot = mark is null ? default : SpotOf(mark);
        return mark is not null;
    }

    public Vector3 SpotOf(SceneObject mark) => mark.Transform.Position.WithY(penaltyBallY);
}
