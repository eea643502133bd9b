using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>A stick on the screen: where a finger holds its knob is where the referee walks.</summary>
[RunOrder(MatchOrder.Input)]
public sealed class JoyStick : Component, IPointerHandler
{
    /// <summary>The knob travels at most this share of the container.</summary>
    private const float KnobTravel = 1f / 3f;

    /// <summary>The area that takes the finger; its pivot is the stick's rest.</summary>
    public Image? jsContainer;

    public Image? joystick;

    /// <summary>x to the right and y up; no longer than 1.</summary>
    public Vector3 InputDirection;

    public void ResetState()
    {
        InputDirection = Vector3.Zero;
        ShowKnob();
    }

    /// <summary>Holds the stick in a direction, as a finger does.</summary>
    public void Push(Vector2 direction)
    {
        CacheReferences();
        InputDirection = new Vector3(direction.LengthSquared() > 1f ? direction.NormalizedOrZero() : direction, 0f);
        ShowKnob();
    }

    public void OnPointerDown(PointerEvent pointer) => OnPointerDrag(pointer);

    public void OnPointerDrag(PointerEvent pointer)
    {
        CacheReferences();
        if (!jsContainer.IsAlive()) return;
        var size = jsContainer.Rect.ActualSize;
        if (size.X > 0f && size.Y > 0f) Push(2f * jsContainer.Rect.ToLocal(pointer.Position) / size);
    }

    public void OnPointerUp(PointerEvent pointer) => ResetState();

    protected override void OnCreate() => CacheReferences();

    protected override void OnFirstFrame() => ResetState();

    protected override void OnDisable() => ResetState();

    private void CacheReferences()
    {
        if (!jsContainer.IsAlive()) jsContainer = Get<Image>();
        if (!joystick.IsAlive() && Transform.Children.Count > 0) joystick = Transform.Children[0].Owner.Get<Image>();
    }

    private void ShowKnob()
    {
        if (!joystick.IsAlive() || !jsContainer.IsAlive()) return;
        joystick.Rect.AnchoredPosition = new Vector2(InputDirection.X, InputDirection.Y) * jsContainer.Rect.ActualSize * KnobTravel;
    }
}
