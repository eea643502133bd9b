/*
 * Checks the profile itself: how experience becomes levels, what upgrades cost, and how loading
 * deals with missing, old or damaged files. Most tests change the file through Change or write it
 * directly, then load it again, because the saved state is what counts. A damaged file is set
 * aside and the last good copy takes over, or a new career if there is none. The notices about
 * this appear a few frames after AppServices.Create, so those tests step the runtime before they
 * look.
 */
using Whistlemark.App.Notices;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Storage;
using Whistlemark.Profile;

namespace Whistlemark.Tests.Career;

public sealed class CareerProfileTests : CareerTest
{
    /// <summary>
    /// A level needs 100 + 75 × (level − 1) experience. From level 1, 300 points pay 100 and then
    /// 175, which leaves 25 at level 3, where 250 are needed. A profile with zeros is brought to
    /// level 1 first. Values at the top of int stay there instead of turning negative, so
    /// experience beyond it is lost.
    /// </summary>
    [Theory]
    [InlineData(1, 60, 100, 90, 2, 50, 175)]
    [InlineData(1, 0, 100, 99, 1, 99, 100)]
    [InlineData(1, 0, 100, 100, 2, 0, 175)]
    [InlineData(1, 0, 100, 300, 3, 25, 250)]
    [InlineData(0, 0, 0, 0, 1, 0, 100)]
    [InlineData(9, 700, 700, 40, 10, 40, 775)]
    [InlineData(1, int.MaxValue, int.MaxValue, 40, 2, 0, 175)]
    [InlineData(int.MaxValue, 0, 100, 140, int.MaxValue, 40, int.MaxValue)]
    public void Experience_raises_as_many_levels_as_it_is_worth(int level, int xp, int needed, int earned, int newLevel, int newXp, int newNeeded)
    {
        var profile = new RefereeData { level = level, levelXP = xp, xpToNextLevel = needed, cash = 5 };
        profile.Earn(coins: 10, earned);
        Assert.Equal((newLevel, newXp, newNeeded, 15), (profile.level, profile.levelXP, profile.xpToNextLevel, profile.cash));
    }

    /// <summary>
    /// Both ways raise the same levels, but only AddXP pays coins for them: 250 for going from
    /// level 1 to 3. Without a new level neither pays.
    /// </summary>
    [Theory]
    [InlineData(false, 1, 0, 300, 3, 25, 250)]
    [InlineData(false, 1, 60, 39, 1, 99, 0)]
    [InlineData(true, 1, 0, 300, 3, 25, 0)]
    [InlineData(true, 1, 0, 99, 1, 99, 0)]
    public void Experience_from_elsewhere_pays_for_its_levels(bool isMatch, int level, int xp, int earned, int newLevel, int newXp, int coins)
    {
        Change(profile => (profile.level, profile.levelXP, profile.cash) = (level, xp, 0));
        var manager = new SceneObject("RefereeManager").Add<RefereeManager>();
        if (isMatch) manager.AddMatchXP(earned);
        else manager.AddXP(earned);
        var profile = RefereeData.Load();
        Assert.Equal((newLevel, newXp, coins), (profile.level, profile.levelXP, profile.cash));
    }

    [Fact]
    public void A_career_can_begin_without_the_shipped_profile()
    {
        string resources = Resources.Root;
        // The data folder holds no shipped profile, so Load has to fall back on built-in values.
        // The root is static and is put back before the check, so a failed check does not leave it
        // changed.
        Resources.Root = DataFolder.Root;
        var profile = RefereeData.Load();
        Resources.Root = resources;
        Assert.Equal((1, 100, -1), (profile.level, profile.xpToNextLevel, profile.currentLeagueIndex));
    }

    [Fact]
    public void A_profile_from_before_the_averages_existed_gets_them()
    {
        // The flag for the averages is missing, so the 12 is replaced by 80. The flag is then
        // saved, which keeps later loads from doing it again. The unknown key must not hinder the
        // reading.
        File.WriteAllText(RefereeData.FilePath, """{ "level": 4, "authorityAverage": 12, "aKeyOfTomorrow": 1 }""");
        Assert.Equal((4, 80f), (RefereeData.Load().level, RefereeData.Load().authorityAverage));
        Assert.Contains("\"dialogueStatsInitialized\": true", File.ReadAllText(RefereeData.FilePath));
    }

