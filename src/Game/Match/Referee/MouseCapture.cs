using System.Numerics;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>
/// Decides whether the mouse turns the referee's head or points. It points before the first whistle, at menus and while
/// Alt is held. In play a click brings the pointer, for one click or until he runs on.
/// </summary>
[RunOrder(MatchOrder.Input + 30)]
public sealed class MouseCapture : Component
{
    /// <summary>Metres. With the ball this near, who may shoot clicks to shoot.</summary>
    private const float ShotDistance = 6f;

    private bool pointerAsked = true;
    private bool isClicking;
    private bool hasBegun;
    private bool wasRunning;
    private bool wasHintNeeded;

    public required CameraModeInputRouter Router { get; init; }

    /// <summary>With which he shoots, if he can.</summary>
    public DivereKick? Kick { get; init; }

    /// <summary>Seen while there is something to click at and no pointer.</summary>
    public SceneObject? Hint { get; init; }

    protected override void OnUpdate()
    {
        foreach (var pointer in UserInput.PointerEvents)
            if (pointer.Id == PointerEvent.Mouse) Follow(pointer.Phase);

        bool started = TimerController.IsMatchOn;
        if (started && !hasBegun) pointerAsked = false;
        hasBegun |= started;
        bool runs = Router.RunAxis != Vector2.Zero;
        if (started && runs && !wasRunning) pointerAsked = false;
        wasRunning = runs;
        UserInput.MouseCaptured = Router.InputEnabled && !Router.IsBroadcastMode && !pointerAsked
            && Focus.Area is null or { LeavesMouse: true } && !UserInput.Held(Key.LeftAlt);
        bool isHintNeeded = UserInput.MouseCaptured && Focus.Area is not null && UserInput.LastDevice != InputDevice.Gamepad;
        // Between two questions nobody has the keys for a single picture.
        Hint?.SetActive(isHintNeeded || wasHintNeeded);
        wasHintNeeded = isHintNeeded;
    }

    protected override void OnPause(bool paused)
    {
        if (paused) UserInput.MouseCaptured = false;
    }

    protected override void OnDisable() => UserInput.MouseCaptured = false;

    private void Follow(PointerPhase phase)
    {
        if (phase == PointerPhase.Down && UserInput.MouseCaptured)
        {
            pointerAsked = !MayBeAShot();
        }
        else if (phase == PointerPhase.Down)
        {
            isClicking = true;
        }
        else if (phase == PointerPhase.Up && isClicking)
        {
            isClicking = false;
            // The kick-off is still to be clicked.
            pointerAsked = !hasBegun;
        }
    }

    private bool MayBeAShot() =>
        Kick is { canShoot: true } && Kick.divereComponents?.ballRigidbody.OrNone() is { } ball && Kick.DistanceToBall(ball.Position) < ShotDistance;
}
