using System.Numerics;
using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>
/// An area that is dragged to look around. A captured mouse and the gamepad's right stick drag it too, so that whoever
/// reads it needs to know no other device.
/// </summary>
[RunOrder(-900)]
public sealed class FixedTouchField : Component, IPointerHandler
{
    /// <summary>What a finger would cover in a frame while the stick is pushed all the way.</summary>
    private const float StickPixels = 28f;

    /// <summary>The same while an arrow key is held, which can't be pushed a little.</summary>
    private const float ArrowPixels = 20f;

    private bool stickPoints;

    /// <summary>Pixels that the pointer has moved during the last frame.</summary>
    public Vector2 TouchDist { get; private set; }

    public Vector2 PointerOld { get; private set; }

    /// <summary>The pointer that holds the field, -1 for the mouse and while there is none.</summary>
    public int PointerId { get; private set; } = -1;

    public bool Pressed { get; private set; }

    /// <summary>The arrows to the left and right look around, for who has no hand for the mouse.</summary>
    public bool ArrowsTurn { get; set; }

    /// <summary>The other two drag as well.</summary>
    public bool ArrowsTilt { get; set; }

    /// <summary>While something else is pointed at with the right stick it doesn't look around, nor until it was let go.</summary>
    public Func<bool> IsStickTaken { get; set; } = static () => false;

    public void ResetState()
    {
        TouchDist = PointerOld = Vector2.Zero;
        PointerId = -1;
        Pressed = false;
    }

    void IPointerHandler.OnPointerDown(PointerEvent pointer)
    {
        Pressed = true;
        PointerId = pointer.Id;
        PointerOld = pointer.Position;
    }

    void IPointerHandler.OnPointerDrag(PointerEvent pointer) { }

    void IPointerHandler.OnPointerUp(PointerEvent pointer) => ResetState();

    protected internal override void OnCreate() => ResetState();

    protected internal override void OnUpdate() => TouchDist = UserInput.MouseTravel + (Pressed ? Drag() : StickDrag() + ArrowDrag());

    protected internal override void OnDisable() => ResetState();

    private Vector2 StickDrag()
    {
        var stick = new Vector2(UserInput.Axis(Bindings.LookX), UserInput.Axis(Bindings.LookY));
        stickPoints = IsStickTaken() || (stickPoints && stick != Vector2.Zero);
        if (stickPoints) return Vector2.Zero;
        // Squared, so that a little push aims finely.
        return stick * (stick.Length() * StickPixels);
    }

    private Vector2 ArrowDrag() =>
        new Vector2(ArrowsTurn ? UserInput.Axis(Bindings.Turn) : 0f, ArrowsTilt ? UserInput.Axis(Bindings.Tilt) : 0f) * ArrowPixels;

    private Vector2 Drag()
    {
        if (!UserInput.TryGetPointer(PointerId, out var position)) return Vector2.Zero;
        var way = position - PointerOld;
        PointerOld = position;
        return way;
    }
}
