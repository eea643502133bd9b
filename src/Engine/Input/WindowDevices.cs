using System.Numerics;
using Raylib_cs;
using Whistlemark.Engine.Rendering;

namespace Whistlemark.Engine.Input;

/// <summary>Watches the devices of the window and hands in every change.</summary>
internal static class WindowDevices
{
    /// <summary>A worn stick doesn't come back to its middle.</summary>
    private const float StickRest = 0.2f;

    private const int ReadsToSettle = 3, MostPads = 4;

    /// <summary>By less the mouse isn't moved but bumped, as long as a gamepad plays.</summary>
    private const float BumpPixels = 8f;

    /// <summary>Shares of a trigger's way at which it goes down and comes up: a finger that rests between them trembles.</summary>
    private const float TriggerDown = 0.55f, TriggerUp = 0.4f;

    private static readonly Key[] keys = Enum.GetValues<Key>();
    private static readonly PadButton[] buttons = Enum.GetValues<PadButton>();
    private static readonly bool[] wasDown = new bool[512];
    private static readonly bool[] padWasDown = new bool[32];
    private static readonly float[] axisWas = new float[6];
    private static readonly QuickClicks quickClicks = new();
    private static bool mouseCaptured;
    private static Vector2? mouseWas;
    private static int readsUntilSettled;
    private static int padInHand;
    private static bool hasPad;

    public static void Read()
    {
        ReadKeys();
        ReadMouse();
        ReadPad();
    }

    private static void ReadKeys()
    {
        bool alt = Raylib.IsKeyDown(KeyboardKey.LeftAlt) || Raylib.IsKeyDown(KeyboardKey.RightAlt);
        // The queue also knows a key that was pressed and let go again since the last picture.
        for (int code = Raylib.GetKeyPressed(); code != 0; code = Raylib.GetKeyPressed())
        {
            if (code >= wasDown.Length || wasDown[code]) continue;
            wasDown[code] = true;
            alt |= (Key)code is Key.LeftAlt or Key.RightAlt;
            if ((Key)code == Key.F11 || (alt && (Key)code == Key.Enter)) WindowSize.IsAsked = true;
            else UserInput.Feed(InputEvent.Of((Key)code, true));
        }

        foreach (var key in keys)
        {
            if (key == Key.None) continue;
            bool down = Raylib.IsKeyDown((KeyboardKey)key);
            if (down == wasDown[(int)key]) continue;
            wasDown[(int)key] = down;
            UserInput.Feed(InputEvent.Of(key, down));
        }

        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            if (letter <= char.MaxValue) UserInput.Feed(InputEvent.OfTyped((char)letter));
    }

    private static void ReadMouse()
    {
        if (UserInput.MouseCaptured != mouseCaptured)
        {
            mouseCaptured = UserInput.MouseCaptured;
            if (mouseCaptured) Capture();
            else Release();
            // The jump to where the mouse is held is nobody's doing.
            mouseWas = MousePosition();
            readsUntilSettled = ReadsToSettle;
        }

        if (UserInput.PointerWasPlaced && !mouseCaptured)
        {
            Raylib.SetMousePosition((int)UserInput.PointerPosition.X, GameWindow.Height - (int)UserInput.PointerPosition.Y);
            mouseWas = MousePosition();
        }

        UserInput.PointerWasPlaced = false;
        var position = MousePosition();
        // The window tells late of that jump, too.
        if (readsUntilSettled > 0) (mouseWas, readsUntilSettled) = (position, readsUntilSettled - 1);
        // Where it lies at the start is no movement.
        var before = mouseWas ??= position;
        if (position != before && (UserInput.LastDevice != InputDevice.Gamepad || Vector2.Distance(position, before) >= BumpPixels))
        {
            UserInput.Feed(mouseCaptured ? InputEvent.OfMouseTravel(position - before) : InputEvent.Of(PointerPhase.Move, position));
            mouseWas = position;
        }

        if (Raylib.IsMouseButtonPressed(MouseButton.Left)) UserInput.Feed(InputEvent.Of(PointerPhase.Down, position));
        if (Raylib.IsMouseButtonReleased(MouseButton.Left)) UserInput.Feed(InputEvent.Of(PointerPhase.Up, position));
        bool isSeen = Raylib.IsMouseButtonPressed(MouseButton.Left) || Raylib.IsMouseButtonPressed(MouseButton.Right);
        if (quickClicks.HasMissed(XMouse.WasPressed(), isSeen, Raylib.IsWindowFocused() && Raylib.IsCursorOnScreen()))
        {
            UserInput.Feed(InputEvent.Of(PointerPhase.Down, position));
            UserInput.Feed(InputEvent.Of(PointerPhase.Up, position));
        }

        float wheel = Raylib.GetMouseWheelMove();
        if (wheel != 0f) UserInput.Feed(InputEvent.OfScroll(wheel));
    }

