/*
 * Walks an agent over a small field and checks what it answers, where it goes and what it costs.
 * The constructor builds the field afresh for each test case: a square of 40 by 40 around the
 * origin, a narrow strip joined to it at x = 20, and an island from x = 60 that nothing connects.
 * An obstacle stands across the way at z = 10. The tests give orders to the agent, move time on
 * with Run, and read the agent or its transform afterwards.
 */
using System.Numerics;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Navigation;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Navigation;

/// <summary>What the players' behaviour relies on when it asks its agent something.</summary>
public sealed class AgentTests
{
    private readonly NavigationAgent agent;

    public AgentTests()
    {
        Runtime.Start(seed: 1);
        SceneManager.Register(new SceneDefinition("Field", static _ =>
        {
            new SceneObject("ground").Add<NavigationGround>().Walkable(-20f, -20f, 20f, 20f).Walkable(20f, -2f, 40f, 2f).Walkable(60f, 0f, 70f, 10f);
            new SceneObject("monitor").Add(new NavigationObstacle { Center = new Vector3(0f, 1f, 10f), Size = new Vector3(6f, 2f, 1f) });
            new SceneObject("player").Add(new NavigationAgent { Speed = 6f, Acceleration = 24f, StoppingDistance = 0.15f, UpdateRotation = false });
        }));
        SceneManager.Load("Field");
        Runtime.Step();
        agent = SceneManager.Find<NavigationAgent>()!;
    }

    /// <summary>Each does something to an agent that runs toward (0, 0, -15), half a second on its way.</summary>
    public static TheoryData<string, Action<NavigationAgent>, Func<NavigationAgent, object>, object> Promises => new()
    {
        { "a new destination doesn't release a stopped agent", static a => { a.IsStopped = true; a.SetDestination(Vector3.UnitX); },
            static a => a.IsStopped, true },
        { "clearing the path doesn't change the stopped flag", static a => { a.IsStopped = true; a.ResetPath(); }, static a => a.IsStopped, true },
        { "stopping keeps the speed until it is braked", static a => a.IsStopped = true, static a => a.Velocity.Length() > 5f, true },
        { "stopping keeps the path", static a => a.IsStopped = true, static a => a.HasPath, true },
        { "a written velocity counts at once", static a => a.Velocity = Vector3.Zero, static a => a.Velocity, Vector3.Zero },
        { "the distance is right in the same frame", static a => a.SetDestination(a.Transform.Position + new Vector3(3f, 7f, 4f)),
            static a => MathF.Round(a.RemainingDistance, 3), 5f },
        { "no path is not an arrival", static a => a.ResetPath(), static a => a.RemainingDistance, float.PositiveInfinity },
        { "an unreachable place is a partial path", static a => a.SetDestination(new Vector3(0f, 0f, -25f)), static a => a.PathStatus, PathStatus.Partial },
        { "the other side of a gap can't be walked to", static a => a.SetDestination(new Vector3(65f, 0f, 5f)),
            static a => (a.HasPath, a.RemainingDistance), (false, float.PositiveInfinity) },
        { "a warp stands still without a path", static a => a.Warp(new Vector3(5f, 0f, 5f)), static a => (a.Transform.Position, a.Velocity, a.HasPath),
            (new Vector3(5f, 0f, 5f), Vector3.Zero, false) },
        { "a warp off the ground is refused", static a => a.Warp(new Vector3(50f, 0f, 5f)), static a => a.Transform.Position.X, 0f },
        { "off the ground it isn't on it", static a => a.Transform.Position = new Vector3(50f, 0f, 5f), static a => a.IsOnMesh, false },
        { "disabled it is nowhere and takes no orders", static a => a.Enabled = false, static a => (a.IsOnMesh, a.SetDestination(Vector3.UnitX), a.HasPath),
            (false, false, false) },
    };

