/*
 * Plays the app's outer screens as a player would, from the privacy page through career, settings
 * and languages to the loading of scenes. The constructor creates the services, registers the
 * scenes and loads Home; the tests then send scripts through Play, which can be called repeatedly
 * and carries on from where the last one ended. Load goes through the loading screen and waits
 * until it has finished. Results are read from the scenes, the stored settings and the shown
 * notice.
 */
using System.Numerics;
using Whistlemark.App;
using Whistlemark.App.Advertising;
using Whistlemark.App.Loading;
using Whistlemark.App.Notices;
using Whistlemark.App.Options;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Tests.Career;
using Whistlemark.Widgets;

namespace Whistlemark.Tests.App;

/// <summary>The way from the first start into a season and through the settings, with each device alone.</summary>
public sealed class ShellTests : CareerTest
{
    /// <summary>
    /// Gives Home half a second to come up before the first move. It ends in a separator, so that
    /// moves can be put straight behind it.
    /// </summary>
    private const string OpenHome = "wait:0.5; ";

    public ShellTests()
    {
        AppServices.Create();
        // Scenes are loaded by name, so they have to be registered before Home is asked for.
        SceneCatalogue.Register();
        SceneManager.Load("Home");
    }

    /// <summary>
    /// The three scripts take the same way: accept the privacy page, open the career, close the
    /// information, choose Royal and confirm. The waits matter, because a press that follows too
    /// soon on an opened page may be swallowed as half of a double press.
    /// </summary>
    [Theory]
    [InlineData("key:Enter; wait:0.4; key:Enter; wait:0.5; key:Enter; key:Down; wait:0.4; key:Enter; wait:0.3")]
    [InlineData("pad:South; wait:0.4; pad:South; wait:0.5; pad:South; pad:DpadDown; wait:0.4; pad:South; wait:0.3")]
    [InlineData("click:AcceptPrivacy; click:CareerButton; wait:0.5; click:CloseInfo; click:Royal; wait:0.4; click:ChooseLeague; wait:0.3")]
    public void A_new_referee_reaches_his_season(string moves)
    {
        Play(OpenHome + moves);
        Assert.Equal("Hub", SceneManager.Active.Name);
        Assert.Equal("Royal First Division", SelectedLeague.Current.Name);
        Assert.Equal(2, RefereeData.Load().currentLeagueIndex);
    }

    [Theory]
    [InlineData("key:Enter; key:Down; wait:0.4; key:Enter; wait:0.2; key:Right; key:Down; key:Right; key:Down; key:Left; key:Down; key:Right; key:Escape")]
    [InlineData("pad:South; pad:DpadDown; wait:0.4; pad:South; wait:0.2; pad:DpadRight; pad:DpadDown; pad:DpadRight; pad:DpadDown; pad:DpadLeft; pad:DpadDown; pad:DpadRight; pad:East")]
    public void Settings_change_at_once_and_outlive_the_game(string moves)
    {
        Play(OpenHome + moves);
        // Reads the settings afresh, so a value that was changed only in memory fails here.
        Settings.Reload();
        Assert.Equal(4, MatchTimeSettings.GetHalfDurationMinutes());
        Assert.Equal(1, Settings.GetNumber("mobile_graphics_quality_v1"));
        Assert.Equal(0, Settings.GetNumber("mobile_frame_rate_mode_v1"));
        Assert.Equal(55, Settings.GetNumber("divere_touch_sensitivity"));
        Assert.False(SceneManager.FindByName("SettingsPanel", includeInactive: true)!.ActiveInHierarchy);
    }

    /// <summary>Opened with a key, a page was silent, and clicked when it was closed.</summary>
    [Fact]
    public void A_page_clicks_when_it_is_opened_and_not_when_it_is_closed()
    {
        Play(OpenHome + "key:Enter; key:Down; wait:0.5");
        // Recording starts only after the way to the button has been played, so the clicks of
        // those moves aren't heard.
        AudioOutput.OpenForRecording();
        try
        {
            Assert.True(IsHeard("key:Enter"));
            Play("wait:0.5");
            Assert.False(IsHeard("key:Escape"));
        }
        finally
        {
            // The output is shared by the whole process, so it is closed even when an assertion
            // fails.
            AudioOutput.Close();
        }

        static bool IsHeard(string press)
        {
            Play(press);
            // Half a second: longer than a click.
            var sound = new float[AudioClip.Rate];
            AudioOutput.Record(sound);
            // One sample other than 0 counts as a click, so the test needs a scene that is
            // otherwise silent.
            return sound.Any(static sample => sample != 0f);
        }
    }

