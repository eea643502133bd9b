/*
 * Measures and paints the cap of a key or a gamepad button. WidthOf and Paint both ask Shows which
 * device was used last, so that layout and picture agree. The four face buttons are ready-made
 * pictures; other buttons and keys are a box with a text in it. KeyOf goes the other way, from a
 * cap's name to the key that a click on a hint sends.
 */
using Whistlemark.Engine.Input;
using Whistlemark.Engine.Text;
using Whistlemark.Engine.UI;

namespace Whistlemark.Widgets;

/// <summary>A key as it stands on the keyboard, or the place of a gamepad button: whichever was used last.</summary>
internal static class KeyCap
{
    public const float Size = 24f;
    private static readonly TextStyle style = new(Face.Bold, 14f);
    private static readonly string[] digits = ["0", "1", "2", "3", "4", "5", "6", "7", "8", "9"];
    private static readonly Dictionary<Key, string> names = [];
    private static readonly Sprite onInk = Boxes.Outlined(5f, Look.Ink900, Colour.Hex("#8FA1A8"), 1.5f);
    private static readonly Sprite onLight = Boxes.Outlined(5f, Look.Pen, Look.Pen, 1f);
    private static readonly Sprite[] padsOnInk = Pads(Look.Chalk, Colour.Hex("#8FA1A8")), padsOnLight = Pads(Look.Pen, Look.Pen);

    /// <summary>
    /// Relies on the order of PadButton: the wider caps are those from LeftShoulder on. For keys, a
    /// text of 9 units gives 21 and is raised to 24; one of 20 gives 32.
    /// </summary>
    public static float WidthOf(string key, PadButton pad) =>
        Shows(pad) ? pad >= PadButton.LeftShoulder ? 34f : Size : MathF.Max(Size, Painter.Measure(KeyboardLayout.Spell(key), style) + 12f);

    public static void Paint(Painter painter, string key, PadButton pad, float x, float y, bool onBright)
    {
        if (Shows(pad) && pad is >= PadButton.North and <= PadButton.West)
        {
            painter.Sprite((onBright ? padsOnLight : padsOnInk)[pad - PadButton.North], x, y, Colour.White);
            return;
        }

        float width = WidthOf(key, pad);
        painter.Sprite(onBright ? onLight : onInk, x, y, width, Size, Colour.White);
        painter.Text(Shows(pad) ? NameOf(pad) : KeyboardLayout.Spell(key), style, Look.Chalk, x, y, width, Size, TextAlign.Centre);
    }

    /// <summary>
    /// A hint without a button shows its key even while the gamepad is in use.
    /// </summary>
    private static bool Shows(PadButton pad) => pad != PadButton.None && UserInput.LastDevice == InputDevice.Gamepad;

    /// <summary>
    /// ToString would give "D7" for the digit 7, so digits come from a table; other names are kept
    /// after their first use. KeyOf does not turn a digit back, as it parses only names that start
    /// with a letter.
    /// </summary>
    public static string NameOf(Key key) => key switch
    {
        Key.Escape => "Esc",
        Key.LeftControl => "Ctrl",
        >= Key.D0 and <= Key.D9 => digits[key - Key.D0],
        _ => names.TryGetValue(key, out string? name) ? name : names[key] = key.ToString(),
    };

    /// <summary>The key that a cap stands for; none for arrows and for several keys at once.</summary>
    public static Key KeyOf(string name) =>
        name == "Esc" ? Key.Escape : name.Length > 0 && char.IsAsciiLetter(name[0]) && Enum.TryParse(name, out Key key) ? key : Key.None;

    /// <summary>
    /// Face buttons do not come here, as Paint returns with their picture first.
    /// </summary>
    private static string NameOf(PadButton pad) => pad switch
    {
        PadButton.LeftShoulder => "L",
        PadButton.RightShoulder => "R",
        PadButton.LeftTrigger => "L↓",
        PadButton.RightTrigger => "R↓",
        PadButton.Start => "≡",
        PadButton.Select => "▭",
        PadButton.DpadUp => "↑",
        PadButton.DpadRight => "→",
        PadButton.DpadDown => "↓",
        PadButton.DpadLeft => "←",
        PadButton.LeftStick => "L●",
        PadButton.RightStick => "R●",
        _ => "+",
    };

    /// <summary>
    /// Paint picks a picture by pad - PadButton.North, so this order must be that of the enum.
    /// </summary>
    private static Sprite[] Pads(Colour pressed, Colour others) =>
        [.. new[] { PadButton.North, PadButton.East, PadButton.South, PadButton.West }.Select(button => Pad(button, pressed, others))];

    /// <summary>Four dots, the pressed one filled: no maker's letters.</summary>
    private static Sprite Pad(PadButton pressed, Colour ink, Colour others) => new(Size, Size, brush =>
    {
        Span<(PadButton Button, float X, float Y)> dots =
            [(PadButton.North, 12f, 5.5f), (PadButton.East, 18.5f, 12f), (PadButton.South, 12f, 18.5f), (PadButton.West, 5.5f, 12f)];
        foreach (var (button, x, y) in dots)
        {
            // The ring comes after the disc, so that the rim stays visible on the pressed button.
            if (button == pressed) brush.Circle(x, y, 4.3f, ink);
            brush.Ring(x, y, button == pressed ? 4.3f : 2.7f, 1.5f, others);
        }
    });
}
