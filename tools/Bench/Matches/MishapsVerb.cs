/*
 * Plays two matches for each of a row of seeds, a plain one and then a knockout tie, and prints
 * each fault with its seed and moment. Faults come from errors in the log, from what the match run
 * reports through Note, and from a match that isn't finished when Play returns. The local
 * functions share the fault count and the label of the current match, and one fault is enough for
 * exit code 1.
 */
using Whistlemark.App.Loading;
using Whistlemark.Bench.Season;
using Whistlemark.Match;
using Whistlemark.Scenes.Divere;

namespace Whistlemark.Bench.Matches;

/// <summary>Whole matches in which anything happens at any time, and what got stuck in them.</summary>
internal static class MishapsVerb
{
    public const string Help = """
        [--matches N]                         whole matches with injuries, cards and reviews at any time:
                                              tells who or what gets stuck, with seed and moment
        --tell   --seed N
        """;

    public static int Run(Arguments arguments)
    {
        int matches = (int)arguments.Number("matches", 10), first = (int)arguments.Number("seed", 1), faults = 0, halves = 0;
        string where = "";
        // Subscribed once and before the loop, so errors while a match is being prepared count as
        // well. Only the first line of a message is printed.
        Log.Written += (level, message, _) =>
        {
            if (level == LogLevel.Error) Note(message.Split('\n')[0]);
        };
        for (int seed = first; seed < first + matches; seed++)
        {
            using var career = new CareerFolder();
            // Both matches of a seed draw from this one, so the second goes on where the first
            // left off; to repeat the tie, the match before it must be played too.
            var fate = new Random(seed);
            Runtime.Start((ulong)seed);
            LoadingScreen.Create();
            SceneCatalogue.Register();
            SceneManager.Register(DivereScene.Definition with { Prepare = null });
            // A cup tie follows in the same run, and whatever the match before has left behind.
            foreach (string options in (string[])["", "--knockout"])
            {
                MatchDay.Prepare(new Arguments(options.Split(' ')));
                var run = new MatchRun(Tell) { Goalless = options.Length > 0, Fate = fate, Note = Note };
                where = $"seed {seed} {options}";
                run.Play();
                halves += run.Halves;
                if (!run.IsFinished) Note("it never ends");
            }
        }

        Console.WriteLine($"{halves} halves, {faults} faults");
        return faults == 0 ? 0 : 1;

        void Tell(string what)
        {
            if (arguments.Has("tell")) Console.WriteLine($"{Moment()}  {what}");
        }

        void Note(string fault)
        {
            faults++;
            Console.WriteLine($"{where}, {Moment()}: {fault}");
        }

        // The cast comes before the division, so both are whole numbers: 125.7 seconds become 125
        // and then minute 2. Without a timer it is minute 0.
        static string Moment() => $"{MatchDataTransfer.GetMatchEventPeriod()} {(int)(TimerController.Instance?.currentTime ?? 0f) / 60}' ({GameTime.RealNow:0} s)";
    }
}
