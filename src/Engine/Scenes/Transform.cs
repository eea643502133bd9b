using System.Numerics;

namespace Whistlemark.Engine.Scenes;

/// <summary>
/// Where an object stands, relative to its parent and in the world. The world is left-handed: x to the right,
/// y up, z forward.
/// </summary>
public class Transform
{
    private readonly List<Transform> children = [];
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Vector3 position;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 scale = Vector3.One;
    private bool stale;

    public SceneObject Owner { get; internal set; } = null!;

    public Transform? Parent { get; private set; }

    public IReadOnlyList<Transform> Children => children;

    /// <summary>How many it hangs below.</summary>
    public int Depth
    {
        get
        {
            int depth = 0;
            for (var above = Parent; above is not null; above = above.Parent) depth++;
            return depth;
        }
    }

    /// <summary>
    /// Grows when the world pose changes, so that others can tell cheaply whether something moved. Whoever finds a new
    /// one has to read the pose: until somebody does, further changes may not count.
    /// </summary>
    public int Version { get; private set; }

    /// <summary>Puts off where the object stands until somebody wants to know or change it.</summary>
    internal Action? BeforeReading { get; set; }

    public Vector3 LocalPosition
    {
        get
        {
            BeforeReading?.Invoke();
            return localPosition;
        }
        set
        {
            BeforeReading?.Invoke();
            localPosition = value;
            Touch();
        }
    }

    public Quaternion LocalRotation
    {
        get
        {
            BeforeReading?.Invoke();
            return localRotation;
        }
        set
        {
            BeforeReading?.Invoke();
            localRotation = value;
            Touch();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            Touch();
        }
    }

    public Vector3 Position
    {
        get
        {
            Refresh();
            return position;
        }
        set => LocalPosition = Parent is null ? value : Parent.ToLocalPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return rotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    /// <summary>World scale, exact as long as no turned object hangs below an unevenly scaled one.</summary>
    public Vector3 Scale
    {
        get
        {
            Refresh();
            return scale;
        }
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>Rotation as angles in degrees: z is applied first, then x, then y.</summary>
    public Vector3 EulerAngles
    {
        get => Rotations.ToEuler(Rotation);
        set => Rotation = Rotations.Euler(value);
    }

    public Vector3 LocalEulerAngles
    {
        get => Rotations.ToEuler(LocalRotation);
        set => LocalRotation = Rotations.Euler(value);
    }

    public void SetPose(Vector3 worldPosition, Quaternion worldRotation)
    {
        Rotation = worldRotation;
        Position = worldPosition;
    }

    public void SetLocalPose(Vector3 place, Quaternion turn)
    {
        localPosition = place;
        localRotation = turn;
        Touch();
    }

    public Vector3 ToWorldPoint(Vector3 local)
    {
        Refresh();
        return position + Vector3.Transform(local * scale, rotation);
    }

    public Vector3 ToLocalPoint(Vector3 world)
    {
        Refresh();
        return Vector3.Transform(world - position, Quaternion.Conjugate(rotation)) / scale;
    }

    /// <summary>Turns a direction into the world, whatever the scale.</summary>
    public Vector3 ToWorldDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 ToLocalDirection(Vector3 world) => Vector3.Transform(world, Quaternion.Conjugate(Rotation));

    public Matrix4x4 ToWorldMatrix()
    {
        Refresh();
        return Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);
    }

    /// <summary>Hangs the object under another (or none), keeping its place in the world or its local values.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (parent == Parent) return;
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"{Owner} can't hang below itself.");

        var (worldPosition, worldRotation, worldScale) = (Position, Rotation, Scale);
        bool wasRoot = Parent is null;
        Parent?.children.Remove(this);
        Parent = parent;
        parent?.children.Add(this);
        if (wasRoot) Owner.Scene.RemoveRoot(Owner);
        else if (parent is null) Owner.Scene.AddRoot(Owner);
        // What hangs below something that outlives its scene does so too.
        if (parent is not null && parent.Owner.Scene != Owner.Scene) SceneManager.Move(Owner, parent.Owner.Scene);

        if (keepWorld)
        {
            if (parent is not null) localScale = worldScale / parent.Scale;
            else localScale = worldScale;
            Touch();
            SetPose(worldPosition, worldRotation);
        }

        Touch();
        Owner.RefreshActivity();
    }

    /// <summary>A child by name, or by a path of names with slashes. Names may hold blanks and brackets.</summary>
    public Transform? Find(string path)
    {
        foreach (var child in children)
        {
            string name = child.Owner.Name;
            if (name == path) return child;
            if (path.Length > name.Length && path[name.Length] == '/' && path.StartsWith(name, StringComparison.Ordinal)
                && child.Find(path[(name.Length + 1)..]) is { } found) return found;
        }

        return null;
    }

    public bool IsBelow(Transform ancestor)
    {
        for (var place = this; place is not null; place = place.Parent)
            if (place == ancestor) return true;
        return false;
    }

    internal void Detach()
    {
        Parent?.children.Remove(this);
        Parent = null;
    }

    internal void Touch()
    {
        Version++;
        // Nobody has looked since the last time, and all below is open too.
        if (stale) return;
        stale = true;
        foreach (var child in children) child.Touch();
    }

    private void Refresh()
    {
        if (!stale) return;
        BeforeReading?.Invoke();
        stale = false;
        if (Parent is null)
        {
            (position, rotation, scale) = (localPosition, localRotation, localScale);
            return;
        }

        position = Parent.ToWorldPoint(localPosition);
        rotation = Quaternion.Normalize(Parent.rotation * localRotation);
        scale = Parent.scale * localScale;
    }
}
