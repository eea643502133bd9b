using System.Collections.Concurrent;
using Whistlemark.Engine.Diagnostics;

namespace Whistlemark.Engine.Running;

/// <summary>Brings the continuations of asynchronous work back to the game's own thread, once a frame.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posted = new();

    /// <summary>Runs an action on the game's thread in the next frame. May be called from any thread.</summary>
    public static void Post(Action action) => posted.Enqueue((static call => ((Action)call!)(), action));

    /// <summary>Lets an asynchronous method go on in the next frame.</summary>
    public static Task NextFrame()
    {
        var next = new TaskCompletionSource();
        Post(next.SetResult);
        return next.Task;
    }

    internal static void Install()
    {
        posted.Clear();
        SynchronizationContext.SetSynchronizationContext(new Context());
    }

    internal static void RunPosted()
    {
        // Only what is there now: work that posts more work goes on in the next frame.
        for (int left = posted.Count; left > 0 && posted.TryDequeue(out var work); left--)
        {
            try
            {
                work.Call(work.State);
            }
            catch (Exception error)
            {
                Log.Error($"Posted work failed: {error}");
            }
        }
    }

    private sealed class Context : SynchronizationContext
    {
        public override void Post(SendOrPostCallback call, object? state) => posted.Enqueue((call, state));

        public override SynchronizationContext CreateCopy() => this;
    }
}
