using Whistlemark.App;
using Whistlemark.Career;
using Whistlemark.Career.Screens;
using Whistlemark.Catalogue;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Match;
using Whistlemark.Profile;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Hub;

/// <summary>The career between two matches: the referee at one side, and beside him the season, what he can buy, who offers what, and his record.</summary>
public static class HubScene
{
    public static readonly SceneDefinition Definition = new("Hub", static _ => Build()) { Index = SceneNumbers.Hub, Path = "Scenes/Hub" };

    private const float Top = 88f, ContentLeft = 328f, ContentWidth = 912f, ContentHeight = 564f;

    private static void Build()
    {
        PendingResult.Finish();
        var canvas = Canvas.Create("HubCanvas", keepsPicture: true);
        Backdrop.AddTo(canvas);
        // Everything below asks which competition it is.
        canvas.Owner.Add(new GameSceneLayoutController { worldCupBackgroundRoot = Bunting.AddTo(canvas) }).ApplyLayout();
        BribeOfferManager.TryGenerateBribesIfNeeded();

        var frame = canvas.AddFrame();
        var area = frame.Add(new FocusArea());
        area.Back.Wire(static () => SceneManager.Load(SceneNumbers.Home));
        frame.AddText("League", SelectedLeague.Current.Name.ToUpperInvariant(), Lettering.Title, 40f, 20f, 620f, 48f);

        var manager = new SceneObject("RefereeManager").Add<RefereeManager>();
        AddReferee(frame, manager);
        var season = new LeagueEndChecker();
        ChampionPanel.Build(season);
        ContractPanel.Build(season);
        var bracket = WorldCupRoundOf32Panel.Build();
        new SceneObject("Season").Add(season);

        var tabs = new HubTabs { Area = area };
        tabs.Build(frame,
            ("Season", "tab_season", AddSeason(frame, area, season, bracket)),
            ("Upgrades", "tab_upgrades", AddUpgrades(frame, manager)),
            ("Offers", "tab_offers", AddContent(frame, "Offers", static content => content.Add(new BribeOfferUIManager()))),
            ("Statistics", "tab_statistics", AddContent(frame, "Statistics", static content => content.AddPage("Record", 0f, 0f, ContentWidth, ContentHeight).Add(new RefereeStatisticsPanel()))));
        if (BribeOfferUIManager.HasOpenOffers) tabs.Announce(2);
        frame.Add(tabs);

        AddNews(frame);
    }

    private static void AddReferee(RectTransform frame, RefereeManager manager)
    {
        var sheet = frame.AddInkPanel("Referee", 40f, Top, 264f, ContentHeight);
        sheet.AddRect("Badge", 20f, 24f, 52f, 56f).Add(new Image { Sprite = Boxes.Round4, Colour = Look.Paper });
        sheet.AddIcon("Whistle", Icon.Whistle, 28f, 34f, 36f, Look.Pen);
        sheet.AddStretched("Profile").Add(new ProfileSheet { Manager = manager });
        RefereeName.AddTo(sheet, manager);
    }

    private static SceneObject AddSeason(RectTransform frame, FocusArea area, LeagueEndChecker season, WorldCupRoundOf32Panel bracket) => AddContent(frame, "Season", content =>
    {
        var table = content.AddPage("Standings", 476f, 0f, 436f, ContentHeight).Add(new Teams());
        var page = content.AddPage("Fixtures", 0f, 0f, 452f, ContentHeight);
        var footer = page.AddRect("Footer", 0f, 506f, 452f, 58f);
        page.Add(new MatchSchedule { Area = area, Table = table, Season = season, Bracket = bracket, Footer = footer.Owner });
        footer.AddParagraph("Skipped", "", Lettering.Note, 20f, 8f, 236f, 36f, colour: Look.Pen2).InTheirLanguage("matches_skipped");
        footer.AddButton("LeaveLeagueButton", "", 272f, 8f, 160f, 34f, style: Lettering.StrongNote, align: TextAlign.Centre)
            .InTheirLanguage("leave_league").Click.Wire(season.ShowContractPanel);
    }, ("←→", PadButton.None, "hint_week"));

    private static SceneObject AddUpgrades(RectTransform frame, RefereeManager manager) => AddContent(frame, "Upgrades", content =>
    {
        for (int i = 0; i < UpgradeKind.All.Count; i++)
            UpgradeButton.AddTo(content, UpgradeKind.All[i], manager, i % 3 * (UpgradeButton.Width + 24f), i / 3 * (UpgradeButton.Height + 20f));

        var coins = new RewardedCoinButton { refereeManager = manager };
        var watch = content.AddButton("WatchAdButton", Texts.Get("UITexts", "coins_for_break", coins.coinAmount), 0f, ContentHeight - 48f, 600f, icon: Icon.Monitor);
        coins.statusText = content.AddText("WatchAdStatus", "", Lettering.Button, 624f, ContentHeight - 48f, ContentWidth - 624f, 48f);
        coins.watchAdButton = watch;
        watch.Owner.Add(coins);
    }, ("Enter", PadButton.South, "hint_hold_to_buy"));

    /// <summary>A tab's own part of the screen, with its own line of hints: what Enter does comes first, and is choosing if nothing else is said.</summary>
    private static SceneObject AddContent(RectTransform frame, string name, Action<RectTransform> fill, params (string Key, PadButton Pad, string Text)[] hints)
    {
        var tab = frame.AddRect(name, 0f, 0f, ScreenSpace.DesignWidth, ScreenSpace.DesignHeight);
        fill(tab.AddRect("Content", ContentLeft, Top, ContentWidth, ContentHeight));
        if (hints is not [{ Key: "Enter" }, ..]) hints = [("Enter", PadButton.South, "hint_choose"), .. hints];
        LocalizedHints.AddTo(tab, [.. hints, ("R", PadButton.North, "hint_rename"), ("Esc", PadButton.East, "hint_home")]);
        return tab.Owner;
    }

    private static void AddNews(RectTransform frame)
    {
        var panel = frame.AddRect("News", 40f, 14f, 560f, 24f, Corner.BottomRight);
        var headline = panel.AddText("Headline", "", Lettering.StrongNote, 0f, 0f, 560f, 24f, TextAlign.End);
        frame.Owner.Add(new RefereeNewsManager { newsPanel = panel.Add(new CanvasGroup()), headlineText = headline });
    }
}
