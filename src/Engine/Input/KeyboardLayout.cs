using System.Runtime.InteropServices;
using System.Text;

namespace Whistlemark.Engine.Input;

/// <summary>What is written on the player's keys, which the game itself only knows by their place. Only X can tell it.</summary>
public static unsafe partial class KeyboardLayout
{
    private const uint CoreKeyboard = 0x100;

    /// <summary>The letters of an English keyboard, and the number that X has for the first place of each row.</summary>
    private static readonly (string Letters, int FirstPlace)[] rows = [("QWERTYUIOP", 24), ("ASDFGHJKL", 38), ("ZXCVBNM", 52)];

    private static readonly Dictionary<char, char> written = [];
    private static readonly Dictionary<string, string> spelled = [];

    /// <summary>Keys such as "Q" or "WASD" as they read on this keyboard. Names such as "Esc" stay as they are.</summary>
    public static string Spell(string keys)
    {
        if (spelled.TryGetValue(keys, out string? known)) return known;
        return spelled[keys] = keys.All(char.IsAsciiLetterUpper) ? string.Concat(keys.Select(static key => written.GetValueOrDefault(key, key))) : keys;
    }

    internal static void Read()
    {
        nint display = OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libX11.so.6", out _) ? XOpenDisplay(0) : 0;
        if (display == 0) return;
        var state = new State();
        XkbGetState(display, CoreKeyboard, &state);
        int group = state.Group;
        Take((place, level) => (uint)XkbKeycodeToKeysym(display, (byte)place, group, level));
        XCloseDisplay(display);
    }

    /// <param name="symbolAt">The symbol that X has for a place: without Shift at level 0, with it at 1.</param>
    internal static void Take(Func<int, int, uint> symbolAt)
    {
        written.Clear();
        spelled.Clear();
        foreach (var (letters, firstPlace) in rows)
        {
            for (int i = 0; i < letters.Length; i++)
            {
                if (LatinOf(symbolAt(firstPlace + i, 0)) is not { } plain) continue;
                // The keyboard knows its capitals best: that of the Turkish i has a dot.
                written[letters[i]] = char.IsLetter(plain) && LatinOf(symbolAt(firstPlace + i, 1)) is { } capital ? capital : plain;
            }
        }

        // Keys of another script have the English letters on them as well.
        if (written.Values.Count(char.IsLetter) < 13) written.Clear();
    }

    /// <summary>X numbers its symbols by the first four Latin character sets, one after the other, and the rest by Unicode.</summary>
    private static char? LatinOf(uint symbol) => symbol switch
    {
        > 0x20 and < 0x100 => (char)symbol,
        >= 0x100 and < 0x400 => CodePagesEncodingProvider.Instance.GetEncoding($"iso-8859-{(symbol >> 8) + 1}")!.GetChars([(byte)symbol])[0],
        >= 0x1000100 and < 0x10002B0 => (char)(symbol & 0xFFFF),
        _ => null,
    };

    /// <summary>With room for all that X writes into it.</summary>
    [StructLayout(LayoutKind.Sequential, Size = 32)]
    private struct State
    {
        /// <summary>Which of the player's layouts is in use.</summary>
        public byte Group;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XkbGetState(nint display, uint device, State* state);

    [LibraryImport("libX11.so.6")]
    private static partial nuint XkbKeycodeToKeysym(nint display, byte place, int group, int level);
}
