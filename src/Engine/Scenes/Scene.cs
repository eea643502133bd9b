namespace Whistlemark.Engine.Scenes;

/// <summary>One loaded scene and the objects in it, in scene order.</summary>
public sealed class Scene
{
    private readonly List<SceneObject> roots = [];
    private readonly List<SceneObject> objects = [];

    internal Scene(SceneDefinition definition) => Definition = definition;

    public string Name => Definition.Name;

    public SceneDefinition Definition { get; }

    public bool IsLoaded { get; internal set; }

    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Every object, in the order of creation.</summary>
    public IReadOnlyList<SceneObject> Objects => objects;

    /// <summary>While a scene is built its objects only stand there; they wake together afterwards.</summary>
    internal bool IsBuilding { get; set; }

    public override string ToString() => Name;

    internal void AddRoot(SceneObject root)
    {
        if (!roots.Contains(root)) roots.Add(root);
    }

    internal void RemoveRoot(SceneObject root) => roots.Remove(root);

    internal void NoteObject(SceneObject added) => objects.Add(added);

    internal void ForgetObject(SceneObject gone) => objects.Remove(gone);

    internal void WakeAll()
    {
        IsBuilding = false;
        // A copy, because an object may leave the scene for the kept ones while it wakes.
        foreach (var root in roots.ToArray()) root.WakeAll();
    }

    internal void Unload()
    {
        while (roots.Count > 0) roots[0].Bury();
        IsLoaded = false;
    }
}
