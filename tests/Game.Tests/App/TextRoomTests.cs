/*
 * Opens screens, forces their hidden panels into view and has Proofreader look for texts without
 * room, in the languages of Texts.Locales and for the input devices. A second test plays a match,
 * changes the language halfway and looks for words that stayed behind. Both go through ShowAll, so
 * panels that are seldom open are read as well. The selected language, the last device and the
 * running scene are shared state, so the runtime, the services and the scenes have to be set up
 * before a scene is opened.
 */
using Whistlemark.App.Advertising;
using Whistlemark.Bench;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Profile;
using Whistlemark.Scenes.Divere;
using Whistlemark.Tests.Refereeing;
using Whistlemark.Widgets;

namespace Whistlemark.Tests.App;

/// <summary>Every text of every screen has room in every language, also on panels that are seldom seen.</summary>
public sealed class TextRoomTests : RefereeingTest
{
    [Theory]
    [InlineData("Home", 0, "")]
    [InlineData("LeaguePicker", 0, "")]
    [InlineData("Hub", 0, "")]
    [InlineData("Hub", 8, "--played 3")]
    [InlineData("Hub", Leagues.WorldCupIndex, "")]
    [InlineData("Hub", Leagues.WorldCupIndex, "--played 8")]
    [InlineData("HalftimeRoom", 0, "")]
    [InlineData("HalftimeRoom", 0, "--half 3 --knockout")]
    [InlineData("HalftimeRoom", 0, "--half 4 --knockout")]
    [InlineData("Divere", 0, "")]
    [InlineData("Divere", 0, "--home Sarıyaka_Gençlik --away Concordia_Felden")]
    [InlineData("Divere", 0, "--half 2 --knockout")]
    public void No_text_is_cut(string scene, int league, string match)
    {
        Runtime.Start(seed: 1);
        AppServices.Create();
        SceneCatalogue.Register();
        // Prepare is taken out of the scene because the match is prepared by hand below, with the
        // options of the case.
        SceneManager.Register(DivereScene.Definition with { Prepare = null });
        // RemoveEmptyEntries turns the empty string into no options at all instead of one empty
        // word.
        string[] options = match.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Bench.Season.Referee.Begin(league, (int)new Arguments(options).Number("played", 0));
        var profile = RefereeData.Load();
        profile.cash = 99999;
        profile.Save();
        // Underscores become spaces only after the split, so "Sarıyaka_Gençlik" stays one option
        // and still names the club "Sarıyaka Gençlik".
        if (scene is "Divere" or "HalftimeRoom") MatchDay.Prepare(new Arguments([.. options.Select(static word => word.Replace('_', ' '))]));

        // The device is not part of the message, so a fault that shows with several devices is
        // listed once for its language.
        var faults = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var language in Texts.Locales)
        {
            Texts.Selected = language;
            // The menus are written when they open; a match can change its language as it runs.
            if (scene != "Divere" || SceneManager.Active.Name != scene) Open(scene);
            foreach (var device in Enum.GetValues<InputDevice>())
            {
                // The names of keys take room, too.
                UserInput.LastDevice = device;
                foreach (string fault in Proofreader.Read()) faults.Add($"{language.Code} {fault}");
            }
        }

        Assert.True(faults.Count == 0, $"{faults.Count} texts have no room:\n{string.Join('\n', faults)}");
    }

    [Fact]
    public void Who_changes_the_language_during_a_match_finds_nothing_in_the_old_one()
    {
        // Both matches end in German, but the second begins in English. Words found in both cancel
        // out, names and numbers among them, and what remains was not written anew.
        var (begun, changed) = (Read("de", "de"), Read("en", "de"));
        changed.ExceptWith(begun);
        Assert.True(changed.Count == 0, string.Join('\n', changed));

        static SortedSet<string> Read(string atFirst, string then)
        {
            // The first steps are written anew only while play goes on.
            Settings.Set("ControlsKnown", 1);
            Texts.Selected = Texts.FindLocale(atFirst)!;
            Play();
            ShowAll();
            Proofreader.Read();
            // The canvases are off while the language changes, so a panel also has to show the new
            // words when it comes back on.
            foreach (var canvas in SceneManager.FindAll<Canvas>()) Switch(canvas.Transform, on: false);
            Texts.Selected = Texts.FindLocale(then)!;
            ShowAll();
            var words = new SortedSet<string>(StringComparer.Ordinal);
            Proofreader.Read(words);
            return words;
        }
    }

    private static void Open(string scene)
    {
        SceneManager.Load(scene);
        for (int i = 0; i < 30; i++) Runtime.Step();
        // The card opens before ShowAll, so that its canvas is among those found there.
        if (scene == "Home") SponsorCard.Open(isRewarded: true);
        Runtime.Step();
        ShowAll();
    }

    private static void ShowAll()
    {
        // The list is taken once, with the inactive canvases, and used twice: switching one on can
        // disable another that was switched on before it.
        var canvases = SceneManager.FindAll<Canvas>(includeInactive: true);
        foreach (var canvas in canvases) Switch(canvas.Transform, on: true);
        // What fills the window has hidden the others.
        foreach (var canvas in canvases) canvas.Enabled = true;
        foreach (var group in SceneManager.FindAll<CanvasGroup>()) group.Alpha = 1f;
    }

    /// <summary>
    /// Parents go before their children, and the count is read anew in each round, so children that
    /// appear while their parent wakes are reached too.
    /// </summary>
    private static void Switch(Transform place, bool on)
    {
        place.Owner.SetActive(on);
        for (int i = 0; i < place.Children.Count; i++) Switch(place.Children[i], on);
    }
}
