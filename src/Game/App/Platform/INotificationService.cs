namespace Whistlemark.App.Platform;

/// <summary>Messages that the system shows while the game isn't running.</summary>
public interface INotificationService
{
    /// <summary>False where the system has no use for such messages; nothing else is then asked of it.</summary>
    bool IsAvailable { get; }

    /// <summary>Asks the player, where the system wants that; the answer may come at any time, or never.</summary>
    void RequestPermission(Action<bool> answer);

    void RegisterChannel(string id, string name, string description);

    /// <summary>Shows a message at a time. One that still waits under the same name is replaced.</summary>
    void Schedule(string name, string channel, string title, string text, DateTime at);
}

/// <summary>A desktop game doesn't call people back to their desks.</summary>
public sealed class NoNotifications : INotificationService
{
    public bool IsAvailable => false;

    public void RequestPermission(Action<bool> answer) => answer(false);

    public void RegisterChannel(string id, string name, string description)
    {
    }

    public void Schedule(string name, string channel, string title, string text, DateTime at)
    {
    }
}
