using Whistlemark.Engine.Input;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;
using Whistlemark.Widgets;

namespace Whistlemark.Match;

/// <summary>Says how to run, look around and find the ball again, until the player has followed it for a while.</summary>
[RunOrder(MatchOrder.Screens)]
public sealed class FirstSteps : Component
{
    /// <summary>Here begins what may be shown together with it.</summary>
    public const float Below = MatchHud.Margin + Height + 12f;

    private const string KnownKey = "ControlsKnown";
    private const float PlaySeconds = 45f;
    private const float Height = 44f, Margin = 16f;

    private float followed;
    private KeyHints keys = null!;
    private InkPanel ground = null!;
    private CameraSwitcher? cameras;
    private SceneObject? ball;
    private (CameraMode, Locale, bool, bool)? shown;

    public static void Add(Transform screen, RefereeDesk desk)
    {
        // Who holds a gamepad has found its sticks.
        if (Settings.GetNumber(KnownKey) == 1 || UserInput.LastDevice == InputDevice.Gamepad) return;
        var panel = screen.AddInkPanel("FirstSteps", MatchHud.Margin, MatchHud.Margin, 0f, Height, Corner.TopRight);
        var ground = panel.Owner.Get<InkPanel>()!;
        ground.BlocksPointer = false;
        panel.Add(new Entrance());
        panel.Add(new FirstSteps { ground = ground, keys = panel.AddRect("Keys", Margin, 10f, 0f, 24f).Add(new KeyHints()) });
        desk.Lay(panel.Owner, DeskRequest.FirstSteps);
    }

    protected override void OnCreate() => (cameras, ball) = (SceneManager.Find<CameraSwitcher>(), SceneManager.FindByTag("Ball"));

    protected override void OnUpdate()
    {
        Explain(cameras.OrNone()?.CurrentMode ?? CameraMode.ThirdPerson);
        if (!TimerController.IsMatchOn || !SeesTheBall()) return;
        followed += GameTime.RealDelta;
        if (followed < PlaySeconds) return;
        Settings.Set(KnownKey, 1);
        Settings.Save();
        Owner.SetActive(false);
    }

    private bool SeesTheBall() => ball.IsAlive()
        && cameras.OrNone()?.CurrentCamera?.WorldToViewport(ball.Transform.Position) is { X: > 0f and < 1f, Y: > 0f and < 1f, Z: > 0f };

    /// <summary>Filmed from outside, he looks where he runs. There, and everywhere before the first whistle, the mouse only points.</summary>
    private void Explain(CameraMode mode)
    {
        bool started = TimerController.IsMatchOn, holdsPad = UserInput.LastDevice == InputDevice.Gamepad;
        if (shown == (mode, Texts.Selected, started, holdsPad)) return;
        shown = (mode, Texts.Selected, started, holdsPad);
        // All of them are keys: who takes up a gamepad would see an empty panel.
        ground.Enabled = !holdsPad;
        KeyHint run = Hint("WASD", "hint_run"), sprint = Hint("Shift", "hint_sprint");
        var camera = Hint("C", mode == CameraMode.ThirdPerson ? "hint_stand" : "radial_camera");
        keys.Hints = (mode, started) switch
        {
            (CameraMode.BroadcastTV, _) => [run, sprint, camera],
            (_, false) => [run, sprint, Hint("←→", "hint_look"), camera],
            _ => [run, sprint, Hint("Mouse", "hint_look"), camera, Hint("Alt", "hint_pointer")],
        };
        keys.Rect.Place(Margin, 10f, keys.WantedWidth, 24f);
        ((RectTransform)Transform).Place(MatchHud.Margin, MatchHud.Margin, keys.WantedWidth + 2f * Margin, Height, Corner.TopRight);
    }

    private static KeyHint Hint(string key, string text) => new(key, PadButton.None, Texts.Get("UITexts", text));
}