    /// <summary>The window gives the pointer back where it took it, and may say so late: that must be the middle too.</summary>
    private static void Capture()
    {
        Raylib.SetMousePosition(GameWindow.Width / 2, GameWindow.Height / 2);
        Raylib.DisableCursor();
    }

    /// <summary>The pointer comes back in the middle, where the ring menu opens.</summary>
    private static void Release()
    {
        Raylib.EnableCursor();
        UserInput.PlacePointer(new Vector2(GameWindow.Width, GameWindow.Height) / 2f);
    }

    private static Vector2 MousePosition()
    {
        var position = Raylib.GetMousePosition();
        return position with { Y = GameWindow.Height - position.Y };
    }

    private static void ReadPad()
    {
        if (hasPad && !Raylib.IsGamepadAvailable(padInHand) && UserInput.LastDevice == InputDevice.Gamepad) LosePad();
        for (int i = 0; i < MostPads; i++)
            if (i != padInHand && Raylib.IsGamepadAvailable(i) && (!Raylib.IsGamepadAvailable(padInHand) || WasPressed(i))) padInHand = i;

        hasPad = Raylib.IsGamepadAvailable(padInHand);
        // In front of another window he may play another game with it.
        bool present = hasPad && Raylib.IsWindowFocused();
        foreach (var button in buttons)
        {
            if (button == PadButton.None) continue;
            bool down = present && IsDown(button);
            if (down == padWasDown[(int)button]) continue;
            padWasDown[(int)button] = down;
            UserInput.Feed(InputEvent.Of(button, down));
        }

        for (int i = 0; i < axisWas.Length; i++)
        {
            float value = present ? Settle((PadAxis)i, Raylib.GetGamepadAxisMovement(padInHand, (GamepadAxis)i)) : 0f;
            if (value == axisWas[i]) continue;
            axisWas[i] = value;
            UserInput.Feed(InputEvent.Of((PadAxis)i, value));
        }
    }

    /// <summary>Whoever takes up another gamepad plays with that one.</summary>
    private static bool WasPressed(int pad)
    {
        foreach (var button in buttons)
            if (button != PadButton.None && Raylib.IsGamepadButtonPressed(pad, ToWindow(button))) return true;
        return false;
    }

    /// <summary>Its battery is empty, or its cable out. What he sees now are keys, and the match waits as if he had turned away.</summary>
    private static void LosePad()
    {
        UserInput.LastDevice = InputDevice.Keyboard;
        Runtime.SetPaused(true);
    }

    private static bool IsDown(PadButton button)
    {
        if (button is not (PadButton.LeftTrigger or PadButton.RightTrigger)) return Raylib.IsGamepadButtonDown(padInHand, ToWindow(button));
        var axis = button == PadButton.LeftTrigger ? PadAxis.LeftTrigger : PadAxis.RightTrigger;
        return Settle(axis, Raylib.GetGamepadAxisMovement(padInHand, (GamepadAxis)axis)) > (padWasDown[(int)button] ? TriggerUp : TriggerDown);
    }

    /// <summary>Triggers rest at -1 and count from 0; sticks count upwards and rest at exactly 0.</summary>
    private static float Settle(PadAxis axis, float value)
    {
        if (axis >= PadAxis.LeftTrigger) return (value + 1f) / 2f;
        if (MathF.Abs(value) < StickRest) return 0f;
        // Who aims begins gently all the same.
        if (axis is PadAxis.RightX or PadAxis.RightY) value = (value - MathF.CopySign(StickRest, value)) / (1f - StickRest);
        return axis is PadAxis.LeftY or PadAxis.RightY ? -value : value;
    }

    private static GamepadButton ToWindow(PadButton button) => button switch
    {
        PadButton.DpadUp => GamepadButton.LeftFaceUp,
        PadButton.DpadRight => GamepadButton.LeftFaceRight,
        PadButton.DpadDown => GamepadButton.LeftFaceDown,
        PadButton.DpadLeft => GamepadButton.LeftFaceLeft,
        PadButton.North => GamepadButton.RightFaceUp,
        PadButton.East => GamepadButton.RightFaceRight,
        PadButton.South => GamepadButton.RightFaceDown,
        PadButton.West => GamepadButton.RightFaceLeft,
        PadButton.LeftShoulder => GamepadButton.LeftTrigger1,
        PadButton.LeftTrigger => GamepadButton.LeftTrigger2,
        PadButton.RightShoulder => GamepadButton.RightTrigger1,
        PadButton.RightTrigger => GamepadButton.RightTrigger2,
        PadButton.Select => GamepadButton.MiddleLeft,
        PadButton.Home => GamepadButton.Middle,
        PadButton.Start => GamepadButton.MiddleRight,
        PadButton.LeftStick => GamepadButton.LeftThumb,
        PadButton.RightStick => GamepadButton.RightThumb,
        _ => GamepadButton.Unknown,
    };
}
