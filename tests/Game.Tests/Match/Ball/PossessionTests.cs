using System.Numerics;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Running;
using Whistlemark.Match;
using static Whistlemark.Tests.Match.Ball.Training;

namespace Whistlemark.Tests.Match.Ball;

/// <summary>Two players on one ball. Each stands at a distance to one side of it and feels it from anywhere.</summary>
public sealed class PossessionTests
{
    private static readonly Vector3 everywhere = new(40f);

    private readonly RigidBody ball = Begin();
    private readonly DivereKick owner, other;
    private readonly BallPossessionArbiter arbiter;

    public PossessionTests()
    {
        owner = Stand("owner", 1f);
        other = Stand("other", 30f);
        Run(0.5f);
        arbiter = BallPossessionArbiter.ResolveFromBall(ball, createIfMissing: false)!;
        Assert.Same(owner, arbiter.CurrentOwner);
    }

    [Theory]
    [InlineData(1f, 0.85f, "owner")]
    [InlineData(1f, 0.83f, "owner, though just")]
    [InlineData(1f, 0.8f, "other")]
    [InlineData(2.5f, 30f, "owner")]
    [InlineData(2.3f, 2.3f, "owner")]
    [InlineData(2.9f, 30f, "nobody")]
    [InlineData(2.9f, 2f, "other")]
    [InlineData(2.9f, 2.3f, "nobody")]
    public void The_ball_belongs_to(float ownerAt, float otherAt, string whom)
    {
        Place(owner, ownerAt);
        Place(other, otherAt);
        Run(0.6f);
        Assert.Equal(whom.Split(',')[0], arbiter.CurrentOwner?.GetPossessionPivot().Name ?? "nobody");
        Assert.Equal(arbiter.CurrentOwner == owner, owner.divereComponents!.isDribbling);
        Assert.Equal(arbiter.CurrentOwner == other, other.HasBallPossession);
    }

    /// <summary>How long, in seconds, until the ball is somebody else's or nobody's.</summary>
    [Theory]
    [InlineData("out of range alone", 0.12f)]
    [InlineData("out of range with a challenger", 0f)]
    [InlineData("kicked", 0f)]
    [InlineData("switched off", 0f)]
    public void An_owner_loses_the_ball_in_time(string how, float seconds)
    {
        double start = GameTime.Now;
        if (how == "kicked") owner.ReleaseDribbleOwnership(0.18f);
        else if (how == "switched off") owner.Enabled = false;
        else Place(owner, 2.9f);
        if (how.EndsWith("challenger")) Place(other, 2f);

        while (arbiter.CurrentOwner == owner) Runtime.Step();
        Assert.InRange(GameTime.Now - start, seconds, seconds + 0.05);

        // A ball just lost is free for a moment, whoever is near.
        if (arbiter.CurrentOwner is not null) return;
        start = GameTime.Now;
        Place(other, 0.5f);
        while (arbiter.CurrentOwner is null) Runtime.Step();
        Assert.Same(other, arbiter.CurrentOwner);
        Assert.InRange(GameTime.Now - start, 0.12 - 0.001, 0.17);
    }

    [Fact]
    public void Who_kicks_cannot_win_back_his_own_ball_at_once()
    {
        double start = GameTime.Now;
        owner.ReleaseDribbleOwnership(0.18f);
        owner.BlockPossessionRequests(0.05f);
        Assert.False(owner.divereComponents!.isDribbling);
        while (arbiter.CurrentOwner is null) Runtime.Step();
        Assert.Same(owner, arbiter.CurrentOwner);
        Assert.InRange(GameTime.Now - start, 0.18, 0.23);
    }

    [Fact]
    public void Of_two_equally_near_the_first_to_come_has_it()
    {
        arbiter.ForceReleaseOwner(0f);
        Place(owner, 1f);
        Place(other, -1f);
        Run(0.5f);
        Assert.Same(owner, arbiter.CurrentOwner);
    }

    private static DivereKick Stand(string name, float distance)
    {
        var kick = Player(name, new Vector3(distance, 0f, 0f), everywhere);
        kick.carriesBall = false;
        return kick;
    }

    /// <summary>Measured from the ball's middle, as the arbiter does.</summary>
    private void Place(DivereKick kick, float distance) =>
        kick.GetPossessionPivot().Transform.Position = ball.Position + new Vector3(distance, 0f, 0f);
}
