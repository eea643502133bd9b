using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;

namespace Whistlemark.App.Options;

/// <summary>Opens the game's window as the player left it.</summary>
internal static class WindowChoice
{
    private const string WidthKey = "window_width", HeightKey = "window_height", FullScreenKey = "window_full_screen";

    public static void Open()
    {
        GameWindow.Open("Whistlemark", Read(WidthKey, 1280, WindowSize.LeastWidth), Read(HeightKey, 720, WindowSize.LeastHeight));
        WindowSize.FitScreen();
        WindowSize.IsFullScreen = Settings.GetNumber(FullScreenKey) == 1;
        WindowSize.Changed += Keep;
        Runtime.Quitting += Keep;
    }

    private static int Read(string key, int otherwise, int least) => Math.Clamp(Settings.GetNumber(key, otherwise), least, WindowSize.Most);

    private static void Keep()
    {
        Settings.Set(WidthKey, WindowSize.Windowed.Width);
        Settings.Set(HeightKey, WindowSize.Windowed.Height);
        Settings.Set(FullScreenKey, WindowSize.IsFullScreen ? 1 : 0);
        Settings.Save();
    }
}
