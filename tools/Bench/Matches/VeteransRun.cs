using Whistlemark.Bench.Season;

namespace Whistlemark.Bench.Matches;

/// <summary>Plays halves of the older match without a window, refereed by a script.</summary>
internal static class VeteransRun
{
    public static string Help => $"""
        [--halves N]                          plays halves of the older match and tells what happened
        --half 1|2   --tell   --seed N
        {VeteransFilm.Help}
        """;

    /// <summary>1 when something broke, was not restarted, or made everybody wait.</summary>
    public static int Run(Arguments arguments)
    {
        if (arguments[0] is not null) return VeteransFilm.Run(arguments);
        using var career = new CareerFolder();
        int halves = (int)arguments.Number("halves", 3), seed = (int)arguments.Number("seed", 1), errors = 0, bad = 0;
        Log.Written += Count;
        Console.WriteLine(VeteransHalf.Heading);
        for (int i = 0; i < halves; i++)
        {
            var half = new VeteransHalf(arguments, (ulong)(seed + i));
            half.Play();
            Console.WriteLine(half.Line);
            if (!half.IsSound) bad++;
        }

        Log.Written -= Count;
        Console.WriteLine($"{errors} errors, {bad} of {halves} halves with a restart that failed or a ball that lay still too long");
        return errors + bad == 0 ? 0 : 1;

        void Count(LogLevel level, string message, object? about) => errors += level == LogLevel.Error ? 1 : 0;
    }
}
