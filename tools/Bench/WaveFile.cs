/*
 * Writes samples as a 16-bit PCM wave file: a 44-byte header, then the samples. The format fixes
 * the order and width of each write.
 */
using Whistlemark.Engine.Audio;

namespace Whistlemark.Bench;

/// <summary>Sound as a file that anything can play.</summary>
internal static class WaveFile
{
    public static void Save(string path, ReadOnlySpan<float> samples, int channels)
    {
        using var writer = new BinaryWriter(File.Create(path));
        int bytes = samples.Length * 2;
        writer.Write("RIFF"u8);
        // Counts what follows this number: 36 more header bytes and the samples.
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
        // Clamped first, so that 1.5 becomes 32767 instead of overflowing.
        foreach (float sample in samples) writer.Write((short)Math.Round(Math.Clamp(sample, -1f, 1f) * short.MaxValue));
    }
}
