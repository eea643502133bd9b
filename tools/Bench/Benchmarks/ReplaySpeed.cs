/*
 * Runs the demo scene, records it into a storage limited to a window of time and reports time,
 * allocations and memory in one line of text. The window is filled before anything is timed, so
 * the figures show lasting operation and not the start.
 */
using Whistlemark.Bench.Scenes;
using System.Diagnostics;
using Rewindle;
using Rewindle.Controls;
using Rewindle.Operations;
using Rewindle.Storage;

namespace Whistlemark.Bench.Benchmarks;

/// <summary>Measures what it costs to keep the last 20 seconds of 33 people in motion.</summary>
internal static class ReplaySpeed
{
    private const int WindowSeconds = 20, Frames = 600;

    public static string Measure()
    {
        Runtime.Start(seed: 1);
        DemoScenes.Register();
        SceneManager.Load("ReplayDemo");
        Steps(60);
        SceneManager.Find<ReplayControls>()!.ReplayGoLive();

        using var storage = new ReplayMemoryStorage("Window", WindowSeconds);
        // In manual mode the recording is driven by the ReplayTick calls below, which lets its
        // cost be timed apart from the game's own step.
        var options = new ReplayRecordOptions { RecordFPS = 30f, RecordUpdateMode = ReplayUpdateMode.Manual };
        // Taken before the recording begins, so that what it sets up for itself counts as well as
        // the stored states.
        long before = GC.GetTotalMemory(forceFullCollection: true);
        var recording = ReplayManager.BeginRecording(storage, recordOptions: options);
        int objects = recording.Scene.ActiveReplayObjects.Count;
        // Once round for the window to fill, and once more for whatever it dropped to be used again.
        Steps(WindowSeconds * 2 * 60, () => recording.ReplayTick(GameTime.Delta));
        double megabytes = (GC.GetTotalMemory(forceFullCollection: true) - before) / 1048576.0;

        var worst = TimeSpan.Zero;
        var whole = TimeSpan.Zero;
        long allocated = 0;
        Steps(Frames, () =>
        {
            // The allocation counter is read before the clock starts and again after it stops, so
            // reading it doesn't add to the time.
            long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            recording.ReplayTick(GameTime.Delta);
            var took = Stopwatch.GetElapsedTime(start);
            allocated += GC.GetAllocatedBytesForCurrentThread() - bytes;
            whole += took;
            if (took > worst) worst = took;
        });
        recording.StopRecording();
        return $"recording {objects} objects: {whole.TotalMilliseconds / Frames:F3} ms a frame, {worst.TotalMilliseconds:F2} at worst, {allocated} bytes allocated in {Frames} frames; "
            + $"the last {storage.Duration:F0} s take {megabytes:F1} MB ({storage.MemorySize / 1048576.0:F1} of them states)";
    }

    private static void Steps(int count, Action? then = null)
    {
        for (int i = 0; i < count; i++)
        {
            Runtime.Step();
            then?.Invoke();
        }
    }
}
