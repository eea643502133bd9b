using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>Knows whom a key belongs to, so that no two buttons claim the same one and none shows a key that does something else.</summary>
internal static class Shortcuts
{
    /// <summary>True when a press of the button's key, on the device used last, would press this button and nothing else.</summary>
    public static bool Belongs(Button button) => UserInput.LastDevice == InputDevice.Gamepad
        ? button.PadShortcut != PadButton.None && Of(Key.None, button.PadShortcut) == button
        : button.Shortcut != Key.None && Of(button.Shortcut, PadButton.None) == button;

    /// <summary>The button that a key or a pad button presses now; none when an open panel has its own use for it.</summary>
    public static Button? Of(Key key, PadButton pad)
    {
        var area = Focus.Area;
        Button? outside = null;
        for (int i = 0; i < Control.Live.Count; i++)
        {
            if (Control.Live[i] is not Button button || !Has(button, key, pad) || !button.CanUse) continue;
            if (area is null || button.Transform.IsBelow(area.Transform)) return button;
            outside ??= button;
        }

        return outside is null || Keeps(area!, key, pad) ? null : outside;
    }

    private static bool Has(Button button, Key key, PadButton pad) =>
        (key != Key.None && button.Shortcut == key) || (pad != PadButton.None && button.PadShortcut == pad);

    private static bool Keeps(FocusArea area, Key key, PadButton pad) => area.Modal
        || (!area.LeavesConfirm && Bindings.Has(Bindings.Submit, key, pad))
        || (area.Back.IsHeard && Bindings.Has(Bindings.Cancel, key, pad))
        || pad is PadButton.DpadLeft or PadButton.DpadRight;
}
