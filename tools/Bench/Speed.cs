/*
 * Loads scenes one after another and times how long a simulation step and a drawn picture take,
 * printing one line per view. Run opens the window once and starts the runtime anew with the same
 * seed for each scene, so that runs can be compared. Measure then steps and draws in turn and
 * reduces the times to medians through Middle. When no scene is named, three usual ones are taken
 * and two further measurements follow.
 */
using System.Diagnostics;
using System.Globalization;
using Raylib_cs;
using Whistlemark.Bench.Season;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;

namespace Whistlemark.Bench;

/// <summary>Measures what a step and a picture of a scene cost, pixels included.</summary>
internal static class Speed
{
    /// <summary>
    /// The warm-up rounds run in full but are not recorded, so that first-time costs stay out of
    /// the figures.
    /// </summary>
    private const int Pictures = 80, WarmUp = 20;

    public static int Run(Arguments arguments)
    {
        using var career = new CareerFolder();
        string[] size = arguments.Text("size", "1280x720").Split('x');
        RenderQuality.Antialias = !arguments.Has("low");
        if (arguments.Has("low")) (RenderQuality.Anisotropy, RenderQuality.DetailedBodies) = (1, 2);
        GameWindow.Open("Whistlemark bench", int.Parse(size[0]), int.Parse(size[1]), RenderQuality.Antialias);
        Console.WriteLine("scene               step ms  picture ms  processor ms  draw calls  bytes a frame  memory MB");
        string[] usual = ["Divere", "Bodies", "BodiesFar"];
        // Named scenes are taken by place until one is missing. Without any, i = 0 to 2 give the
        // usual three and i = 3 gives null, which ends the loop.
        for (int i = 0; (arguments[i] ?? (arguments[0] is null && i < usual.Length ? usual[i] : null)) is { } name; i++)
        {
            Runtime.Start(seed: 1);
            SceneCatalogue.Register();
            MatchDay.Prepare(arguments);
            if (!SceneManager.Load(name)) return 1;
            Runtime.Step();
            MatchDay.PassKitCheck();
            Runtime.Step();
            Shot.Settle(arguments.Number("settle", 0));
            Hide(arguments.Text("without", ""));
            // Without the option this splits into one empty text, so the scene is still measured
            // once, through the camera it already has.
            foreach (string view in arguments.Text("view", "").Split(';', StringSplitOptions.TrimEntries))
            {
                if (view.Length > 0 && !ViewPoint.Take(view)) return 1;
                Console.WriteLine(Measure(view.Length > 0 ? view : name));
            }
        }

        if (arguments[0] is null)
        {
            Console.WriteLine(RuntimeSpeed.Measure());
            Console.WriteLine(ReplaySpeed.Measure());
        }

        GameWindow.Close();
        return 0;
    }

    /// <summary>Switches off everything that is drawn below objects of some names, to see what it costs.</summary>
    private static void Hide(string names)
    {
        // Climbs from each renderer through its parents. The |= keeps a renderer off once any
        // object on the way up has matched.
        foreach (string name in names.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            foreach (var renderer in SceneManager.FindAll<Renderer>(includeInactive: true))
                for (var place = renderer.Transform; place is not null; place = place.Parent)
                    renderer.ForcedOff |= place.Owner.Name == name;
    }

    private static string Measure(string name)
    {
        var steps = new double[Pictures];
        var pictures = new double[Pictures];
        long bytes = 0;
        var processor = TimeSpan.Zero;
        for (int i = -WarmUp; i < Pictures; i++)
        {
            // Read at the first counted round, so that the warm-up does not enter the averages.
            if (i == 0) (bytes, processor) = (GC.GetAllocatedBytesForCurrentThread(), Environment.CpuUsage.TotalTime);
            long start = Stopwatch.GetTimestamp();
            Runtime.Step();
            long stepped = Stopwatch.GetTimestamp();
            GameWindow.Draw();
            // Must come before the clock is read, or the picture's time would leave out work still
            // waiting on the graphics card.
            WaitForPixels();
            if (i < 0) continue;
            steps[i] = Stopwatch.GetElapsedTime(start, stepped).TotalMilliseconds;
            pictures[i] = Stopwatch.GetElapsedTime(stepped).TotalMilliseconds;
        }

        bytes = (GC.GetAllocatedBytesForCurrentThread() - bytes) / Pictures;
        // All cores together: tells more than the clock on a machine that others use too.
        double busy = (Environment.CpuUsage.TotalTime - processor).TotalMilliseconds / Pictures;
        // Shifting by 20 turns bytes into whole megabytes of 1,048,576.
        return string.Create(CultureInfo.InvariantCulture, $"{name,-18} {Middle(steps),8:F2} {Middle(pictures),11:F1} {busy,13:F1} {RenderWorld.DrawCalls,11} {bytes,14} {Environment.WorkingSet >> 20,10}");
    }

    private static double Middle(double[] times)
    {
        // Sorts the caller's array in place. Of 80 times it takes index 40, the upper of the two
        // in the middle, so a few slow rounds hardly move the figure.
        Array.Sort(times);
        return times[times.Length / 2];
    }

    /// <summary>The graphics card works on after the call returns; reading one pixel waits for it.</summary>
    private static unsafe void WaitForPixels() => Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1));
}
