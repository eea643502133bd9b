/*
 * Drives the hub with scripted keys, pad buttons and clicks, then checks the saved profile, the
 * active scene or the chosen match. Open builds the services, brings a season to the wanted point
 * and loads the hub; Play then feeds a script to the runtime frame by frame. Scene and focus stay
 * as they are between two calls of Play, so a test can look at the state halfway and go on. Most
 * expectations are read back through RefereeData.Load, which shows what was saved and not only
 * what is on screen.
 */
using Whistlemark.App.Advertising;
using Whistlemark.App.Loading;
using Whistlemark.App.Notices;
using Whistlemark.Career;
using Whistlemark.Career.Screens;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Tests.App;

namespace Whistlemark.Tests.Career;

/// <summary>What the referee can do between two matches, with each device alone.</summary>
public sealed class HubTests : CareerTest
{
    private const string Picker = "LeaguePicker", Hub = "Hub";

    /// <summary>
    /// Both upgrades together cost 200 of the 250 coins. The second run finds only 50 left and must
    /// buy nothing.
    /// </summary>
    [Theory]
    [InlineData("key:E; key:Right; key:Enter,0.7; key:Left; key:Enter,0.7")]
    [InlineData("pad:RightShoulder; pad:DpadRight; pad:South,0.7; pad:DpadLeft; pad:South,0.7")]
    [InlineData("click:UpgradesTab; hold:Buy_vision,0.7; hold:Buy_speed,0.7")]
    public void Coins_become_levels(string moves)
    {
        Open(0, static profile => profile.cash = 250);
        Play(moves);
        var profile = RefereeData.Load();
        Assert.Equal((50, 2, 2), (profile.cash, profile.upgrades.visionLevel, profile.upgrades.speedLevel));
        Play(moves);
        Assert.Equal(50, RefereeData.Load().cash);
    }

    /// <summary>
    /// One step right leads to the upgrades and a second to the offers. The pad row first presses
    /// left on the first tab, which must not wrap round, or two steps right would stop short.
    /// Accepting twice must neither add a second bribe nor take the first back.
    /// </summary>
    [Theory]
    [InlineData("key:E; key:E; key:Enter")]
    [InlineData("pad:LeftShoulder; pad:RightShoulder; pad:RightShoulder; pad:South")]
    [InlineData("click:OffersTab; click:AcceptOffer; click:AcceptOffer")]
    public void An_offer_is_accepted(string moves)
    {
        Open(0);
        Play(moves);
        Assert.True(Assert.Single(RefereeData.Load().activeBribes).accepted);
    }

    /// <summary>
    /// The name starts as "Robin Tollan". The R that opens the field must not be written, even when
    /// it is held and repeats. On the pad, left removes a letter, right adds an a and up turns it
    /// into b: after the last two lefts "Robin Tolla" is left, then comes "Robin Tollaa" and at
    /// last "Robin Tollab". Holding Backspace or left for 2 empties the name.
    /// </summary>
    [Theory]
    [InlineData("key:R; key:Backspace; type:y; key:Enter; key:Enter", "Robin Tollay")]
    [InlineData("key:R; type:y; key:Escape", "Robin Tollan")]
    [InlineData("down:R; wait:0.6; type:r; type:r; up:R; type:y; key:Enter", "Robin Tollany")]
    [InlineData("pad:North; pad:DpadRight; pad:DpadDown; pad:DpadDown; pad:DpadLeft; pad:DpadLeft; pad:DpadRight; pad:DpadUp; pad:South", "Robin Tollab")]
    [InlineData("click:RefereeName; type:y; key:Enter", "Robin Tollany")]
    [InlineData("key:R; key:Backspace,2; type:Ada; key:Enter", "Ada")]
    [InlineData("pad:North; pad:DpadLeft,2; pad:DpadRight; pad:DpadUp; pad:South", "B")]
    public void The_referee_goes_by_the_name_that_he_writes(string moves, string name)
    {
        Open(0);
        Play(moves);
        Assert.Equal(name, RefereeData.Load().refereeName);
    }

    /// <summary>The button under it began a match.</summary>
    [Fact]
    public void Who_writes_his_name_goes_on_writing_while_his_mouse_moves()
    {
        Open(0);
        Play("key:R; type:y");
        // Both events are fed with no frame between them, so the pointer already rests on the
        // match button when Enter arrives. Enter must still end the writing and not start that
        // match.
        UserInput.Feed(InputEvent.Of(PointerPhase.Move, ((RectTransform)SceneManager.FindByName("Play1")!.Transform).ScreenCentre));
        UserInput.Feed(InputEvent.Of(Key.Enter, true));
        Play("wait:0.1");
        Assert.Equal((false, "Robin Tollany"), (AsyncLoader.Instance!.IsLoading, RefereeData.Load().refereeName));
    }

