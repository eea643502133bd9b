using System.Collections.Concurrent;

namespace Whistlemark.Engine.Running;

/// <summary>Brings the continuations of asynchronous work back to the game's own thread, once a frame.</summary>
public static class MainThread
{
    private static Context current = new();

    /// <summary>Runs an action on the game's thread in the next frame. May be called from any thread.</summary>
    public static void Post(Action action) => current.Posted.Enqueue((static call => ((Action)call!)(), action));

    /// <summary>Lets an asynchronous method go on in the next frame.</summary>
    public static Task NextFrame()
    {
        var next = new TaskCompletionSource();
        Post(next.SetResult);
        return next.Task;
    }

    internal static void Install()
    {
        // What an earlier run of the game still waits for comes back to its own queue, which nobody empties any more.
        current = new Context();
        SynchronizationContext.SetSynchronizationContext(current);
    }

    internal static void RunPosted()
    {
        // Only what is there now: work that posts more work goes on in the next frame.
        var posted = current.Posted;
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
        public readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> Posted = new();

        public override void Post(SendOrPostCallback call, object? state) => Posted.Enqueue((call, state));

        public override SynchronizationContext CreateCopy() => this;
    }
}
