using System.Numerics;
using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>The window's size and whether it fills the screen. F11 and Alt+Enter change that everywhere.</summary>
public static class WindowSize
{
    /// <summary>Smaller, nobody could read the small texts.</summary>
    public const int LeastWidth = 960, LeastHeight = 540;

    /// <summary>Larger than any screen, and as much as every graphics card can draw.</summary>
    public const int Most = 8192;

    private static bool isFullScreen;

    /// <summary>Raised when the window begins or ends to fill the screen.</summary>
    public static event Action? Changed;

    public static bool IsFullScreen
    {
        get => isFullScreen;
        set
        {
            if (value == isFullScreen) return;
            isFullScreen = value;
            if (GameWindow.IsOpen) Raylib.ToggleBorderlessWindowed();
            Changed?.Invoke();
        }
    }

    /// <summary>The size of the window itself, also while it fills the screen.</summary>
    public static (int Width, int Height) Windowed { get; private set; } = (1280, 720);

    /// <summary>The player pressed its key. It is carried out between two pictures.</summary>
    internal static bool IsAsked { get; set; }

    /// <summary>Takes the usual size, in the middle, where the screen has become smaller than the window was.</summary>
    public static void FitScreen()
    {
        int monitor = Raylib.GetCurrentMonitor();
        var room = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        if (room.X < LeastWidth || (GameWindow.Width <= room.X && GameWindow.Height <= room.Y)) return;
        var size = Vector2.Min(room, new Vector2(Windowed.Width, Windowed.Height));
        var place = Raylib.GetMonitorPosition(monitor) + (room - size) / 2f;
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)place.X, (int)place.Y);
    }

    internal static void Watch()
    {
        if (IsAsked) IsFullScreen = !IsFullScreen;
        IsAsked = false;
        if (!isFullScreen && !Raylib.IsWindowMinimized()) Windowed = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
    }
}
