namespace Rewindle.Lifecycle;

/// <summary>Keeps objects that a replay has no use for at the moment, switched off.</summary>
public sealed class ReplayObjectPool(Func<ReplayObject> build)
{
    private const int MaxSize = 10000;

    private readonly Stack<ReplayObject> inactive = new(10);

    public int CountInactive => inactive.Count;

    public ReplayObject Get()
    {
        // Those that went with their scene are of no more use.
        while (inactive.TryPop(out var instance))
        {
            if (!instance.IsAlive()) continue;
            instance.Owner.SetActive(true);
            return instance;
        }

        return build();
    }

    public void Release(ReplayObject element)
    {
        if (inactive.Contains(element)) throw new InvalidOperationException("The object has already been released to the pool");
        element.Owner.SetActive(false);
        if (inactive.Count < MaxSize) inactive.Push(element);
        else element.Owner.Destroy();
    }

    public void Clear()
    {
        foreach (var instance in inactive)
            if (instance.IsAlive()) instance.Owner.Destroy();
        inactive.Clear();
    }
}
