using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Engine.Tests;

public sealed class AudioTests
{
    private readonly AudioClip second = new("second", 1f, 1, static () => new float[AudioClip.Rate]);

    public AudioTests() => Runtime.Start(seed: 1);

    [Theory]
    [InlineData(1f, false, 30, true, 0.5f)]
    [InlineData(1f, false, 61, false, 0f)]
    [InlineData(2f, false, 31, false, 0f)]
    [InlineData(1f, true, 90, true, 0.5f)]
    [InlineData(-1f, false, 15, true, 0.75f)]
    [InlineData(-1f, true, 90, true, 0.5f)]
    public void Time_runs_without_a_device(float pitch, bool loop, int frames, bool playing, float time)
    {
        var source = new SceneObject("radio").Add(new AudioSource { Clip = second, Pitch = pitch, Loop = loop, PlayOnWake = true });
        for (int i = 0; i < frames; i++) Runtime.Step();
        Assert.Equal(playing, source.IsPlaying);
        Assert.Equal(time, source.Time, 0.02f);
    }

    [Fact]
    public void A_paused_sound_goes_on_where_it_was_and_a_disabled_one_is_over()
    {
        var source = new SceneObject("radio").Add(new AudioSource { Clip = second, PlayOnWake = true });
        for (int i = 0; i < 15; i++) Runtime.Step();
        source.Pause();
        for (int i = 0; i < 60; i++) Runtime.Step();
        source.Resume();
        Runtime.Step();
        Assert.Equal(16 / 60f, source.Time, 0.02f);

        source.Owner.SetActive(false);
        source.Resume();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void What_was_asked_for_before_there_were_loudspeakers_is_heard_afterwards()
    {
        second.Load();
        Assert.Equal((ClipLoadState.Loaded, null), (second.LoadState, second.Samples));
        AudioOutput.OpenForRecording();
        second.Load();
        AudioOutput.Close();
        Assert.NotNull(second.Samples);
    }

    [Fact]
    public void Voices_overlap_loop_without_a_gap_and_run_backwards()
    {
        float[] ramp = [0.1f, 0.2f, 0.3f, 0.4f];
        var clip = Loaded(ramp);
        var mixer = new Mixer();
        float[] heard = new float[16];
        mixer.Begin(clip, 0, new Delivery(1f, true, 1f, 0f, 0f));
        mixer.Begin(clip, 3, new Delivery(-1f, false, 0f, 0f, 0f));
        Settle(mixer);
        mixer.Mix(heard);

        float[] left = [.. heard.Where((_, i) => i % 2 == 0)];
        for (int i = 0; i < left.Length; i++) Assert.Equal(left[i], left[(i + 4) % 8], 0.001f);
        Assert.Equal(1f, left.Sum() / 2f, 0.01f);
        Assert.All(heard.Where((_, i) => i % 2 == 1), static sample => Assert.Equal(0f, sample));
    }

    [Fact]
    public void What_is_held_goes_on_where_it_was_and_leaves_others_alone()
    {
        var mixer = new Mixer();
        float[] heard = new float[2 * AudioClip.Rate];
        mixer.Begin(Loaded([0.5f]), 0, new Delivery(1f, true, 1f, 0f, 0f));
        Settle(mixer);
        mixer.Hold(true);
        Settle(mixer);
        mixer.Begin(Loaded([0.25f]), 0, new Delivery(1f, true, 0f, 1f, 0f));
        Settle(mixer);
        mixer.Mix(heard);
        Assert.Equal((0f, 0.25f), (heard[^2], MathF.Round(heard[^1], 3)));
        mixer.Hold(false);
        Settle(mixer);
        mixer.Mix(heard);
        Assert.Equal((0.5f, 0.25f), (MathF.Round(heard[^2], 3), MathF.Round(heard[^1], 3)));
    }

    [Fact]
    public void However_many_shout_nothing_is_cut_off()
    {
        var clip = Loaded([.. Enumerable.Repeat(0.9f, 64)]);
        var mixer = new Mixer();
        for (int i = 0; i < 80; i++) mixer.Begin(clip, 0, new Delivery(1f, true, 1f, 1f, 1f));
        Settle(mixer);
        float[] heard = new float[4096];
        mixer.Mix(heard);
        Assert.All(heard, static sample => Assert.InRange(sample, -1f, 0.9999f));
    }

    private static AudioClip Loaded(float[] samples)
    {
        var clip = new AudioClip("test", samples.Length / (float)AudioClip.Rate, 1, () => samples);
        clip.Make();
        return clip;
    }

    /// <summary>The whole mix fades in when the game starts.</summary>
    private static void Settle(Mixer mixer)
    {
        for (int i = 0; i < 4; i++) mixer.Mix(new float[8192]);
    }
}
