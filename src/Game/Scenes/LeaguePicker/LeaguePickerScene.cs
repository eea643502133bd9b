using Whistlemark.App;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Menus.LeaguePicker;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.LeaguePicker;

/// <summary>The first step of a career, and of every new season: which league to referee.</summary>
public static class LeaguePickerScene
{
    public static readonly SceneDefinition Definition =
        new("LeaguePicker", static _ => Build()) { Index = SceneNumbers.LeaguePicker, Path = "Scenes/LeaguePicker" };

    private const float RowHeight = 43f;

    private static void Build()
    {
        var canvas = Canvas.Create("LeagueCanvas", keepsPicture: true);
        Backdrop.AddTo(canvas);
        var frame = canvas.AddFrame();
        var area = frame.Add(new FocusArea());
        area.Back.Wire(static () => SceneManager.Load(SceneNumbers.Home));
        frame.AddText("Title", "", Lettering.Title, 40f, 20f, 760f, 48f).InTheirLanguage("choose_league", capitals: true);

        var road = frame.AddInkPanel("Road", 40f, 508f, 1200f, 140f);
        road.AddText("Title", "", Lettering.Strong, 28f, 16f, 160f, 22f).InTheirLanguage("road_title");
        var panel = new LeagueSelectionPanel
        {
            area = area,
            pages = frame.AddRect("Pages", 0f, 0f, ScreenSpace.DesignWidth, ScreenSpace.DesignHeight),
            road = road.AddStretched("Stops").Add(new LevelRoad()),
            levelText = frame.AddText("Level", "", Lettering.Number(20f), 1142f, 32f, 30f, 24f),
            coinText = frame.AddText("Coins", "", Lettering.Number(20f), 1206f, 32f, 60f, 24f),
        };
        frame.AddText("LevelTitle", "", Lettering.Strong, 1000f, 32f, 134f, 24f, TextAlign.End, Look.Ash).InTheirLanguage("level");
        frame.AddIcon("Coin", Icon.Coin, 1178f, 34f, 20f);
        AddCountries(frame, panel);
        panel.infoPanel = BuildInfo(panel);
        frame.Add(panel);
        AddInfoButton(frame, panel);
        LocalizedHints.AddTo(frame, ("↑↓", PadButton.None, "hint_country"), ("←→", PadButton.None, "hint_league"),
            ("Enter", PadButton.South, "hint_choose"), ("Esc", PadButton.East, "hint_home"), ("I", PadButton.North, "hint_about_leagues"));
    }

    private static void AddCountries(RectTransform frame, LeagueSelectionPanel panel)
    {
        for (int i = 0; i < panel.countries.Count; i++)
        {
            int index = i;
            var country = panel.countries[i];
            var row = frame.AddRect(country.Name, 40f, 96f + i * RowHeight, 248f, RowHeight);
            // The keys change the country from any league, so only the pointer needs the rows.
            row.Add(new Button { Focusable = false }).Click.Wire(() => panel.SetCountry(index));
            panel.rows.Add(row.Add(new CountryRow { Country = country.Name }));
            row.AddRect("Flag", 14f, 9f, 36f, 25f).Add(new FlagImage { Flag = country.Flag });
        }
    }

    private static void AddInfoButton(RectTransform frame, LeagueSelectionPanel panel) =>
        frame.AddRect("InfoButton", 0f, 0f, 0f, 0f)
            .Add(new Button { Focusable = false, Shortcut = Key.I, PadShortcut = PadButton.North }).Click.Wire(panel.ShowInfoPanel);

    private static SceneObject BuildInfo(LeagueSelectionPanel panel)
    {
        var canvas = Canvas.Create("LeagueInfo", order: 10);
        canvas.Transform.AddStretched("Dim").Add(new Image { Colour = Look.Ink900.WithOpacity(0.7f), BlocksPointer = true });
        var frame = canvas.AddFrame();
        var page = frame.AddPage("Page", 340f, 180f, 600f, 344f);
        page.AddText("Title", "", Lettering.Heading, 36f, 50f, 528f, 32f).InTheirLanguage("league_info_title", capitals: true);
        page.AddParagraph("Text", "", Lettering.Body, 36f, 100f, 528f, 200f).InTheirLanguage("league_info_text");
        var close = page.AddButton("CloseInfo", "", 36f, 268f, 528f, icon: Icon.Tick).InTheirLanguage("league_info_close");
        close.Click.Wire(panel.HideInfoPanel);
        frame.Add(new FocusArea { Modal = true, First = close }).Back.Wire(panel.HideInfoPanel);
        canvas.Owner.SetActive(false);
        return canvas.Owner;
    }
}
