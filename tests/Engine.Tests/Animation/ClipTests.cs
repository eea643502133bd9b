using Whistlemark.Engine.Animation;

namespace Whistlemark.Engine.Tests.Animation;

public sealed class ClipTests
{
    [Theory]
    [InlineData("clip Slide 1", "text, line 1: a clip needs its name in double quotes.")]
    [InlineData("clip \"A\" 1 round", "text, line 1: 'round' is neither 'loop' nor 'stride' nor 'planted'.")]
    [InlineData("\n\n0.5 kL=3", "text, line 3: a key outside a clip.")]
    [InlineData("clip \"A\" 1\n0.5 kneeL=3", "text, line 2: 'kneeL=3' is no channel with a value.")]
    [InlineData("clip \"A\" 1\n0.5 kL=much", "text, line 2: 'much' is no number.")]
    [InlineData("clip \"A\" 1\n1.5 kL=3", "text, line 2: a key at 1.5 in a clip of 1 seconds.")]
    [InlineData("clip \"A\" 1 loop\n1 kL=3", "text, line 2: a key at the end of a loop, which is its start.")]
    [InlineData("clip \"A\" 1\n0 @asleep", "text, line 2: no pose 'asleep'.")]
    [InlineData("clip \"A\" 1\nclip \"A\" 1", "text, line 2: a second clip 'A'.")]
    [InlineData("clip \"A\" mirrors \"B\"", "text, line 1: no clip 'B' to mirror.")]
    public void A_mistake_is_reported_with_its_line(string text, string message)
    {
        var error = Assert.Throws<FormatException>(() => new ClipText().Read("text", text));
        Assert.Equal(message, error.Message);
    }

    [Fact]
    public void A_channel_goes_through_its_keys_and_never_past_them()
    {
        var clip = Read("clip \"A\" 2\n0 kL=10\n0.3 kL=80\n1.1 kL=75\n2 kL=20")["A"];
        Assert.Equal([10f, 80f, 75f, 20f], new[] { 0f, 0.3f, 1.1f, 2f }.Select(time => At(clip, time, Channel.kL)), Closely);
        for (float time = 0f; time <= 2f; time += 0.01f) Assert.InRange(At(clip, time, Channel.kL), 10f, 80f);
        Assert.Equal(20f, At(clip, 5f, Channel.kL));
    }

    [Fact]
    public void A_stride_gives_the_right_side_half_a_cycle_later()
    {
        var clip = Read("clip \"A\" 1 stride\n0 lLf=30 twist=-10\n0.4 lLf=-20")["A"];
        for (float time = 0f; time < 1f; time += 0.1f)
        {
            Assert.Equal(At(clip, time, Channel.lLf), At(clip, time + 0.5f, Channel.lRf), Closely);
            Assert.Equal(At(clip, time, Channel.twist), -At(clip, time + 0.5f, Channel.twist), Closely);
        }
    }

    [Fact]
    public void Repeats_holds_and_mirrors_write_the_keys_they_stand_for()
    {
        var clips = Read("pose wave: aRf=90 roll=5\nclip \"A\" 3\n0 kL=5\n0.5 x4/0.5~ @wave\n2.5 hold eL=9\n3 kL=50\nclip \"B\" mirrors \"A\"");
        Assert.Equal([5f, -5f, 5f, -5f], new[] { 0.5f, 1f, 1.5f, 2f }.Select(time => At(clips["A"], time, Channel.roll)), Closely);
        Assert.Equal(5f, At(clips["A"], 2.5f, Channel.kL), Closely);
        Assert.Equal(-5f, At(clips["B"], 0.5f, Channel.roll), Closely);
        Assert.Equal(50f, At(clips["B"], 3f, Channel.kR), Closely);
    }

    private static readonly IEqualityComparer<float> Closely =
        EqualityComparer<float>.Create(static (a, b) => MathF.Abs(a - b) < 0.01f, static _ => 0);

    private static Dictionary<string, Clip> Read(string text)
    {
        var reader = new ClipText();
        reader.Read("text", text);
        return reader.Build();
    }

    private static float At(Clip clip, float time, Channel channel)
    {
        Span<float> pose = stackalloc float[Channels.Count];
        clip.Sample(time, pose);
        return pose[(int)channel];
    }
}
