using Whistlemark.Engine.Physics;

namespace Whistlemark.Engine.Scenes;

/// <summary>
/// One feature of a scene object. Override only the hooks that are needed; the runtime finds out once per
/// type which ones those are and never calls the others.
/// </summary>
public abstract class Component : IMortal
{
    private bool enabled = true;

    /// <summary>The object that carries this component. Set before <see cref="OnCreate"/>.</summary>
    public SceneObject Owner { get; internal set; } = null!;

    public Transform Transform => Owner.Transform;

    public string Name => Owner.Name;

    public bool IsDestroyed { get; internal set; }

    /// <summary>The component's own switch. Turning it off stops its frame hooks, not its sequences.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value || IsDestroyed) return;
            enabled = value;
            if (Created && Owner.ActiveInHierarchy) ComponentLife.SetRunning(this, value);
        }
    }

    /// <summary>True while the component is enabled and its object is active in the hierarchy.</summary>
    public bool IsActiveAndEnabled => enabled && !IsDestroyed && Owner.ActiveInHierarchy;

    /// <summary>Scene order: the position in which components came into being. Stable for a component's life.</summary>
    public int Serial { get; internal set; }

    internal bool Created { get; set; }
    internal bool Running { get; set; }
    internal bool AwaitsFirstFrame { get; set; }
    internal bool FirstFrameDone { get; set; }
    internal HookSet Hooks { get; set; } = null!;

    /// <summary>Once, when the object is first active, also if the component is disabled.</summary>
    protected internal virtual void OnCreate() { }

    protected internal virtual void OnEnable() { }

    /// <summary>Once, before the first <see cref="OnUpdate"/>, after every object of the scene exists.</summary>
    protected internal virtual void OnFirstFrame() { }

    protected internal virtual void OnUpdate() { }

    /// <summary>After updates, sequences, agents and animation: what is set here is what is drawn.</summary>
    protected internal virtual void OnAfterFrame() { }

    protected internal virtual void OnPhysicsStep() { }

    protected internal virtual void OnTriggerEnter(Collider other) { }

    protected internal virtual void OnTriggerStay(Collider other) { }

    protected internal virtual void OnTriggerExit(Collider other) { }

    protected internal virtual void OnCollisionEnter(Collision collision) { }

    protected internal virtual void OnCollisionStay(Collision collision) { }

    protected internal virtual void OnCollisionExit(Collision collision) { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>The window lost (true) or regained (false) the player's attention.</summary>
    protected internal virtual void OnPause(bool paused) { }

    public T? Get<T>() where T : class => Owner.Get<T>();

    /// <summary>
    /// Runs a sequence to its first wait, inside this call. Null when it has already ended, or when the
    /// object is inactive and nothing may be started on it.
    /// </summary>
    public Sequence? StartSequence(IEnumerator<Wait> steps) => SequenceRunner.Start(this, steps);

    /// <summary>Stops a sequence; harmless when it has ended or is none. One that stops itself runs on to its next wait.</summary>
    public void StopSequence(Sequence? sequence) => sequence?.Stop();

    public void StopAllSequences() => SequenceRunner.StopAllOf(this);

    /// <summary>Calls an action after a time in scaled seconds, unless the object goes first.</summary>
    public Sequence? After(float seconds, Action action)
    {
        return StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(seconds);
            action();
        }
    }

    /// <summary>Destroys this component at the end of the frame; its object stays.</summary>
    public void Destroy() => ComponentLife.DestroyLater(this);

    public override string ToString() => $"{Owner?.Name ?? "?"}.{GetType().Name}";
}
