using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>Held, the referee's fire button charges his shot; let go, it fires. A quick shot needs no charging.</summary>
[RunOrder(MatchOrder.Input + 30)]
public sealed class ShotButton : Component
{
    /// <summary>Game seconds in which a quick shot may win the ball that it needs.</summary>
    private const float QuickSeconds = 0.4f;

    private bool isHeld;
    private double quickUntil = double.NegativeInfinity;

    public required CameraModeInputRouter Router { get; init; }

    public required DivereKick Kick { get; init; }

    /// <summary>Does the same for a pointer that is free.</summary>
    public Button? OnScreen { get; set; }

    /// <summary>Shoots as soon as the ball is his, which is at once if it lies before his feet.</summary>
    public void ShootQuickly() => quickUntil = GameTime.Now + QuickSeconds;

    protected override void OnUpdate()
    {
        // A pointer that is free clicks on the screen and doesn't shoot.
        bool clicks = !UserInput.MouseCaptured && UserInput.TryGetPointer(PointerEvent.Mouse, out _);
        bool held = Router.InputEnabled && (OnScreen is { IsPressed: true } || (!clicks && UserInput.Held(Bindings.Fire)));
        bool isQuick = Router.InputEnabled && GameTime.Now < quickUntil;
        if (isQuick && Kick.HasBallPossession)
        {
            Kick.FireQuickShot();
            quickUntil = double.NegativeInfinity;
        }

        // Only now is the ball his: who just runs past leaves it to the players.
        Kick.claimsBall = held || isQuick;
        if (held == isHeld) return;
        isHeld = held;
        if (held) Kick.PowerShotDown();
        else if (Router.InputEnabled) Kick.PowerShotUp();
        else Kick.CancelPowerShot();
    }
}
