using System.Numerics;
using Whistlemark.Engine.Input;

namespace Ringwise;

/// <summary>A frame of the open ring: it grows, follows the pointer, colours its segments and takes the decision.</summary>
public sealed partial class CircleSelector
{
    private const float Growth = 0.2f;
    private const float Shrinking = 0.05f;
    private Vector2 menuCenter;
    private bool previousUseSeparators;
    private bool ignoreInputUntilActivationReleased;
    private bool activationPressedSinceOpen;

    /// <summary>Takes the segment pointed at, as if the activation button had just been let go.</summary>
    public void ConfirmSelection()
    {
        if (!IsOpened) return;
        activationPressedSinceOpen = true;
        if (IsHovering) Decide();
        else Close();
    }

    protected override void OnUpdate()
    {
        if (audioCoolDown > 0f) audioCoolDown -= GameTime.Delta;
        if (!IsOpened)
        {
            Transform.LocalScale = Vector3.Lerp(Transform.LocalScale, HiddenScale(CloseAnimation), Shrinking);
            if (cursor is not null) cursor.Colour = Colour.Lerp(cursor.Colour, Colour.Clear, Scalars.Clamp01(LerpAmount / 3f));
            if (background is not null) background.Colour = Colour.Lerp(background.Colour, Colour.Clear, Scalars.Clamp01(LerpAmount / 3f));
            return;
        }

        Transform.LocalScale = Vector3.Lerp(Transform.LocalScale, new Vector3(Size), Growth);
        if (background is not null) background.Colour = BackgroundColor;
        if (UseSeparators != previousUseSeparators) ChangeSeparatorsState();
        previousUseSeparators = UseSeparators;
        if (Transform.LocalScale.X < Size - 0.2f) return;
        if (buttonSource == ButtonSource.templates && Buttons.Count != startButCount)
        {
            RebuildButtons();
            return;
        }

        if (cursor is not null) cursor.RadialFill = Scalars.Blend(cursor.RadialFill, desiredFill, Growth);
        var pointer = UserInput.PointerPosition - menuCenter;
        Turn(pointer);
        Point(pointer);
        TakeInput();
    }

    private void Turn(Vector2 pointer)
    {
        var flat = Rotations.Euler(0f, 0f, zRotation);
        if (!tiltTowardsMouse)
        {
            Transform.LocalRotation = flat;
            return;
        }

        var tilted = Rotations.Euler(-tiltAmount * pointer.Y / menuCenter.Y, tiltAmount * pointer.X / menuCenter.X, zRotation);
        Transform.LocalRotation = Rotations.Blend(Transform.LocalRotation, tilted, LerpAmount);
    }

    private void Point(Vector2 pointer)
    {
        var aim = controlType switch
        {
            ControlType.gamepad => new Vector2(UserInput.Axis(gamepadAxisX), UserInput.Axis(gamepadAxisY)),
            ControlType.customVector => CustomInputVector,
            _ => pointer,
        };
        bool hovering = !selectOnlyOnHover || controlType switch
        {
            ControlType.gamepad => aim != Vector2.Zero,
            ControlType.mouseAndTouch => pointer.Length() > Hole,
            _ => false,
        };
        if (hovering)
        {
            float angle = zRotation + MathF.Atan2(aim.X, aim.Y) * Rotations.ToDegrees;
            Select(angle < 0f ? angle + 360f : angle);
        }
        else if (cursor is { Enabled: true } && SelectedSegment is not null)
        {
            cursor.Enabled = false;
            for (int i = 0; i < Buttons.Count; i++)
                if (SegmentAt(i)?.Get<Button>() is { } button) button.SetColor(IdleColour(button));
        }
    }

