using System.Numerics;

namespace Whistlemark.Engine.Input;

/// <summary>
/// What the player does with mouse, keyboard, gamepad or fingers, as one step of game logic sees it. Each press
/// is seen by exactly one step, however fast the display is. Points are pixels from the bottom left.
/// </summary>
public static class UserInput
{
    /// <summary>Real seconds between two presses of one key. Who is quicker hammers it, and doesn't look what each press does.</summary>
    private const double HammerSeconds = 0.3;

    private static readonly List<InputEvent> waiting = [];
    private static readonly List<PointerEvent> pointerEvents = [];
    private static readonly List<char> typed = [];
    private static readonly Switches keys = new(512);
    private static readonly Switches pad = new(32);
    private static readonly float[] padAxes = new float[6];
    private static readonly Dictionary<int, Vector2> held = [];
    private static (InputKind Device, int Code, double At) lastPress;

    /// <summary>Where the mouse, or the finger that touched last, is.</summary>
    public static Vector2 PointerPosition { get; private set; }

    /// <summary>
    /// While set, the mouse points at nothing: it is hidden, stays in the window and only tells how far it went.
    /// </summary>
    public static bool MouseCaptured { get; set; }

    /// <summary>Pixels that the captured mouse went during this step, up positive.</summary>
    public static Vector2 MouseTravel { get; private set; }

    /// <summary>Wheel movement during this step; away from the player is positive.</summary>
    public static float Scroll { get; private set; }

    public static InputDevice LastDevice { get; internal set; }

    /// <summary>Pointers that went down, moved or went up during this step, in order.</summary>
    public static IReadOnlyList<PointerEvent> PointerEvents => pointerEvents;

    /// <summary>Characters typed during this step.</summary>
    public static IReadOnlyList<char> Typed => typed;

    /// <summary>The key that went down last: while it is held, it alone types on.</summary>
    internal static Key LastKey { get; private set; }

    /// <summary>Real time of the last press or, if one key was hammered, of its first one.</summary>
    internal static double PressesBeganAt { get; private set; }

    /// <summary>Set while arrow keys move the focus on the screen, so that they don't also move the referee.</summary>
    internal static bool ArrowsTaken { get; set; }

    /// <summary>Set until the window's own pointer has followed.</summary>
    internal static bool PointerWasPlaced { get; set; }

    public static bool Held(Key key) => keys.IsHeld((int)key);

    public static bool Pressed(Key key) => keys.WentDown((int)key);

    public static bool Released(Key key) => keys.WentUp((int)key);

    public static bool Held(PadButton button) => pad.IsHeld((int)button);

    public static bool Pressed(PadButton button) => pad.WentDown((int)button);

    public static bool Released(PadButton button) => pad.WentUp((int)button);

    /// <summary>A named button of <see cref="Bindings"/>, such as "Fire1"; false for a name that nobody knows.</summary>
    public static bool Held(string button) => Bindings.Any(button, static (key, pad) => Held(key) || Held(pad)) || (button == Bindings.Fire && held.Count > 0);

    public static bool Pressed(string button) =>
        Bindings.Any(button, static (key, pad) => Pressed(key) || Pressed(pad)) || (button == Bindings.Fire && Has(PointerPhase.Down));

    public static bool Released(string button) =>
        Bindings.Any(button, static (key, pad) => Released(key) || Released(pad)) || (button == Bindings.Fire && Has(PointerPhase.Up));

    /// <summary>A named axis of <see cref="Bindings"/>, such as "Horizontal", -1..1; 0 for a name that nobody knows.</summary>
    public static float Axis(string name) => Bindings.Axis(name);

    public static float Axis(PadAxis axis) => padAxes[(int)axis];

    /// <summary>Where a pointer that is down is now; false when it isn't down.</summary>
    public static bool TryGetPointer(int id, out Vector2 position) => held.TryGetValue(id, out position);

    /// <summary>Hands in what a device, or a script in its place, has seen. The next step of logic gets it.</summary>
    public static void Feed(InputEvent seen) => waiting.Add(seen);

    /// <summary>Takes the mouse there. Nobody moved it: what lies under it isn't meant.</summary>
    public static void PlacePointer(Vector2 position)
    {
        PointerPosition = position;
        PointerWasPlaced = true;
    }

    internal static void Reset()
    {
        waiting.Clear();
        held.Clear();
        MouseCaptured = PointerWasPlaced = false;
        LastDevice = InputDevice.Keyboard;
        lastPress = default;
        keys.Clear();
        pad.Clear();
        Array.Clear(padAxes);
        Step();
    }

    internal static void Step()
    {
        pointerEvents.Clear();
        typed.Clear();
        keys.NextStep();
        pad.NextStep();
        Scroll = 0f;
        MouseTravel = Vector2.Zero;
        foreach (var seen in waiting) Take(seen);
        waiting.Clear();
    }

    private static void Take(in InputEvent seen)
    {
        if (seen is { IsDown: true, Kind: InputKind.Key or InputKind.PadButton }) NotePress(seen.Kind, seen.Code);
        switch (seen.Kind)
        {
            case InputKind.Key:
                keys.Set(seen.Code, seen.IsDown);
                if (seen.IsDown) LastKey = (Key)seen.Code;
                LastDevice = InputDevice.Keyboard;
                break;
            case InputKind.PadButton:
                pad.Set(seen.Code, seen.IsDown);
                // A button also comes up when the gamepad goes.
                if (seen.IsDown) LastDevice = InputDevice.Gamepad;
                break;
            case InputKind.PadAxis:
                padAxes[seen.Code] = seen.Value;
                if (MathF.Abs(seen.Value) > 0.5f) LastDevice = InputDevice.Gamepad;
                break;
            case InputKind.Typed:
                typed.Add((char)seen.Code);
                break;
            case InputKind.Scroll:
                Scroll += seen.Value;
                break;
            case InputKind.MouseTravel:
                MouseTravel += seen.Position;
                LastDevice = InputDevice.Keyboard;
                break;
            case InputKind.Pointer:
                TakePointer(new PointerEvent(seen.Code, seen.Phase, seen.Position));
                break;
        }
    }

    private static void NotePress(InputKind device, int code)
    {
        double now = GameTime.RealNow;
        if (lastPress.Device != device || lastPress.Code != code || now - lastPress.At >= HammerSeconds) PressesBeganAt = now;
        lastPress = (device, code, now);
    }

    private static void TakePointer(PointerEvent seen)
    {
        PointerPosition = seen.Position;
        LastDevice = InputDevice.Keyboard;
        if (seen.Phase == PointerPhase.Up) held.Remove(seen.Id);
        else if (seen.Phase == PointerPhase.Down || held.ContainsKey(seen.Id)) held[seen.Id] = seen.Position;
        pointerEvents.Add(seen);
    }

    private static bool Has(PointerPhase phase)
    {
        foreach (var seen in pointerEvents)
            if (seen.Phase == phase) return true;
        return false;
    }
}