    [Fact]
    public void Settings_need_no_more_than_a_mouse()
    {
        Play(OpenHome + "click:AcceptPrivacy; click:SettingsButton; wait:0.2; click:GraphicsChoice; drag:LookSpeedSlider,90,0; click:LanguageChoice");
        Assert.Equal(2, Settings.GetNumber("mobile_graphics_quality_v1"));
        // The default of 50 is passed so that a slider that stored nothing reads as 50 and fails.
        Assert.NotEqual(50, Settings.GetNumber("divere_touch_sensitivity", 50));
        Assert.Equal("tr", Texts.Selected.Code);
    }

    [Theory]
    [InlineData("Home", "key:Enter")]
    [InlineData("LeaguePicker", "key:Enter")]
    [InlineData("Hub", "click:OpenKnockout")]
    public void Nothing_lies_over_the_middle_of_a_button(string scene, string moves)
    {
        // The knockout page is opened in a World Cup season, so the career has to exist before the
        // Hub is loaded.
        if (scene == "Hub") Bench.Season.Referee.Begin(Leagues.WorldCupIndex, matches: 3);
        SceneManager.Load(scene);
        Play($"{OpenHome}{moves}; wait:0.3");
        // Leaves out buttons that can't be used or have no width. While a modal area has the focus
        // only those inside it count, since the ones behind are meant to be covered.
        var buttons = SceneManager.FindAll<Button>().Where(static button => button.CanUse && button.Rect.ActualSize.X > 0f
            && (Focus.Area is not { Modal: true } area || button.Transform.IsBelow(area.Transform)));
        Assert.All(buttons, static button => Assert.Same(button, ScreenHit.At<IPointerHandler>(button.Rect.ScreenCentre)));
    }

    [Fact]
    public void No_slip_of_a_key_costs_a_reward()
    {
        Play(OpenHome + "key:Enter");
        SponsorCard.Open(isRewarded: true);
        // Neither key may close the card early, and it must not leave by itself during the eight
        // seconds. Only then does Escape close it.
        Play("key:Escape; key:Space; wait:8");
        Assert.NotNull(SceneManager.Find<SponsorCard>());
        Play("key:Escape; wait:0.1");
        Assert.Null(SceneManager.Find<SponsorCard>());
    }

    [Fact]
    public void Every_visible_text_follows_the_language_and_the_choice_is_remembered()
    {
        Play(OpenHome + "key:Enter; key:Down; key:Down; key:Right");
        Assert.Equal("HAKEMLİĞE BAŞLA", SceneManager.FindByName("CareerButton")!.Get<ITextLabel>()!.Text);
        Assert.Equal("Ayarlar", SceneManager.FindByName("SettingsButton")!.Get<ITextLabel>()!.Text);

        // Selecting the first language directly doesn't touch the stored choice, so Restore has to
        // bring tr back from the settings.
        Texts.Selected = Texts.Locales[0];
        PlayerLanguage.Restore();
        Assert.Equal("tr", Texts.Selected.Code);
    }

    [Theory]
    [InlineData("key:Right", 1)]
    [InlineData("key:Left", -1)]
    public void One_key_leads_through_all_languages(string move, int step)
    {
        Play(OpenHome + "key:Enter; key:Down; key:Down");
        int count = Texts.Locales.Count;
        for (int i = 1; i <= count; i++)
        {
            Play(move);
            // The added count keeps the remainder from going negative. With step -1, the first
            // move gives count - 1, the last language, and move number count gives 0, the start
            // again.
            Assert.Equal(Texts.Locales[(i * step + count) % count], Texts.Selected);
        }
    }

    [Theory]
    [InlineData("LanguageButton")]
    [InlineData("SettingsButton", "LanguageChoice")]
    public void One_arrow_leads_a_mouse_through_all_languages(string choice, string? inSettings = null)
    {
        // Without a second name the choice lies on Home itself. With one, the first name is the
        // button that opens the page where it lies.
        Play($"{OpenHome}click:AcceptPrivacy; {(inSettings is null ? "" : $"click:{choice}; wait:0.3")}");
        var row = SceneManager.FindByName(inSettings ?? choice)!.Get<Carousel>()!.Rect;
        // Aims 26 units inside the right edge, where the arrow is. The row's size is in canvas
        // units and the pointer in pixels, hence the scale.
        UserInput.PlacePointer(row.ScreenCentre + new Vector2((row.ActualSize.X / 2f - 26f) * ScreenSpace.Scale, 0f));
        for (int i = 1; i <= Texts.Locales.Count; i++)
        {
            UserInput.Feed(InputEvent.Of(PointerPhase.Down, UserInput.PointerPosition));
            // The pointer stays where it is for all clicks, so the arrow must not move when the
            // language changes. After the last language the remainder is 0, the first one again.
            UserInput.Feed(InputEvent.Of(PointerPhase.Up, UserInput.PointerPosition));
            Play("wait:0.1");
            Assert.Equal(Texts.Locales[i % Texts.Locales.Count], Texts.Selected);
        }
    }

