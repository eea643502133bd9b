using Ringwise;
using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;
using Button = Whistlemark.Engine.UI.Button;

namespace Whistlemark.Match;

/// <summary>Puts the ring menu together: its two pages, their segments and the page that explains it.</summary>
internal static class RadialMenuParts
{
    private const float Size = 2f * RadialEntry.Outer;

    public static MiniRadialMenu Add(MatchHud hud, RectTransform root)
    {
        var open = root.AddButton("OptionsButton", "", MatchHud.Margin, MatchHud.SideRow(0), MatchHud.SideWidth, 48f, Icon.More, corner: Corner.BottomRight)
            .InTheirLanguage("match_options");
        open.Focusable = false;
        open.Get<ButtonFace>()!.Key = (MiniRadialMenu.OpenKey, MiniRadialMenu.OpenPadButton);

        var (tutorial, close) = AddTutorial(root);
        hud.Desk.Lay(tutorial, DeskRequest.Explanation);
        var menu = hud.Canvas.Owner.Add(new MiniRadialMenu(root, tutorial) { openMenuButtonRect = open.Rect });
        open.Click.Wire(menu.OpenMenu);
        close.Click.Wire(menu.CloseMenuTutorial);
        menu.Time.Offer(hud.CheckTime.ShowTimer);
        menu.Settings.Offer(hud.Settings.Open);
        menu.Help.Offer(hud.Help.OpenPanel);
        menu.Yellow.Supply = () => Texts.Get("UITexts", "radial_left", hud.Pocket.YellowLeft, hud.Pocket.YellowLimit);
        menu.Red.Supply = () => Texts.Get("UITexts", "radial_left", hud.Pocket.RedLeft, hud.Pocket.RedLimit);
        return menu;
    }

    /// <summary>A page of the ring, closed.</summary>
    public static CircleSelector AddPage(RectTransform root, string name, RadialEntry[] entries, Action close)
    {
        var page = root.AddRect(name, 0f, 0f, Size, Size, Corner.Centre);
        page.KeepsDirection = true;
        foreach (var entry in entries) page.AddRect(entry.id, 0f, 0f, 100f, 80f, Corner.Centre).Add(entry).InTheirLanguage(entry.id);
        var ring = new CircleSelector
        {
            Buttons = [.. entries],
            buttonSource = ButtonSource.scene,
            AccentColor = Look.InkPanel,
            DisabledColor = Look.InkPanel,
            UseSeparators = false,
            LerpAmount = 0.4f,
            radius = 138f,
            pieThickness = RadialEntry.Inner,
            zRotation = 0f,
            useCloseDelay = true,
            closeDelaySeconds = 0.25f,
            minOpenIntervalSeconds = 0.12f,
            SegmentChangedSound = GameSounds.RadialTick,
            SegmentClickedSound = GameSounds.RadialClick,
            localAudioSource = page.Add(new AudioSource()),
        };
        page.AddRect("Background", 0f, 0f, Size, Size, Corner.Centre).Add(new RadialHub { Ring = ring, BlocksPointer = true });
        page.Add(new FocusArea { InPlay = true, KeepsKeys = true }).Back.Wire(close);
        page.Add(ring);
        ring.RebuildButtons();
        page.Owner.SetActive(false);
        return ring;
    }

    private static (SceneObject Page, Button Close) AddTutorial(RectTransform root)
    {
        var page = root.AddPage("MenuTutorialCanvas", MatchHud.Margin, FirstSteps.Below, 340f, 250f, Corner.TopRight);
        page.Add(new Entrance { TurnsLikeAPage = true, InSeconds = Motion.PageTurn });
        page.AddText("Title", "", Lettering.Heading, 24f, 34f, 292f, 36f).InTheirLanguage("menu_tutorial_title");
        page.AddParagraph("Text", "", Lettering.Body, 24f, 74f, 292f, 112f).InTheirLanguage("menu_tutorial_text");
        var close = page.AddButton("CloseBtn", "", 24f, 192f, 292f, 44f).InTheirLanguage("close");
        (close.Shortcut, close.PadShortcut, close.Focusable) = (Key.N, PadButton.Select, false);
        page.Owner.SetActive(false);
        return (page.Owner, close);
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
}
