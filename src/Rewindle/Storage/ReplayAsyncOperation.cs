using Whistlemark.Engine.Sequences;

namespace Rewindle.Storage;

/// <summary>Work that goes on beside the game. A sequence can wait for it with <see cref="Done"/>.</summary>
public class ReplayAsyncOperation
{
    private volatile bool isDone;

    public bool IsDone => isDone;

    public bool Success { get; private set; }

    /// <summary>How far the work is, 0..1.</summary>
    public float Progress { get; private set; }

    /// <summary>Why it failed; empty when it didn't.</summary>
    public string Error { get; private set; } = "";

    public Wait Done => Wait.Until(() => isDone);

    public void UpdateProgress(float progress) => Progress = Scalars.Clamp01(progress);

    public void Complete(bool success, string? error = null)
    {
        Error = error ?? "";
        Success = success;
        if (!success && Error != "") Log.Error(Error);
        isDone = true;
    }

    /// <summary>Runs work on another thread and then, whatever came of it, what follows. An error in either is a failure.</summary>
    internal void Run(Action work, Action? afterwards = null) => Task.Run(() =>
    {
        string? error = Try(work);
        string? laterError = afterwards is null ? null : Try(afterwards);
        error ??= laterError;
        Complete(error is null, error);

        static string? Try(Action action)
        {
            try
            {
                action();
                return null;
            }
            catch (Exception failure)
            {
                return failure.Message;
            }
        }
    });
}

/// <summary>The same with something to show for it.</summary>
public sealed class ReplayAsyncOperation<T> : ReplayAsyncOperation
{
    public T? Result { get; private set; }

    public void UpdateResult(T? result) => Result = result;
}
