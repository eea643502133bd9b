using Whistlemark.Engine.Input;

namespace Whistlemark.Match;

/// <summary>A stick tells by itself whether the referee walks or runs. A key can't, so on the keyboard Shift does.</summary>
[RunOrder(MatchOrder.Avatar - 5)]
public sealed class SprintKey : Component
{
    public required DivereFPSController Referee { get; init; }

    protected override void OnUpdate()
    {
        Referee.useAutoRun = UserInput.LastDevice == InputDevice.Gamepad;
        if (Referee.useAutoRun) return;
        if (UserInput.Held(Key.LeftShift) || UserInput.Held(Key.RightShift)) Referee.StartRun();
        else Referee.StopRun();
    }
}
