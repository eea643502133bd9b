using Whistlemark.Engine.Storage;
using Whistlemark.Match;

namespace Whistlemark.App.Options;

/// <summary>Whether the player nearest to the referee's aim is pointed out.</summary>
public static class NearestPlayerHighlight
{
    public const string Key = "nearest_player_highlight_enabled";

    public static bool IsEnabled
    {
        get => Settings.GetNumber(Key, 1) != 0;
        set
        {
            Settings.Set(Key, value ? 1 : 0);
            Settings.Save();
            SceneManager.Find<NearestPlayerOutlineManager>()?.SetHighlightEnabled(value);
        }
    }
}
