using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>Held, the referee's fire button charges his shot; let go, it fires.</summary>
[RunOrder(MatchOrder.Input + 30)]
public sealed class ShotButton : Component
{
    private bool isHeld;

    public required CameraModeInputRouter Router { get; init; }

    public required DivereKick Kick { get; init; }

    /// <summary>Does the same for a pointer that is free.</summary>
    public Button? OnScreen { get; set; }

    protected override void OnUpdate()
    {
        // A pointer that is free clicks on the screen and doesn't shoot.
        bool clicks = !UserInput.MouseCaptured && UserInput.TryGetPointer(PointerEvent.Mouse, out _);
        bool held = Router.InputEnabled && (OnScreen is { IsPressed: true } || (!clicks && UserInput.Held(Bindings.Fire)));
        if (held == isHeld) return;
        isHeld = held;
        if (held)
        {
            // Only now is the ball his: who just runs past leaves it to the players.
            Kick.claimsBall = true;
            Kick.PowerShotDown();
            return;
        }

        if (Router.InputEnabled) Kick.PowerShotUp();
        else Kick.CancelPowerShot();
        Kick.claimsBall = false;
    }
}
