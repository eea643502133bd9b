using System.Runtime.ExceptionServices;

namespace Rewindle.Storage.Streams;

/// <summary>
/// Does the work of one storage in order, away from the game's thread. After a failure nothing more is done until
/// the one who waits has been told of it.
/// </summary>
internal sealed class ReplayStorageWorker
{
    /// <summary>Segments, so about as many seconds of a recording, that may wait for a slow disk.</summary>
    private const int MostWaiting = 30;

    private readonly SemaphoreSlim room = new(MostWaiting);
    private readonly Lock gate = new();
    private Task last = Task.CompletedTask;
    private Exception? failure;
    private volatile int round;

    public bool IsBusy => !last.IsCompleted;

    /// <summary>Comes back at once, unless so much is waiting already that the memory would fill up.</summary>
    public void Enqueue(Action action)
    {
        room.Wait();
        lock (gate)
        {
            int asked = round;
            last = last.ContinueWith(_ => Run(action, asked), TaskScheduler.Default);
        }
    }

    /// <summary>Waits for all work asked for, and raises the first error met in it.</summary>
    public void WaitUntilIdle()
    {
        last.Wait();
        if (Interlocked.Exchange(ref failure, null) is { } error) ExceptionDispatchInfo.Throw(error);
    }

    /// <summary>Drops what is not begun and waits for what is.</summary>
    public void Cancel()
    {
        round++;
        last.Wait();
        failure = null;
    }

    private void Run(Action action, int asked)
    {
        try
        {
            if (asked == round && failure is null) action();
        }
        catch (Exception error)
        {
            failure = error;
        }
        finally
        {
            room.Release();
        }
    }
}