    [Theory]
    [MemberData(nameof(Promises))]
    public void An_agent_promises_that(string promise, Action<NavigationAgent> act, Func<NavigationAgent, object> ask, object answer)
    {
        // At 24 m/s² the agent reaches its 6 m/s in 0.25 s, so after half a second it runs at full
        // speed, still far from the goal. The row that expects more than 5 m/s right after a stop
        // needs this, and the refused warp needs a path along x = 0.
        agent.SetDestination(new Vector3(0f, 0f, -15f));
        Run(0.5f);
        // No step runs between the act and the question, so each row tests what holds within the
        // same frame. The offset (3, 7, 4) must give a distance of 5, the root of 9 + 16: height
        // doesn't count.
        act(agent);
        // Both sides are boxed, so the types must match too: an int 5 would not equal 5f. The
        // question is asked a second time for the message, even on success, so it has to bear
        // repeating.
        Assert.True(Equals(answer, ask(agent)), $"{promise}: {ask(agent)}");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void It_arrives_within_its_stopping_distance_and_keeps_its_path(bool braking)
    {
        agent.AutoBraking = braking;
        Assert.True(agent.SetDestination(new Vector3(9f, 0f, -12f)));
        // The way is 15 m long, the root of 81 + 144, which takes about 2.5 s at 6 m/s. Four
        // seconds leave time to speed up and to stand still.
        Run(4f);
        // With braking the agent ends at its stopping distance of 0.15. Without it the bound is
        // wider, as losing 6 m/s at 24 m/s² takes 36 / 48 = 0.75 m.
        Assert.InRange(agent.RemainingDistance, 0f, braking ? 0.16f : 0.8f);
        Assert.Equal(0f, agent.Velocity.Length(), 0.01f);
        Assert.True(agent.HasPath);
    }

    [Fact]
    public void It_walks_around_what_stands_in_the_way_and_through_the_gate()
    {
        agent.SetDestination(new Vector3(0f, 0f, 15f));
        // The straight line would be 15 m and lead through the obstacle. Around its bare corners
        // it is about 10 + 1 + 5.4 = 16.4 m, so the lower bound tells a detour from a path that
        // ignores the obstacle.
        Assert.InRange(agent.RemainingDistance, 15.5f, 17f);
        // Looked at in each frame, since the end point alone wouldn't show a walk through the
        // obstacle. It reaches 3 m to the sides and 0.5 m in depth; 0.2 m is added to both.
        Run(4f, () => Assert.False(MathF.Abs(agent.Transform.Position.X) < 3.2f && MathF.Abs(agent.Transform.Position.Z - 10f) < 0.7f));
        Assert.Equal(15f, agent.Transform.Position.Z, 0.2f);

        agent.SetDestination(new Vector3(35f, 0f, 0f));
        Assert.Equal(PathStatus.Complete, agent.PathStatus);
        // From (0, 15) to the near end of the strip and along it is about 39 m, or 6.5 s at full
        // speed.
        Run(8f);
        Assert.Equal(35f, agent.Transform.Position.X, 0.2f);
    }

    [Fact]
    public void Whoever_moves_the_object_is_right()
    {
        agent.SetDestination(new Vector3(0f, 0f, -15f));
        Run(0.5f);
        agent.Transform.Position = new Vector3(10f, 0f, 3f);
        Runtime.Step();
        // The tolerance leaves room for one frame of walking on from the new place: 6 / 60 = 0.1
        // m.
        Assert.Equal(10f, agent.Transform.Position.X, 0.15f);
        // The destination outlives the move: from (10, 3) the agent still has to cover about 20.6
        // m and arrive, without a new order.
        Run(5f);
        Assert.InRange(Vectors.FlatDistance(agent.Transform.Position, new Vector3(0f, 0f, -15f)), 0f, 0.2f);

        agent.Enabled = false;
        agent.Transform.Position = new Vector3(-5f, 0f, 0f);
        agent.Enabled = true;
        Run(0.2f);
        // The comparison is exact. After being switched off and on, the agent must neither jump
        // back to where it was nor walk on toward the old destination.
        Assert.Equal(new Vector3(-5f, 0f, 0f), agent.Transform.Position);
    }

    [Fact]
    public void Those_who_avoid_each_other_stand_side_by_side_and_the_rest_pass_through()
    {
        var other = new SceneObject("other").Add(new NavigationAgent { Speed = 6f, Acceleration = 24f, Radius = 0.4f, Avoidance = Avoidance.Low });
        other.Warp(new Vector3(0f, 0f, -5f));
        agent.Radius = 0.4f;
        // The other already avoids at this point, but the agent still has its default setting, and
        // they pass through each other. Only the next line makes both of them avoid. The two radii
        // add up to 0.8 m, so a nearest distance of 0.7 allows a slight overlap.
        Assert.True(Nearest() < 0.2f);
        agent.Avoidance = Avoidance.Low;
        Assert.InRange(Nearest(), 0.7f, 3f);

        float Nearest()
        {
            agent.Warp(Vector3.Zero);
            agent.SetDestination(new Vector3(0f, 0f, -10f));
            float nearest = 99f;
            Run(4f, () => nearest = MathF.Min(nearest, Vectors.FlatDistance(agent.Transform.Position, other.Transform.Position)));
            // Without this an agent that stopped in front of the other would also keep its
            // distance and pass the test.
            Assert.True(agent.RemainingDistance < 1f, "He never got past.");
            return nearest;
        }
    }

    [Fact]
    public void Thirty_agents_that_ask_every_frame_cost_no_memory()
    {
        var agents = Enumerable.Range(0, 30).Select(static i => new SceneObject($"p{i}").Add<NavigationAgent>()).ToArray();
        // Two frames run before counting, so that what is allocated only on first use stays out of
        // the measurement.
        Frame();
        Frame();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 60; i++) Frame();
        // Equal to the byte: a single small object in any of the 60 frames fails the test. The
        // counter covers this thread only, so work moved to another thread would go unseen.
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Frame()
        {
            // Even agents go to z = 18 and odd ones to -18, with x between -4 and 4.7, so many of
            // the paths asked for have the obstacle to deal with.
            for (int i = 0; i < agents.Length; i++) agents[i].SetDestination(new Vector3(i * 0.3f - 4f, 0f, i % 2 == 0 ? 18f : -18f));
            Runtime.Step();
        }
    }

