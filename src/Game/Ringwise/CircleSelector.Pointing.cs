/*
 * Turns the ring and finds the segment that the player points at. Point takes a direction from
 * pointer, stick or custom vector, makes it a clockwise angle within the ring, selects by it, and
 * then tints the segments and moves the cursor. IsHovering decides whether the selection may
 * change, whether colours fade, and whether the cursor shows.
 */
using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Ringwise;

/// <summary>How segments, cursor and the ring itself follow where the player points.</summary>
public sealed partial class CircleSelector
{
    /// <summary>True while a segment is pointed at.</summary>
    public bool IsHovering { get; private set; }

    private Vector2 Pointer => UserInput.PointerPosition - Rect.ScreenCentre;

    private void Turn()
    {
        var tilt = tiltTowardsMouse ? tiltAmount * Pointer / (ScreenSpace.Size / 2f) : Vector2.Zero;
        var turn = Rotations.Euler(-tilt.Y, tilt.X, zRotation);
        Transform.LocalRotation = tiltTowardsMouse ? Rotations.Blend(Transform.LocalRotation, turn, LerpAmount) : turn;
    }

    private void Point()
    {
        var aim = controlType switch
        {
            ControlType.gamepad => new Vector2(UserInput.Axis(gamepadAxisX), UserInput.Axis(gamepadAxisY)),
            ControlType.customVector => CustomInputVector,
            _ => Pointer,
        };
        IsHovering = segments.Count > 0 && (!selectOnlyOnHover || controlType switch
        {
            ControlType.gamepad => aim != Vector2.Zero,
            ControlType.mouseAndTouch => aim.Length() > pieThickness * ScreenSpace.Scale,
            _ => false,
        });
        // Atan2 with X first counts clockwise from straight up; adding zRotation undoes the ring's
        // own anticlockwise turn. Pointing right at 90 in a ring turned by 180 gives 270.
        float angle = zRotation + MathF.Atan2(aim.X, aim.Y) * Rotations.ToDegrees;
        // Straight up is the end of the round: exactly between two segments, where the arrow keys point, the first one is meant.
        if (angle is <= 0f or > 360f) angle = 360f - Scalars.Repeat(-angle, 360f);
        // A border belongs to the segment before it: with four segments, 90 gives index 0 and 91
        // gives index 1.
        if (IsHovering) SelectedSegment = segments[Math.Max(0, (int)MathF.Ceiling(angle * segments.Count / 360f) - 1)];
        foreach (var segment in segments) Tint(segment);
        if (cursor is null) return;
        cursor.Enabled = IsHovering;
        cursor.RadialFill = Scalars.Blend(cursor.RadialFill, 1f / Math.Max(1, segments.Count), Growth);
        if (IsHovering) MoveCursor(cursor, SelectedSegment!, angle);
    }

    private void Tint(Button segment)
    {
        // Undoes the shrinking of a pressed segment, so TakeInput has to set it again in each
        // frame.
        segment.Transform.LocalScale = Vector3.One;
        if (rotateButtons) segment.Transform.LocalEulerAngles = new Vector3(0f, 0f, -zRotation);
        var wanted = !IsHovering || segment != SelectedSegment ? IdleColour(segment) : segment.useHoverColor ? segment.hoverColor : BackgroundColor;
        // Colours fade only while something is pointed at; otherwise they are set at once.
        segment.SetColor(IsHovering ? Colour.Lerp(segment.currentColor, wanted, LerpAmount) : wanted);
    }

    private void MoveCursor(Image wedge, Button selected, float angle)
    {
        if (snap) angle = AngleOf(segments.IndexOf(selected));
        // Half the wedge's width is added so that its middle lies on the angle: a fill of 0.25
        // gives 45 degrees.
        var turn = Rotations.Euler(0f, 0f, wedge.RadialFill * 180f - angle);
        wedge.Transform.LocalRotation = Rotations.Blend(wedge.Transform.LocalRotation, turn, LerpAmount);
        var colour = selected is { unlocked: true, useHoverColor: true } ? selected.hoverColor : IdleColour(selected);
        wedge.Colour = Colour.Lerp(wedge.Colour, colour, LerpAmount);
    }

    private void RestCursor()
    {
        if (cursor is null) return;
        cursor.Enabled = false;
        // From clear, the colour fades in again when MoveCursor next blends it.
        cursor.Colour = Colour.Clear;
        cursor.Transform.LocalPosition = Vector3.Zero;
    }
}
