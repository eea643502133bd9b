using Whistlemark.Engine.Storage;

namespace Whistlemark.App.Options;

/// <summary>Whether the player nearest to the referee's aim is pointed out.</summary>
public static class NearestPlayerHighlight
{
    public const string Key = "nearest_player_highlight_enabled";

    /// <summary>Tells a running match.</summary>
    public static event Action<bool>? Changed;

    public static bool IsEnabled
    {
        get => Settings.GetNumber(Key, 1) != 0;
        set
        {
            Settings.Set(Key, value ? 1 : 0);
            Settings.Save();
            Changed?.Invoke(value);
        }
    }
}