    [Fact]
    public void A_name_that_the_disk_refuses_costs_nothing_but_the_name()
    {
        Open(0);
        // A directory in the place of the .new file makes the save fail.
        Directory.CreateDirectory(RefereeData.FilePath + ".new");
        Play("key:R; type:y; key:Enter; wait:0.1");
        Assert.Equal((Hub, "Robin Tollan"), (SceneManager.Active.Name, RefereeData.Load().refereeName));
        Assert.Equal(Texts.Get("UITexts", "file_unwritten"), Notice.Shown);
        // The field has to fall back to the saved name as well, or it would show one that the
        // profile does not hold.
        Assert.Equal("Robin Tollan", SceneManager.Find<RefereeName>()!.Get<TextInput>()!.Text);
    }

    /// <summary>
    /// Leaving costs 1000 coins, so 999 is the last amount that is refused. The button has to be
    /// held: moving the focus alone changes nothing, and going home keeps both season and coins.
    /// </summary>
    [Theory]
    [InlineData(999, "key:Up", 999, Hub)]
    [InlineData(1000, "key:Up", 1000, Hub)]
    [InlineData(1000, "key:Down; key:Enter,0.7", 0, Picker)]
    [InlineData(1000, "pad:DpadDown; pad:South,0.7", 0, Picker)]
    [InlineData(1000, "hold:LeavePaidButton,0.7", 0, Picker)]
    [InlineData(999, "hold:LeavePaidButton,0.7", 999, Hub)]
    [InlineData(1000, "key:Enter; key:Escape; wait:0.1", 1000, "Home")]
    public void A_season_is_left_early_for_coins(int coins, string moves, int left, string scene)
    {
        Open(0, profile => profile.cash = coins, played: 1);
        Play($"click:LeaveLeagueButton; wait:0.1; {moves}; wait:0.1");
        Assert.Equal((scene, left), (SceneManager.Active.Name, RefereeData.Load().cash));
        bool gone = scene == Picker;
        // An index of -1 means that no competition is chosen; on the way home the season stays at
        // 0.
        Assert.Equal(gone ? -1 : 0, RefereeData.Load().currentLeagueIndex);
    }

    [Fact]
    public void The_way_out_knows_of_coins_that_came_in_meanwhile()
    {
        Open(0, static profile => profile.cash = 900, played: 1);
        Play("click:LeaveLeagueButton; wait:0.1");
        var status = SceneManager.FindByName("Status")!.Get<ITextLabel>()!;
        Assert.Equal(Texts.Get("UITexts", "notEnoughCoins"), status.Text);
        Play("key:Escape");
        // 900 + 200 = 1100 passes the price of 1000. The panel must work out its message anew at
        // each opening, since the same label is read again.
        RefereeManager.AddCash(200);
        Play("click:LeaveLeagueButton; wait:0.1");
        Assert.Equal("", status.Text);
    }

    /// <summary>
    /// Eighteen matches complete this season. The last row closes the panel first, and Enter has to
    /// lead out all the same.
    /// </summary>
    [Theory]
    [InlineData("key:Enter")]
    [InlineData("pad:South")]
    [InlineData("click:NextSeasonButton")]
    [InlineData("key:Escape; wait:0.1; key:Enter")]
    public void A_finished_season_names_its_champion_and_lets_the_referee_go_for_free(string moves)
    {
        Open(0, played: 18);
        Assert.Contains(LeagueProgressTracker.FindChampionTeam(), SceneManager.Find<ChampionName>()!.Text);
        int coins = RefereeData.Load().cash;
        Play(moves + "; wait:0.1");
        Assert.Equal((Picker, coins), (SceneManager.Active.Name, RefereeData.Load().cash));
        // Choosing the same competition again must begin a new season at week 0, not reopen the
        // finished one.
        Choose(0);
        Assert.Equal(0, Fixtures.Load().PlayableWeek);
    }

    /// <summary>
    /// With one match played the hub opens on week 2. The first row goes 3, 4, 3; the third row
    /// stops at week 1 however often left is pressed.
    /// </summary>
    [Theory]
    [InlineData("key:Right; key:Right; key:Left", "Week", "WEEK 3")]
    [InlineData("pad:DpadRight", "Week", "WEEK 3")]
    [InlineData("key:Left; key:Left; key:Left; key:Left", "Week", "WEEK 1")]
    public void Weeks_are_turned_from_any_match(string moves, string heading, string expected)
    {
        Open(0, played: 1);
        Play(moves);
        Assert.Equal(expected, SceneManager.FindByName(heading)!.Get<PageStepper>()!.Text);
        // Turning the page changes the matches on show, and a player without a mouse would be
        // stuck if the focus were lost with them.
        Assert.NotNull(Focus.Current);
    }

    [Fact]
    public void Groups_are_turned_and_the_table_follows()
    {
        Open(Leagues.WorldCupIndex);
        // Unlike weeks, groups go round: one step left of the first is L, the twelfth.
        Play("key:Up; key:Up; key:Left; wait:0.1");
        Assert.Equal("L", WorldCupData.GetCurrentGroupId());
        string[] group = [.. StandingsUpdater.LoadTable().Select(static team => team.name)];
        Assert.All(group, static team => Assert.True(SceneManager.Find<Teams>()!.PlaceOf(team) > 0));
        Play("key:Down; key:Down; key:Enter; wait:0.1");
        Assert.Contains(MatchDataTransfer.HomeTeam, group);
    }

