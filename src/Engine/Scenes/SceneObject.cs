namespace Whistlemark.Engine.Scenes;

/// <summary>
/// A thing in a scene: a name, a place and the components that make it what it is. Objects form a tree
/// through their <see cref="Transform"/>.
/// </summary>
public sealed class SceneObject : IMortal
{
    private static int nextId;
    private readonly List<Component> components = [];
    private bool active = true;

    /// <summary>
    /// Creates an object in the active scene. While a scene is being built nothing runs; later, components wake as they are added.
    /// </summary>
    public SceneObject(string name, Transform? parent = null, Transform? transform = null)
    {
        Name = name;
        Id = ++nextId;
        Transform = transform ?? new Transform();
        Transform.Owner = this;
        Scene = parent?.Owner.Scene ?? SceneManager.BuildingOrActive;
        ActiveInHierarchy = true;
        Transform.SetParent(parent, keepWorld: false);
        if (parent is null) Scene.AddRoot(this);
        Scene.NoteObject(this);
    }

    public string Name { get; set; }

    /// <summary>A label to find the object by, such as "Ball"; empty for most.</summary>
    public string Tag { get; set; } = "";

    /// <summary>Index of the layer, 0 to 31, by which queries, contacts and cameras pick what concerns them.</summary>
    public int Layer { get; set; }

    /// <summary>Stable identity, in scene order, the same in every run of the same scene.</summary>
    public int Id { get; }

    public Transform Transform { get; }

    public Scene Scene { get; internal set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>The object's own switch, whatever its parents say.</summary>
    public bool ActiveSelf => active;

    public bool ActiveInHierarchy { get; private set; }

    public IReadOnlyList<Component> Components => components;

    public void SetActive(bool value)
    {
        if (active == value || IsDestroyed) return;
        active = value;
        RefreshActivity();
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a component whose scene values are already set; it is created and enabled inside the call.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (component.Owner is not null) throw new InvalidOperationException($"{component} already belongs to an object.");
        ComponentLife.Attach(this, component);
        components.Add(component);
        if (!Scene.IsBuilding) ComponentLife.Wake(component);
        return component;
    }

    /// <summary>The first component of a type (a class or an interface) on this object.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T match && !component.IsDestroyed) return match;
        return null;
    }

    /// <summary>The first on this object or below it, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform.Children)
            if (child.Owner.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    /// <summary>The first on this object or above it.</summary>
    public T? GetInParents<T>(bool includeInactive = false) where T : class
    {
        for (var place = Transform; place is not null; place = place.Parent)
        {
            if (!includeInactive && !place.Owner.ActiveInHierarchy) continue;
            if (place.Owner.Get<T>() is { } found) return found;
        }

        return null;
    }

    /// <summary>All on this object and below it, in hierarchy order, added to <paramref name="into"/>.</summary>
    public void GetAllInChildren<T>(List<T> into, bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return;
        foreach (var component in components)
            if (component is T match && !component.IsDestroyed) into.Add(match);
        foreach (var child in Transform.Children) child.Owner.GetAllInChildren(into, includeInactive);
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, includeInactive);
        return found;
    }

    /// <summary>A child by name or by a path of names with slashes, inactive ones included.</summary>
    public SceneObject? Child(string path) => Transform.Find(path)?.Owner;

    /// <summary>The first object of that name at any depth below this one, inactive ones included.</summary>
    public SceneObject? Descendant(string name)
    {
        foreach (var child in Transform.Children)
        {
            if (child.Owner.Name == name) return child.Owner;
            if (child.Owner.Descendant(name) is { } found) return found;
        }

        return null;
    }

    /// <summary>
    /// A copy with everything below it, under a parent: for rows and other things that are made from a template.
    /// Listeners that code has added are not copied.
    /// </summary>
    public SceneObject Copy(Transform? parent) => ObjectCopy.Make(this, parent);

    /// <summary>Destroys the object and everything below it at the end of the frame.</summary>
    public void Destroy() => ComponentLife.DestroyLater(this);

    public override string ToString() => Name;

    /// <summary>Wakes all components here and below: the step that turns a built scene into a running one.</summary>
    internal void WakeAll()
    {
        if (!ActiveInHierarchy) return;
        for (int i = 0; i < components.Count; i++) ComponentLife.Wake(components[i]);
        // A copy, because a child may leave while it wakes, and the next one would be passed over.
        foreach (var child in Transform.Children.ToArray()) child.Owner.WakeAll();
    }

    internal void RefreshActivity()
    {
        bool now = active && (Transform.Parent?.Owner.ActiveInHierarchy ?? true);
        if (now == ActiveInHierarchy) return;
        ActiveInHierarchy = now;

        if (!Scene.IsBuilding)
        {
            // By index: a component may add others while it wakes.
            for (int i = 0; i < components.Count && ActiveInHierarchy == now; i++)
            {
                if (now)
                {
                    ComponentLife.Wake(components[i]);
                }
                else
                {
                    ComponentLife.SetRunning(components[i], false);
                    Sequences.SequenceRunner.StopAllOf(components[i]);
                }
            }
        }

        foreach (var child in Transform.Children.ToArray()) child.Owner.RefreshActivity();
    }

    internal void Forget(Component component) => components.Remove(component);

    internal void Bury()
    {
        if (IsDestroyed) return;
        while (Transform.Children.Count > 0)
        {
            var child = Transform.Children[^1];
            child.Owner.Bury();
        }

        for (int i = 0; i < components.Count; i++) ComponentLife.Bury(components[i]);
        IsDestroyed = true;
        ActiveInHierarchy = false;
        if (Transform.Parent is null) Scene.RemoveRoot(this);
        Transform.Detach();
        Scene.ForgetObject(this);
    }
}