    /// <summary>
    /// Three kinds of damage: an empty file, valid JSON that holds no profile, and a file cut off
    /// in the middle.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{ \"level\": 7, \"cash\": 12")]
    public void An_unreadable_profile_is_kept_aside_and_the_last_good_one_goes_on(string damaged)
    {
        Change(static profile => profile.cash = 1234);
        // Saving again makes the state with 1234 the last good copy, so 1234 comes back and not
        // 1250.
        Change(static profile => profile.cash = 1250);
        File.WriteAllText(RefereeData.FilePath, damaged);

        Assert.Equal(1234, RefereeData.Load().cash);
        Assert.Equal(damaged, File.ReadAllText(Assert.Single(keptAside)));
        // The second load shows that the recovery lasts.
        Assert.Equal(1234, RefereeData.Load().cash);
    }

    [Fact]
    public void Without_a_good_copy_an_unreadable_profile_gives_way_to_a_new_career()
    {
        File.WriteAllText(RefereeData.FilePath, "garbage");
        // Level 1 and 500 coins are the values of a new career.
        Assert.Equal((1, 500), (RefereeData.Load().level, RefereeData.Load().cash));
        Assert.Single(keptAside);
    }

    /// <summary>Whoever loses something is told what became of it, in words that are true.</summary>
    [Theory]
    [InlineData(true, "file_unreadable")]
    [InlineData(false, "file_lost")]
    public void The_player_hears_of_a_damaged_file(bool hasCopy, string told)
    {
        // One save is enough to have a good copy, and the message differs: with a copy something
        // came back, without one the career is gone.
        if (hasCopy) Change(static profile => profile.cash = 7);
        File.WriteAllText(RefereeData.FilePath, "{ \"level\": ");
        AppServices.Create();
        RefereeData.Load();
        Runtime.Step();
        Runtime.Step();
        Assert.Equal(Texts.Get("UITexts", told), Notice.Shown);
    }

    [Fact]
    public void The_player_hears_of_damaged_settings_too()
    {
        Settings.Reload();
        File.WriteAllText(DataFolder.PathOf("settings.json"), "garbage");
        AppServices.Create();
        Runtime.Step();
        Runtime.Step();
        Assert.Equal(Texts.Get("UITexts", "file_lost"), Notice.Shown);
    }

    [Fact]
    public void A_disk_that_refuses_is_reported_and_keeps_the_last_career()
    {
        AppServices.Create();
        Change(static profile => profile.cash = 7);
        // Directories in the place of the new files make both writes fail.
        Directory.CreateDirectory(RefereeData.FilePath + ".new");
        Directory.CreateDirectory(DataFolder.PathOf("settings.json.new"));
        // A failed save of the profile must reach the caller, while Settings.Save has to come back
        // without an exception. The player gets the notice in either case.
        Assert.ThrowsAny<Exception>(static () => Change(static profile => profile.cash = 8));
        Settings.Save();
        Runtime.Step();
        Runtime.Step();
        Assert.Equal(Texts.Get("UITexts", "file_unwritten"), Notice.Shown);
        Assert.Equal(7, RefereeData.Load().cash);
    }

    /// <summary>
    /// The price is 100 × level, with level 0 paying as level 1 does: from level 99 it is 9900,
    /// which leaves 100 of 10,000. Level 100 is the highest, and nothing is taken there however
    /// many coins there are.
    /// </summary>
    [Theory]
    [InlineData(0, 150, true, 1, 50)]
    [InlineData(1, 99, false, 1, 99)]
    [InlineData(3, 300, true, 4, 0)]
    [InlineData(99, 10_000, true, 100, 100)]
    [InlineData(100, 50_000, false, 100, 50_000)]
    public void An_upgrade_costs_a_hundred_coins_a_level(int level, int coins, bool bought, int newLevel, int left)
    {
        Change(profile => (profile.upgrades.speedLevel, profile.cash) = (level, coins));
        Assert.Equal(bought, UpgradeShop.TryBuy("speed", 100, out _));
        Assert.Equal((newLevel, left), (RefereeData.Load().upgrades.speedLevel, RefereeData.Load().cash));
    }
}
