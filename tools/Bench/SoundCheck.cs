/*
 * Renders the clips of GameSounds.All in turn, times each render, prints its length, peak and
 * average level, and hands the samples to WaveFile to be saved in the folder named first.
 */
using System.Diagnostics;
using Whistlemark.Art.Sounds;

namespace Whistlemark.Bench;

/// <summary>Makes every sound, tells how long that took and how loud it is, and saves it to listen to.</summary>
internal static class SoundCheck
{
    public static int Run(Arguments arguments)
    {
        if (arguments[0] is not { } folder) return 2;
        Directory.CreateDirectory(folder);
        Console.WriteLine($"{"sound",-18} {"seconds",7} {"made in",9} {"peak",6} {"average",8}");
        foreach (var clip in GameSounds.All)
        {
            // A second word narrows the run to clips whose name contains it, case included.
            if (arguments[1] is { } only && !clip.Name.Contains(only)) continue;
            var watch = Stopwatch.StartNew();
            float[] samples = clip.Render();
            double milliseconds = watch.Elapsed.TotalMilliseconds;
            // Root mean square in decibels: a steady 0.1 gives -20 dB, and full scale gives 0.
            double loudness = 20 * Math.Log10(Math.Sqrt(samples.Average(static sample => (double)sample * sample)));
            Console.WriteLine($"{clip.Name,-18} {clip.Length,7:0.00} {milliseconds,6:0} ms {samples.Max(MathF.Abs),6:0.00} {loudness,5:0.0} dB");
            WaveFile.Save(Path.Combine(folder, clip.Name + ".wav"), samples, clip.Channels);
        }

        return 0;
    }
}