    [Fact]
    public void The_privacy_page_stays_away_once_it_was_accepted()
    {
        Play(OpenHome);
        Assert.True(SceneManager.FindByName("PrivacyPage", includeInactive: true)!.ActiveInHierarchy);
        Play("key:Enter");
        SceneManager.Load("Home");
        Play("wait:0.2");
        // The hidden page is found only because inactive objects are included; without that the
        // lookup would have nothing to return.
        Assert.False(SceneManager.FindByName("PrivacyPage", includeInactive: true)!.ActiveInHierarchy);
    }

    [Fact]
    public void Keys_reach_nothing_behind_the_loading_screen()
    {
        SceneManager.Register(new SceneDefinition("Quick", static _ => { }));
        // On Home the first Enter would accept the privacy page. That no acceptance is stored
        // shows that the keys were held back while loading.
        Load("Quick", "key:Enter; key:Down; pad:South");
        Assert.Equal("Quick", SceneManager.Active.Name);
        Assert.False(Settings.Has("privacyAccepted"));
    }

    /// <summary>
    /// Covers three places to fail: a name that nobody registered, a preparation that throws and a
    /// builder that throws. Each must end on Home with the same notice.
    /// </summary>
    [Theory]
    [InlineData("Nowhere")]
    [InlineData("Unprepared")]
    [InlineData("Unbuilt")]
    public void A_scene_that_fails_to_load_gives_the_player_back_with_a_word(string scene)
    {
        SceneManager.Register(new SceneDefinition("Unprepared", static _ => { }) { Prepare = static _ => throw new IOException("no disk") });
        SceneManager.Register(new SceneDefinition("Unbuilt", static _ => throw new InvalidOperationException("no grass")));
        Load(scene);
        Assert.Equal("Home", SceneManager.Active.Name);
        Assert.Equal(Texts.Get("UITexts", "load_failed"), Notice.Shown);
    }

    [Fact]
    public void A_scene_without_a_loading_screen_fails_no_less_politely()
    {
        SceneManager.Register(new SceneDefinition("Unbuilt", static _ => throw new InvalidOperationException("no grass")));
        Play(OpenHome);
        // Goes to the scene manager directly, past the loading screen, so the return to Home and
        // the notice can't depend on that screen.
        SceneManager.Load("Unbuilt");
        Play("wait:0.1");
        Assert.Equal("Home", SceneManager.Active.Name);
        Assert.Equal(Texts.Get("UITexts", "load_failed"), Notice.Shown);
    }

    [Fact]
    public void A_loaded_scene_shows_only_when_the_screen_has_done_its_time()
    {
        SceneManager.Register(new SceneDefinition("Quick", static _ => { }));
        double before = GameTime.RealNow;
        Load("Quick");
        Assert.Equal("Quick", SceneManager.Active.Name);
        // Compares with the loader's own setting, so the test follows when that time is changed.
        Assert.True(GameTime.RealNow - before > AsyncLoader.Instance!.minShowTime);
    }

    [Fact]
    public void A_scene_prepared_behind_the_players_back_waits_to_be_let_in()
    {
        SceneManager.Register(new SceneDefinition("Quick", static _ => { }));
        Play(OpenHome);
        var loader = new SceneObject("Preloader").Add<BackgroundSceneLoader>();
        // Set before the first step, so that the name is there when the loader begins its work.
        loader.sceneToPreload = "Quick";
        Play("wait:0.5");
        // Ready means prepared, not shown: Home stays active until ActivateNow is called.
        Assert.True(loader.IsReadyToActivate);
        Assert.Equal("Home", SceneManager.Active.Name);
        loader.ActivateNow();
        Play("wait:0.1");
        Assert.Equal("Quick", SceneManager.Active.Name);
    }

    private static void Load(string scene, string meanwhile = "")
    {
        Play(OpenHome);
        var loader = AsyncLoader.Instance!;
        loader.LoadScene(scene);
        // A second request during a load must be ignored. If it won, the callers would find the
        // Hub instead of the scene they expect.
        loader.LoadScene("Hub");
        Play(meanwhile);
        // The pause gives work on other threads real time to finish. The limit of 60,000 rounds
        // makes a stuck load fail, after a minute or more, instead of hanging.
        for (int i = 0; i < 60_000 && loader.IsLoading; i++)
        {
            Runtime.Step();
            Thread.Sleep(1);
        }

        Assert.False(loader.IsLoading);
        Assert.False(loader.loadingScreen!.ActiveSelf);
    }

    /// <summary>
    /// Unlike a fresh start, this leaves the runtime and scenes as they are, so a test can look at
    /// the state between two scripts.
    /// </summary>
    private static void Play(string moves)
    {
        var script = new InputScript(moves);
        while (script.Step()) Runtime.Step();
        // One more frame lets the effects of the last move arrive before the test checks them.
        Runtime.Step();
    }
}
