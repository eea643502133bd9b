namespace Rewindle.Operations;

/// <summary>When an operation does its work.</summary>
public enum ReplayUpdateMode
{
    /// <summary>Only when asked through <see cref="ReplayManager.ReplayTick"/>.</summary>
    Manual,

    /// <summary>Every frame.</summary>
    Update,

    /// <summary>After the updates of every frame.</summary>
    LateUpdate,

    /// <summary>Every physics step.</summary>
    FixedUpdate,
}

/// <summary>A running recording or playback: a scene, a storage, and the time between them.</summary>
public abstract class ReplayOperation : IDisposable
{
    private readonly ReplayManager manager;
    private readonly ReplayScene scene;
    private readonly ReplayStorage storage;

    private protected ReplayOperation(ReplayManager manager, ReplayScene scene, ReplayStorage storage)
    {
        ArgumentNullException.ThrowIfNull(manager);
        ArgumentNullException.ThrowIfNull(scene);
        ArgumentNullException.ThrowIfNull(storage);
        this.manager = manager;
        this.scene = scene;
        this.storage = storage;
    }

    /// <summary>The operation was stopped, which is final.</summary>
    public bool IsDisposed { get; private protected set; }

    public ReplayScene Scene => Checked(scene);

    public ReplayStorage Storage => Checked(storage);

    public abstract ReplayUpdateMode UpdateMode { get; }

    /// <summary>Lets time pass, in scaled seconds.</summary>
    public abstract void ReplayTick(float delta);

    /// <summary>The same, for an operation that works every frame; others do nothing.</summary>
    public void ReplayTickUpdate(float delta) => ReplayTickIn(ReplayUpdateMode.Update, delta);

    public void ReplayTickLateUpdate(float delta) => ReplayTickIn(ReplayUpdateMode.LateUpdate, delta);

    public void ReplayTickFixedUpdate(float delta) => ReplayTickIn(ReplayUpdateMode.FixedUpdate, delta);

    public abstract void Dispose();

    private void ReplayTickIn(ReplayUpdateMode mode, float delta)
    {
        if (UpdateMode == mode) ReplayTick(delta);
    }

    private protected void DisposeDelayed(float delay)
    {
        if (!IsDisposed) manager.After(delay, Dispose);
    }

    private protected T Checked<T>(T value)
    {
        CheckDisposed();
        return value;
    }

    private protected void CheckDisposed()
    {
        if (IsDisposed) throw new ObjectDisposedException(null, $"Operation is not valid because the {Kind} operation has been stopped or disposed");
    }

    private protected abstract string Kind { get; }
}
