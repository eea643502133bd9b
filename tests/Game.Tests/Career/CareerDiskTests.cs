/*
 * Checks that a career survives spoiled files, locked files, failed writes and a second running
 * game. Most tests build a short career in league 3 with PlayWeek, then damage or block something
 * in DataFolder. Restart reads the files anew and returns the fixtures, which are compared with
 * the profile and the table. Those three must agree on how many matches were played, whichever
 * file was hit.
 */
using System.Text.RegularExpressions;
using Whistlemark.App;
using Whistlemark.Career;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Tests.Career;

/// <summary>Full disks, curious people with an editor, and a second game: what a career must outlive.</summary>
public sealed class CareerDiskTests : CareerTest
{
    [Theory]
    [InlineData("refereeData", "\"upgrades\": \\{[^}]*\\}", "\"upgrades\": null")]
    [InlineData("refereeData", "\"ratings\": \\[[^]]*\\]", "\"ratings\": null")]
    [InlineData("refereeData", "\"activeBribes\": \\[[^]]*\\]", "\"activeBribes\": [ null ]")]
    [InlineData("refereeData", "(?s).*", "{ }")]
    [InlineData("refereeData", "(?s).*", "{ \"version\": 99 }")]
    [InlineData("matchSchedule_RoyalPremierLeague", "(?s).*", "{}")]
    [InlineData("matchSchedule_RoyalPremierLeague", "(?s).*", "{ \"weeks\": [] }")]
    [InlineData("matchSchedule_RoyalPremierLeague", "\\{[^{]*\"homeTeam\"[^}]*\\}", "null")]
    [InlineData("matchSchedule_RoyalPremierLeague", "(?s)\"matches\": \\[.*?\\]", "\"matches\": []")]
    [InlineData("teams_RoyalPremierLeague", "\"name\": \"[^\"]*\"", "\"name\": null")]
    [InlineData("teams_RoyalPremierLeague", "(?s).*", "{ \"teams\": [] }")]
    public void What_an_editor_has_torn_out_comes_back_from_the_last_good_copy(string file, string torn, string left)
    {
        Choose(3);
        // The last good copy may be one save behind, so two weeks are played and either one or two
        // may be left afterwards.
        PlayWeek();
        PlayWeek();
        string path = DataFolder.PathOf(file + ".json"), before = File.ReadAllText(path);
        // The limit of one replacement is needed: (?s).* matches the whole file and then once more
        // the empty rest, which would write the new text twice.
        File.WriteAllText(path, new Regex(torn).Replace(before, left, 1));

        var fixtures = Restart();
        Assert.InRange(fixtures.PlayableWeek, 1, 2);
        Assert.InRange(RefereeData.Load().matchesPlayed, 1, 2);
        Assert.Equal(3, RefereeData.Load().currentLeagueIndex);
        Assert.False(LeagueProgressTracker.IsLeagueFinished());
        Assert.Equal(10, StandingsUpdater.LoadTable().Count(static team => team.played > 0));
    }

    [Fact]
    public void A_career_that_the_disk_does_not_give_comes_back_from_the_last_good_copy()
    {
        Change(static profile => profile.cash = 1234);
        // The second save makes 1234 the last good copy. That value must come back while the newer
        // file, with 1250, is locked.
        Change(static profile => profile.cash = 1250);
        using var refused = new FileStream(RefereeData.FilePath, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        Assert.Equal(1234, RefereeData.Load().cash);
    }

    /// <summary>
    /// Each row blocks another of the files written at the end of a match. What was saved before
    /// the blocked one must not be counted twice when the saving is tried again.
    /// </summary>
    [Theory]
    [InlineData("refereeData")]
    [InlineData("pendingResult")]
    [InlineData("matchSchedule_RoyalPremierLeague")]
    [InlineData("teams_RoyalPremierLeague")]
    public void A_match_that_ends_on_a_full_disk_is_kept_on_the_result_screen_until_there_is_room(string refused)
    {
        SceneManager.Register(new SceneDefinition("Hub", static _ => { }) { Index = SceneNumbers.Hub });
        Choose(3);
        PlayWeek();
        int coins = RefereeData.Load().cash;
        // A directory under the name of the new file makes writing it fail, much as a full disk
        // would.
        string obstacle = DataFolder.PathOf(refused + ".json.new");
        Directory.CreateDirectory(obstacle);

        PlayToResultScreen(match: 1, 3, 2);
        var sign = new SceneObject("Sign").Add<Button>();
        var face = sign.Owner.Add<ButtonFace>();
        new SceneObject("Result").Add(new MatchResultScene { finishMatchButton = sign }).FinishMatch(use2x: false);
        Wait(seconds: 5f);
        Assert.NotEqual("Hub", SceneManager.Active.Name);
        Assert.NotEmpty(face.Detail);

        // FinishMatch is not called again: once there is room, the result screen has to go on by
        // itself.
        Directory.Delete(obstacle);
        Wait(seconds: 5f);
        Assert.Equal("Hub", SceneManager.Active.Name);
        var fixtures = Restart();
        Assert.Equal(("3-2", 2), (fixtures.Weeks[1].matches[1].score, fixtures.PlayableWeek));
        // A match without cards pays 200 coins. They were counted from before the match, so a lost
        // or a double payment would show here.
        Assert.Equal((2, coins + 200), (RefereeData.Load().matchesPlayed, RefereeData.Load().cash));
        Assert.All(StandingsUpdater.LoadTable(), static team => Assert.Equal(2, team.played));
    }

    [Fact]
    public void A_season_begins_afresh_even_if_the_last_one_was_left_half_way()
    {
        Choose(3);
        PlayWeek();
        // The league is dropped straight in the profile, without LeaveLeague, so the old schedule
        // still lies on the disk when the league is chosen again.
        Change(static profile => profile.currentLeagueIndex = -1);
        Choose(3);
        Assert.Equal(0, Fixtures.Load().PlayableWeek);
    }

    [Fact]
    public void A_career_is_open_in_one_game_at_a_time()
    {
        // The claim of this process goes first, so that the open file alone decides: the claim
        // fails while it is held and succeeds once it is closed.
        DataFolder.Release();
        using (new FileStream(DataFolder.PathOf("in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None))
            Assert.False(DataFolder.TryClaim());
        Assert.True(DataFolder.TryClaim());
        DataFolder.Release();
    }

    private static void PlayWeek()
    {
        PlayToResultScreen(match: 0, 1, 0);
        Assert.True(PendingResult.Finish());
    }

    private static void Wait(float seconds)
    {
        for (int i = 0; i < seconds * 60f; i++) Runtime.Step();
    }
}
