using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>
/// Lets the mouse turn the referee's head without a button held. As soon as there is something to click, or the player
/// holds Alt, it points again.
/// </summary>
[RunOrder(MatchOrder.Input + 30)]
public sealed class MouseCapture : Component
{
    public required CameraModeInputRouter Router { get; init; }

    protected override void OnUpdate() =>
        UserInput.MouseCaptured = Router.InputEnabled && !Router.IsBroadcastMode && Focus.Area is null && !UserInput.Held(Key.LeftAlt);

    protected override void OnPause(bool paused)
    {
        if (paused) UserInput.MouseCaptured = false;
    }

    protected override void OnDisable() => UserInput.MouseCaptured = false;
}
