using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;

namespace Rewindle.Preparation;

/// <summary>
/// Switches off whatever could move or change an object by itself. What only shows or sounds stays on, and so do
/// replay behaviours.
/// </summary>
public sealed class DefaultReplayPreparer : IReplayPreparer
{
    private readonly List<ComponentPreparer> preparers = [new RigidBodyPreparer(), new BehaviourPreparer()];
    private readonly Dictionary<Type, ComponentPreparer?> preparersCache = [];
    private readonly List<Component> components = [];

    /// <summary>Kinds of component that are never touched.</summary>
    public IReadOnlyList<Type> SkipTypes { get; } =
    [
        typeof(ReplayObject), typeof(ReplayBehaviour),
        typeof(Camera), typeof(Light), typeof(Renderer), typeof(AudioSource), typeof(AudioListener),
        typeof(Canvas), typeof(CanvasGroup), typeof(Graphic), typeof(Control), typeof(ScrollView), typeof(Layout),
    ];

    public IReadOnlyList<ComponentPreparer> Preparers => preparers;

    /// <summary>Adds a preparer for a kind of component that needs more than to be switched off.</summary>
    public void AddPreparer(ComponentPreparer preparer)
    {
        preparers.Add(preparer);
        preparersCache.Clear();
    }

    public bool HasSkipType(Type type) => SkipTypes.Any(skipped => skipped.IsAssignableFrom(type));

    public void PrepareForPlayback(ReplayObject replayObject)
    {
        Gather(replayObject);
        foreach (var component in components)
            if (FindPreparer(component.GetType()) is { Enabled: true } preparer) preparer.InvokePrepareForPlayback(component);
    }

    public void PrepareForGameplay(ReplayObject replayObject)
    {
        Gather(replayObject);
        foreach (var component in components)
            if (!component.IsDestroyed) FindPreparer(component.GetType())?.InvokePrepareForGameplay(component);
    }

    /// <summary>Also what is on inactive objects: the playback may show a player who has left since, and he must not play on.</summary>
    private void Gather(ReplayObject replayObject)
    {
        components.Clear();
        replayObject.Owner.GetAllInChildren(components, includeInactive: true);
    }

    private ComponentPreparer? FindPreparer(Type type)
    {
        if (preparersCache.TryGetValue(type, out var known)) return known;
        bool isLeftAlone = HasSkipType(type) || type.IsDefined(typeof(ReplayPreparerIgnoreAttribute), inherit: true);
        return preparersCache[type] = isLeftAlone
            ? null
            : preparers.Where(preparer => preparer.ComponentType.IsAssignableFrom(type)).MinBy(static preparer => preparer.Priority);
    }
}
