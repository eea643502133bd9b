using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Match;
using Whistlemark.Presentation;

namespace Whistlemark.Tests.Presentation;

public sealed class CrowdAudioTests
{
    private readonly AudioSource stands;
    private readonly List<string> heard = [];

    public CrowdAudioTests()
    {
        Runtime.Start(seed: 1);
        MatchDataTransfer.HomeTeam = "Kadıköy SK";
        stands = new SceneObject("Stands").Add(new AudioSource());
    }

    /// <summary>Home and away goals one after the other, and all that is heard until long after the last one.</summary>
    [Theory]
    [InlineData("", "song murmur")]
    [InlineData("H", "song murmur cheer song murmur")]
    [InlineData("A", "song murmur boo song murmur")]
    [InlineData("AA", "song murmur boo song murmur boo sullen")]
    [InlineData("AAH", "song murmur boo song murmur boo sullen cheer song murmur")]
    [InlineData("AAAH", "song murmur boo song murmur boo sullen boo sullen cheer sullen")]
    [InlineData("AA-", "song murmur boo song murmur boo sullen song murmur")]
    public void The_crowd_answers_the_score(string goals, string expected)
    {
        AddCrowd();
        Listen(12);
        foreach (char goal in goals)
        {
            Score(goal);
            Listen(12);
        }

        Assert.Equal(expected, string.Join(' ', heard));
    }

    [Fact]
    public void Two_up_during_a_boo_is_heard_after_it()
    {
        AddCrowd();
        Listen(12);
        Score('A');
        Listen(1);
        Score('A');
        Listen(12);
        Assert.Equal("song murmur boo sullen", string.Join(' ', heard));
    }

    [Fact]
    public void Goals_of_the_first_half_are_old_news()
    {
        Score('H');
        AddCrowd();
        Listen(12);
        Assert.Equal("song murmur", string.Join(' ', heard));
    }

    /// <summary>Nobody recorded a sullen crowd: the usual one is asked for once, not in every frame.</summary>
    [Fact]
    public void Without_its_own_sound_a_two_goal_lead_sounds_as_ever()
    {
        AddCrowd().awayLeadingByTwoClip = null;
        Listen(12);
        FirstHalfData.AwayTeamGoals = 2;
        Listen(12);
        Assert.Equal("song murmur boo song murmur", string.Join(' ', heard));
        Assert.True(stands.IsPlaying && stands.Time > 1f);
    }

    [Theory]
    [InlineData("Kadıköy SK", "Kartallar SK", "greeting")]
    [InlineData("Aslanlar SK", "Kartallar SK", "other greeting")]
    [InlineData("kadıköy sk", "Aslanlar SK", "")]
    public void Some_clubs_are_greeted(string home, string away, string expected)
    {
        (MatchDataTransfer.HomeTeam, MatchDataTransfer.AwayTeam) = (home, away);
        AudioOutput.OpenForRecording();
        try
        {
            string greeting = "";
            stands.Owner.Add(new EasterEggAnnouncer
            {
                effectSource = stands,
                kadikoyAnnouncement = Clip("greeting", 1f, () => greeting += "greeting"),
                kartallarAnnouncement = Clip("other greeting", 1f, () => greeting += "other greeting"),
            });
            for (int i = 0; i < 60 * 29; i++) Runtime.Step();
            Assert.Equal("", greeting);
            for (int i = 0; i < 60 * 62; i++) Runtime.Step();
            Assert.Equal(expected, greeting);
        }
        finally
        {
            AudioOutput.Close();
        }
    }

    private static void Score(char goal)
    {
        if (goal == 'H') FirstHalfData.HomeTeamGoals++;
        else FirstHalfData.AwayTeamGoals += goal == 'A' ? 1 : -1;
    }

    private TeamAudioManager AddCrowd() => stands.Owner.Add(new TeamAudioManager
    {
        audioSource = stands, kadikoyClip = Clip("song", 5f), defaultClip = Clip("murmur", 7f), awayLeadingByTwoClip = Clip("sullen", 6f),
        goalScoredClip = Clip("cheer", 3f), awayGoalBooClip = Clip("boo", 3f),
    });

    private static AudioClip Clip(string name, float seconds, Action? made = null) => new(name, seconds, 1, () =>
    {
        made?.Invoke();
        return new float[(int)(seconds * AudioClip.Rate)];
    });

    /// <summary>Notes each sound that begins; a loop that comes round begins nothing.</summary>
    private void Listen(int seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
        {
            var before = stands.Clip;
            Runtime.Step();
            if (stands.Clip is { } now && now != before) heard.Add(now.Name);
        }
    }
}
