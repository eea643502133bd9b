using Whistlemark.Bench.Scenes;
using Raylib_cs;
using Whistlemark.App.Quality;
using Whistlemark.Engine.Localization;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;
using Whistlemark.Engine.UI;

namespace Whistlemark.Bench;

/// <summary>Runs a scene for a while and saves what it looks like: one picture, or several on one sheet.</summary>
internal static class Shot
{
    public static int Run(Arguments arguments)
    {
        if (arguments[0] is not { } name || arguments[1] is not { } file) return 2;
        if (arguments.Has("quality"))
        {
            Settings.Set(MobileQualityManager.GraphicsQualityPrefKey, (int)Enum.Parse<GraphicsQualityProfile>(arguments.Text("quality", ""), ignoreCase: true));
            MobileQualityManager.PrepareWindow();
        }

        string[] size = arguments.Text("size", "1280x720").Split('x');
        GameWindow.Open("Whistlemark bench", int.Parse(size[0]), int.Parse(size[1]));
        Runtime.Start(seed: (ulong)arguments.Number("seed", 1));
        AppServices.Create();
        DemoScenes.Register();
        if (Texts.FindLocale(arguments.Text("language", "en")) is { } language) Texts.Selected = language;
        MatchDay.Prepare(arguments);
        if (!SceneManager.Load(name)) return 1;

        Runtime.Step();
        if (!arguments.Has("kits")) MatchDay.PassKitCheck();
        Settle(arguments.Number("settle", 0));
        Play(arguments.Text("do", ""));
        if (arguments.Has("set"))
        {
            Runtime.Step();
            Tuning.Apply(arguments.Text("set", ""));
        }

        if (arguments.Has("ball")) BallThrow.Make(arguments.Text("ball", ""));
        Play(arguments.Text("then", ""));
        int steps = (int)(arguments.Number("at", 1) * 60), frames = (int)arguments.Number("frames", 1);
        for (int i = 0; i < steps; i++) Runtime.Step();
        string[] views = arguments.Text("view", "").Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        frames = Math.Max(frames, views.Length);
        var pictures = new Raylib_cs.Image[frames];
        for (int i = 0; i < frames; i++)
        {
            if (views.Length > 0 && !ViewPoint.Take(views[Math.Min(i, views.Length - 1)])) return 1;
            if (i > 0) Play(arguments.Text("each", ""));
            for (int wait = (int)(arguments.Number("every", 0.1) * 60); i > 0 && wait > 1; wait--) Runtime.Step();
            GameWindow.StepAndDraw();
            GameWindow.Draw();
            pictures[i] = WindowCapture.Take();
        }

        var sheet = frames == 1 ? pictures[0] : ContactSheet(pictures);
        if (!Raylib.ExportImage(sheet, file)) return 1;
        GameWindow.Close();
        return 0;
    }

    /// <summary>Work that runs beside the game needs real time, which a picture otherwise doesn't take.</summary>
    internal static void Settle(double seconds)
    {
        for (int i = 0; i < seconds * 60; i++)
        {
            Runtime.Step();
            Thread.Sleep(16);
        }
    }

    /// <summary>All pictures in reading order, scaled so that the sheet can still be looked at in one go.</summary>
    internal static Raylib_cs.Image ContactSheet(Raylib_cs.Image[] pictures, int columns = 0)
    {
        const int widest = 1920;
        if (columns == 0) columns = (int)Math.Ceiling(Math.Sqrt(pictures.Length));
        int rows = (pictures.Length + columns - 1) / columns;
        int width = Math.Min(pictures[0].Width, widest / columns), height = pictures[0].Height * width / pictures[0].Width;
        var sheet = Raylib.GenImageColor(width * columns, height * rows, Color.Black);
        for (int i = 0; i < pictures.Length; i++)
        {
            var whole = new Rectangle(0, 0, pictures[i].Width, pictures[i].Height);
            Raylib.ImageDraw(ref sheet, pictures[i], whole, new Rectangle(i % columns * width, i / columns * height, width - 2, height - 2), Color.White);
        }

        return sheet;
    }

    private static void Play(string orders)
    {
        if (orders.Length == 0) return;
        var script = new InputScript(orders);
        while (script.Step()) Runtime.Step();
    }
}
