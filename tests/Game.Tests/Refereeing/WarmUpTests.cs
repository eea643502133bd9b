/*
 * Tests LoopRunner, which moves a substitute between two points or to a single one, by stepping
 * the runtime and measuring his position and facing after each step.
 */
using System.Numerics;
using Whistlemark.Benches;
using Whistlemark.Engine.Maths;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Tests.Refereeing;

public sealed class WarmUpTests
{
    private readonly SceneObject runner;

    /// <summary>
    /// The runner starts 0.1 above the ground, a height that none of the end points has.
    /// </summary>
    public WarmUpTests()
    {
        Runtime.Start(seed: 1);
        runner = At("Substitute", new Vector3(0f, 0.1f, 0f));
    }

    [Fact]
    public void He_jogs_to_and_fro_on_his_own_level_and_takes_his_time_to_turn()
    {
        // B lies 2 higher than A, so a runner who followed his targets exactly would leave his own
        // level.
        runner.Add(new LoopRunner { pointA = At("A", Vector3.Zero), pointB = At("B", new Vector3(0f, 2f, 10f)) });
        float travelled = 0f, furthest = 0f, sharpest = 0f;
        int turns = 0;
        var (before, way, facing) = (runner.Transform.Position, 1f, runner.Transform.Forward);
        for (int i = 0; i < 60 * 18; i++)
        {
            Runtime.Step();
            var step = runner.Transform.Position - before;
            // A step against the current direction along Z counts as a turn, and way flips so that
            // the next one is looked for the other way.
            if (step.Z * way < 0f) (turns, way) = (turns + 1, -way);
            travelled += step.Length();
            furthest = MathF.Max(furthest, runner.Transform.Position.Z);
            sharpest = MathF.Max(sharpest, Vectors.Angle(facing, runner.Transform.Forward));
            (before, facing) = (runner.Transform.Position, runner.Transform.Forward);
        }

        // 36 in 18 seconds of 60 steps is a pace of 2 per second.
        Assert.Equal(36f, travelled, 1f);
        Assert.Equal((3, 0.1f), (turns, before.Y));
        Assert.InRange(furthest, 9.8f, 10f);
        // The lower bound proves that he turns at all, the upper one that he never swings round by
        // 180 degrees in a single step.
        Assert.InRange(sharpest, 1f, 12f);
    }

    [Fact]
    public void With_one_end_he_runs_there_and_stays()
    {
        runner.Add(new LoopRunner { pointA = At("A", new Vector3(0f, 0f, 4f)) });
        for (int i = 0; i < 60 * 5; i++) Runtime.Step();
        // Five seconds are more than the 4 ahead need, so he must have stopped there.
        Assert.Equal(4f, runner.Transform.Position.Z, 0.15f);
    }

    private static SceneObject At(string name, Vector3 place)
    {
        var thing = new SceneObject(name);
        thing.Transform.Position = place;
        return thing;
    }
}
