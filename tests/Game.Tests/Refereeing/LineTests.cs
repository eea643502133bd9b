using System.Numerics;
using Whistlemark.Engine.Scenes;
using Whistlemark.Refereeing;
using static Whistlemark.TeamAI.TeamAIManager;

namespace Whistlemark.Tests.Refereeing;

/// <summary>What the ball's place means, and a foul's.</summary>
public sealed class LineTests
{
    [Theory]
    [InlineData(0f, 0.25f, 6.3f, DecisionType.GoalB_Goal)]
    [InlineData(3.64f, 2.5f, 8.1f, DecisionType.GoalB_Goal)]
    [InlineData(0f, 2.6f, 7f, DecisionType.GoalB_Corner)]
    [InlineData(-10f, 0.25f, 6.31f, DecisionType.GoalB_Corner)]
    [InlineData(0f, 0.25f, 6.2f, DecisionType.None)]
    [InlineData(0f, 0.25f, -103.2f, DecisionType.GoalA_Goal)]
    [InlineData(5f, 0.25f, -103.2f, DecisionType.GoalA_Corner)]
    [InlineData(34.83f, 0.25f, -50f, DecisionType.None)]
    [InlineData(34.84f, 0.25f, -50f, DecisionType.ThrowIn)]
    [InlineData(-35f, 3f, -102.8f, DecisionType.ThrowIn)]
    [InlineData(36f, 0.25f, 6.5f, DecisionType.GoalB_Corner)]
    [InlineData(-37f, 0.25f, -104f, DecisionType.GoalA_Corner)]
    public void A_ball_is_judged_by_its_place(float x, float y, float z, DecisionType expected) =>
        Assert.Equal(expected, new BallZones().Judge(new Vector3(x, y, z)));

    [Theory]
    [InlineData(10f, 6.15f, DecisionType.GoalB_Corner)]
    [InlineData(-34.9f, -103f, DecisionType.GoalA_Corner)]
    [InlineData(10f, 0f, DecisionType.None)]
    public void A_ball_that_lies_dead_on_the_edge_is_out(float x, float z, DecisionType expected) =>
        Assert.Equal(expected, new BallZones().JudgeAtRest(new Vector3(x, 0.25f, z)));

    [Theory]
    [InlineData(0f, -95f, TeamSide.B, -91.86f)]
    [InlineData(0f, -95f, TeamSide.A, null)]
    [InlineData(0f, 0f, TeamSide.A, -4.96f)]
    [InlineData(0f, 0f, TeamSide.B, null)]
    [InlineData(21f, 0f, TeamSide.A, null)]
    [InlineData(0f, -50f, TeamSide.A, null)]
    public void A_penalty_needs_an_attacker_in_the_area(float x, float z, TeamSide fouled, float? spot)
    {
        var resolver = new PenaltyResolver { homePenaltySpot = Mark(-91.86f), awayPenaltySpot = Mark(-4.96f) };
        bool isPenalty = resolver.TryGetPenalty(new Vector3(x, 0f, z), fouled, out var place);
        Assert.Equal(spot, isPenalty ? place.Z : null);

        static SceneObject Mark(float z)
        {
            var mark = new SceneObject("Mark");
            mark.Transform.Position = new Vector3(0f, 0f, z);
            return mark;
        }
    }

    [Theory]
    [InlineData(10, 4, 2)]
    [InlineData(11, 5, 3)]
    [InlineData(30, 5, 3)]
    [InlineData(31, 7, 4)]
    [InlineData(51, 10, 5)]
    [InlineData(80, 10, 5)]
    [InlineData(81, 12, 6)]
    public void Authority_fills_the_pocket(int level, int yellow, int red) => Assert.Equal((yellow, red), CardAllowance.OfAuthority(level));
}
