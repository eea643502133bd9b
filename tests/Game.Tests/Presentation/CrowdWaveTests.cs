/*
 * Ticks crowd blocks through CrowdWaveEffect.TickAll and watches their height, first to count the
 * moves that a quality profile allows, then to see a disabled block come down while the others
 * stay level. Both tests start the runtime with seed 1 and run a Runtime.Step before the explicit
 * tick.
 */
using Whistlemark.App.Quality;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Tests.Presentation;

public sealed class CrowdWaveTests
{
    /// <summary>Weak machines move the crowd less often.</summary>
    [Theory]
    [InlineData(GraphicsQualityProfile.High, 60)]
    [InlineData(GraphicsQualityProfile.Medium, 30)]
    [InlineData(GraphicsQualityProfile.Low, 15)]
    [InlineData(GraphicsQualityProfile.BatterySaver, 10)]
    public void The_crowd_moves_as_often_as_the_quality_allows(GraphicsQualityProfile quality, int expected)
    {
        Runtime.Start(seed: 1);
        var block = new SceneObject("Block").Add<CrowdWaveEffect>();
        int moves = 0;
        for (int i = 0; i < 60; i++)
        {
            Runtime.Step();
            // Read after the step and just before the tick, so that only a move made by TickAll is
            // counted.
            float before = block.Transform.LocalPosition.Y;
            CrowdWaveEffect.TickAll(quality);
            if (block.Transform.LocalPosition.Y != before) moves++;
        }

        // One move of slack to either side: for Low, 14 to 16 moves in 60 steps pass.
        Assert.InRange(moves, expected - 1, expected + 1);
    }

    [Fact]
    public void Who_leaves_sits_down_and_the_others_go_on()
    {
        Runtime.Start(seed: 1);
        var blocks = Enumerable.Range(0, 3).Select(static i => new SceneObject($"Block {i}").Add<CrowdWaveEffect>()).ToArray();
        Runtime.Step();
        CrowdWaveEffect.TickAll(GraphicsQualityProfile.High);
        blocks[0].Enabled = false;
        Runtime.Step();
        CrowdWaveEffect.TickAll(GraphicsQualityProfile.High);

        Assert.Equal(0f, blocks[0].Transform.LocalPosition.Y);
        Assert.NotEqual(0f, blocks[1].Transform.LocalPosition.Y);
        Assert.Equal(blocks[1].Transform.LocalPosition.Y, blocks[2].Transform.LocalPosition.Y);
    }
}
