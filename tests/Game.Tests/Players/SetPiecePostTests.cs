using System.Numerics;
using Whistlemark.Engine.Maths;
using Whistlemark.Players;
using static Whistlemark.Players.AIPlayerController;

namespace Whistlemark.Tests.Players;

public sealed class SetPiecePostTests : Drill
{
    private static readonly Vector3 anchor = new(3f, 0.14f, -40f);

    [Theory]
    [InlineData(1, 1, 0, 14869928)]
    [InlineData(1, 1, 1, 5689493)]
    [InlineData(0, 0, 0, 0)]
    public void Variety_is_the_same_everywhere(int session, int id, int count, int expected) =>
        Assert.Equal(expected / 16777215f, SetPiecePost.StableSetPiece01(session, id, count));

    [Fact]
    public void He_jostles_about_his_post_and_gives_it_up_as_he_was()
    {
        var before = (Home.agent!.StoppingDistance, Home.agent.Avoidance, Home.agent.AvoidancePriority);
        Home.AssignSetPieceSlot(Slot(markTarget: null));
        RunUntil(() => Vectors.FlatDistance(Home.Transform.Position, anchor) < 0.4f, 12);
        float widest = 0f;
        Run(12, () => widest = MathF.Max(widest, Vectors.FlatDistance(Home.Transform.Position, anchor)));
        Assert.InRange(widest, 0.2f, 1.1f);
        Home.ClearSetPieceSlot(AIRole.Defender, changeRole: true);
        Assert.Equal(AIRole.Defender, Home.role);
        Assert.Equal(before, (Home.agent.StoppingDistance, Home.agent.Avoidance, Home.agent.AvoidancePriority));
    }

    [Fact]
    public void He_stays_between_his_man_and_the_goal()
    {
        Place(Away, anchor + new Vector3(1f, 0f, 1f), Vector3.UnitZ);
        Home.AssignSetPieceSlot(Slot(Away));
        Run(10);
        Run(5, () => Assert.True(Home.Transform.Position.Z < Away.Transform.Position.Z, "wrong side"));
    }

    [Fact]
    public void Who_lies_on_the_grass_takes_no_post()
    {
        Home.falling.Fall();
        Home.AssignSetPieceSlot(Slot(markTarget: null));
        Assert.False(Home.HasSetPieceSlot);
    }

    private SetPieceSlotContext Slot(AIPlayerController? markTarget) => new()
    {
        sessionToken = 5, assignmentId = 2, anchorPosition = anchor, facingPoint = Ball.Position, microMovementAxis = Vector3.UnitX,
        microMovementDepthAxis = Vector3.UnitZ, goalSideReference = Home.ourGoal!.Transform.Position, markTarget = markTarget, goalSideOffset = 0.9f,
        arriveRadius = 0.15f, departureRadius = 0.3f, followRadius = 2f, microMovementAmplitude = 0.8f, microMovementDepthAmplitude = 0.5f,
        microMovementAnchorRadius = markTarget is null ? 1f : 2.5f, minimumMicroInterval = 0.7f, maximumMicroInterval = 1.4f,
    };
}
