using System.Diagnostics;
using Whistlemark.Art.Sounds;
using Whistlemark.Engine.Audio;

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
            if (arguments[1] is { } only && !clip.Name.Contains(only)) continue;
            var watch = Stopwatch.StartNew();
            float[] samples = clip.Render();
            double milliseconds = watch.Elapsed.TotalMilliseconds;
            double loudness = 20 * Math.Log10(Math.Sqrt(samples.Average(static sample => (double)sample * sample)));
            Console.WriteLine($"{clip.Name,-18} {clip.Length,7:0.00} {milliseconds,6:0} ms {samples.Max(MathF.Abs),6:0.00} {loudness,5:0.0} dB");
            Save(Path.Combine(folder, clip.Name + ".wav"), samples, clip.Channels);
        }

        return 0;
    }

    private static void Save(string path, float[] samples, int channels)
    {
        using var writer = new BinaryWriter(File.Create(path));
        int bytes = samples.Length * 2;
        writer.Write("RIFF"u8);
        writer.Write(36 + bytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)channels);
        writer.Write(AudioClip.Rate);
        writer.Write(AudioClip.Rate * channels * 2);
        writer.Write((short)(channels * 2));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        foreach (float sample in samples) writer.Write((short)Math.Round(Math.Clamp(sample, -1f, 1f) * short.MaxValue));
    }
}
