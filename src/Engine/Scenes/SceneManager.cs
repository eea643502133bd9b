using System.Diagnostics.CodeAnalysis;

namespace Whistlemark.Engine.Scenes;

/// <summary>Knows the game's scenes, loads them and finds what is in them.</summary>
public static class SceneManager
{
    private static readonly List<SceneDefinition> definitions = [];
    private static readonly Scene kept = new(new SceneDefinition("Kept", static _ => { })) { IsLoaded = true };
    private static readonly Scene nowhere = new(new SceneDefinition("", static _ => { }));
    private static SceneDefinition? pending;

    /// <summary>Raised after every object of a scene was created and enabled, before any first-frame call.</summary>
    public static event Action<Scene>? SceneLoaded;

    /// <summary>Raised before the objects of a scene go.</summary>
    public static event Action<Scene>? SceneUnloading;

    /// <summary>Raised when a scene could not be built; the scene before it has been loaded again by then.</summary>
    public static event Action<SceneDefinition, Exception>? LoadFailed;

    public static Scene Active { get; private set; } = nowhere;

    internal static Scene BuildingOrActive { get; private set; } = nowhere;

    /// <summary>Makes a scene loadable; a later one of the same name takes the place of the earlier.</summary>
    public static void Register(SceneDefinition definition)
    {
        definitions.RemoveAll(known => known.Name == definition.Name);
        definitions.Add(definition);
    }

    public static SceneDefinition? Definition(string name) => definitions.Find(known => known.Name == name);

    public static SceneDefinition? Definition(int index) => definitions.Find(known => known.Index == index && index >= 0);

    /// <summary>
    /// Loads a scene in place of the active one, when the current frame is over: the caller's code still runs on.
    /// Of several loads in one frame the last counts. False for a scene that nobody knows.
    /// </summary>
    public static bool Load(string name) => Request(Definition(name), name);

    public static bool Load(int index) => Request(Definition(index), $"number {index}");

    /// <summary>Prepares a scene in the background; the switch happens when <see cref="SceneLoad.AllowActivation"/> is set.</summary>
    public static SceneLoad LoadAsync(string name)
    {
        var load = new SceneLoad(Definition(name), name);
        load.Begin();
        return load;
    }

    /// <summary>Takes an object, and all below it, out of its scene so that it survives loads.</summary>
    public static void KeepAcrossLoads(SceneObject root)
    {
        if (root.Scene == kept) return;
        root.Transform.SetParent(null);
        root.Scene.RemoveRoot(root);
        Move(root, kept);
        kept.AddRoot(root);
    }

    /// <summary>The first component of a type in scene order; only those on active objects unless asked otherwise.</summary>
    public static T? Find<T>(bool includeInactive = false) where T : class
    {
        foreach (var scene in Loaded())
        {
            foreach (var target in scene.Objects)
            {
                if (!includeInactive && !target.ActiveInHierarchy) continue;
                if (target.Get<T>() is { } found) return found;
            }
        }

        return null;
    }

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        FindAll(found, includeInactive);
        return found;
    }

    public static void FindAll<T>(List<T> into, bool includeInactive = false) where T : class
    {
        foreach (var scene in Loaded())
        {
            foreach (var target in scene.Objects)
            {
                if (!includeInactive && !target.ActiveInHierarchy) continue;
                // By number: an enumerator of a list that is only known as readable costs memory, and this is asked all match long.
                var components = target.Components;
                for (int i = 0; i < components.Count; i++)
                    if (components[i] is T match && !components[i].IsDestroyed) into.Add(match);
            }
        }
    }

    public static SceneObject? FindByName(string name, bool includeInactive = false) =>
        First(target => target.Name == name, includeInactive);

    /// <summary>The first active object with a tag; none also for a tag that nothing carries.</summary>
    public static SceneObject? FindByTag(string tag) => First(target => target.Tag == tag, false);

    /// <summary>Makes an object, with all below it, part of another scene.</summary>
    internal static void Move(SceneObject target, Scene scene)
    {
        target.Scene.ForgetObject(target);
        target.Scene = scene;
        scene.NoteObject(target);
        foreach (var child in target.Transform.Children) Move(child.Owner, scene);
    }

    internal static void CarryOutPendingLoad()
    {
        if (pending is null) return;
        var definition = pending;
        pending = null;
        SwitchTo(definition);
    }

    /// <summary>The whole road of a scene load, in the order that components rely on.</summary>
    internal static void SwitchTo(SceneDefinition definition, bool isFallback = false)
    {
        var previous = Active;
        if (Active.IsLoaded)
        {
            Tell(SceneUnloading, Active);
            ComponentLife.BuryTheDead();
            Active.Unload();
        }

        var scene = new Scene(definition) { IsBuilding = true };
        BuildingOrActive = scene;
        try
        {
            definition.Build(scene);
        }
        catch (Exception error) when (!isFallback && InsteadOf(definition, previous) is { } other)
        {
            // A scene that can't be built must not strand the player: he gets back the one he came from.
            Log.Error($"Scene {definition.Name} could not be built: {error}");
            scene.Unload();
            SwitchTo(other, isFallback: true);
            LoadFailed?.Invoke(definition, error);
            return;
        }

        Active = scene;
        scene.IsLoaded = true;
        scene.WakeAll();
        kept.WakeAll();
        Tell(SceneLoaded, scene);
    }

    internal static void TellPaused(bool paused)
    {
        foreach (var component in FindAll<Component>())
            if (component.Running) ComponentLife.Guarded(component, paused ? static c => c.OnPause(true) : static c => c.OnPause(false));
    }

    internal static void Clear()
    {
        pending = null;
        Active.Unload();
        nowhere.Unload();
        kept.Unload();
        kept.IsLoaded = true;
        Active = BuildingOrActive = nowhere;
    }

    /// <summary>The scene before or, for one that was loaded anew, the first of all. None when there is no other.</summary>
    private static SceneDefinition? InsteadOf(SceneDefinition broken, Scene previous)
    {
        var other = previous == nowhere || previous.Definition.Name == broken.Name ? Definition(0) : previous.Definition;
        return other?.Name == broken.Name ? null : other;
    }

    /// <summary>Everybody who wants to know hears of it, even if one of them fails.</summary>
    private static void Tell(Action<Scene>? listeners, Scene scene)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(scene);
            }
            catch (Exception error)
            {
                Log.Error($"Somebody who follows scene {scene.Name} failed: {error}");
            }
        }
    }

    private static bool Request([NotNullWhen(true)] SceneDefinition? definition, string asked)
    {
        if (definition is null)
        {
            Log.Error($"There is no scene {asked}.");
            return false;
        }

        pending = definition;
        return true;
    }

    private static SceneObject? First(Predicate<SceneObject> test, bool includeInactive)
    {
        foreach (var scene in Loaded())
            foreach (var target in scene.Objects)
                if ((includeInactive || target.ActiveInHierarchy) && test(target)) return target;
        return null;
    }

    private static LoadedScenes Loaded() => new();

    /// <summary>The active scene (or the one being built) and then what is kept, without allocating.</summary>
    private struct LoadedScenes
    {
        private int index;

        public readonly LoadedScenes GetEnumerator() => this;

        public readonly Scene Current => index == 1 ? BuildingOrActive : kept;

        public bool MoveNext() => ++index <= 2;
    }
}