    private void Select(float angle)
    {
        int nearest = -1;
        for (int i = 0; i < Buttons.Count; i++)
        {
            if (SegmentAt(i) is not { } segment) continue;
            segment.Transform.LocalScale = Vector3.One;
            if (rotateButtons) segment.Transform.LocalEulerAngles = new Vector3(0f, 0f, -zRotation);
            if (nearest < 0 || MathF.Abs(AngleAt(i) - angle) < MathF.Abs(AngleAt(nearest) - angle)) nearest = i;
        }

        if (nearest < 0) return;
        SelectedSegment = SegmentAt(nearest);
        float blend = Scalars.Clamp01(LerpAmount);
        Button? selected = null;
        for (int i = 0; i < Buttons.Count; i++)
        {
            if (SegmentAt(i)?.Get<Button>() is not { } button) continue;
            if (i == nearest) selected = button;
            var wanted = i != nearest ? IdleColour(button) : button.useHoverColor ? button.hoverColor : BackgroundColor;
            button.SetColor(Colour.Lerp(button.currentColor, wanted, blend));
        }

        if (cursor is null) return;
        cursor.Enabled = true;
        float half = cursor.RadialFill * 180f;
        var turn = Rotations.Euler(0f, 0f, snap ? half - AngleAt(nearest) : zRotation - angle + half);
        cursor.Transform.LocalRotation = Rotations.Blend(cursor.Transform.LocalRotation, turn, LerpAmount);
        if (selected is null) return;
        var colour = !selected.unlocked ? DisabledColor : selected.useHoverColor ? selected.hoverColor : IdleColour(selected);
        cursor.Colour = Colour.Lerp(cursor.Colour, colour, blend);
    }

    private Colour IdleColour(Button button) => !button.unlocked ? DisabledColor : button.useCustomColor ? button.customColor : AccentColor;

    private void TakeInput()
    {
        bool held = UserInput.Held(activationButton), released = UserInput.Released(activationButton);
        if (ignoreInputUntilActivationReleased)
        {
            if (!held || released) ignoreInputUntilActivationReleased = false;
            return;
        }

        if (held) activationPressedSinceOpen = true;
        if (IsHovering) CheckForInput(held, released);
        else if (released && activationPressedSinceOpen) Close();
    }

    private void CheckForInput(bool held, bool released)
    {
        var button = SelectedSegment?.Get<Button>();
        float depth = held && RaiseOnSelection ? -10f : 0f;
        cursor!.Transform.LocalPosition = Vectors.Blend(cursor.Transform.LocalPosition, new Vector3(0f, 0f, depth), LerpAmount);
        if (held && button is { unlocked: true } && IsPointerInsideSelectableRing()) button.Transform.LocalScale = new Vector3(0.8f, 0.8f, 0f);
        // A press that began before a quick release within one frame counts as well.
        if (released && SelectedSegment is not null && (activationPressedSinceOpen || UserInput.Pressed(activationButton))) Decide();
    }

    private void Decide()
    {
        if (!IsPointerInsideSelectableRing() || SelectedSegment?.Get<Button>() is not { unlocked: true } button)
        {
            Close();
            return;
        }

        button.ExecuteAction();
        if (SegmentClickedSound is not null) localAudioSource?.PlayOneShot(SegmentClickedSound);
        if (closeOnSelection) Close();
    }

    private bool IsPointerInsideSelectableRing()
    {
        if (controlType != ControlType.mouseAndTouch) return true;
        if (!TryGetPieDistanceAndOuterRadius(out float distance, out float outer))
        {
            outer = MathF.Max(1f, radius * MathF.Max(0.01f, Size));
            distance = Vector2.Distance(UserInput.PointerPosition, menuCenter);
        }

        float inner = MathF.Min(MathF.Max(0f, Hole), outer);
        return distance >= inner && distance <= outer;
    }

    private bool TryGetPieDistanceAndOuterRadius(out float distanceFromCenter, out float outerRadius)
    {
        distanceFromCenter = outerRadius = 0f;
        if (background is null) return false;
        var centre = background.Rect.ScreenCentre;
        outerRadius = background.Rect.ScreenRadius();
        if (outerRadius <= 0.01f)
        {
            outerRadius = 0f;
            return false;
        }

        distanceFromCenter = Vector2.Distance(UserInput.PointerPosition, centre);
        return true;
    }

    private void ForgetActivation() => ignoreInputUntilActivationReleased = activationPressedSinceOpen = false;
}
