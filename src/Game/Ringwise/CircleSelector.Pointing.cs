using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>A frame of the open ring: it grows, follows mouse, arrow keys or stick, and takes the decision.</summary>
public sealed partial class CircleSelector
{
    private const float Growth = 0.2f;
    private const float Shrinking = 0.05f;

    /// <summary>The ring takes no decision before it has grown so far.</summary>
    private const float Readable = 0.8f;

    private Vector2 arrows;
    private bool ignoreInputUntilActivationReleased;
    private bool activationPressedSinceOpen;

    public enum ControlType
    {
        mouseAndTouch = 0,
        gamepad = 1,
        customVector = 2,
    }

    /// <summary>What the player points with.</summary>
    public ControlType controlType { get; private set; }

    private bool IsOutside =>
        controlType == ControlType.mouseAndTouch && Vector2.Distance(UserInput.PointerPosition, Rect.ScreenCentre) > Rect.ScreenRadius();

    /// <summary>Takes the segment pointed at, as if the mouse button had just been let go over it.</summary>
    public void ConfirmSelection()
    {
        if (IsHovering) Decide();
        else Close();
    }

    private void Follow()
    {
        Transform.LocalScale = Vector3.Lerp(Transform.LocalScale, Vector3.One, Growth);
        Opacity = 1f;
        foreach (var button in Buttons) button.RefreshLock();
        if (Transform.LocalScale.X < Readable) return;
        Point(Aim());
        TakeInput();
    }

    /// <summary>The direction that the device in hand points in; none where nothing is pointed at.</summary>
    private Vector2 Aim()
    {
        var keys = new Vector2(Held(Key.Right) - Held(Key.Left), Held(Key.Up) - Held(Key.Down));
        if (keys != Vector2.Zero) (controlType, arrows) = (ControlType.customVector, keys);
        else if (UserInput.LastDevice == InputDevice.Gamepad) controlType = ControlType.gamepad;
        else if (UserInput.PointerEvents.Count > 0) controlType = ControlType.mouseAndTouch;

        var pointer = UserInput.PointerPosition - Rect.ScreenCentre;
        return controlType switch
        {
            ControlType.customVector => arrows,
            ControlType.gamepad => new Vector2(UserInput.Axis(Bindings.LookX), UserInput.Axis(Bindings.LookY)),
            _ => pointer.Length() > pieThickness * ScreenSpace.Scale ? pointer : Vector2.Zero,
        };

        static float Held(Key key) => UserInput.Held(key) ? 1f : 0f;
    }

    private void Point(Vector2 aim)
    {
        IsHovering = aim != Vector2.Zero;
        if (IsHovering)
        {
            float angle = MathF.Atan2(aim.X, aim.Y) * Rotations.ToDegrees;
            // Exactly between two segments, where the arrow keys point, the first one is meant.
            int index = (int)MathF.Ceiling((angle < 0f ? angle + 360f : angle) * Buttons.Count / 360f) - 1;
            Select(Buttons[Math.Max(0, index)]);
        }

        foreach (var button in Buttons)
        {
            button.Transform.LocalScale = Vector3.One;
            button.Colour = !IsHovering ? AccentColor : Colour.Lerp(button.Colour, button == SelectedSegment ? button.hoverColor : AccentColor, LerpAmount);
        }
    }

    /// <summary>A real change ticks, but not faster than can be heard.</summary>
    private void Select(Button segment)
    {
        if (segment == SelectedSegment) return;
        SelectedSegment = segment;
        if (SegmentChangedSound is null || audioCoolDown > 0f) return;
        localAudioSource?.PlayOneShot(SegmentChangedSound);
        audioCoolDown = 0.05f;
    }

    private void TakeInput()
    {
        bool held = UserInput.Held(Bindings.Fire), released = UserInput.Released(Bindings.Fire);
        if (ignoreInputUntilActivationReleased)
        {
            ignoreInputUntilActivationReleased = held && !released;
            return;
        }

        // A press that began before a quick release within one frame counts as well.
        activationPressedSinceOpen |= held || UserInput.Pressed(Bindings.Fire);
        if (released && activationPressedSinceOpen) ConfirmSelection();
        else if (held && IsHovering && !IsOutside && SelectedSegment is { unlocked: true } pressed) pressed.Transform.LocalScale = new Vector3(0.8f);
    }

    private void Decide()
    {
        if (!IsOutside && SelectedSegment is { unlocked: true } chosen)
        {
            chosen.ExecuteAction();
            if (SegmentClickedSound is not null) localAudioSource?.PlayOneShot(SegmentClickedSound);
        }

        Close();
    }
}
