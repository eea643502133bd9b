/*
 * Plays halves with consecutive seeds and prints one line for each, made up of what MatchWatch
 * saw, what the fair eye counted, and the mean processor time and allocated bytes per step. Each
 * half starts the runtime, loads its scene and gets its own referee and watch. After every step
 * the referee acts first and the watchers look afterwards.
 */
using System.Globalization;
using Whistlemark.Bench.Benchmarks;
using Whistlemark.TeamAI;

namespace Whistlemark.Bench.Matches;

/// <summary>Plays halves without a window, as fast as the machine can, and tells what happened in them.</summary>
internal static class Simulate
{
    public static int Run(Arguments arguments)
    {
        int seed = (int)arguments.Number("seed", 1), halves = (int)arguments.Number("halves", 1);
        float seconds = (float)arguments.Number("seconds", 180);
        Console.WriteLine(MatchWatch.Heading + "      goals  corners  throws  goal kicks  fouls  ms/step   bytes");
        // Made once outside the loop, so it gathers the kicks of all halves for the report at the
        // end; Enter is called again for each new scene.
        var kicks = new KickEye();
        for (int i = 0; i < halves; i++)
        {
            Runtime.Start((ulong)(seed + i));
            SceneCatalogue.Register();
            MatchDay.Prepare(arguments);
            // A scene that can't be loaded ends the whole run with exit code 1, without the
            // remaining halves.
            if (!SceneManager.Load(arguments[0] ?? "Divere")) return 1;
            Runtime.Step();

            // Without the eye the referee answers by whim, and the columns for goals to fouls stay
            // blank, since a null prints as spaces.
            var eye = arguments.Has("unfair") ? null : new FairEye();
            var referee = new ScriptedReferee(arguments.Has("tell") ? Console.WriteLine : static _ => { }, arguments.Has("goalless")) { Eye = eye };
            referee.Enter();
            if (arguments.Has("set")) Tuning.Apply(arguments.Text("set", ""));
            var watch = new MatchWatch(arguments.Has("tell") ? Console.WriteLine : null);
            // Another scene can be named as the first argument, and if it has no team manager the
            // assignment is skipped.
            SceneManager.Find<TeamAIManager>()?.logPassesToConsole = arguments.Has("tell");
            kicks.Enter();
            long bytes = 0;
            double busy = 0;
            for (int step = 0; step < seconds * 60f; step++)
            {
                // Time and memory are read close around the step, so the cost of the referee and
                // the watchers isn't in the figures.
                long allocated = GC.GetAllocatedBytesForCurrentThread();
                double began = ProcessorClock.Thread;
                Runtime.Step();
                busy += ProcessorClock.Thread - began;
                bytes += GC.GetAllocatedBytesForCurrentThread() - allocated;
                referee.Act();
                watch.Look();
                kicks.Look(arguments.Has("tell") ? Console.WriteLine : null);
            }

            int steps = (int)(seconds * 60f);
            Console.WriteLine(watch.Line(seed + i) + string.Create(CultureInfo.InvariantCulture,
                $"{eye?.Goals,7}{eye?.Corners,9}{eye?.ThrowIns,8}{eye?.GoalKicks,12}{eye?.Fouls,7}{busy / steps,9:F3}{bytes / steps,8}"));
        }

        if (arguments.Has("kicks")) kicks.Report();
        return 0;
    }
}
