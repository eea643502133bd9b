using System.Numerics;
using Ringwise;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>
/// The referee's quick menu: a ring of what he can do right now, and a second ring for what is needed rarely. The scene
/// gives the entries their work; those without any stay dimmed.
/// </summary>
public sealed partial class MiniRadialMenu : Component
{
    internal const Key OpenKey = Key.Tab;
    internal const PadButton OpenPadButton = PadButton.LeftTrigger;
    private const string menuTutorialPrefKey = "MenuTutorialShown";

    /// <summary>
    /// Held for longer than a tap, the key that opened the menu also confirms when it is let go. Who has pointed with a stick or
    /// an arrow meanwhile may be quicker; a mouse that turned the view still moves.
    /// </summary>
    private const double TapSeconds = 0.25;

    private readonly SceneObject menuTutorialCanvas;
    private Vector2 lastMenuScreenPosition;
    private double openedByKeyAt = double.MaxValue;
    private CircleSelector? next;

    public MiniRadialMenu(RectTransform root, SceneObject tutorial)
    {
        menuTutorialCanvas = tutorial;
        radialMenu = RadialMenuParts.AddPage(root, "RadialMenu", [Foul, Talk, Yellow, Red, Time, Camera, Medics, More], CloseMenu);
        secondRadialMenu = RadialMenuParts.AddPage(root, "SecondRadialMenu", [Back, Settings, Review, UndoRed, UndoYellow, Help], CloseMenu);
        radialMenu.Closed += Follow;
        secondRadialMenu.Closed += Follow;
        foreach (var option in (RadialEntry[])[Foul, Talk, Yellow, Red, Time, Camera, Medics]) option.IsMeant = CanConfirmSelection;
        More.Offer(OpenMoreOptionsSelector);
        Back.Offer(OpenMainSelector);
    }

    public RadialEntry Foul { get; } = new() { id = "match_foul", Icon = Icon.Whistle };
    public RadialEntry Talk { get; } = new() { id = "radial_talk", Icon = Icon.Talk };
    public RadialEntry Yellow { get; } = new() { id = "radial_yellow", Card = CardKind.Yellow };
    public RadialEntry Red { get; } = new() { id = "radial_red", Card = CardKind.Red };
    public RadialEntry Time { get; } = new() { id = "radial_time", Icon = Icon.Watch };
    public RadialEntry Camera { get; } = new() { id = "radial_camera", Icon = Icon.Camera };
    public RadialEntry Medics { get; } = new() { id = "radial_medics", Icon = Icon.Medics };
    public RadialEntry More { get; } = new() { id = "radial_more", Icon = Icon.More };

    public RadialEntry Back { get; } = new() { id = "radial_back", Icon = Icon.Undo };
    public RadialEntry Settings { get; } = new() { id = "settings", Icon = Icon.Settings };
    public RadialEntry Review { get; } = new() { id = "radial_review", Icon = Icon.Monitor };
    public RadialEntry UndoRed { get; } = new() { id = "radial_undo_red", Card = CardKind.Red };
    public RadialEntry UndoYellow { get; } = new() { id = "radial_undo_yellow", Card = CardKind.Yellow };
    public RadialEntry Help { get; } = new() { id = "radial_help", Icon = Icon.Notebook };

    public CircleSelector radialMenu { get; }
    public CircleSelector secondRadialMenu { get; }

    /// <summary>Also between its pages and until the last of them has faded: whoever is meant stays meant.</summary>
    public bool IsShown => radialMenu.IsShown || secondRadialMenu.IsShown;

    /// <summary>The page that is open now, or none.</summary>
    public CircleSelector? OpenPage => radialMenu.IsOpened ? radialMenu : secondRadialMenu.IsOpened ? secondRadialMenu : null;

    public void OpenMenu()
    {
        ExplainOnce();
        next = null;
        secondRadialMenu.CloseImmediately();
        if (!radialMenu.IsOpened) lastMenuScreenPosition = ResolveOpenPosition();
        Open(radialMenu);
    }

    public void CloseMenu()
    {
        next = null;
        OpenPage?.Close();
    }

    public void CloseAllSelectors()
    {
        next = null;
        radialMenu.CloseImmediately();
        secondRadialMenu.CloseImmediately();
    }

    /// <summary>The first page, with nothing selected on it.</summary>
    public void ResetToMainSelector()
    {
        next = null;
        secondRadialMenu.CloseImmediately();
        radialMenu.ResetInteractionState();
    }

    /// <summary>The page that is open closes with the choice; this one takes its place.</summary>
    public void OpenMoreOptionsSelector() => next = secondRadialMenu;

    public void OpenMainSelector() => next = radialMenu;

    /// <summary>True when every entry has got its work; the others stay dimmed.</summary>
    public bool TryBindRuntimeButtons() => radialMenu.Buttons.Concat(secondRadialMenu.Buttons).All(static entry => entry.action.IsHeard);

    /// <summary>Only an explanation that was seen is not given again: something more urgent may have lain in its place.</summary>
    public void CloseMenuTutorial()
    {
        if (menuTutorialCanvas.ActiveInHierarchy)
        {
            Engine.Storage.Settings.Set(menuTutorialPrefKey, 1);
            Engine.Storage.Settings.Save();
        }

        menuTutorialCanvas.SetActive(false);
    }

    protected override void OnUpdate()
    {
        // Another picture may fill the window: a conversation, or the monitor. Nobody would see what he chooses.
        if (Get<Canvas>() is { Enabled: false })
        {
            CloseMenu();
            return;
        }

        if (UserInput.Pressed(OpenKey) || UserInput.Pressed(OpenPadButton)) OpenByKey();
        if (OpenPage is { } page) Steer(page);
        if (openedByKeyAt < double.MaxValue) KeepPointerOnPie();
        bool letGo = UserInput.Released(OpenKey) || UserInput.Released(OpenPadButton);
        bool isQuick = openedByKeyAt < double.MaxValue && OpenPage is { IsHovering: true, controlType: ControlType.customVector };
        bool held = letGo && (isQuick || GameTime.RealNow - openedByKeyAt > TapSeconds);
        if (letGo) openedByKeyAt = double.MaxValue;
        if (held || UserInput.Pressed(Bindings.Submit)) OpenPage?.ConfirmSelection();
    }

    private void OpenByKey()
    {
        if (OpenPage is not null)
        {
            CloseMenu();
            return;
        }

        openedByKeyAt = GameTime.RealNow;
        OpenMenu();
        if (!UserInput.MouseCaptured) UserInput.PlacePointer(lastMenuScreenPosition);
    }

    /// <summary>Nothing is pointed at yet, whatever the arrows chose last time.</summary>
    private void Open(CircleSelector page)
    {
        if (!page.IsOpened) (page.controlType, arrowsBefore, stickBefore, pushed) = (ControlType.mouseAndTouch, Arrows, Stick, default);
        page.Open(lastMenuScreenPosition);
    }

    private void Follow()
    {
        var page = next;
        next = null;
        if (page is not null) Open(page);
        else CloseMenuTutorial();
    }

    /// <summary>The first opening brings an explanation, once for each player.</summary>
    private void ExplainOnce()
    {
        if (Engine.Storage.Settings.GetNumber(menuTutorialPrefKey) != 1) menuTutorialCanvas.SetActive(true);
    }
}
