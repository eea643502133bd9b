using System.Numerics;
using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>
/// A stick on the screen. While nobody drags it, the walking keys and the gamepad's left stick move it, so that
/// whoever reads it needs to know no other device.
/// </summary>
[RunOrder(-900)]
public sealed class JoyStick : Component, IPointerHandler
{
    private bool isDragged;

    /// <summary>The area that is dragged in; by default the rectangle of this object.</summary>
    public RectTransform? jsContainer { get; set; }

    /// <summary>What shows the direction; by default the first child.</summary>
    public RectTransform? joystick { get; set; }

    /// <summary>The arrows to the left and right turn the view and don't walk. See <see cref="FixedTouchField.ArrowsTurn"/>.</summary>
    public bool ArrowsTurn { get; set; }

    /// <summary>Nor do the other two.</summary>
    public bool ArrowsTilt { get; set; }

    /// <summary>x to the right, y forward, at most 1 long; zero at rest.</summary>
    public Vector3 InputDirection { get; private set; }

    public void ResetState()
    {
        isDragged = false;
        Push(Vector2.Zero);
    }

    void IPointerHandler.OnPointerDown(PointerEvent pointer) => Drag(pointer.Position);

    void IPointerHandler.OnPointerDrag(PointerEvent pointer) => Drag(pointer.Position);

    void IPointerHandler.OnPointerUp(PointerEvent pointer) => ResetState();

    protected internal override void OnCreate() => CacheReferences();

    protected internal override void OnFirstFrame() => ResetState();

    protected internal override void OnUpdate()
    {
        if (isDragged) return;
        float aside = UserInput.Axis(Bindings.Horizontal), ahead = UserInput.Axis(Bindings.Vertical);
        if (aside == 0f && !ArrowsTurn) aside = UserInput.Axis(Bindings.Turn);
        if (ahead == 0f && !ArrowsTilt) ahead = UserInput.Axis(Bindings.Tilt);
        Push(new Vector2(aside, ahead));
    }

    protected internal override void OnDisable() => ResetState();

    private void CacheReferences()
    {
        jsContainer ??= Transform as RectTransform;
        if (joystick is null && Transform.Children.Count > 0) joystick = Transform.Children[0] as RectTransform;
    }

    private void Drag(Vector2 point)
    {
        CacheReferences();
        isDragged = true;
        if (jsContainer is { Size: { X: > 0f, Y: > 0f } size }) Push(2f * jsContainer.ToLocal(point) / size);
    }

    private void Push(Vector2 direction)
    {
        if (direction.LengthSquared() > 1f) direction = direction.NormalizedOrZero();
        InputDirection = new Vector3(direction, 0f);
        // The knob stays within a third of its container.
        if (joystick is not null && jsContainer is not null) joystick.AnchoredPosition = direction * jsContainer.Size / 3f;
    }
}
