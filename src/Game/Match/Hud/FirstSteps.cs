using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>Says how to run, look around and find the ball again, until the player has refereed for a while.</summary>
[RunOrder(MatchOrder.Screens)]
public sealed class FirstSteps : Component
{
    private const string KnownKey = "ControlsKnown";
    private const float PlaySeconds = 25f;
    private const float Height = 44f, Margin = 16f;
    private float played;

    public static void Add(Transform screen, RefereeDesk desk)
    {
        if (Settings.GetNumber(KnownKey) == 1) return;
        var keys = new KeyHints
        {
            Hints =
            [
                Hint("WASD", "hint_run"), Hint("Shift", "hint_sprint"), Hint("Mouse", "hint_look"),
                Hint("C", "radial_camera"), Hint("Alt", "hint_pointer"),
            ],
        };
        float width = keys.WantedWidth;
        // Who holds a gamepad has found its sticks.
        if (width <= 0f) return;
        var panel = screen.AddInkPanel("FirstSteps", 24f, 24f, width + 2f * Margin, Height, Corner.TopRight);
        panel.Owner.Get<InkPanel>()!.BlocksPointer = false;
        panel.Add(new Entrance());
        panel.AddRect("Keys", Margin, 10f, width, 24f).Add(keys);
        panel.Add<FirstSteps>();
        desk.Lay(panel.Owner, DeskRequest.Offer);
    }

    protected override void OnUpdate()
    {
        if (TimerController.Instance is not { isMatchStarted: true }) return;
        played += GameTime.RealDelta;
        if (played < PlaySeconds) return;
        Settings.Set(KnownKey, 1);
        Settings.Save();
        Owner.SetActive(false);
    }

    private static KeyHint Hint(string key, string text) => new(key, PadButton.None, Texts.Get("UITexts", text));
}
