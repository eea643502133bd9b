using System.Numerics;
using Ringwise;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>Where the menu opens, what the player points with, and how exactly he must.</summary>
public sealed partial class MiniRadialMenu
{
    /// <summary>A stick that is pushed less points at nothing: let go, it swings past its middle.</summary>
    private const float PushedToPoint = 0.5f;

    /// <summary>Real seconds for which the stick is still meant: hardly anybody lets go of it and of the trigger at once.</summary>
    private const double LetGoSeconds = 0.15;

    /// <summary>What was held when the page opened: it turned the view, and points at nothing until it is over.</summary>
    private Vector2 arrowsBefore, stickBefore;

    private (Vector2 Way, double At) pushed;

    public bool openInScreenCenter { get; set; } = true;

    /// <summary>If not in the middle of the screen.</summary>
    public bool openAtButtonCenter { get; set; } = true;

    /// <summary>If at neither of them.</summary>
    public bool openAtPointerWhenNoButton { get; set; } = true;

    public RectTransform? openMenuButtonRect { get; set; }
    public bool requirePointerInsidePieToConfirm { get; set; } = true;

    /// <summary>Tolerance around rim and hole, in pixels of the screen.</summary>
    public float confirmPaddingPixels { get; set; } = 12f;

    public bool rejectCenterHoleClicks { get; set; } = true;

    /// <summary>The hole as a share of the whole pie.</summary>
    public float innerHoleRadiusRatio { get; set; } = 0.38f;

    private static Vector2 Arrows => new(Held(Key.Right) - Held(Key.Left), Held(Key.Up) - Held(Key.Down));

    private static Vector2 Stick => new(UserInput.Axis(Bindings.LookX), UserInput.Axis(Bindings.LookY));

    /// <summary>Whether the pointer is on the pie. Keys and sticks point by direction alone.</summary>
    public bool CanConfirmSelection()
    {
        if (!requirePointerInsidePieToConfirm || radialMenu.controlType != ControlType.mouseAndTouch) return true;
        var pie = (RectTransform)radialMenu.Transform;
        float outer = pie.ScreenRadius(), distance = Vector2.Distance(UserInput.PointerPosition, pie.ScreenCentre);
        return distance <= outer + confirmPaddingPixels
            && (!rejectCenterHoleClicks || distance >= outer * innerHoleRadiusRatio - confirmPaddingPixels);
    }

    /// <summary>Who holds the key throws the mouse in a direction, and would often throw it past the rim.</summary>
    private void KeepPointerOnPie()
    {
        if (OpenPage is not { controlType: ControlType.mouseAndTouch } page || UserInput.MouseCaptured) return;
        var middle = ((RectTransform)page.Transform).ScreenCentre;
        var way = UserInput.PointerPosition - middle;
        // A ring that still opens is smaller than it will be.
        float rim = RadialEntry.Outer * ScreenSpace.Scale - confirmPaddingPixels;
        if (way.Length() > rim) UserInput.PlacePointer(middle + way.NormalizedOrZero() * rim);
    }

    private Vector2 ResolveOpenPosition()
    {
        if (openInScreenCenter) return ScreenSpace.Size / 2f;
        if (openAtButtonCenter && openMenuButtonRect is not null) return openMenuButtonRect.ScreenCentre;
        return openAtPointerWhenNoButton ? UserInput.PointerPosition : ScreenSpace.Size / 2f;
    }

    private static float Held(Key key) => UserInput.Held(key) ? 1f : 0f;

    /// <summary>The device that was used last points.</summary>
    private void Steer(CircleSelector page)
    {
        if (IsOver(Arrows, arrowsBefore)) arrowsBefore = Vector2.Zero;
        if (IsOver(Stick, stickBefore)) stickBefore = Vector2.Zero;
        var arrows = arrowsBefore == Vector2.Zero ? Arrows : Vector2.Zero;
        if (arrows != Vector2.Zero) (page.controlType, page.CustomInputVector) = (ControlType.customVector, arrows);
        else if (UserInput.LastDevice == InputDevice.Gamepad && stickBefore == Vector2.Zero)
            (page.controlType, page.CustomInputVector) = (ControlType.customVector, PointWithStick());
        else if (UserInput.PointerEvents.Count > 0) page.controlType = ControlType.mouseAndTouch;
        page.selectOnlyOnHover = page.controlType != ControlType.customVector || page.CustomInputVector == Vector2.Zero;

        // Let go, or turned to another segment.
        static bool IsOver(Vector2 now, Vector2 before) => Vector2.Dot(now.NormalizedOrZero(), before.NormalizedOrZero()) < 0.75f;
    }

    private Vector2 PointWithStick()
    {
        if (Stick.Length() >= PushedToPoint) pushed = (Stick, GameTime.RealNow);
        return GameTime.RealNow - pushed.At < LetGoSeconds ? pushed.Way : Vector2.Zero;
    }
}