    /// <summary>
    /// Three group days open the round of 32, two rounds more the quarter-finals, and after 7 both
    /// last matches can be picked. Number 103 is the bronze final, because 72 group matches and 16
    /// + 8 + 4 + 2 others come before it.
    /// </summary>
    [Theory]
    [InlineData(3, "key:Enter; wait:0.4; key:Down; key:Enter", WorldCupBracketResolver.RoundOf32StageId)]
    [InlineData(3, "key:Enter; wait:0.4; key:E; wait:0.1; key:Enter", WorldCupBracketResolver.RoundOf32StageId)]
    [InlineData(5, "pad:South; wait:0.4; pad:South", WorldCupBracketResolver.QuarterFinalsStageId)]
    [InlineData(7, "click:OpenKnockout; click:Match103", WorldCupBracketResolver.BronzeFinalStageId)]
    [InlineData(7, "key:Enter; wait:0.4; key:Left; key:Enter; key:Right; key:Enter", WorldCupBracketResolver.FinalStageId)]
    public void The_knockout_is_picked_from_the_tree(int played, string moves, string stage)
    {
        Open(Leagues.WorldCupIndex, played: played);
        Play(moves + "; wait:0.1");
        Assert.Equal((true, stage), (MatchDataTransfer.IsWorldCupKnockoutMatch, MatchDataTransfer.SelectedWorldCupStageId));
        Assert.NotEmpty(MatchDataTransfer.HomeTeam!);
    }

    /// <summary>
    /// Only an advertisement that reports "earn" before "close" pays. When the reward cannot be
    /// saved nothing is paid, but the button must be usable again for another try.
    /// </summary>
    [Theory]
    [InlineData("UpgradesTab", "WatchAdButton", "earn close", false, 200)]
    [InlineData("UpgradesTab", "WatchAdButton", "close", false, 0)]
    [InlineData("UpgradesTab", "WatchAdButton", "earn close", true, 0)]
    [InlineData("LeaveLeagueButton", "LeaveFreeButton", "earn close", true, 0)]
    public void A_sponsor_pays_for_patience(string place, string button, string events, bool diskIsFull, int paid)
    {
        var usual = AdsManager.Service;
        var service = new FakeService();
        AdsManager.Service = service;
        try
        {
            Open(0);
            int coins = RefereeData.Load().cash;
            Play($"click:{place}; wait:0.6; click:{button}; wait:0.1");
            // The disk fails only from here on, because Open has to save the profile first.
            if (diskIsFull) Directory.CreateDirectory(RefereeData.FilePath + ".new");
            foreach (string what in events.Split(' ')) service.Last!.Do(what);
            Play("wait:1");
            Assert.Equal(coins + paid, RefereeData.Load().cash);
            Assert.True(SceneManager.FindByName(button)!.Get<Button>()!.CanUse);
        }
        finally
        {
            // The service is static, so a fake left behind would reach the tests that follow.
            AdsManager.Service = usual;
        }
    }

    /// <summary>The reward comes a moment after the card has gone.</summary>
    [Fact]
    public void A_sponsor_also_pays_who_leaves_the_hub_at_once()
    {
        Open(0);
        int coins = RefereeData.Load().cash;
        // The long wait outlasts the card. The two Escapes then reach Home before the reward is
        // due, so it must not depend on the hub being open.
        Play("click:UpgradesTab; wait:0.6; click:WatchAdButton; wait:8.5; key:Escape; wait:0.1; key:Escape; wait:1");
        Assert.Equal(("Home", coins + 200), (SceneManager.Active.Name, RefereeData.Load().cash));
    }

    [Fact]
    public void The_whole_knockout_can_be_read_when_the_cup_is_won()
    {
        // Three group days and five rounds make 8, so the cup is over and the champion's panel
        // covers the hub until the first Escape.
        Open(Leagues.WorldCupIndex, played: 8);
        Play("key:Escape; key:Right; key:Enter; wait:0.1");
        Assert.NotNull(SceneManager.FindByName("Match104"));
        Play("key:Escape; wait:0.1");
        Assert.Equal((Hub, null), (SceneManager.Active.Name, SceneManager.FindByName("Match104")));
    }

    /// <summary>
    /// The change is saved after Begin has set up the season and before the hub loads, so the scene
    /// opens on the changed profile.
    /// </summary>
    private static void Open(int league, Action<RefereeData>? change = null, int played = 0)
    {
        Runtime.Start(seed: 1);
        AppServices.Create();
        SceneCatalogue.Register();
        Bench.Season.Referee.Begin(league, played);
        if (change is not null) Change(change);
        SceneManager.Load(Hub);
        Play("wait:0.3");
    }

    private static void Play(string moves)
    {
        // One frame runs for each step of the script, so waits and held buttons pass in game time.
        var script = new InputScript(moves);
        while (script.Step()) Runtime.Step();
    }
}
