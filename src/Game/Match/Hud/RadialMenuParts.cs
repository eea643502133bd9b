using Ringwise;
using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>Puts the ring menu together: its two pages, their segments and the page that explains it.</summary>
internal static class RadialMenuParts
{
    private const float Size = 2f * RadialSegmentFace.Outer;

    private static readonly Entry[] main =
    [
        new("foul", "match_foul", Icon.Whistle),
        new("talk", "radial_talk", Icon.Talk),
        new("yellow", "radial_yellow", Card: CardKind.Yellow),
        new("red", "radial_red", Card: CardKind.Red),
        new("time", "radial_time", Icon.Watch),
        new("camera", "radial_camera", Icon.Camera),
        new("medics", "radial_medics", Icon.Medics),
        new("more", "radial_more", Icon.More),
    ];

    private static readonly Entry[] second =
    [
        new("back", "radial_back", Icon.Undo),
        new("settings", "settings", Icon.Settings),
        new("review", "radial_review", Icon.Monitor),
        new("undo-red", "radial_undo_red", Card: CardKind.Red),
        new("undo-yellow", "radial_undo_yellow", Card: CardKind.Yellow),
        new("help", "radial_help", Icon.Notebook),
    ];

    public static MiniRadialMenu Add(MatchHud hud, RectTransform root)
    {
        var open = root.AddButton("OptionsButton", "", 24f, 24f, MatchHud.SideWidth, 48f, Icon.More, corner: Corner.BottomRight).InTheirLanguage("match_options");
        open.Focusable = false;
        open.Get<ButtonFace>()!.Key = (Key.Tab, PadButton.LeftTrigger);

        var tutorial = AddTutorial(root);
        hud.Desk.Lay(tutorial, DeskRequest.Offer);
        var menu = new MiniRadialMenu
        {
            openMenuButton = open,
            keyboardOpenKey = Key.Tab,
            padOpenButton = PadButton.LeftTrigger,
            hideAfterSelectionDelay = 0.25f,
            autoBindMoreOptionsRuntimeButton = true,
            option3TintColor = Look.InkPanel,
            option4TintColor = Look.InkPanel,
            option3HoverTintColor = Look.CardYellow,
            option4HoverTintColor = Look.CardRed,
            menuTutorialCanvas = tutorial,
        };
        menu.radialMenu = AddPage(root, "RadialMenu", main, menu, hud);
        menu.secondRadialMenu = AddPage(root, "SecondRadialMenu", second, menu, hud);
        root.Add(menu);
        menu.option5Event.Wire(hud.CheckTime.ShowTimer);
        menu.secondSettingsEvent.Wire(hud.Settings.Open);
        menu.secondRadialMenu.GetButtonWithId("help")!.action.Wire(hud.Help.OpenPanel);
        return menu;
    }

    private static CircleSelector AddPage(RectTransform root, string name, Entry[] entries, MiniRadialMenu menu, MatchHud hud)
    {
        var page = root.AddRect(name, 0f, 0f, Size, Size, Corner.Centre);
        page.KeepsDirection = true;
        var ring = new CircleSelector
        {
            AccentColor = Look.InkPanel,
            DisabledColor = Look.InkPanel,
            BackgroundColor = Look.Flag,
            UseSeparators = false,
            LerpAmount = 0.4f,
            radius = 138f,
            pieThickness = RadialSegmentFace.Inner,
            selectOnlyOnHover = true,
            buttonSource = CircleSelector.ButtonSource.scene,
            gamepadAxisX = Bindings.LookX,
            gamepadAxisY = Bindings.LookY,
            SegmentChangedSound = GameSounds.RadialTick,
            SegmentClickedSound = GameSounds.RadialClick,
        };
        page.Add(new AudioSource());
        page.AddRect("Cursor", 0f, 0f, 0f, 0f, Corner.Centre).Add(new Image());
        var segments = page.AddRect("Buttons", 0f, 0f, Size, Size, Corner.Centre);
        page.AddRect("Separators", 0f, 0f, 0f, 0f, Corner.Centre);
        page.AddRect("Background", 0f, 0f, Size, Size, Corner.Centre).Add(new RadialHub { Ring = ring, Supply = id => SupplyOf(id, hud), Person = id => menu.PersonFor?.Invoke(id) ?? "", BlocksPointer = true });
        for (int i = 0; i < entries.Length; i++)
        {
            var segment = segments.AddRect(entries[i].Id, 0f, 0f, 100f, 80f, Corner.Centre);
            segment.Add(new RadialSegmentFace { Ring = ring, Index = i, Count = entries.Length, Icon = entries[i].Icon, Card = entries[i].Card })
                .InTheirLanguage(entries[i].Text);
            segment.Add(new Ringwise.Button { id = entries[i].Id, unlocked = true });
            ring.Buttons.Add(segment.Owner);
        }

        page.Add(new FocusArea { InPlay = true }).Back.Wire(menu.CloseMenu);
        page.Add(ring);
        page.Owner.SetActive(false);
        return ring;
    }

    private static string SupplyOf(string id, MatchHud hud)
    {
        var pocket = hud.Pocket;
        return id switch
        {
            "yellow" => Engine.Localization.Texts.Get("UITexts", "radial_left", pocket.YellowLeft, pocket.YellowLimit),
            "red" => Engine.Localization.Texts.Get("UITexts", "radial_left", pocket.RedLeft, pocket.RedLimit),
            _ => "",
        };
    }

    private static SceneObject AddTutorial(RectTransform root)
    {
        var page = root.AddPage("MenuTutorialCanvas", 24f, 24f, 340f, 250f, Corner.TopRight);
        page.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
        page.AddText("Title", "", Lettering.Heading, 24f, 34f, 292f, 36f).InTheirLanguage("menu_tutorial_title");
        page.AddParagraph("Text", "", Lettering.Body, 24f, 74f, 292f, 112f).InTheirLanguage("menu_tutorial_text");
        var close = page.AddButton("CloseBtn", "", 24f, 192f, 292f, 44f).InTheirLanguage("close");
        close.Focusable = false;
        page.Owner.SetActive(false);
        return page.Owner;
    }

    public static HowToPlayManager AddHowToPlay()
    {
        var canvas = Canvas.Create("HowToPlayCanvas", order: 30);
        var page = canvas.Transform.AddPage("HowToPlayPanel", 0f, 0f, 640f, 380f, Corner.Centre);
        page.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
        page.AddText("Title", "", Lettering.Title, 32f, 38f, 576f, 52f).InTheirLanguage("how_to_play_title");
        page.AddParagraph("Text", "", new TextStyle(Face.Body, 18f, 25f), 32f, 98f, 576f, 200f).InTheirLanguage("how_to_play_text");
        var close = page.AddButton("HowToPlayClose", "", 32f, 314f, 576f, 48f).InTheirLanguage("close");
        var manager = canvas.Owner.Add(new HowToPlayManager { howToPlayPanel = page.Owner });
        close.Click.Wire(manager.ClosePanel);
        page.Add(new FocusArea { Modal = true, StopsPlay = true, First = close }).Back.Wire(manager.ClosePanel);
        page.Owner.SetActive(false);
        return manager;
    }

    private sealed record Entry(string Id, string Text, Icon? Icon = null, CardKind? Card = null);
}
