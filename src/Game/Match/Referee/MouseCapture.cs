using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Match;

/// <summary>
/// Decides whether the mouse turns the referee's head or points. It points before the first whistle, at menus and while
/// Alt is held. When the screen offers a decision, a click brings the pointer, and one on the pitch sends it away.
/// </summary>
[RunOrder(MatchOrder.Input + 30)]
public sealed class MouseCapture : Component
{
    private bool pointerAsked = true;

    public required CameraModeInputRouter Router { get; init; }

    public required FixedTouchField LookField { get; init; }

    /// <summary>The whistles that are due at times.</summary>
    public required Button[] Offers { get; init; }

    protected override void OnUpdate()
    {
        var area = Focus.Area;
        if (area is null && !Array.Exists(Offers, static whistle => whistle.IsActiveAndEnabled)) pointerAsked = false;
        else if (UserInput.MouseCaptured) pointerAsked |= IsClicked();
        else if (LookField.Pressed) pointerAsked = false;

        UserInput.MouseCaptured = Router.InputEnabled && !Router.IsBroadcastMode && !pointerAsked
            && area is null or { LeavesMouse: true } && !UserInput.Held(Key.LeftAlt);
    }

    protected override void OnPause(bool paused)
    {
        if (paused) UserInput.MouseCaptured = false;
    }

    protected override void OnDisable() => UserInput.MouseCaptured = false;

    private static bool IsClicked()
    {
        foreach (var pointer in UserInput.PointerEvents)
            if (pointer is { Id: PointerEvent.Mouse, Phase: PointerPhase.Down }) return true;
        return false;
    }
}
