using System.Numerics;
using Ringwise;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>Where the menu opens, and how mouse, arrow keys and gamepad aim at its segments.</summary>
public sealed partial class MiniRadialMenu
{
    // Held for longer than a tap, the key that opened the menu also confirms when it is let go.
    private const double TapSeconds = 0.25;
    private double openedByKeyAt = double.MaxValue;

    public PadButton padOpenButton { get; set; }

    public bool requirePointerInsidePieToConfirm { get; set; } = true;

    /// <summary>Tolerance around rim and hole, in pixels of the screen.</summary>
    public float confirmPaddingPixels { get; set; } = 12f;

    public bool rejectCenterHoleClicks { get; set; } = true;

    /// <summary>The hole as a share of the whole pie.</summary>
    public float innerHoleRadiusRatio { get; set; } = 0.38f;

    /// <summary>Tells by a segment's id whether it can be used right now; the others are dimmed.</summary>
    public Func<string, bool>? IsAvailable { get; set; }

    /// <summary>Names whom a segment would be for right now.</summary>
    public Func<string, string>? PersonFor { get; set; }

    /// <summary>Also between its pages and until the last of them has faded: whoever is meant stays meant.</summary>
    public bool IsShown => radialMenu.OrNone()?.Owner.ActiveSelf == true || secondRadialMenu.OrNone()?.Owner.ActiveSelf == true;

    /// <summary>The page that is open now, or none.</summary>
    public CircleSelector? OpenPage => radialMenu.OrNone() is { IsOpened: true } main ? main
        : secondRadialMenu.OrNone() is { IsOpened: true } second ? second : null;

    public bool CanConfirmSelection()
    {
        if (!requirePointerInsidePieToConfirm) return true;
        if (!radialMenu.IsAlive()) return false;
        // Keys and sticks point by direction alone.
        if (radialMenu.controlType != CircleSelector.ControlType.mouseAndTouch) return true;
        var pie = (radialMenu.Transform.Find("Background") ?? radialMenu.Transform) as RectTransform;
        float outer = pie?.ScreenRadius() ?? 0f;
        if (outer <= 0.01f) return false;
        float distance = Vector2.Distance(UserInput.PointerPosition, pie!.ScreenCentre), padding = MathF.Max(0f, confirmPaddingPixels);
        if (distance > outer + padding) return false;
        return !rejectCenterHoleClicks || distance >= MathF.Max(0f, outer * Scalars.Clamp01(innerHoleRadiusRatio) - padding);
    }

    private Vector2 ResolveOpenPosition()
    {
        if (openInScreenCenter) return ScreenSpace.Size / 2f;
        if (openAtButtonCenter && openMenuButtonRect is { Owner.IsDestroyed: false }) return openMenuButtonRect.ScreenCentre;
        return openAtPointerWhenNoButton ? UserInput.PointerPosition : ScreenSpace.Size / 2f;
    }

    private void SnapMenuToCanvas(RectTransform? rect, Vector2 point)
    {
        if (rect is null) return;
        rootCanvas ??= rect.Owner.GetInParents<Canvas>(includeInactive: true);
        if (!rootCanvas.IsAlive() || rootCanvas.Transform is not RectTransform canvasRect) return;
        rect.SetParent(canvasRect, keepWorld: false);
        rect.AnchorMin = rect.AnchorMax = new Vector2(0.5f);
        rect.AnchoredPosition = canvasRect.ToLocal(point);
        if (forceFlatUprightMenu) rect.LocalRotation = Quaternion.Identity;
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
    }

    private void AimAndConfirm()
    {
        if (OpenPage is not { } page) return;
        foreach (var segment in page.Buttons)
            if (IsAvailable is not null && segment.Get<Ringwise.Button>() is { } button) button.unlocked = IsAvailable(button.id);

        var arrows = new Vector2(
            (UserInput.Held(Key.Right) ? 1f : 0f) - (UserInput.Held(Key.Left) ? 1f : 0f),
            (UserInput.Held(Key.Up) ? 1f : 0f) - (UserInput.Held(Key.Down) ? 1f : 0f));
        if (arrows != Vector2.Zero)
        {
            page.controlType = CircleSelector.ControlType.customVector;
            page.CustomInputVector = arrows;
        }
        else if (UserInput.LastDevice == InputDevice.Gamepad)
        {
            page.controlType = CircleSelector.ControlType.gamepad;
        }
        else if (UserInput.PointerEvents.Count > 0)
        {
            page.controlType = CircleSelector.ControlType.mouseAndTouch;
        }

        page.selectOnlyOnHover = page.controlType != CircleSelector.ControlType.customVector;
        bool letGo = UserInput.Released(keyboardOpenKey) || UserInput.Released(padOpenButton);
        bool held = letGo && GameTime.RealNow - openedByKeyAt > TapSeconds;
        if (letGo) openedByKeyAt = double.MaxValue;
        if (held || UserInput.Pressed(Bindings.Submit)) page.ConfirmSelection();
    }
}
