using Raylib_cs;

namespace Whistlemark.Engine.Rendering;

/// <summary>The window's size and whether it fills the screen. F11 and Alt+Enter change that everywhere.</summary>
public static class WindowSize
{
    /// <summary>Smaller, nobody could read the small texts.</summary>
    public const int LeastWidth = 960, LeastHeight = 540;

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

    internal static void Watch()
    {
        if (IsAsked) IsFullScreen = !IsFullScreen;
        IsAsked = false;
        if (!isFullScreen && !Raylib.IsWindowMinimized()) Windowed = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
    }
}
