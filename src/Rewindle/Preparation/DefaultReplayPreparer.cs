using Whistlemark.Engine.Audio;
using Whistlemark.Engine.Physics;
using Whistlemark.Engine.Rendering;
using Whistlemark.Engine.UI;

namespace Rewindle.Preparation;

/// <summary>
/// Switches off whatever could move or change an object by itself. What only shows or sounds stays on, and so do
/// replay behaviours.
/// </summary>
public sealed class DefaultReplayPreparer : IReplayPreparer
{
    private readonly Dictionary<Type, bool> leftAlone = [];
    private readonly List<Component> components = [];

    /// <summary>Kinds of component that are never touched.</summary>
    public IReadOnlyList<SerializableType> SkipTypes
    {
        get;
        set
        {
            field = value;
            leftAlone.Clear();
        }
    }
    = Array.ConvertAll<Type, SerializableType>(
    [
        typeof(Camera), typeof(Light), typeof(Renderer), typeof(BodyView), typeof(AudioSource), typeof(AudioListener),
        typeof(Canvas), typeof(CanvasGroup), typeof(Graphic), typeof(ScrollView), typeof(Layout),
    ], static type => new SerializableType(type));

    /// <summary>Which kinds of preparer do their work, for all scenes. Those that aren't named stay as they are.</summary>
    public IReadOnlyList<ComponentPreparerSettings> PreparerSettings
    {
        get;
        set
        {
            field = value;
            foreach (var (kind, isEnabled) in value)
                foreach (var preparer in ComponentPreparer.Preparers)
                    if (preparer.Attribute.ComponentType == kind.SystemType) preparer.Enabled = isEnabled;
        }
    }
    = [];

    /// <summary>One more with the same settings, to be changed for one scene.</summary>
    public DefaultReplayPreparer CreateInstance() => new() { SkipTypes = [.. SkipTypes], PreparerSettings = [.. PreparerSettings] };

    public bool HasSkipType(Type type) => SkipTypes.Any(skipped => skipped.SystemType.IsAssignableFrom(type));

    public void PrepareForPlayback(ReplayObject replayObject)
    {
        Gather(replayObject);
        foreach (var component in components)
        {
            var type = component.GetType();
            if (!IsLeftAlone(type) && ComponentPreparer.FindPreparer(type) is { Enabled: true } preparer) preparer.InvokePrepareForPlayback(component);
        }
    }

    public void PrepareForGameplay(ReplayObject replayObject)
    {
        Gather(replayObject);
        foreach (var component in components)
            if (!component.IsDestroyed) ComponentPreparer.FindPreparer(component.GetType())?.InvokePrepareForGameplay(component);
    }

    /// <summary>Also what is on inactive objects: the playback may show a player who has left since, and he must not play on.</summary>
    private void Gather(ReplayObject replayObject)
    {
        components.Clear();
        replayObject.Owner.GetAllInChildren(components, includeInactive: true);
    }

    private bool IsLeftAlone(Type type)
    {
        if (leftAlone.TryGetValue(type, out bool known)) return known;
        return leftAlone[type] = type == typeof(ReplayObject) || type.IsSubclassOf(typeof(ReplayBehaviour))
            || HasSkipType(type) || type.IsDefined(typeof(ReplayPreparerIgnoreAttribute), inherit: true);
    }

    /// <param name="ComponentPreparerType">The kind of component that a preparer is for.</param>
    /// <param name="Enabled">Whether it does its work.</param>
    public sealed record ComponentPreparerSettings(SerializableType ComponentPreparerType, bool Enabled = true);
}
