/*
 * Prints a table of what steps and drawn pictures cost, in time, calls, allocated bytes and
 * memory. Run opens one window, then starts the runtime afresh for each scene, loads it, lets it
 * play, hides what isn't wanted and passes each view to Measure. Without a scene it also runs
 * RuntimeSpeed before the table and ReplaySpeed after it. Picture gives the cost of a single
 * drawing to other classes and waits for the pixels as Measure does.
 */
using Whistlemark.Bench.Scenes;
using System.Globalization;
using Raylib_cs;
using Whistlemark.App.Quality;
using Whistlemark.Bench.Matches;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.Storage;

namespace Whistlemark.Bench.Benchmarks;

/// <summary>Measures what a step and a picture of a scene cost, pixels included.</summary>
internal static class Speed
{
    public const string Help = """
        [SCENE ...]                           what steps and pictures cost; without a scene, the usual benchmarks
        --play SECONDS                        lets a match get going first
        --without "OBJECT; ..."               without drawing what is below these
        --parts                               what each kind of surface adds to a picture
        --view "CAMERA; ..."   --size WxH   --quality low|medium|high
        """;

    private const int Pictures = 100, WarmUp = 30;
    private const string Everybody = "-74,27,-48.4>0,-4,-48.4@62";

    public static int Run(Arguments arguments)
    {
        // Without a first argument the defaults change too: the scene Divere, 12 seconds of play
        // and three views.
        bool usual = arguments[0] is null;
        if (usual) Console.WriteLine(RuntimeSpeed.Measure());

        var quality = Enum.Parse<GraphicsQualityProfile>(arguments.Text("quality", "low"), ignoreCase: true);
        // Stored before PrepareWindow and Open; set afterwards, it would come too late for
        // anything they read from it.
        Settings.Set(MobileQualityManager.GraphicsQualityPrefKey, (int)quality);
        MobileQualityManager.PrepareWindow();
        string size = arguments.Text("size", "1280x720");
        // Needs two whole numbers with a small x between them: 1280x720 gives 1280 and 720, while
        // a missing side throws below.
        string[] sides = size.Split('x');
        GameWindow.Open("Whistlemark bench", int.Parse(sides[0], CultureInfo.InvariantCulture), int.Parse(sides[1], CultureInfo.InvariantCulture));
        Console.WriteLine();
        Console.WriteLine($"pictures of {size}, quality {quality}:          wall ms   main thread   all cores   calls   bytes   |   step ms   bytes   memory MB");
        // Ends at the first missing argument. In the usual round index 0 falls back to Divere and
        // index 1 to null, so one scene is measured.
        for (int i = 0; (arguments[i] ?? (usual && i == 0 ? "Divere" : null)) is { } name; i++)
        {
            // The same seed for each scene keeps its chances from depending on the scenes measured
            // before it.
            Runtime.Start(seed: 1);
            DemoScenes.Register();
            MatchDay.Prepare(arguments);
            if (!SceneManager.Load(name)) return 1;
            Runtime.Step();
            Play(arguments.Number("play", usual ? 12 : 0));
            Hide(arguments.Text("without", ""));
            // Empty text still splits into one empty view, so without --view a named scene is
            // measured once, from the camera it has.
            foreach (string view in arguments.Text("view", usual ? "Third Person Camera; Broadcast Camera; everybody" : "")
                .Split(';', StringSplitOptions.TrimEntries))
            {
                if (view.Length > 0 && !ViewPoint.Take(view == "everybody" ? Everybody : view)) return 1;
                Console.WriteLine(Measure(view.Length > 0 ? $"{name}, {view}" : name));
                if (arguments.Has("parts")) PartsOfPicture.Measure();
            }
        }

        if (usual) Console.WriteLine("\n" + ReplaySpeed.Measure());
        GameWindow.Close();
        return 0;
    }

