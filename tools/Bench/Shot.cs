using Raylib_cs;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Bench;

/// <summary>Runs a scene for a while and saves what it looks like.</summary>
internal static class Shot
{
    public static int Run(Arguments arguments)
    {
        if (arguments[0] is not { } name || arguments[1] is not { } file) return 2;
        string[] size = arguments.Text("size", "1280x720").Split('x');
        GameWindow.Open("Whistlemark bench", int.Parse(size[0]), int.Parse(size[1]), antialias: false);
        Runtime.Start(seed: (ulong)arguments.Number("seed", 1));
        SceneCatalogue.Register();
        if (!SceneManager.Load(name)) return 1;

        int steps = (int)(arguments.Number("at", 1) * 60);
        for (int i = 0; i < steps; i++) Runtime.Step();
        GameWindow.StepAndDraw();
        GameWindow.Draw();
        var image = Raylib.LoadImageFromScreen();
        Raylib.ExportImage(image, file);
        Raylib.UnloadImage(image);
        GameWindow.Close();
        return 0;
    }
}
