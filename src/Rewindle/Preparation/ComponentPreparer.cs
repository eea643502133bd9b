using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Rewindle.Preparation;

/// <summary>
/// Keeps one kind of component from working against a playback, and puts it back as it was. Classes that derive from
/// <see cref="ComponentPreparer{T}"/> and carry a <see cref="ReplayComponentPreparerAttribute"/> are found by themselves.
/// </summary>
public abstract class ComponentPreparer
{
    private static readonly Dictionary<Type, ComponentPreparer?> preparersCache = [];

    private static ComponentPreparer[]? preparers;

    /// <summary>All there are; of several that fit a component, the first does the work.</summary>
    public static IReadOnlyList<ComponentPreparer> Preparers
    {
        get
        {
            InitializePreparers();
            return preparers;
        }
    }

    public ReplayComponentPreparerAttribute Attribute { get; private set; } = null!;

    /// <summary>While this is off, the components are left alone.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>Finds all preparers, once. It happens by itself when the first is needed, and takes a moment.</summary>
    [MemberNotNull(nameof(preparers))]
    public static void InitializePreparers() =>
        preparers ??= [.. GameTypes.All.Select(Make).OfType<ComponentPreparer>().OrderBy(static preparer => preparer.Attribute.Priority)];

    public static ComponentPreparer? FindPreparer(Type componentType)
    {
        if (preparersCache.TryGetValue(componentType, out var known)) return known;
        return preparersCache[componentType] = Preparers.FirstOrDefault(preparer => preparer.Attribute.ComponentType.IsAssignableFrom(componentType));
    }

    internal abstract void InvokePrepareForPlayback(Component component);

    internal abstract void InvokePrepareForGameplay(Component component);

    private static ComponentPreparer? Make(Type type)
    {
        if (type.GetCustomAttribute<ReplayComponentPreparerAttribute>(inherit: false) is not { } attribute) return null;
        if (type.IsSubclassOf(typeof(ComponentPreparer)))
        {
            var preparer = (ComponentPreparer)Activator.CreateInstance(type)!;
            preparer.Attribute = attribute;
            return preparer;
        }

        Log.Warn($"Custom replay component preparer '{type}' must inherit from ComponentPreparer<>");
        return null;
    }
}

public abstract class ComponentPreparer<T> : ComponentPreparer where T : Component
{
    private readonly Dictionary<Component, ReplayState> componentData = [];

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

/// <summary>Marks a preparer, and says for which kind of component it is, classes that derive from that included.</summary>
/// <param name="componentType">The kind of component.</param>
/// <param name="priority">Of several preparers that fit, the one with the lowest number does the work.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ReplayComponentPreparerAttribute(Type componentType, int priority = 100) : Attribute
{
    public Type ComponentType { get; } = componentType;

    public int Priority { get; } = priority;
}
