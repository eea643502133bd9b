using System.Numerics;

namespace Whistlemark.Engine.Input;

internal enum InputKind
{
    Key,
    PadButton,
    PadAxis,
    Typed,
    Scroll,
    Pointer,
    MouseTravel,
}

/// <summary>One thing that a device has seen.</summary>
public readonly struct InputEvent
{
    internal InputKind Kind { get; private init; }
    internal int Code { get; private init; }
    internal bool IsDown { get; private init; }
    internal float Value { get; private init; }
    internal PointerPhase Phase { get; private init; }
    internal Vector2 Position { get; private init; }

    public static InputEvent Of(Key key, bool down) => new() { Kind = InputKind.Key, Code = (int)key, IsDown = down };

    public static InputEvent Of(PadButton button, bool down) => new() { Kind = InputKind.PadButton, Code = (int)button, IsDown = down };

    public static InputEvent Of(PadAxis axis, float value) => new() { Kind = InputKind.PadAxis, Code = (int)axis, Value = value };

    public static InputEvent OfTyped(char letter) => new() { Kind = InputKind.Typed, Code = letter };

    public static InputEvent OfScroll(float amount) => new() { Kind = InputKind.Scroll, Value = amount };

    /// <summary>The way of a captured mouse in pixels, up positive.</summary>
    public static InputEvent OfMouseTravel(Vector2 way) => new() { Kind = InputKind.MouseTravel, Position = way };

    public static InputEvent Of(PointerPhase phase, Vector2 position, int id = PointerEvent.Mouse) =>
        new() { Kind = InputKind.Pointer, Code = id, Phase = phase, Position = position };
}
