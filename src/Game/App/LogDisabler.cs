namespace Whistlemark.App;

/// <summary>Whatever scene holds it silences the log, errors too, until the game is closed.</summary>
public sealed class LogDisabler : Component
{
    protected override void OnCreate() => Log.Least = LogLevel.None;
}
