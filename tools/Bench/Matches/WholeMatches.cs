using System.Diagnostics;
using System.Globalization;
using Whistlemark.App.Loading;
using Whistlemark.Bench.Season;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Matches;

/// <summary>Plays matches as fast as the machine can and prints what happened in them.</summary>
internal static class WholeMatches
{
    public static int Run(Arguments arguments)
    {
        int matches = (int)arguments.Number("matches", 1), unfinished = 0;
        ulong seed = (ulong)arguments.Number("seed", 1);
        for (int i = 0; i < matches; i++)
        {
            using var career = new CareerFolder();
            var watch = Stopwatch.StartNew();
            var run = Play(arguments, seed + (ulong)i, Console.WriteLine);
            if (!run.IsFinished) unfinished++;
            Console.WriteLine(Summary(run, watch.Elapsed.TotalSeconds));
        }

        if (unfinished > 0) Console.Error.WriteLine($"{unfinished} of {matches} matches came to no end.");
        return unfinished == 0 ? 0 : 1;
    }

    public static MatchRun Play(Arguments arguments, ulong seed, Action<string> tell)
    {
        Runtime.Start(seed);
        LoadingScreen.Create();
        SceneCatalogue.Register();
        // Pictures that nobody will see would hold the second half up, and longer on a slower machine.
        SceneManager.Register(DivereScene.Definition with { Prepare = null });
        MatchDay.Prepare(arguments);
        var run = new MatchRun(Timed) { Goalless = arguments.Has("goalless") };
        run.Play();
        return run;

        void Timed(string line)
        {
            int second = (int)(TimerController.Instance?.currentTime ?? 0f);
            tell(string.Create(CultureInfo.InvariantCulture, $"{second / 60:00}:{second % 60:00}  {line}"));
        }
    }

    private static string Summary(MatchRun run, double seconds)
    {
        double played = run.Steps * (double)GameTime.StepSeconds;
        return string.Create(CultureInfo.InvariantCulture,
            $"{run.Halves} halves, {played:F0} s in {seconds:F1} s: {played / seconds:F0} times real time");
    }
}
