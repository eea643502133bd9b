namespace Rewindle.Pooling;

/// <summary>Something that a pool hands out again: <see cref="Initialize"/> makes it as good as new.</summary>
public interface IReplayReusable
{
    void Initialize();
}

/// <summary>
/// Keeps used instances for the next one who needs one, so that a running recording allocates nothing. Safe to
/// use from several threads.
/// </summary>
public sealed class ReplayInstancePool<T>(Func<T> make) where T : class
{
    private readonly Stack<T> waiting = [];
    private readonly Lock door = new();

    /// <summary>How many can be had without making any.</summary>
    public int Waiting => waiting.Count;

    public T GetReusable()
    {
        T? instance;
        lock (door) waiting.TryPop(out instance);
        if (instance is null) return make();
        (instance as IReplayReusable)?.Initialize();
        return instance;
    }

    public void PushReusable(T? instance)
    {
        if (instance is null) return;
        lock (door) waiting.Push(instance);
    }
}