    /// <summary>Draws once and tells what it cost the main thread and all cores together, in milliseconds.</summary>
    internal static (double Main, double AllCores) Picture()
    {
        double main = ProcessorClock.Thread, all = ProcessorClock.AllCores;
        GameWindow.Draw();
        // Has to come before the clocks are read again, or work still under way for this picture
        // would be missed.
        WaitForPixels();
        return (ProcessorClock.Thread - main, ProcessorClock.AllCores - all);
    }

    /// <summary>Lets a match get going, so that everybody runs about.</summary>
    private static void Play(double seconds)
    {
        if (seconds <= 0) return;
        var referee = new ScriptedReferee(static _ => { }, goalless: true);
        referee.Enter();
        // Sixty steps make a second, so the usual 12 seconds take 720 steps, with the referee
        // acting after each.
        for (int i = 0; i < seconds * 60; i++)
        {
            Runtime.Step();
            referee.Act();
        }
    }

    /// <summary>Switches off everything that is drawn below objects of some names, to see what it costs.</summary>
    private static void Hide(string names)
    {
        // Climbs from each renderer through its parents, so a name reaches its own object and
        // whatever lies below it, at any depth. Names must match exactly; an empty list hides
        // nothing.
        foreach (string name in names.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            foreach (var renderer in SceneManager.FindAll<Renderer>(includeInactive: true))
                for (var place = renderer.Transform; place is not null; place = place.Parent)
                    if (place.Owner.Name == name) renderer.Enabled = false;
    }

    private static string Measure(string name)
    {
        var (walls, threads, cores, steps) = (new double[Pictures], new double[Pictures], new double[Pictures], new double[Pictures]);
        long stepBytes = 0, pictureBytes = 0;
        // Rounds -30 to -1 are the warm-up: they step and draw like the others, but leave the loop
        // before anything is recorded.
        for (int i = -WarmUp; i < Pictures; i++)
        {
            long bytes = GC.GetAllocatedBytesForCurrentThread();
            double began = ProcessorClock.Thread;
            Runtime.Step();
            // The step ends here and the picture begins, so one reading of the thread's clock
            // serves as the end of one and the start of the other.
            double stepped = ProcessorClock.Thread, all = ProcessorClock.AllCores, wall = ProcessorClock.Wall;
            long bytesOfStep = GC.GetAllocatedBytesForCurrentThread() - bytes;
            GameWindow.Draw();
            WaitForPixels();
            if (i < 0) continue;
            steps[i] = stepped - began;
            threads[i] = ProcessorClock.Thread - stepped;
            cores[i] = ProcessorClock.AllCores - all;
            walls[i] = ProcessorClock.Wall - wall;
            stepBytes += bytesOfStep;
            // Takes the step's share from all that was allocated since the round began, which
            // leaves the picture's.
            pictureBytes += GC.GetAllocatedBytesForCurrentThread() - bytes - bytesOfStep;
        }

        // Times are quartiles and bytes are averages, but calls and memory are read once, after
        // the last picture. Shifting by 20 bits turns bytes into megabytes.
        return string.Create(CultureInfo.InvariantCulture,
            $"{name,-42} {Quartile(walls),8:F1} {Quartile(threads),13:F1} {Quartile(cores),11:F1} {RenderWorld.DrawCalls,7} {pictureBytes / Pictures,7}   | "
            + $"{Quartile(steps),9:F2} {stepBytes / Pictures,7} {Environment.WorkingSet >> 20,11}");
    }

    /// <summary>A quarter of the times are shorter: the slower ones tell more of whoever else uses the machine.</summary>
    private static double Quartile(double[] times)
    {
        // Sorts the caller's array in place, which loses the order of the pictures. Of 100 times,
        // the one at index 25 is taken.
        Array.Sort(times);
        return times[times.Length / 4];
    }

    /// <summary>The graphics card works on after the call returns; reading one pixel waits for it.</summary>
    private static unsafe void WaitForPixels() => Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1));
}
