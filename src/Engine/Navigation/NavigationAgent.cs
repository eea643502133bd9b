using System.Numerics;
using Whistlemark.Engine.Physics;

namespace Whistlemark.Engine.Navigation;

/// <summary>How much an agent cares about others in its way.</summary>
public enum Avoidance
{
    None,
    Low,
    Medium,
    Good,
    High,
}

/// <summary>
/// Walks its object to a destination. Whoever else moves the object is right: the agent goes on from there.
/// </summary>
public sealed class NavigationAgent : Component
{
    /// <summary>An agent this near to walkable ground counts as on it and steps back onto it as it walks.</summary>
    private const float EdgeReach = 0.6f;

    private readonly NavigationPath path = new();
    private Vector3 position, velocity;
    private Vector3 placed;
    private int corner;

    public float Speed { get; set; } = 3.5f;

    public float Acceleration { get; set; } = 8f;

    /// <summary>Degrees per second, where the agent turns its object.</summary>
    public float AngularSpeed { get; set; } = 120f;

    public float StoppingDistance { get; set; }

    /// <summary>Slow down in time to come to rest at the destination.</summary>
    public bool AutoBraking { get; set; } = true;

    public float Radius { get; set; } = 0.5f;

    public float Height { get; set; } = 2f;

    /// <summary>Height of the object above the ground that it walks on.</summary>
    public float BaseOffset { get; set; }

    public bool UpdatePosition { get; set; } = true;

    public bool UpdateRotation { get; set; } = true;

    public Avoidance Avoidance { get; set; }

    /// <summary>0 to 99: an agent gives way to those with a lower number.</summary>
    public int AvoidancePriority { get; set; } = 50;

    public int AreaMask { get; set; } = NavigationWorld.AllAreas;

    /// <summary>Keeps the agent from walking. Its path stays, and new destinations don't clear this.</summary>
    public bool IsStopped { get; set; }

    public bool IsOnMesh => Running && NavigationWorld.TryNearest(CurrentPosition, EdgeReach, out _, AreaMask);

    /// <summary>The speed over the ground. Written, it is what the agent goes on from.</summary>
    public Vector3 Velocity
    {
        get => velocity;
        set => velocity = value.Flat();
    }

    /// <summary>Where the agent wants to go and how fast, whether it can or not.</summary>
    public Vector3 DesiredVelocity { get; private set; }

    /// <summary>Where the agent is about to put its object.</summary>
    public Vector3 NextPosition
    {
        get => CurrentPosition;
        set
        {
            position = value;
            if (UpdatePosition) Place();
        }
    }

    public Vector3 Destination { get; private set; }

    public bool HasPath => path.Status != PathStatus.Invalid;

    public PathStatus PathStatus => path.Status;

    public NavigationPath Path => path;

    /// <summary>The length of the way that is left; without end when there is no path, so that nobody takes that for having arrived.</summary>
    public float RemainingDistance
    {
        get
        {
            if (!HasPath) return float.PositiveInfinity;
            float length = Vectors.FlatDistance(CurrentPosition, path.Corners[corner]);
            for (int i = corner + 1; i < path.Corners.Count; i++) length += Vectors.FlatDistance(path.Corners[i - 1], path.Corners[i]);
            return length;
        }
    }

    private Vector3 CurrentPosition => UpdatePosition && Transform.Position != placed ? Transform.Position : position;

    /// <summary>Finds the way at once. False, with the old path lost, when there is none.</summary>
    public bool SetDestination(Vector3 target)
    {
        if (!Running) return false;
        Destination = target;
        corner = 1;
        return NavigationWorld.FindPath(CurrentPosition, target, path, AreaMask);
    }

    /// <summary>Finds the way to a place without going there. True when it leads all the way.</summary>
    public bool CalculatePath(Vector3 target, NavigationPath into) =>
        NavigationWorld.FindPath(CurrentPosition, target, into, AreaMask) && into.Status == PathStatus.Complete;

    /// <summary>Forgets the way. The agent slows to rest, unless it is told to rest at once by its velocity.</summary>
    public void ResetPath() => path.Clear();

    /// <summary>Puts the object elsewhere, without a path. False, and nothing moves, away from walkable ground.</summary>
    public bool Warp(Vector3 target)
    {
        if (!Running || !NavigationWorld.TryNearest(target, EdgeReach, out var place, AreaMask)) return false;
        // Code that slides a body along does so in small warps, and those should push a ball like any move.
        const float Slide = 0.2f;
        bool jumped = Vectors.FlatDistance(place, Transform.Position) > Slide;
        ResetPath();
        velocity = DesiredVelocity = Vector3.Zero;
        position = place.WithY(place.Y + BaseOffset);
        Place();
        if (jumped) PhysicsWorld.NoteWarp(Owner);
        return true;
    }

    protected internal override void OnEnable()
    {
        position = placed = Transform.Position;
        NavigationWorld.Join(this);
    }

    protected internal override void OnDisable()
    {
        NavigationWorld.Leave(this);
        path.Clear();
        velocity = DesiredVelocity = Vector3.Zero;
    }

    internal void Advance(float seconds)
    {
        position = CurrentPosition;
        if (!NavigationWorld.TryNearest(position, EdgeReach, out _, AreaMask))
        {
            velocity = DesiredVelocity = Vector3.Zero;
            placed = Transform.Position;
            return;
        }

        DesiredVelocity = Steer(seconds);
        velocity = Vectors.MoveTowards(velocity, IsStopped ? Vector3.Zero : DesiredVelocity, Acceleration * seconds);
        if (Avoidance != Avoidance.None) velocity = Crowd.GiveWay(this, velocity);
        if (velocity == Vector3.Zero)
        {
            placed = Transform.Position;
            return;
        }

        if (NavigationWorld.TryNearest(position + velocity * seconds, EdgeReach, out var next, AreaMask)) position = next.WithY(next.Y + BaseOffset);
        if (UpdatePosition) Place();
        if (UpdateRotation) Transform.Rotation = Rotations.Towards(Transform.Rotation, Rotations.Look(velocity), AngularSpeed * seconds);
    }

    private Vector3 Steer(float seconds)
    {
        if (!HasPath) return Vector3.Zero;
        while (corner < path.Corners.Count - 1 && Vectors.FlatDistance(position, path.Corners[corner]) <= MathF.Max(0.05f, Speed * seconds)) corner++;
        float left = RemainingDistance - StoppingDistance;
        if (left <= 0f) return Vector3.Zero;
        float speed = AutoBraking ? MathF.Min(Speed, MathF.Sqrt(2f * Acceleration * left)) : Speed;
        return (path.Corners[corner] - position).Flat().NormalizedOrZero() * speed;
    }

    private void Place()
    {
        Transform.Position = position;
        placed = Transform.Position;
    }
}
