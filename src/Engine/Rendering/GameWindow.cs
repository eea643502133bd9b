using System.Diagnostics;
using Raylib_cs;
using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Input;
using Whistlemark.Engine.UI;

namespace Whistlemark.Engine.Rendering;

/// <summary>
/// The window and its loop: as many steps of logic as the time demands, then one picture. Everything that
/// draws hangs itself on <see cref="DrawWorld"/> or <see cref="DrawScreen"/> and only reads the game's state.
/// </summary>
public static class GameWindow
{
    private const int MostStepsPerPicture = 6, MostFailedSteps = 120;

    /// <summary>Without focus the game goes on for so many steps, until everything has come to rest.</summary>
    private const int StepsToRest = 40;

    private const int RestMilliseconds = 100, RestsPerPicture = 30;
    private static double owed;
    private static int failedSteps;
    private static int targetFrameRate;
    private static bool closeAsked;

    /// <summary>Draws the scene, from the game's own cameras.</summary>
    public static event Action? DrawWorld;

    /// <summary>Draws what lies flat on the window, over the scene.</summary>
    public static event Action? DrawScreen;

    /// <summary>Reads the devices; before the steps of logic, once for each picture.</summary>
    public static event Action? ReadInput;

    public static bool IsOpen { get; private set; }

    public static int Width => IsOpen ? Raylib.GetScreenWidth() : 1280;

    public static int Height => IsOpen ? Raylib.GetScreenHeight() : 720;

    /// <summary>Pictures a second that the display shows; 60 when it doesn't say.</summary>
    public static double RefreshRate => IsOpen && Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) is > 1 and var hertz ? hertz : 60;

    /// <summary>Pictures a second that the game draws at most; 0 for as many as it can.</summary>
    public static int TargetFrameRate
    {
        get => targetFrameRate;
        set
        {
            targetFrameRate = value;
            if (IsOpen) Raylib.SetTargetFPS(value);
        }
    }

    /// <summary>How far the picture lies between the last two steps of logic, 0..1.</summary>
    public static float Interpolation { get; private set; } = 1f;

    /// <summary>Whether edges that are drawn straight into the window become smooth by themselves.</summary>
    internal static bool DrawsFinely { get; private set; }

    public static void Open(string title, int width, int height)
    {
        NativeMemory.KeepWhatPicturesBorrow();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint;
        DrawsFinely = RenderQuality.Smoothing == Smoothing.WhileDrawing;
        if (DrawsFinely) flags |= ConfigFlags.Msaa4xHint;
        Raylib.SetConfigFlags(flags);
        Raylib.InitWindow(width, height, title);
        if (!Raylib.IsWindowReady()) throw new InvalidOperationException("No window could be opened: is there a display?");
        Raylib.SetExitKey(KeyboardKey.Null);
        IsOpen = true;
        if (targetFrameRate > 0) Raylib.SetTargetFPS(targetFrameRate);
        RenderWorld.Install();
        ReadInput += WindowDevices.Read;
        DrawScreen += ScreenPainter.Draw;
    }

    /// <summary>Runs until the window is closed or the game quits.</summary>
    public static void Run()
    {
        Raylib.SetWindowMinSize(WindowSize.LeastWidth, WindowSize.LeastHeight);
        KeyboardLayout.Read();
        var watch = Stopwatch.StartNew();
        double last = 0;
        bool focused = true, hasShownGame = false;
        int stepsToRest = StepsToRest;
        while (!Runtime.QuitRequested && !closeAsked && !Raylib.WindowShouldClose())
        {
            double now = watch.Elapsed.TotalSeconds;
            owed += now - last;
            last = now;
            ReadInput?.Invoke();
            WindowSize.Watch();
            if (Raylib.IsWindowFocused() != focused)
            {
                focused = !focused;
                stepsToRest = StepsToRest;
                Runtime.SetPaused(!focused);
                // He may have chosen another one meanwhile.
                if (focused) KeyboardLayout.Read();
            }

            if (stepsToRest <= 0)
            {
                Rest();
                last = watch.Elapsed.TotalSeconds;
                continue;
            }

            int steps = 0;
            for (; owed >= GameTime.StepSeconds && steps < MostStepsPerPicture; steps++)
            {
                StepGuarded();
                owed -= GameTime.StepSeconds;
            }

            // After a hitch the game goes on from here; it does not race to catch up.
            if (steps == MostStepsPerPicture) owed = 0;
            if (!focused) stepsToRest -= steps;
            Interpolation = (float)(owed / GameTime.StepSeconds);
            Draw();
            if (steps > 0 && !hasShownGame)
            {
                hasShownGame = true;
                Log.Debug($"The first picture of the game stood {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:0} ms after the start.");
            }
        }

        Runtime.Quit();
        Close();
    }

    /// <summary>One picture of the game as it stands.</summary>
    public static void Draw()
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(new Color(10, 16, 19, 255));
        DrawWorld?.Invoke();
        // A quick click may begin and end within one slow picture.
        Poll();
        ReadInput?.Invoke();
        DrawScreen?.Invoke();
        Raylib.EndDrawing();
    }

    /// <summary>Steps once and draws, for pictures taken at an exact moment.</summary>
    public static void StepAndDraw()
    {
        ReadInput?.Invoke();
        Runtime.Step();
        Interpolation = 1f;
        Draw();
    }

    public static void Close()
    {
        if (!IsOpen) return;
        ReadInput -= WindowDevices.Read;
        DrawScreen -= ScreenPainter.Draw;
        ScreenPainter.Unload();
        IsOpen = false;
        Raylib.CloseWindow();
    }

    /// <summary>The window forgets that it was to be closed as soon as it is asked for news again.</summary>
    private static void Poll()
    {
        Raylib.PollInputEvents();
        closeAsked |= Raylib.WindowShouldClose();
    }

    /// <summary>A failed step costs a sixtieth of a second. Only a game that can't go on at all closes, and says why.</summary>
    private static void StepGuarded()
    {
        try
        {
            Runtime.Step();
            failedSteps = 0;
        }
        catch (Exception error) when (SceneManager.Active.IsLoaded && ++failedSteps < MostFailedSteps)
        {
            Log.Error($"A step failed: {error}");
        }
    }

    /// <summary>Nobody plays: the game stands, is silent, and is only painted now and then.</summary>
    private static void Rest()
    {
        AudioOutput.Mixer.Hold(true);
        for (int i = 0; i < RestsPerPicture && !Raylib.IsWindowFocused() && !closeAsked; i++)
        {
            Thread.Sleep(RestMilliseconds);
            Poll();
        }

        if (Raylib.IsWindowFocused()) AudioOutput.Mixer.Hold(Standstill.IsOn);
        else Draw();
    }
}
