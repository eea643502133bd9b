using Whistlemark.App;
using Whistlemark.App.Options;
using Whistlemark.App.Platform;
using Whistlemark.App.Privacy;
using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Menus.Home;
using Whistlemark.Widgets;

namespace Whistlemark.Scenes.Home;

/// <summary>The first screen: the name of the game, the way into the career, and the referee under the floodlights.</summary>
public static class HomeScene
{
    public static readonly SceneDefinition Definition = new("Home", static _ => Build()) { Index = SceneNumbers.Home, Path = "Scenes/Home" };

    private const float Left = 72f, Width = 408f;

    private static void Build()
    {
        var canvas = Canvas.Create("HomeCanvas");
        var curtain = canvas.Transform.AddStretched("Curtain").Add(new Image { Colour = Look.Ink900 });
        var stage = new SceneObject("Stage").Add(new HomeStage { curtain = curtain });
        canvas.Transform.AddStretched("Shade").Add(new HomeShade());
        var frame = canvas.AddFrame();
        var area = frame.Add(new FocusArea());
        HomeLights.AddTo(frame);
        AddWordmark(frame);
        AddMenu(frame, area, stage);
        LocalizedHints.AddTo(frame, ("↑↓", PadButton.None, "hint_move"), ("Enter", PadButton.South, "hint_choose"), ("Space", PadButton.North, "hint_whistle"));
    }

    private static void AddWordmark(RectTransform frame)
    {
        // The name is a sign, not a sentence: it reads the same way in every language.
        var sign = frame.AddRect("Wordmark", Left, 60f, Width, 196f);
        sign.AddText("Whistle", "WHISTLE", Lettering.Display, 0f, 4f, 460f, 88f);
        sign.AddText("Mark", "MARK", Lettering.Display, 0f, 92f, 460f, 88f);
        sign.AddRect("Underline", 2f, 192f, 404f, 3f).Add(new Image { Colour = Look.Chalk });
    }

    private static void AddMenu(RectTransform frame, FocusArea area, HomeStage stage)
    {
        var menu = new MainMenu();
        var main = frame.AddButton("CareerButton", "", Left, 284f, Width, 76f, Icon.Whistle, Lettering.Heading);
        main.Get<ButtonFace>()!.IconSize = 30f;
        main.Click.Wire(menu.PlayMatchScene);
        area.First = main;
        menu.buttonText = main.Get<ButtonFace>();

        var settings = SettingsPanel.Create(duringMatch: false);
        settings.Behind.Add(frame.Add(new CanvasGroup()));
        MenuRows.AddRow(frame, "SettingsButton", "settings", Icon.Settings, Left, 380f, Width).Click.Wire(settings.Open);
        MenuRows.AddLine(frame, Left, 428f, Width);
        MenuRows.AddCarousel(frame, "LanguageButton", "language", Icon.Globe, Left, 428f, Width).Owner.Add(new LoginLanguageSelector());
        MenuRows.AddRow(frame, "OnlineButton", "online_match", Icon.Net, Left, 476f, Width).Owner.Add(new OnlineButtonHandler());
        MenuRows.AddRow(frame, "QuitButton", "quit_game", Icon.Door, Left, 524f, Width).Click.Wire(menu.QuitGame);

        var privacy = frame.AddButton("PrivacyButton", "", 40f, 10f, 240f, 32f, style: Lettering.Note, align: TextAlign.End, corner: Corner.BottomRight)
            .InTheirLanguage("privacy_and_credits");
        privacy.Get<ButtonFace>()!.IsBare = true;
        privacy.Click.Wire(PrivacyPopupManager.Create().Open);

        // The whole right half is the referee: a click on him blows the whistle.
        var whistle = frame.AddRect("WhistleButton", 560f, 120f, 640f, 520f);
        menu.whistleButton = whistle.Add(new Button { Shortcut = Key.Space, PadShortcut = PadButton.North, Focusable = false });
        menu.whistleButton.Click.Wire(stage.Whistle);
        menu.whistleSound = whistle.Add(new AudioSource { Clip = GameSounds.WhistleShort, ReverbMix = 0.35f });
        frame.Add(menu);
        frame.Add(new NotificationManager());
        frame.Add(new InAppReviewManager());
    }
}
