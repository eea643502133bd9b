namespace Whistlemark.Engine.Input;

/// <summary>The named buttons and axes, and the keys, pad buttons and sticks behind them.</summary>
public static class Bindings
{
    public const string Fire = "Fire1";
    public const string Submit = "Submit";
    public const string Cancel = "Cancel";
    public const string Horizontal = "Horizontal";
    public const string Vertical = "Vertical";
    /// <summary>The arrows to the left and right: they walk, or turn the view where there is one to turn.</summary>
    public const string Turn = "Turn";
    /// <summary>The other two: they walk, or move what is aimed.</summary>
    public const string Tilt = "Tilt";
    public const string LookX = "Look X";
    public const string LookY = "Look Y";

    private static readonly Dictionary<string, (Key[] Keys, PadButton[] Pad)> buttons = new()
    {
        [Fire] = ([Key.LeftControl], [PadButton.RightTrigger]),
        [Submit] = ([Key.Enter, Key.KeypadEnter], [PadButton.South]),
        [Cancel] = ([Key.Escape], [PadButton.East]),
    };

    private static readonly Dictionary<string, StickAxis> axes = new()
    {
        [Horizontal] = new(Key.A, Key.D, Key.None, Key.None, PadAxis.LeftX),
        [Vertical] = new(Key.S, Key.W, Key.None, Key.None, PadAxis.LeftY),
        [Turn] = new(Key.None, Key.None, Key.Left, Key.Right, null),
        [Tilt] = new(Key.None, Key.None, Key.Down, Key.Up, null),
        [LookX] = new(Key.None, Key.None, Key.None, Key.None, PadAxis.RightX),
        [LookY] = new(Key.None, Key.None, Key.None, Key.None, PadAxis.RightY),
    };

    internal static bool Any(string name, Func<Key, PadButton, bool> test)
    {
        if (!buttons.TryGetValue(name, out var binding)) return false;
        foreach (var key in binding.Keys)
            if (test(key, PadButton.None)) return true;
        foreach (var button in binding.Pad)
            if (test(Key.None, button)) return true;
        return false;
    }

    /// <summary>Whether a key or a pad button stands for a name.</summary>
    internal static bool Has(string name, Key key, PadButton pad) =>
        buttons.TryGetValue(name, out var binding) && (binding.Keys.Contains(key) || binding.Pad.Contains(pad));

    internal static float Axis(string name)
    {
        if (!axes.TryGetValue(name, out var axis)) return 0f;
        float keys = Direction(axis.Less, axis.More);
        if (keys == 0f && !UserInput.ArrowsTaken) keys = Direction(axis.LessArrow, axis.MoreArrow);
        return keys == 0f && axis.Stick is { } stick ? UserInput.Axis(stick) : keys;

        static float Direction(Key less, Key more) => (UserInput.Held(more) ? 1f : 0f) - (UserInput.Held(less) ? 1f : 0f);
    }

    private readonly record struct StickAxis(Key Less, Key More, Key LessArrow, Key MoreArrow, PadAxis? Stick);
}
