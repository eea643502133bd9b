using System.Numerics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests.Rendering;

public sealed class PoseMemoryTests
{
    [Theory]
    [InlineData(0.1f, 0.5f, 0.05f)]
    [InlineData(0.1f, 1f, 0.1f)]
    [InlineData(30f, 0.5f, 30f)]
    public void Pictures_between_two_steps_show_what_moves_but_not_what_jumps(float moved, float share, float seen)
    {
        Runtime.Start(seed: 1);
        var parent = new SceneObject("Player");
        var ball = new SceneObject("Ball", parent.Transform);
        var memory = new PoseMemory();
        memory.Remember(ball.Transform);

        parent.Transform.Position = new Vector3(moved, 0f, 0f);

        Assert.Equal(seen, memory.Between(ball.Transform, share).Position.X, 0.0001f);
    }
}
