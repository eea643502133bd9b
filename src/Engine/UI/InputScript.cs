using System.Globalization;
using System.Numerics;
using Whistlemark.Engine.Input;

namespace Whistlemark.Engine.UI;

/// <summary>
/// A player made of text: "click:NewGame; wait:0.5; key:Enter". It moves the pointer and presses keys, so what it
/// does goes the same way as what people do. Call <see cref="Step"/> before each step of logic.
/// </summary>
public sealed class InputScript
{
    /// <summary>The orders it understands, for those who write one.</summary>
    public const string Help = """
        click:NAME   hover:NAME   press:NAME   hold:NAME,SECONDS   drag:NAME,RIGHT,UP   look:RIGHT,UP[,SECONDS]   scroll:NOTCHES
        key:KEY[,SECONDS]   down:KEY   up:KEY   pad:BUTTON[,SECONDS]   stick:AXIS,VALUE   type:TEXT   wait:SECONDS
        """;

    private readonly IEnumerator<int> steps;
    private int waiting;

    public InputScript(string text) => steps = Play(text).GetEnumerator();

    /// <summary>False once everything has been done.</summary>
    public bool Step()
    {
        if (waiting-- > 0) return true;
        if (!steps.MoveNext()) return false;
        waiting = steps.Current - 1;
        return true;
    }

    /// <summary>Gives, after each thing done, the number of steps until the next.</summary>
    private static IEnumerable<int> Play(string text)
    {
        // The scene needs a moment to stand.
        yield return 2;
        foreach (string order in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            int colon = order.IndexOf(':');
            string verb = colon < 0 ? order : order[..colon].Trim();
            string[] words = colon < 0 ? [""] : order[(colon + 1)..].Split(',', StringSplitOptions.TrimEntries);
            foreach (int wait in Play(verb, words, order)) yield return wait;
        }
    }

    private static IEnumerable<int> Play(string verb, string[] words, string order)
    {
        switch (verb)
        {
            case "wait":
                yield return Steps(words, 0, 0f);
                break;
            case "click" or "hover" or "press" or "hold" or "drag" when Find(words[0]) is { } place:
                UserInput.Feed(InputEvent.Of(PointerPhase.Move, place));
                yield return 1;
                if (verb == "hover") break;
                UserInput.Feed(InputEvent.Of(PointerPhase.Down, place));
                if (verb == "press") break;
                yield return verb == "hold" ? Steps(words, 1, 0.6f) : 2;
                if (verb == "drag")
                {
                    place += new Vector2(Number(words, 1, 0f), Number(words, 2, 0f)) * ScreenSpace.Scale;
                    UserInput.Feed(InputEvent.Of(PointerPhase.Move, place));
                    yield return 2;
                }

                UserInput.Feed(InputEvent.Of(PointerPhase.Up, place));
                yield return 2;
                break;
            case "look":
                // So many pixels in all, evenly over the time, as a captured mouse tells them.
                int steps = Steps(words, 2, 0.25f);
                for (int i = 0; i < steps; i++)
                {
                    UserInput.Feed(InputEvent.OfMouseTravel(new Vector2(Number(words, 0, 0f), Number(words, 1, 0f)) / steps));
                    yield return 1;
                }

                break;
            case "scroll":
                UserInput.Feed(InputEvent.OfScroll(Number(words, 0, -1f)));
                yield return 1;
                break;
            case "key" when Enum.TryParse(char.IsDigit(words[0].FirstOrDefault()) ? "D" + words[0] : words[0], ignoreCase: true, out Key key):
                UserInput.Feed(InputEvent.Of(key, true));
                yield return Steps(words, 1, 0.05f);
                UserInput.Feed(InputEvent.Of(key, false));
                yield return 1;
                break;
            case "down" or "up" when Enum.TryParse(words[0], ignoreCase: true, out Key key):
                UserInput.Feed(InputEvent.Of(key, verb == "down"));
                yield return 1;
                break;
            case "pad" when Enum.TryParse(words[0], ignoreCase: true, out PadButton button):
                UserInput.Feed(InputEvent.Of(button, true));
                yield return Steps(words, 1, 0.05f);
                UserInput.Feed(InputEvent.Of(button, false));
                yield return 1;
                break;
            case "stick" when Enum.TryParse(words[0], ignoreCase: true, out PadAxis axis):
                UserInput.Feed(InputEvent.Of(axis, Number(words, 1, 0f)));
                yield return 1;
                break;
            case "type":
                foreach (char letter in words[0]) UserInput.Feed(InputEvent.OfTyped(letter));
                yield return 1;
                break;
            default:
                Log.Error($"'{order}' can't be done here. Known are: {Help}");
                break;
        }
    }

    private static Vector2? Find(string name) => SceneManager.FindByName(name)?.Transform is RectTransform rect ? rect.ScreenCentre : null;

    private static int Steps(string[] words, int place, float otherwise) => Math.Max(1, (int)(Number(words, place, otherwise) / GameTime.StepSeconds));

    private static float Number(string[] words, int place, float otherwise) =>
        place < words.Length && float.TryParse(words[place], NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : otherwise;
}