    [Theory]
    [InlineData(5f, 5f, 0.05f, 5f, 5f)]
    [InlineData(22f, 10f, 2.5f, 20f, 10f)]
    [InlineData(22f, 10f, 1f, null, null)]
    [InlineData(0f, 10.2f, 2f, 0f, 10.86f)]
    [InlineData(100f, 5f, 60f, 70f, 5f)]
    public void The_nearest_walkable_point_is_found_within_reach(float x, float z, float reach, float? foundX, float? foundZ)
    {
        // The point asked about is 3 m up, yet a reach of 0.05 is enough on open ground, so reach
        // is measured flat. From x = 22 the edge at 20 is 2 m away: 2.5 finds it, 1 doesn't. From
        // inside the obstacle the answer is z = 10.86, which is 0.36 beyond its face at 10.5.
        Assert.Equal(foundX is not null, NavigationWorld.TryNearest(new Vector3(x, 3f, z), reach, out var found));
        if (foundX is null) return;
        Assert.Equal(foundX.Value, found.X, 0.02f);
        Assert.Equal(foundZ!.Value, found.Z, 0.02f);
        Assert.Equal(0f, found.Y);
    }

    private static void Run(float seconds, Action? each = null)
    {
        // Sixty steps make a second, and a part of a step counts as a whole one. The callback sees
        // the state after each step.
        for (int i = 0; i < seconds * 60f; i++)
        {
            Runtime.Step();
            each?.Invoke();
        }
    }
}
