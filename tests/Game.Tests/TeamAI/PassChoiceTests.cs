using Whistlemark.TeamAI;

namespace Whistlemark.Tests.TeamAI;

public sealed class PassChoiceTests
{
    [Theory]
    [InlineData(0f, 0.02f)]
    [InlineData(2f, 0.35f)]
    [InlineData(3f, 0.675f)]
    [InlineData(4f, 1f)]
    [InlineData(14f, 1f)]
    [InlineData(21f, 0.56f)]
    [InlineData(28f, 0.12f)]
    [InlineData(60f, 0.12f)]
    public void Passes_of_middle_length_are_best(float distance, float merit) =>
        Assert.Equal(merit, PassChoice.ScoreDistance(distance, new PassValues()), 0.002f);

    [Theory]
    [InlineData(2f, 6f)]
    [InlineData(4f, 6.15f)]
    [InlineData(8f, 11f)]
    [InlineData(12f, 15f)]
    [InlineData(20f, 16.3f)]
    [InlineData(40f, 17f)]
    public void Far_passes_are_hard_and_near_ones_soft(float distance, float speed) =>
        Assert.Equal(speed, new TeamAIManager().ResolveNormalGroundPassSpeed(distance, basePassSpeed: 15f), 0.1f);

    /// <summary>Pinned, because every match of a seed hangs on it.</summary>
    [Theory]
    [InlineData(1, 0.537365f)]
    [InlineData(-1, 0.408238f)]
    [InlineData(12345, 0.183547f)]
    public void Variation_is_the_same_everywhere(int key, float value) => Assert.Equal(value, Variation.Of(key), 1e-5f);
}
