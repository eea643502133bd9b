using System.Diagnostics;
using System.Globalization;
using Whistlemark.Engine.Running;
using Whistlemark.Engine.Scenes;
using Whistlemark.TeamAI;

namespace Whistlemark.Bench.Matches;

/// <summary>Plays halves without a window, as fast as the machine can, and tells what happened in them.</summary>
internal static class Simulate
{
    public static int Run(Arguments arguments)
    {
        int seed = (int)arguments.Number("seed", 1), halves = (int)arguments.Number("halves", 1);
        float seconds = (float)arguments.Number("seconds", 180);
        Console.WriteLine(MatchWatch.Heading + "   speed");
        for (int i = 0; i < halves; i++)
        {
            Runtime.Start((ulong)(seed + i));
            SceneCatalogue.Register();
            MatchDay.Prepare(arguments);
            if (!SceneManager.Load(arguments[0] ?? "Divere")) return 1;
            Runtime.Step();

            var referee = new ScriptedReferee(arguments.Has("tell") ? Console.WriteLine : static _ => { }, arguments.Has("goalless"));
            referee.Enter();
            var watch = new MatchWatch(arguments.Has("tell") ? Console.WriteLine : null);
            SceneManager.Find<TeamAIManager>()?.logPassesToConsole = arguments.Has("tell");
            long start = Stopwatch.GetTimestamp();
            for (int step = 0; step < seconds * 60f; step++)
            {
                Runtime.Step();
                referee.Act();
                watch.Look();
            }

            double speed = seconds / Stopwatch.GetElapsedTime(start).TotalSeconds;
            Console.WriteLine(watch.Line(seed + i) + speed.ToString("0", CultureInfo.InvariantCulture).PadLeft(7) + "x");
        }

        return 0;
    }
}
