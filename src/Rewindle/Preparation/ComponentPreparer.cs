namespace Rewindle.Preparation;

/// <summary>Keeps one kind of component from working against a playback, and puts it back as it was.</summary>
public abstract class ComponentPreparer
{
    /// <summary>The kind of component it is for, classes that derive from it included.</summary>
    public abstract Type ComponentType { get; }

    /// <summary>Of several that fit, the one with the lowest number does the work.</summary>
    public virtual int Priority => 100;

    /// <summary>While this is off, the components are left alone.</summary>
    public bool Enabled { get; set; } = true;

    internal abstract void InvokePrepareForPlayback(Component component);

    internal abstract void InvokePrepareForGameplay(Component component);
}

public abstract class ComponentPreparer<T> : ComponentPreparer where T : Component
{
    private readonly Dictionary<Component, ReplayState> componentData = [];

    public override Type ComponentType => typeof(T);

    /// <summary>Saves what will be changed, and changes it.</summary>
    protected abstract void PrepareForPlayback(T component, ReplayState additionalData);

    /// <summary>Puts back what was saved.</summary>
    protected abstract void PrepareForGameplay(T component, ReplayState additionalData);

    internal override void InvokePrepareForPlayback(Component component)
    {
        // An object below another is reached through both; what counts is how it was before the first.
        if (componentData.ContainsKey(component)) return;
        var saved = componentData[component] = ReplayState.Pool.GetReusable();
        PrepareForPlayback((T)component, saved);
    }

    /// <summary>What was saved counts once: later recordings and playbacks must not bring it back.</summary>
    internal override void InvokePrepareForGameplay(Component component)
    {
        if (!componentData.Remove(component, out var saved)) return;
        saved.PrepareForRead();
        PrepareForGameplay((T)component, saved);
        saved.Dispose();
    }
}
