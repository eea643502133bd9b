using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>The part of the screen where a drag looks around: says how far the finger went since the last frame.</summary>
[RunOrder(MatchOrder.Input)]
public sealed class FixedTouchField : Component, IPointerHandler
{
    private const int Nobody = -1;

    /// <summary>Pixels during the last frame, x to the right and y up.</summary>
    public Vector2 TouchDist;

    public Vector2 PointerOld { get; private set; }

    public int PointerId { get; private set; } = Nobody;

    public bool Pressed { get; private set; }

    public void ResetState()
    {
        TouchDist = PointerOld = Vector2.Zero;
        PointerId = Nobody;
        Pressed = false;
    }

    public void OnPointerDown(PointerEvent pointer) => (Pressed, PointerId, PointerOld) = (true, pointer.Id, pointer.Position);

    public void OnPointerDrag(PointerEvent pointer) { }

    public void OnPointerUp(PointerEvent pointer) => ResetState();

    protected override void OnCreate() => ResetState();

    protected override void OnUpdate()
    {
        TouchDist = Vector2.Zero;
        // By the finger's own number: with two fingers down, the other one walks.
        if (!Pressed || !UserInput.TryGetPointer(PointerId, out var position)) return;
        TouchDist = position - PointerOld;
        PointerOld = position;
    }

    protected override void OnDisable() => ResetState();
}
