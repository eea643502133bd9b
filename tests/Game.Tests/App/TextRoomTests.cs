using Whistlemark.App.Advertising;
using Whistlemark.Bench;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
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
    [InlineData("Hub", Leagues.WorldCupIndex, "")]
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
        SceneManager.Register(DivereScene.Definition with { Prepare = null });
        Bench.Season.Referee.Begin(league, 0);
        var profile = RefereeData.Load();
        profile.cash = 99999;
        profile.Save();
        string[] options = match.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (scene is "Divere" or "HalftimeRoom") MatchDay.Prepare(new Arguments([.. options.Select(static word => word.Replace('_', ' '))]));
        SceneManager.Load(scene);
        for (int i = 0; i < 30; i++) Runtime.Step();
        if (scene == "Home") SponsorCard.Open(isRewarded: true);
        Runtime.Step();
        foreach (var canvas in SceneManager.FindAll<Canvas>(includeInactive: true)) ShowAll(canvas.Transform);

        var faults = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var language in Texts.Locales)
        {
            Texts.Selected = language;
            foreach (var device in Enum.GetValues<InputDevice>())
            {
                // The names of keys take room, too.
                UserInput.LastDevice = device;
                foreach (string fault in Proofreader.Read()) faults.Add($"{language.Code} {fault}");
            }
        }

        Assert.True(faults.Count == 0, $"{faults.Count} texts have no room:\n{string.Join('\n', faults)}");
    }

    /// <summary>It is chosen under the pause; what was written when the match was built must follow.</summary>
    [Fact]
    public void A_match_speaks_the_language_that_is_chosen_in_its_middle()
    {
        var german = Texts.FindLocale("de")!;
        Play("--knockout");
        Texts.Selected = german;
        Wait(0.6f);
        var changed = Written();
        Play("--knockout");
        Wait(0.6f);
        Assert.Equal(Written(), changed);

        static List<string> Written()
        {
            foreach (var canvas in SceneManager.FindAll<Canvas>(includeInactive: true)) ShowAll(canvas.Transform);
            return [.. SceneManager.FindAll<Graphic>().Select(static graphic => $"{graphic.Owner.Name}: " + graphic switch
            {
                ButtonFace face => $"{face.Text} {face.Detail} {face.Aside}",
                KeyHints line => string.Join(' ', line.Hints.Select(static hint => hint.Text)),
                ITextLabel label => label.Text,
                _ => "",
            })];
        }
    }

    private static void ShowAll(Transform place)
    {
        place.Owner.SetActive(true);
        for (int i = 0; i < place.Children.Count; i++) ShowAll(place.Children[i]);
    }
}
