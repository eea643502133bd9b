using Whistlemark.App;
using Whistlemark.App.Home;
using Whistlemark.App.Loading;
using Whistlemark.App.Widgets;
using Whistlemark.Career;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;

namespace Whistlemark.Scenes.Hub;

/// <summary>The career between two matches. So far it shows the week's fixtures, and any open one can be refereed.</summary>
public static class HubScene
{
    public static readonly SceneDefinition Definition = new("Hub", static _ => Build()) { Index = MainMenu.HubScene, Path = "Scenes/Hub" };

    private static void Build()
    {
        var fixtures = Fixtures.Load();
        var canvas = Canvas.Create("HubCanvas", keepsPicture: true);
        Backdrop.AddTo(canvas);
        var frame = canvas.AddFrame();
        frame.Add(new FocusArea()).Back.Wire(static () => SceneManager.Load(MainMenu.HomeScene));
        frame.AddText("League", SelectedLeague.Current.Name.ToUpperInvariant(), Lettering.Title, 40f, 20f, 1200f, 48f);

        var page = frame.AddPage("Fixtures", 340f, 96f, 600f, 540f);
        if (fixtures.Weeks.ElementAtOrDefault(fixtures.PlayableWeek) is { } week)
        {
            page.AddText("Week", "", Lettering.Heading, 0f, 40f, 600f, 32f, TextAlign.Centre).InTheirLanguage("weekText", capitals: true)
                .Get<LocalizedText>()!.Arguments = [week.weekNumber];
            for (int i = 0; i < week.matches.Length; i++) AddMatch(page, fixtures, i, 92f + i * 72f);
        }

        LocalizedHints.AddTo(frame, ("↑↓", PadButton.None, "hint_move"), ("Enter", PadButton.South, "hint_choose"), ("Esc", PadButton.East, "hint_home"));
    }

    private static void AddMatch(RectTransform page, Fixtures fixtures, int index, float y)
    {
        var match = fixtures.Weeks[fixtures.PlayableWeek].matches[index];
        page.AddRule(28f, y, 544f);
        AddTeam(match.homeTeam, y + 10f);
        AddTeam(match.awayTeam, y + 36f);
        if (!fixtures.CanPlay(fixtures.PlayableWeek, index))
        {
            page.AddText("Score", match.score, Lettering.Number(24f), 452f, y, 120f, 72f, TextAlign.End);
            return;
        }

        page.AddButton($"Play{index + 1}", "", 432f, y + 14f, 140f, 44f, align: TextAlign.Centre).InTheirLanguage("referee_match").Click.Wire(() =>
        {
            if (AsyncLoader.Instance is not { IsLoading: false } loader) return;
            fixtures.Select(fixtures.PlayableWeek, index);
            loader.LoadScene("Divere");
        });

        void AddTeam(string name, float at)
        {
            if (Clubs.Find(name) is { } club) page.AddSwatch("Kit", club.Kit.Shirt, club.Kit.Second, 28f, at + 2f, 18f);
            page.AddText("Team", name, Lettering.Button, 58f, at, 360f, 24f);
        }
    }
}
