using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whistlemark.Engine.Audio;

/// <summary>The machine's loudspeakers. Without any, or before <see cref="Open"/>, the game is silent and goes on as ever.</summary>
public static unsafe class AudioOutput
{
    private static AudioStream stream;

    public static bool IsOpen { get; private set; }

    /// <summary>True while nobody listens live: sounds are then made at once, however long that takes.</summary>
    internal static bool IsRecording { get; private set; }

    /// <summary>Loudness of the whole game, 0..1.</summary>
    public static float Volume { get => Mixer.Volume; set => Mixer.Volume = Math.Clamp(value, 0f, 1f); }

    internal static Mixer Mixer { get; } = new();

    /// <summary>Finds the device, which can take a moment; may be called from any thread.</summary>
    public static void Open()
    {
        if (IsOpen) return;
        bool hasDevice = HasDevice();
        if (hasDevice) Raylib.InitAudioDevice();
        if (!hasDevice || !Raylib.IsAudioDeviceReady())
        {
            Log.Info("No sound device: the game is silent.");
            return;
        }

        Raylib.SetAudioStreamBufferSizeDefault(1024);
        stream = Raylib.LoadAudioStream(AudioClip.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
        IsOpen = true;
    }

    /// <summary>Instead of loudspeakers: whoever steps the game fetches the sound of each step with <see cref="Record"/>.</summary>
    public static void OpenForRecording() => IsOpen = IsRecording = true;

    /// <summary>The next stretch of what would be heard, left and right in turn.</summary>
    public static void Record(Span<float> sound) => Mixer.Mix(sound);

    public static void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        if (IsRecording)
        {
            IsRecording = false;
            return;
        }

        // The device goes with the process: closing one whose sound server has gone would wait for ever.
        Raylib.UnloadAudioStream(stream);
    }

    /// <summary>Without any, the system's libraries would fill the console with their search for one.</summary>
    private static bool HasDevice()
    {
        if (!OperatingSystem.IsLinux()) return true;
        string runtime = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "";
        return Environment.GetEnvironmentVariable("PULSE_SERVER") is { Length: > 0 }
            || File.Exists(Path.Combine(runtime, "pulse/native"))
            || (Directory.Exists("/dev/snd") && Directory.EnumerateFileSystemEntries("/dev/snd", "pcm*").Any());
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames) => Mixer.Mix(new Span<float>(buffer, (int)frames * 2));
}
