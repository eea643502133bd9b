/*
 * Renders each sound of the game once and checks its length, loudness and balance about zero. What
 * follows depends on the kind: a loop must join its end to its start without a jump, and any other
 * sound must end close to silence.
 */
using Whistlemark.Art.Sounds;

namespace Whistlemark.Tests;

public sealed class SoundTests
{
    public static TheoryData<string> Names => [.. GameSounds.All.Select(static clip => clip.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_sound_is_heard_and_none_crackles(string name)
    {
        // Single also fails when two clips share a name.
        var clip = GameSounds.All.Single(clip => clip.Name == name);
        float[] samples = clip.Render();

        Assert.Equal(clip.Frames * clip.Channels, samples.Length);
        Assert.InRange(samples.Max(MathF.Abs), 0.2f, 0.95f);
        double average = samples.Average(static sample => (double)sample);
        Assert.InRange(average, -0.01, 0.01);
        if (GameSounds.Loops.Contains(clip)) AssertSeamless(samples);
        else Assert.InRange(MathF.Abs(samples[^1]), 0f, 0.01f);
    }

    /// <summary>From the last sample to the first is a step like any other inside the loop.</summary>
    private static void AssertSeamless(float[] stereo)
    {
        for (int ear = 0; ear < 2; ear++)
        {
            // Left and right samples alternate, so each ear's last sample is compared with its own
            // first one.
            float seam = MathF.Abs(stereo[ear] - stereo[stereo.Length - 2 + ear]);
            int larger = 0;
            for (int i = ear; i < stereo.Length - 2; i += 2)
                if (MathF.Abs(stereo[i + 2] - stereo[i]) >= seam) larger++;
            // In a loop of 96000 samples, at least 49 steps of that ear must be as large as the
            // seam.
            Assert.True(larger > stereo.Length / 2000, $"The loop jumps by {seam} at its seam.");
        }
    }
}
